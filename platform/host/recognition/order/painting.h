// What the order of painting says about that of reading. Most programs paint a page as it is read; layout programs,
// office suites and browsers paint frames and corrections whenever they were made.
#pragma once

#include <vector>

#include "platform/host/recognition/order/order_page.h"
#include "platform/host/recognition/order/order_piece.h"
#include "platform/host/recognition/order/piece_places.h"
#include "platform/host/recognition/order/piece_texts.h"

namespace host {

/// Was something painted plainly behind what is heard after it? These are labels of a form, stories with headings of
/// their own, rows of a page such as those of a letterhead, and names in the margin. Drawings are left out.
bool IsPaintedOutOfTurn(const OrderPage& page, const std::vector<OrderPiece>& pieces, const PiecePlaces& places,
                        const PieceTexts& texts);

/// From 1 to 4: how much more than usual a move must pay, because hardly anything on the page contradicts its painting.
double TrustInPainting(const std::vector<OrderPiece>& pieces, const PiecePlaces& places, const PieceTexts& texts);

}  // namespace host
