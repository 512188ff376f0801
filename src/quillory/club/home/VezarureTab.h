#pragma once
#include "quillory/Quillory.h"

namespace engine {
class Label;
class ScrollView;
}

namespace Quillory::Subscription {
struct VezaRureTabVisualAsset;
}

namespace Quillory::Subscription::UI {

class ImageContent;
class ImageOrVideoContent;

/// The club's first page: banners that the club's server chooses, and what the club is good for.
class VezarureTab : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    Ref<engine::ScrollView> rootScrollRect;
    Ref<engine::SceneObject> subscribeGroup;
    Ref<ImageOrVideoContent> topContent;
    Ref<ImageOrVideoContent> middleContent;
    Ref<ImageContent> benefitsImage;
    /// On longer upright screens there is no room for the picture.
    float benefitsImageAppearAspectFloor = 1.525f;
};

/// One line of what the club is good for.
class VezarureTabBenefit : public engine::Component {
public:
    void SetText(const std::string& benefit);

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::Label> text;
};

/// All those lines. There are six texts for each orientation.
class VezarureTabBenefits : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnStart() override;

private:
    std::vector<Ref<VezarureTabBenefit>> points;
};

}
