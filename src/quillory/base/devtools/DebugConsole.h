#pragma once
#include <span>
#include <string>
#include <string_view>

#include "quillory/base/versions/PackageVersion.h"
#include "quillory/Quillory.h"

namespace Quillory {

/// Receives the whole line that was entered.
using CommandCallback = Callback<const std::string&>;

/// The developers' console as the packages know it. This build has none: it never opens, and what is handed
/// to it is accepted and shown nowhere.
class DebugConsole : public engine::Component {
public:
    /// Nothing while there is no console.
    static inline Ref<DebugConsole> instance;
    static constexpr bool console_open = false;
    static inline Event<> OnShow;
    static inline Event<> OnHide;

    /// Returns the tab, an instance of the template; nothing without a console.
    static Ref<engine::SceneObject> AddTab(std::string_view name, Ref<engine::SceneObject> tab) { return {}; }
    static void RemoveTab(std::string_view name) {}
    static void AddCommand(std::string_view name, std::string_view description, CommandCallback callback,
                           bool enable_on_locked_console) {}
    static void AddSDKVersion(std::span<const PackageVersion> package_versions) {}

    void UpdateLastAdInfo(std::string_view ad_network, std::string_view ad_type, bool reward_given) {}
};

}
