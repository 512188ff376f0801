#pragma once
#include <string>
#include <string_view>

#include "engine/ui/pointer/PointerEvents.h"
#include "quillory/Quillory.h"

namespace engine {
class Image;
class Label;
}

namespace Quillory::Subscription::UI {

/// A question. A tap folds its answer out and in again.
class FAQChildView : public engine::Component, public engine::IPointerClick {
public:
    Event<> OnClick;

    void Setup(std::string question, std::string answer);
    void OnPointerClick(const engine::PointerEvent& event) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;
    void OnDisable() override;

private:
    void Arrange();

    Ref<engine::SceneObject> root;
    Ref<engine::Image> arrow;
    Ref<engine::Label> header;
    Ref<engine::Label> body;
    /// In degrees.
    float closedArrowRotation = 0;
    float openArrowRotation = 0;
    float openCloseTime = 0.5f;
    float bodyBottomSpacing = 0;
    /// The header is as high as its text.
    bool dynamicHeader = false;
    float headerSpacing = 0;
    float transitionTimer = 0;
    bool isClosing = true;
};

/// The questions that parents ask most.
class FAQGroup : public engine::Component {
public:
    /// One of the questions was tapped.
    Event<> OnClick;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    static constexpr std::string_view SECTION_SEPARATOR = "<section_end>";
    static constexpr std::string_view QUESTION_SEPARATOR = "<question_end>";

    void Show(std::string_view text);

    /// The template of a question.
    Ref<engine::SceneObject> childViewPrefab;
    Ref<engine::SceneObject> childViewHolder;
    Ref<engine::SceneObject> faqHeader;
    std::vector<Ref<FAQChildView>> childViews;
};

}
