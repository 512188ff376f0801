#include "tessary/analytics/ads/AdsBetweenScenes.h"

#include "tessary/analytics/ads/AdServicesWrapper.h"
#include "tessary/analytics/AnalyticsWrapper.h"
#include "tessary/shared/transitions/SceneTransitionManager.h"

using Tessary::Shared::Scene;

namespace Tessary::Analytics {

namespace {

const engine::Registered<AdsBetweenScenes> registered{"AdsBetweenScenes"};

std::string_view ActionOfLeaving(Scene scene) {
    switch (scene) {
        case Scene::TitleScreen:
            return "Leaving title screen";
        case Scene::Dollhouse:
            return "Leaving room screen";
        case Scene::HexGame:
            return "Leaving core game";
        case Scene::AvatarSelection:
            return "Leaving avatar selection";
    }
    return "Leaving scene";
}

}

void AdsBetweenScenes::OnSceneLeft(Scene left) {
    if (left != Scene::Dollhouse) AnalyticsWrapper::TrackPageView(engine::NameOf(left));
}

bool AdsBetweenScenes::TryPlay(Scene left, std::string_view place, const Action& onEnd) {
    return AdServicesWrapper::PlayAdInterstitial(onEnd, ActionOfLeaving(left), place);
}

}
