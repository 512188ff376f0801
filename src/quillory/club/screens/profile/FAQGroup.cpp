#include "quillory/club/screens/profile/FAQGroup.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/club/controls/buttons/Conditions.h"
#include "quillory/club/layout/Offsets.h"
#include "quillory/club/sounds/SubscriptionSoundManager.h"
#include "quillory/club/texts/SubscriptionLocalizationManager.h"

namespace Quillory::Subscription::UI {

namespace {

const engine::Registered<FAQGroup> registeredGroup{"FAQGroup"};
const engine::Registered<FAQChildView> registeredView{"FAQChildView"};

/// The pieces between separators that are not empty.
std::vector<std::string_view> Pieces(std::string_view text, std::string_view separator) {
    std::vector<std::string_view> pieces;
    while (!text.empty()) {
        const std::size_t end = std::min(text.find(separator), text.size());
        if (end > 0) pieces.push_back(text.substr(0, end));
        text.remove_prefix(std::min(end + separator.size(), text.size()));
    }
    return pieces;
}

std::string TextOfThisPlatform() {
    using Texts = SubscriptionLocalizationManager;
    if (IsIOSCondition::GetValue()) return Texts::GetUIValue("faq_body_v4_ios");
    if (IsAmazonCondition::GetValue()) return Texts::GetUIValue("faq_body_v4_amazon");
    return Texts::GetUIValue("faq_body_v4_android");
}

}

void FAQGroup::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("childViewPrefab", childViewPrefab);
    field("childViewHolder", childViewHolder);
    field("faqHeader", faqHeader);
}

void FAQGroup::OnEnable() {
    Show(TextOfThisPlatform());
}

void FAQGroup::Show(std::string_view text) {
    std::size_t shown = 0;
    for (const std::string_view section : Pieces(text, SECTION_SEPARATOR)) {
        const auto parts = Pieces(section, QUESTION_SEPARATOR);
        if (parts.size() != 2) {
            QuilLogger::Log(
                "Translation text format is unsupported. There needs to be a question and an answer, "
                "separated by '<question_end>'");
            continue;
        }
        if (shown == childViews.size()) {
            childViews.push_back(
                engine::Instantiate(*childViewPrefab, childViewHolder.Get()).Get<FAQChildView>());
            childViews.back()->OnClick.Add(this, [this] { OnClick(); });
        }
        childViews[shown++]->Setup(std::string(parts[0]), std::string(parts[1]));
    }
    for (; childViews.size() > shown; childViews.pop_back()) childViews.back()->Object().Destroy();
    faqHeader->SetActive(!childViews.empty());
}

void FAQChildView::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("root", root);
    field("arrow", arrow);
    field("header", header);
    field("body", body);
    field("closedArrowRotation", closedArrowRotation);
    field("openArrowRotation", openArrowRotation);
    field("openCloseTime", openCloseTime);
    field("bodyBottomSpacing", bodyBottomSpacing);
    field("dynamicHeader", dynamicHeader);
    field("headerSpacing", headerSpacing);
}

void FAQChildView::Setup(std::string question, std::string answer) {
    header->SetText(std::move(question));
    body->SetText(std::move(answer));
    engine::RectPlacement placement = root->Placement();
    placement.anchorMin = {0, 1};
    placement.anchorMax = {1, 1};
    placement.anchoredPosition.x = 0;
    placement.sizeDelta.x = 0;
    root->SetPlacement(placement);
}

void FAQChildView::OnPointerClick(const engine::PointerEvent&) {
    isClosing = !isClosing;
    SubscriptionSoundManager::PlaySound(SubscriptionSound::ButtonClick);
    OnClick();
}

void FAQChildView::OnUpdate() {
    const float step = isClosing ? -engine::Time::Delta() : engine::Time::Delta();
    transitionTimer = std::clamp(transitionTimer + step, 0.0f, openCloseTime);
    Arrange();
}

void FAQChildView::OnDisable() {
    isClosing = true;
    transitionTimer = 0;
    if (root && header && body) Arrange();
}

void FAQChildView::Arrange() {
    engine::SceneObject& question = header->Object();
    engine::SceneObject& answer = body->Object();
    const float openness = engine::Eased(engine::Ease::OutBack, transitionTimer / openCloseTime);
    const float height = HeightOf(question) + openness * HeightOf(answer);

    ResizeTo(answer, {WidthOf(answer), body->PreferredLength(1) + bodyBottomSpacing});
    if (dynamicHeader) {
        ResizeTo(question, {WidthOf(question), header->PreferredLength(1) + headerSpacing});
        const float y = -(HeightOf(question) + headerSpacing + question.Placement().anchoredPosition.y);
        PutAt(answer, {answer.Placement().anchoredPosition.x, y});
        PutAt(arrow->Object(), {arrow->Object().Placement().anchoredPosition.x, y * 0.5f});
    }
    if (height == HeightOf(*root)) return;
    SetHeight(*root, height);
    arrow->Object().SetLocalAngles({0, 0, engine::Mix(closedArrowRotation, openArrowRotation, openness)});
}

}
