#pragma once
#include <string>
#include <string_view>

#include "engine/authored/Record.h"

/// What crosses the border to the native tools plug-in.
namespace Quillory::Utils {

inline constexpr std::string_view ANDROID_NATIVE_BRIDGE_CLASS = "com.quillory.tools.game.GameBridge";

/// Everything the plug-in tells arrives as one of these. `value` may be the JSON of a further record.
struct QuilToolsEventData {
    std::optional<std::string> key;
    std::optional<std::string> value;

    void Fields(engine::FieldVisitor& field) {
        field("key", key);
        field("value", value);
    }
};

/// The plug-in has done what the store was asked for.
struct QuilToolsAsyncData {
    static constexpr std::string_view EVENT_GET = "get";
    static constexpr std::string_view EVENT_SET = "set";
    static constexpr std::string_view EVENT_REMOVE = "remove";
    static constexpr std::string_view EVENT_FILE_SET = "file_set";
    static constexpr std::string_view EVENT_FILE_GET = "file_get";
    static constexpr std::string_view EVENT_FILE_REMOVE = "file_remove";

    std::string operation;
    /// Enciphered, like the value.
    std::string key;
    std::string value;

    void Fields(engine::FieldVisitor& field) {
        field("operation", operation);
        field("key", key);
        field("value", value);
    }
};

/// Throws `engine::JsonError`.
template <class T>
T ParseEventJson(std::string_view text) {
    return engine::ReadRecord<T>(text);
}

}
