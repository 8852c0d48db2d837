// The order in which the texts, tables and pictures of a page are heard, found by one search. It begins with the order
// of painting, and moves what is heard in one go to where a reader minds it less, as long as that helps.
#pragma once

#include <optional>
#include <vector>

#include "platform/host/recognition/order/order_page.h"

namespace host {

struct FoundOrder {
  /// The numbers of the lines in the order in which they are heard.
  std::vector<int> lines;
  /// The place of each line and of each object among all of them.
  std::vector<int> lineRanks;
  std::vector<int> objectRanks;
};

/// Searches for the order of the page. Returns nothing if the page was painted as it is read.
std::optional<FoundOrder> FindOrder(const OrderPage& page);

}  // namespace host
