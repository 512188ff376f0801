#pragma once
#include <filesystem>
#include <string>

namespace Quillory::Subscription {

/// What was tried in vain with the club's media. It is left alone for a day, also by games that start
/// meanwhile: the fault may be the publisher's, and a phone pays for what it fetches.
class MediaTroubles {
public:
    /// Makes room, once at the start.
    static void ForgetOld();
    /// The name is that of a file.
    static bool Know(const std::string& name);
    static void Remember(const std::string& name);

    /// An empty file for each, as old as the trouble.
    static std::filesystem::path Folder();
};

}
