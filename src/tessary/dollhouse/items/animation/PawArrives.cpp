#include "tessary/dollhouse/items/animation/PawArrives.h"

namespace Tessary::Dollhouse {

engine::Routine PawArrives(engine::TrackEntryRef move) {
    engine::Answer<> arrived;
    if (move) {
        move->OnEvent.Add(engine::Forever, [call = engine::Action(arrived)](const std::string&) { call(); });
        move->OnComplete.Add(arrived);
    }
    co_await arrived;
}

}
