#include "tessary/shared/progress/RefreshCount.h"

#include "quillory/base/saved_data/Saved.h"

namespace Tessary::Shared {

namespace {
Quillory::Saved<int> refreshes{std::string(RefreshCount::SavedDataKey)};
}

int RefreshCount::Get(int defaultCount) {
    return refreshes.IsSaved() ? refreshes.Get() : defaultCount;
}

void RefreshCount::Set(int count) {
    refreshes = count;
}

}
