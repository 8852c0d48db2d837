// The words of a text of which only some have tags.
#pragma once

#include <vector>

#include "platform/host/tagging/region_tags.h"

namespace host {

/// A content of the text, with the region that holds it there.
struct OpenWord {
  const Region* holder;
  const RegionContent* content;
  RegionTags::Tag tag;
  /// The text in the structure that a word without tags stands beside: the one in its line, or the one above, when the
  /// word's line stands between two others of one paragraph. Null when it stands by itself.
  QPD_StructNode* neighbour = nullptr;
  bool isBefore = false;
};

/// Finds the words, which refer to the region.
std::vector<OpenWord> FindOpenWords(const Region& text, const RegionTags& tags);

}  // namespace host
