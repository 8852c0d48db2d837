// The order in which a document's content is read.
#pragma once

#include <memory>

#include "platform/interface/types.h"

namespace lumarch {

class IPDF_Order {
 public:
  virtual ~IPDF_Order() = default;
};

/// Null while this build has no reading order.
std::unique_ptr<IPDF_Order> CreateOrder(QPD_Document* document);

}  // namespace lumarch
