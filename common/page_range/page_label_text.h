// Sets of pages written with numbers and with the labels that a document gives its pages: 1-3,"iv".
//
// A number is the place of a page in the document, not its label.
#pragma once

#include <string>
#include <vector>

#include "platform/interface/types.h"

namespace accessibility_plugin {

struct LabelTextResult {
  enum Problem {
    kNone,
    /// Several pages have the label; one of them was taken.
    kAmbiguous,
    /// There are no pages.
    kWrong,
  };

  /// Indices in the order of the text, each once.
  std::vector<int> pages;
  Problem problem = kNone;
  /// The part of the text that the problem is about; "?" when something is missing at the end.
  std::u16string culprit;
};

LabelTextResult ParseLabelText(const std::u16string& text, QPD_Document* document);

/// The text for a set of pages, without a comma at the end. With `useLabels` a page is named by its label, unless other
/// pages have it too.
std::u16string FormatPageRanges(std::vector<int> pages, QPD_Document* document, bool useLabels);

}  // namespace accessibility_plugin
