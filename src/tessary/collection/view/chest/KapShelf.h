#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "tessary/collection/view/CollectionViewScrollViewBase.h"

namespace Tessary::Collection {

class CollectionKap;

/// The kaps to which the pieces of a chest fly.
class KapShelf : public CollectionViewScrollViewBase {
public:
    /// Nothing for an animal that has no kap.
    virtual Ref<CollectionKap> GetKap(std::string_view fullKey) const = 0;
    /// Brings the first of these animals to the top, then calls back.
    virtual void ScrollToRewards(const std::vector<std::string>& fullKeys, float scrollTime,
                                 Action callback) = 0;
    /// A piece lands that was held back until now.
    virtual void OnAddKapPiece(const std::string& fullKey) = 0;
};

}
