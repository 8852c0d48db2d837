// What somebody has printed onto the finished pages of a document: the answers on a form, the sums of a letter, the day
// on which it was received.
#pragma once

#include "platform/host/structure/struct_tree.h"
#include "platform/host/tagging/tagged_content.h"

namespace host {

/// Texts without tags on pages where nearly all else has some and was painted before them, or behind them.
///
/// A stamp stands above or below all that has tags, at the same height on most pages. Its numbers stay, or one counts
/// the pages. Whoever listens would be interrupted by it on each of them.
PrintedTexts FindPrintedTexts(QPD_Document& document, const QPD_StructTree& tree);

}  // namespace host
