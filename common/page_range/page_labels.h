// The names of a document's pages, such as "iv". The plug-in for document processing knows them; without it no page has
// one.
#pragma once

#include <string>
#include <vector>

#include "platform/interface/types.h"

namespace accessibility_plugin {

bool HasPageLabels(QPD_Document* document);

/// The label of the page; empty when it has none.
std::u16string GetPageLabel(QPD_Document* document, int pageIndex);

/// The index of a page with that label; -1 when there is none.
int FindPageByLabel(QPD_Document* document, const std::u16string& label);

enum class LabelUse { kReading = 0, kWriting = 1 };
int CountPagesWithLabel(QPD_Document* document, const std::u16string& label, LabelUse use);

struct PageLabel {
  std::u16string text;
  /// The label as it is written in a text of ranges.
  std::u16string insertion;
  /// The page's number, counted from 1.
  int pageNumber;
};
/// The labels that fit what was typed so far. When there are none, its letters are tried as capitals, and then as small
/// letters.
std::vector<PageLabel> FindPageLabels(QPD_Document* document, const std::u16string& typed);

}  // namespace accessibility_plugin
