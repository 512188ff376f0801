#include "quillory/club/accounts/AuthenticationDataValue.h"

#include "engine/objects/routines/Answer.h"
#include "quillory/base/native_tools/QuilTools.h"
#include "quillory/base/saved_data/SavedData.h"

namespace Quillory::Subscription {

// Addresses may have quotes in them, so they are saved as JSON is.
const std::string& AuthenticationDataStore::Text() const {
    if (!cachedValue) cachedValue = SavedData::GetJSON(savedDataKey, defaultValue);
    return *cachedValue;
}

void AuthenticationDataStore::Write(const std::string& text) {
    if (text == Text()) return;
    loadingValues.erase(savedDataKey);
    cachedValue = text;
    SavedData::SetJSON(savedDataKey, text);
    if (QuilTools::instance) QuilTools::instance->SetValueAsync(savedDataKey, text);
    InvokeValueChangeEvent(text);
}

void AuthenticationDataStore::Load() {
    loadingValues.insert(savedDataKey);
    Loading();
}

Task<> AuthenticationDataStore::Loading() {
    while (!QuilTools::instance) co_await NextFrame;
    engine::Answer<const std::string&> answer;
    QuilTools::instance->GetValueAsync(savedDataKey, answer, defaultValue);
    const auto stored = co_await answer;

    const bool isStillWanted = loadingValues.erase(savedDataKey) > 0;
    if (!isStillWanted || !stored || stored == cachedValue) co_return;
    cachedValue = *stored;
    SavedData::SetJSON(savedDataKey, *stored);
    InvokeValueChangeEvent(*stored);
}

}
