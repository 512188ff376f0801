#pragma once
#include <string>
#include <vector>

#include "engine/objects/authored/DataAsset.h"

namespace Tessary::Dollhouse {

/// So many pieces together cost this.
struct KapPiecePrice {
    /// For whoever edits the list.
    std::string name;
    int piecesCount = 1;
    int price = 0;

    void Fields(engine::FieldVisitor& field);
};

/// Each of so many pieces costs this.
struct KapPiecePriceRange {
    std::string name;
    int piecesCountMin = 1;
    int piecesCountMax = 1;
    int pricePerPiece = 0;

    void Fields(engine::FieldVisitor& field);
};

/// What missing pieces of an animal cost, in coins. Both lists have at least one row; the last one holds for
/// all counts that no row has.
class KapPiecesPriceData : public engine::DataAsset {
public:
    int GetPrice(bool isMulticolor, int count) const {
        return isMulticolor ? GetMultiColorKapPiecesPrice(count) : GetSingleColorKapPiecesPrice(count);
    }
    int GetSingleColorKapPiecesPrice(int count) const;
    int GetMultiColorKapPiecesPrice(int count) const;

    void Fields(engine::FieldVisitor& field) override;

private:
    std::vector<KapPiecePrice> singleColorKapPiecePriceList;
    std::vector<KapPiecePriceRange> multiColorKapPiecePriceList;
};

}
