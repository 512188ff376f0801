#include "quillory/club/accounts/server/JSONBuilder.h"

namespace Quillory {

namespace {

template <class List, class F>
std::string Joined(const List& list, F&& write) {
    std::string text;
    for (const auto& element : list) text += (text.empty() ? "" : ", ") + write(element);
    return text;
}

std::string Spaced(const engine::Json& value) {
    if (value.IsObject())
        return "{" +
               Joined(value.AsObject(),
                      [](const auto& member) {
                          return engine::Json(member.first).Write() + ": " + Spaced(member.second);
                      }) +
               "}";
    if (value.IsList()) return "[" + Joined(value.AsList(), Spaced) + "]";
    return value.Write();
}

}

std::string JSONBuilder::Build() const {
    return Spaced(data);
}

}
