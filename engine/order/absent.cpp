// The reading order is not part of this build.
#include "engine/order/order.h"

namespace lumarch {

std::unique_ptr<IPDF_Order> CreateOrder(QPD_Document*) { return nullptr; }

}  // namespace lumarch
