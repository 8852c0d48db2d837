// The containers of a page by their MCIDs, for those who look up many references.
#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/content/content_item_impl.h"
#include "engine/content/marked_objects.h"

namespace lumarch {

/// Keeps the items that are there when it is made.
class TaggedContainers {
 public:
  /// The page item may be empty.
  explicit TaggedContainers(const ContentItem& pageItem);

  /// Returns the containers that the reference means, in content order.
  std::vector<std::shared_ptr<IPDF_ContentItem>> Find(QPD_MarkedContentRef* reference) const;

 private:
  struct Container {
    ContentItem item;
    /// The dictionary of the page or form that the item's MCID counts in.
    QPD_Dictionary* stream;
  };

  void AddChildren(const CPDF_ContentItem& parent, QPD_Dictionary* stream);

  const CQPD_PageProxy page_;
  const MarkedObjects objects_;
  std::unordered_map<int, std::vector<Container>> byMCID_;
};

}  // namespace lumarch
