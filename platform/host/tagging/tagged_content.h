// The content of pages that has its place in the structure already.
#pragma once

#include <unordered_map>
#include <unordered_set>

#include "platform/interface/types.h"

namespace host {

/// Page objects with the references of the structure to them; null for artifacts. An object that is not in it has no
/// tags.
using TaggedContent = std::unordered_map<const QPD_PageObject*, QPD_StructNode*>;

/// Texts without tags that somebody has put onto finished pages.
struct PrintedTexts {
  /// Texts that return on each page and say nothing new.
  std::unordered_set<const QPD_PageObject*> stamps;
  /// Words that are read in the lines where they stand, such as the answers on a form.
  std::unordered_set<const QPD_PageObject*> words;
};

}  // namespace host
