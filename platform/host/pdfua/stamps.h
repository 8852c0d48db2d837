// What somebody has stamped on the finished pages of a document, such as the day on which it was received.
#pragma once

#include <unordered_set>

#include "platform/host/structure/struct_tree.h"

namespace host {

/// Texts without tags that return in their place on most pages, where nearly all else has tags and was painted before
/// them, or behind them. Whoever listens would be interrupted by them on each page.
std::unordered_set<const QPD_PageObject*> FindStamps(QPD_Document& document, const QPD_StructTree& tree);

}  // namespace host
