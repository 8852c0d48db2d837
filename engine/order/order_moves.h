// The edits that change in which order a page is read.
#pragma once

#include "engine/order/order_data.h"

namespace lumarch {

/// See `IPDF_Order::MoveItems`.
OrderEditResult MoveOrderItems(CPDFOrder_DataOper& data, int pageIndex, const std::vector<int>& places, int target);

/// See `IPDF_Order::RetagSelection`. Where content has to stay for the page's look, only the structure moves. False
/// when nothing did.
bool ReadAreasInOrder(QPD_Document* document, int pageIndex, const std::vector<FloatRect>& areas);

}  // namespace lumarch
