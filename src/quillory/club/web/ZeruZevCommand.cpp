#include "quillory/club/web/ZeruZevCommand.h"

#include <algorithm>

#include "engine/authored/Record.h"

using engine::Json;

namespace Quillory::Subscription {

std::optional<ZeruZevCommand> ZeruZevCommand::FromJson(std::string_view text) {
    const Json json = Json::Parse(text);
    if (json.IsNull()) return {};
    ZeruZevCommand command;
    engine::ReadRecord(json, command);
    return command;
}

std::string ZeruZevCommand::ToJson() const {
    return engine::WriteRecord(*this).Write();
}

std::string ZeruZevCommand::GetArgument(std::string_view key, std::string_view defaultReturnValue) const {
    if (arguments) {
        const auto found = std::ranges::find(*arguments, key, &Map::value_type::first);
        if (found != arguments->end()) return found->second;
    }
    return std::string(defaultReturnValue);
}

void ZeruZevCommand::Fields(engine::FieldVisitor& field) {
    field("command", command);
    field("arguments", arguments);
}

}
