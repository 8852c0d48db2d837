// What the order of painting says about that of reading. Most programs paint a page as it is read; layout programs,
// office suites and browsers paint frames and corrections whenever they were made.
#pragma once

#include <vector>

#include "platform/host/recognition/order/order_piece.h"
#include "platform/host/recognition/order/piece_places.h"
#include "platform/host/recognition/order/piece_texts.h"

namespace host {

/// True for several stories with headings of their own, or for the labels of a form, when one stands above or on the
/// left of what was painted before it.
bool IsPaintedOutOfTurn(const std::vector<OrderPiece>& pieces, const PiecePlaces& places, const PieceTexts& texts);

/// From 1 to 4: how much more than usual a move must pay, because hardly anything on the page contradicts its painting.
double TrustInPainting(const std::vector<OrderPiece>& pieces, const PiecePlaces& places, const PieceTexts& texts);

}  // namespace host
