// Takes a page apart into the pieces that are heard in one go.
#pragma once

#include <vector>

#include "platform/host/recognition/order/order_page.h"
#include "platform/host/recognition/order/order_piece.h"

namespace host {

/// Returns the pieces in the order of painting.
std::vector<OrderPiece> MakePieces(const OrderPage& page);

}  // namespace host
