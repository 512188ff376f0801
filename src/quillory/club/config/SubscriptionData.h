#pragma once
#include <string>

#include "engine/authored/Fields.h"

namespace Quillory::Subscription {

/// What the club's configuration says of this app.
struct AppInfo {
    /// The club is set up for the app, and on which platforms.
    bool active = false;
    bool android = false;
    // What the club allows the app's ads.
    bool rew = false;
    bool interstitial = false;
    bool promo_panel = false;
    /// The app that the document was made for.
    std::string bundle;

    void Fields(engine::FieldVisitor& field);
};

/// Switches of the panel.
struct SubscriptionSettings {
    /// The web tab has something to show.
    bool zeruzev_enabled = false;
    bool show_privo_visuals = false;

    void Fields(engine::FieldVisitor& field);
};

/// The club's configuration.
struct SubscriptionData {
    std::string version;
    std::string country;
    AppInfo app_info;
    SubscriptionSettings settings;

    void Fields(engine::FieldVisitor& field);
};

}
