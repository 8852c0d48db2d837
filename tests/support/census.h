// Counts in a document what no edit may lose or double.
#pragma once

#include "platform/interface/types.h"

namespace test {

enum class EmptySequences { kAreNoContent, kAreContent };

/// References to marked content that their page does not paint. Those of deleted pages don't count.
int CountReferencesWithoutContent(QPD_Document* document, EmptySequences empty = EmptySequences::kAreNoContent);
/// How often the pages say a replacement text.
int CountReplacementTexts(QPD_Document* document);
int CountCellsAndListItems(QPD_Document* document);

}  // namespace test
