#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/authored/Fields.h"

namespace Quillory::Subscription {

/// What the club's web page and the app tell each other.
struct ZeruZevCommand {
    using Map = std::vector<std::pair<std::string, std::string>>;

    std::string command;
    std::optional<Map> arguments;

    /// Nothing for the text "null". Throws `engine::JsonError` when the text is no command.
    static std::optional<ZeruZevCommand> FromJson(std::string_view text);
    std::string ToJson() const;
    std::string GetArgument(std::string_view key, std::string_view defaultReturnValue) const;

    void Fields(engine::FieldVisitor& field);
};

}
