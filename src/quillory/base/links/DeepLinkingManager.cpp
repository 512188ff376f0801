#include "quillory/base/links/DeepLinkingManager.h"

#include <algorithm>

#include "engine/native/DeepLinks.h"
#include "engine/text/Letters.h"
#include "engine/text/Placeholders.h"
#include "engine/text/Uri.h"
#include "quillory/base/developers/SDKDebug.h"
#include "quillory/base/device/PlatformUtils.h"

namespace Quillory::DeepLinking {

namespace {

const engine::Registered<DeepLinkingManager> registered{"DeepLinkingManager"};

void Log(std::string message) {
    SDKDebug::Log(SDKDebug::ServiceName::DeepLinking, std::move(message));
}

std::string ClassNameOf(const engine::Referable& object) {
    const auto* component = dynamic_cast<const engine::Component*>(&object);
    return component ? std::string(component->Class().name) : typeid(object).name();
}

std::string_view WithoutSlashes(std::string_view route) {
    while (route.starts_with('/')) route.remove_prefix(1);
    while (route.ends_with('/')) route.remove_suffix(1);
    return route;
}

}

std::vector<DLControllerClasses::Entry>& DLControllerClasses::All() {
    static std::vector<Entry> all;
    return all;
}

const DLControllerClasses::Entry* DLControllerClasses::Find(const engine::Referable& object) {
    const auto found = std::ranges::find(All(), std::type_index(typeid(object)), &Entry::type);
    return found == All().end() ? nullptr : &*found;
}

bool DLControllerClasses::IsMarked(const engine::Referable& object) {
    return std::ranges::any_of(All(), [&](const Entry& entry) { return entry.isBaseOf(object); });
}

void DeepLinkingManager::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("deep_link_config", deep_link_config);
    field("controllers", controllers);
}

void DeepLinkingManager::OnWake() {
    if (instance) return Object().Destroy();
    instance = this;
    SDKDebug::InitDebugService(SDKDebug::ServiceName::DeepLinking);
    enabled_deep_links = GetEnabledDeepLinks();
    for (const auto& controller : controllers) RegisterController(controller);

    Listen(engine::DeepLinks::OnActivated, &DeepLinkingManager::OnDeepLinkActivated);
    if (const std::string start = engine::DeepLinks::Start(); !start.empty())
        engine::Guarded("the link that started the game", [&] { OnDeepLinkActivated(start); });
    Object().SetParent(nullptr);
    Object().SetPersistent();
}

std::vector<DeepLinkData> DeepLinkingManager::GetEnabledDeepLinks() const {
    std::vector<DeepLinkData> enabled;
    if (!deep_link_config) return enabled;
    const std::string current_platform = PlatformUtils::GetCurrentPlatformName("unknown");
    for (const PlatformDeepLinkData& platform : deep_link_config->platform_deep_link_data)
        if (platform.enabled && platform.platform == current_platform)
            std::ranges::copy_if(platform.deep_links, std::back_inserter(enabled), &DeepLinkData::enabled);
    return enabled;
}

void DeepLinkingManager::RegisterController(Ref<engine::Referable> controller) {
    if (!controller) return Log("[DeepLinking] Error! Cannot register a null controller");
    if (std::ranges::find(deep_link_controller_instances, controller) != deep_link_controller_instances.end())
        return Log(
            engine::FillIn("[DeepLinking] Warning! Deep link controller of type '{0}' already registered",
                           {ClassNameOf(*controller)}));
    deep_link_controller_instances.push_back(controller);
    if (!DLControllerClasses::IsMarked(*controller))
        return Log(
            engine::FillIn("[DeepLinking] Error! Cannot register controller. Class '{0}' is missing {1}",
                           {ClassNameOf(*controller), "DLControllerAttribute"}));

    if (const auto* known = DLControllerClasses::Find(*controller))
        for (const DLRoute& route : known->routes)
            controller_routes[known->mark].push_back({controller, &route});
}

bool DeepLinkingManager::IsEnabled(const engine::Uri& uri) const {
    return std::ranges::any_of(enabled_deep_links, [&](const DeepLinkData& link) {
        return engine::InSmallLetters(link.scheme) == uri.scheme &&
               engine::InSmallLetters(link.authority) == uri.authority &&
               WithoutSlashes(link.route) == WithoutSlashes(uri.path);
    });
}

void DeepLinkingManager::OnDeepLinkActivated(const std::string& url) {
    const auto uri = engine::Uri::Parse(url);
    if (!uri || !IsEnabled(*uri)) return;
    const auto routes = controller_routes.find({.scheme = uri->scheme, .authority = uri->authority});
    if (routes == controller_routes.end()) return;
    const auto found = std::ranges::find_if(routes->second, [&](const RouteMethodInstance& known) {
        return known.class_instance && WithoutSlashes(known.route->route) == WithoutSlashes(uri->path);
    });
    if (found == routes->second.end()) return;
    const RouteMethodInstance called = *found;  // the operation may register others
    if (const auto values = ParseQueryString(uri->path + uri->query))
        called.route->call(*called.class_instance, *values);
}

}
