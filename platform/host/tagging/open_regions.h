// Finds what has no tags on a page, while the rest of the page keeps its own.
//
// The layout judges the whole page. Here its regions lose what has tags: words that are left over in a line join the
// text beside them, other parts stand by themselves, and each gets its place between the tags that are read before and
// after it.
#pragma once

#include <vector>

#include "platform/host/recognition/region.h"
#include "platform/host/structure/struct_tree.h"
#include "platform/host/tagging/tagged_content.h"

namespace host {

struct RegionPlace {
  /// The node that the region is put beside. Null for a region that follows the one before it.
  QPD_StructNode* neighbour = nullptr;
  bool isBefore = false;
  /// True when only the kids of the region get elements, since it goes on with what the neighbour is a part of.
  bool joins = false;
  /// An empty element that the kids of the region fill; it takes the place of a neighbour.
  QPD_StructElement* holder = nullptr;
};

struct OpenRegions {
  Region page;
  /// The place of each kid of the page.
  std::vector<RegionPlace> places = {};
  /// True when nothing of the page has a place in the structure yet, so that its regions follow each other.
  bool isNewPage = false;
};

OpenRegions FindOpenRegions(Region page, const TaggedContent& tagged, const PrintedTexts& printed,
                            const QPD_StructTree& tree);

}  // namespace host
