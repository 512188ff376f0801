#pragma once
#include <map>
#include <string>
#include <vector>

#include "quillory/base/links/DeepLinkConfigObject.h"
#include "quillory/base/links/DeepLinkController.h"
#include "quillory/Quillory.h"

namespace engine {
struct Uri;
}

namespace Quillory::DeepLinking {

/// Takes the links that the phone hands to the app, the one that started it included, and calls the
/// controller's operation that answers each. Links that the app's settings do not allow do nothing. The first
/// one that wakes stays for the whole run.
class DeepLinkingManager : public engine::Component {
public:
    static inline Ref<DeepLinkingManager> instance;

    /// Read when it wakes. Without it no link leads anywhere.
    Asset<DeepLinkConfigObject> deep_link_config;
    /// Registered when it wakes.
    std::vector<Ref<engine::Component>> controllers;

    /// Its class says which links it answers, see `DLController`. It is asked as long as it lives.
    void RegisterController(Ref<engine::Referable> controller);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    struct RouteMethodInstance {
        Ref<engine::Referable> class_instance;
        const DLRoute* route = nullptr;
    };

    std::vector<DeepLinkData> GetEnabledDeepLinks() const;
    bool IsEnabled(const engine::Uri& uri) const;
    void OnDeepLinkActivated(const std::string& url);

    std::vector<DeepLinkData> enabled_deep_links;
    std::vector<Ref<engine::Referable>> deep_link_controller_instances;
    std::map<DLControllerAttribute, std::vector<RouteMethodInstance>> controller_routes;
};

}
