#pragma once
#include <string>
#include <string_view>

namespace Quillory::Subscription {

/// The version in the name of a file or folder: the first whole number between its underscores, 12 in
/// "games_media_12.zip". -1 without one.
int GetFileVersion(std::string_view name);
/// What all versions of a file have in common: "top_banner_.png" for "top_banner_3.png".
std::string GetVersionlessName(std::string_view name);

/// The name leads neither out of a folder nor into another one.
bool IsPlainName(std::string_view name);
/// The last part of the link's path. Empty when the link names no file, or none with a plain name.
std::string GetFileNameFromLink(std::string_view link);

}
