#pragma once
#include <string>

#include "engine/files/Json.h"

namespace Quillory {

/// Writes the JSON that the identity service is asked with: `JSONBuilder().AddKeyValue("Username",
/// email).Build()`. The same key again replaces its value.
class JSONBuilder {
public:
    JSONBuilder& AddKeyValue(const std::string& key, engine::Json value) {
        data[key] = std::move(value);
        return *this;
    }
    JSONBuilder& AddKeyList(const std::string& key, engine::Json::Items list) {
        return AddKeyValue(key, std::move(list));
    }
    JSONBuilder& AddKeyObject(const std::string& key, engine::Json::Members map) {
        return AddKeyValue(key, std::move(map));
    }

    /// On one line, with a blank after each colon and comma.
    std::string Build() const;

private:
    engine::Json data = engine::Json::Members();
};

}
