#include "tessary/collection/UsedKapsData.h"

namespace Tessary::Collection {

namespace {
const engine::Registered<UsedKapsData> registered{"UsedKapsData"};
}

void UsedKapsData::OnWake() {
    MonoSingleton::OnWake();
    if (!IsKept()) return;
    Object().SetPersistent();
    LoadUsedKapKeys();
}

bool UsedKapsData::IsUsed(std::string_view animalKey) {
    return Instance()->IsKapUsed(animalKey);
}
void UsedKapsData::SaveAsUsed(std::string_view animalKey) {
    Instance()->SaveKapAsUsed(animalKey);
}
void UsedKapsData::RemoveFromUsed(std::string_view animalKey) {
    Instance()->RemoveKapFromUsed(animalKey);
}

void UsedKapsData::SaveKapAsUsed(std::string_view animalKey) {
    if (usedKapKeys.Add(animalKey)) SaveUsedKapKeys();
}

void UsedKapsData::RemoveKapFromUsed(std::string_view animalKey) {
    if (usedKapKeys.Remove(animalKey)) SaveUsedKapKeys();
}

}
