#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <tuple>
#include <typeindex>
#include <vector>

#include "quillory/base/links/LinkParameters.h"
#include "quillory/Quillory.h"

namespace Quillory::DeepLinking {

/// Marks a class as one that answers links of this scheme and authority.
struct DLControllerAttribute {
    std::string scheme = "gamedl";
    std::string authority;

    auto operator<=>(const DLControllerAttribute&) const = default;
};

/// One operation of a controller that a link can call.
struct DLRoute {
    std::string route;
    std::function<void(engine::Referable& controller, const LinkValues& values)> call;
};

/// What the classes of controllers say of themselves.
class DLControllerClasses {
public:
    struct Entry {
        std::type_index type;
        DLControllerAttribute mark;
        /// In the order in which the class names them.
        std::vector<DLRoute> routes;
        bool (*isBaseOf)(const engine::Referable& object);
    };

    /// Nothing when the object's own class says nothing.
    static const Entry* Find(const engine::Referable& object);
    /// It or a class that it is derived from has a mark.
    static bool IsMarked(const engine::Referable& object);

private:
    template <class T>
    friend class DLController;
    static std::vector<Entry>& All();
};

/// Stands in a controller's `.cpp`, with the names of each operation's parameters in the link's query:
/// `const auto links = DLController<Levels>("mylink").Route("level", &Levels::Open, "id");`
template <class T>
class DLController {
public:
    explicit DLController(std::string authority) : index(DLControllerClasses::All().size()) {
        DLControllerClasses::All().push_back(
            {typeid(T), {.authority = std::move(authority)}, {}, [](auto& object) {
                 return dynamic_cast<const T*>(&object) != nullptr;
             }});
    }

    template <class... Parameters, class... Names>
        requires(sizeof...(Parameters) == sizeof...(Names))
    DLController&& Route(std::string route, void (T::*operation)(Parameters...), Names... names) && {
        DLControllerClasses::All()[index].routes.push_back(
            {std::move(route),
             [operation, names...](engine::Referable& controller, const LinkValues& values) {
                 // In braces, so that they are converted in their order.
                 std::tuple<std::decay_t<Parameters>...> arguments{
                     ReadParameter<std::decay_t<Parameters>>(values, names)...};
                 std::apply([&](auto&... each) { (dynamic_cast<T&>(controller).*operation)(each...); },
                            arguments);
             }});
        return std::move(*this);
    }

private:
    std::size_t index;
};

}
