// The boxes that show how a page is read.
#pragma once

#include "engine/order/items/order_data.h"

namespace lumarch {

/// Draws the boxes through the provider, as the display options want it. What takes long to find is kept with the order
/// data, because this runs whenever the page is painted.
void PreparePageOverlay(CPDFOrder_DataOper& data, int pageIndex);

}  // namespace lumarch
