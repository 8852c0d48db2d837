// What the series of random edits have in common.
#pragma once

#include <random>
#include <string>

#include "platform/host/application/document.h"

namespace test {

inline constexpr char kAutomaticTagging[] = "automatic tagging";
inline constexpr char kPdfUaConversion[] = "PDF/UA";

/// Now and then tags the active document automatically or converts it to PDF/UA, and answers which; mostly does nothing
/// and answers nothing. The conversion may change how pages look.
std::string ConvertAtRandom(QN_Document& document, std::mt19937& random);

enum class EmptySequences { kAreNoContent, kAreContent };

/// References to marked content that their page does not paint. Those of deleted pages don't count.
int CountReferencesWithoutContent(QPD_Document* document, EmptySequences empty = EmptySequences::kAreNoContent);
/// How often the pages say a replacement text.
int CountReplacementTexts(QPD_Document* document);
int CountCellsAndListItems(QPD_Document* document);

}  // namespace test
