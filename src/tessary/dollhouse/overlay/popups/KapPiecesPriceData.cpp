#include "tessary/dollhouse/overlay/popups/KapPiecesPriceData.h"

#include <algorithm>

namespace Tessary::Dollhouse {

namespace {

const engine::RegisteredData<KapPiecesPriceData> registered{"KapPiecesPriceData"};

template <class Row, class Fits>
const Row& FindOrLast(const std::vector<Row>& rows, Fits fits) {
    const auto found = std::find_if(rows.begin(), rows.end(), fits);
    return found == rows.end() ? rows.back() : *found;
}

}

void KapPiecePrice::Fields(engine::FieldVisitor& field) {
    field("name", name);
    field("piecesCount", piecesCount);
    field("price", price);
}

void KapPiecePriceRange::Fields(engine::FieldVisitor& field) {
    field("name", name);
    field("piecesCountMin", piecesCountMin);
    field("piecesCountMax", piecesCountMax);
    field("pricePerPiece", pricePerPiece);
}

void KapPiecesPriceData::Fields(engine::FieldVisitor& field) {
    field("singleColorKapPiecePriceList", singleColorKapPiecePriceList);
    field("multiColorKapPiecePriceList", multiColorKapPiecePriceList);
}

int KapPiecesPriceData::GetSingleColorKapPiecesPrice(int count) const {
    return FindOrLast(singleColorKapPiecePriceList,
                      [=](const KapPiecePrice& row) { return row.piecesCount == count; })
        .price;
}

int KapPiecesPriceData::GetMultiColorKapPiecesPrice(int count) const {
    const KapPiecePriceRange& row =
        FindOrLast(multiColorKapPiecePriceList, [=](const KapPiecePriceRange& range) {
            return range.piecesCountMin <= count && count <= range.piecesCountMax;
        });
    return count * row.pricePerPiece;
}

}
