#include "quillory/ads/house_ads/AdScreen.h"

#include <cmath>

#include "engine/objects/Scenes.h"
#include "engine/sound/SoundThread.h"
#include "engine/text/Numbers.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace HouseAds {

namespace {
const engine::Registered<AdFrame> registered{"HouseAdFrame"};
}

void AdFrame::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("place", place);
    field("countdown", countdown);
    field("ring", ring);
    field("left", left);
    field("close", close);
    field("done", done);
}

void AdScreen::Build(engine::SceneObject& canvas) {
    auto& units = canvas.Get<engine::Canvas>();
    units.referenceResolution = {960, 720};
    units.showsWholeReference = true;
    units.Follow();
    frame = Instantiate(engine::Templates::Load("quillory/house-ads/frame"), &canvas).Get<AdFrame>();
    feature->Build(*frame->place);
    ShowWhatIsLeft();
    tell(Notice::Opened, {});
}

void AdScreen::Update(double seconds) {
    shown += seconds;
    feature->Advance(seconds);
    engine::SoundThread::Play(feature->Sound());
    ShowWhatIsLeft();

    if (const std::string reason = feature->Failure(); !reason.empty()) return End(Notice::Failed, reason);
    if (feature->Left() > 0) return;
    if (!std::exchange(isCompleted, true)) tell(Notice::Completed, {});
    over += seconds;
    if (over > time.staysAfterwards) End(Notice::Closed);
}

void AdScreen::ShowWhatIsLeft() {
    const double total = feature->Total();
    const double left = feature->Left();
    const bool isOver = left <= 0;
    const bool canClose = time.isCloseable || (time.closeableAfter > 0 && shown >= time.closeableAfter);
    frame->countdown->SetActive(total > 0 && !isOver);
    frame->ring->SetFillAmount(total > 0 ? static_cast<float>(left / total) : 0);
    frame->left->SetText(std::to_string(engine::WholeNumber(std::ceil(left))));
    frame->close->SetActive(canClose && !isOver);
    frame->done->SetActive(isOver);
}

void AdScreen::OnTap(engine::SceneObject& element) {
    if (&element == frame->close.Get() || &element == frame->done.Get()) return End(Notice::Closed);
    feature->OnTap(element);
    // Small children tap without end. Once tells as much.
    if (!std::exchange(wasClicked, true)) tell(Notice::Clicked, {});
}

void AdScreen::End(Notice notice, const std::string& reason) {
    engine::SoundThread::Play({});
    tell(notice, reason);
    Close();
}

}
