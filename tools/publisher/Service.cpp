#include "Service.h"

#include <fstream>
#include <stdexcept>

namespace publisher {

Json Read(const std::string& text) {
    constexpr int Deepest = 100;
    return Json::parse(text, [](int depth, Json::parse_event_t, const Json&) {
        if (depth > Deepest) throw std::runtime_error("The JSON is nested too deeply");
        return true;
    });
}

Json ReadAsset(const std::string& path) {
    std::ifstream file(ASSETS "/" + path);
    return Json::parse(file);
}

std::string Write(const Json& json, int indent) {
    return json.dump(indent, ' ', false, Json::error_handler_t::replace);
}

void Answer(Response& response, const Json& json) {
    response.set_content(Write(json), "application/json");
}

}
