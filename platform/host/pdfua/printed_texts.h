// What somebody has printed onto the finished pages of a document: the answers on a form, the sums of a letter, the day
// on which it was received.
#pragma once

#include "platform/host/structure/struct_tree.h"
#include "platform/host/tagging/tagged_content.h"

namespace host {

/// Finds texts without tags on pages where nearly all else has some and was painted before them, or behind them.
///
/// A stamp stands above or below all that has tags, at the same height on most pages. Its numbers stay the same, or one
/// counts the pages. It would interrupt a listener on each page.
PrintedTexts FindPrintedTexts(QPD_Document& document, const QPD_StructTree& tree);

}  // namespace host
