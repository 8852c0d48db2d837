/*
 * Answers the host's questions about page labels from the number tree in the catalog. Each answer
 * works out the labels of all pages anew through `LabelsOf`, so a change to the document shows in
 * the next call and no state is kept. `SetPageLabelEntries` puts the procedures into a table,
 * through which callers reach them.
 */
#include "tests/support/page_labels.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <vector>

#include "platform/host/pdf/document.h"
#include "platform/host/pdf/key_tree.h"
#include "platform/interface/arrays.h"
#include "platform/interface/page_labels.h"
#include "platform/interface/string_helpers.h"

namespace test {
namespace {

// Takes the largest value that still fits, again and again. The pairs such as 9 and 4 stand in the
// table in falling order with the rest, so 14 becomes "x" and "iv". Zero gives an empty text.
std::u16string Roman(int number) {
  constexpr std::pair<int, const char16_t*> kDigits[] = {
      {1000, u"m"}, {900, u"cm"}, {500, u"d"}, {400, u"cd"}, {100, u"c"}, {90, u"xc"}, {50, u"l"},
      {40, u"xl"},  {10, u"x"},   {9, u"ix"},  {5, u"v"},    {4, u"iv"},  {1, u"i"}};
  std::u16string text;
  for (const auto& [value, digit] : kDigits)
    for (; number >= value; number -= value) text += digit;
  return text;
}

/// The labels of all pages; none for a document without them.
std::vector<std::u16string> LabelsOf(QPD_Document* document) {
  std::vector<std::u16string> labels;
  // An empty list means that the document has no labels; `IsUsed` relies on this.
  if (!document->Catalog()->Has("PageLabels")) return labels;
  const host::NumberTree sections(document->Catalog(), "PageLabels");
  std::string style;
  std::u16string prefix;
  int number = 0;
  // A page without an entry keeps the style and prefix of the page before and counts on. With
  // style "D" and "St" 5 at page 2, pages 2 and 3 are "5" and "6".
  for (int page = 0; page < document->PageCount(); ++page, ++number) {
    if (QPD_Object* section = sections.Find(page)) {
      const QPD_Dictionary& entries = *section->Dictionary();
      style = entries.GetBytes("S");
      prefix = entries.GetText("P");
      number = entries.GetInteger("St", 1);
    }
    // A section without a style has its prefix alone as the label of each page.
    const std::u16string count = style == "r" ? Roman(number) : style == "D" ? FormatWString(u"%d", number) : u"";
    labels.push_back(prefix + count);
  }
  return labels;
}

int CountPages(QPD_Document* document, QS_WideString* label, int) {
  return static_cast<int>(std::ranges::count(LabelsOf(document), TextOf(label)));
}

// The first page with this label, counted from 0, or -1. Labels may repeat, which `CountPages`
// tells.
int FindPage(QPD_Document* document, QS_WideString* label) {
  const auto labels = LabelsOf(document);
  const auto found = std::ranges::find(labels, TextOf(label));
  return found == labels.end() ? -1 : static_cast<int>(found - labels.begin());
}

int GetLabel(QPD_Document* document, int page, QS_WideString** label) {
  const auto labels = LabelsOf(document);
  // Also covers a document without labels, whose list is empty. The caller's string then stays as
  // it was.
  if (page < 0 || page >= static_cast<int>(labels.size())) return 0;
  WideStringSetText(*label, labels[page].c_str());
  return 1;
}

int IsUsed(QPD_Document* document) { return !LabelsOf(document).empty(); }

// A copy with its closing zero, from malloc. It outlives the call and goes to the caller with the
// match.
char16_t* Block(const std::u16string& text) {
  const size_t size = (text.size() + 1) * sizeof(char16_t);
  return static_cast<char16_t*>(std::memcpy(std::malloc(size), text.c_str(), size));
}

/// The labels that begin with the text.
void Match(QPD_Document* document, const char16_t* text, QS_PtrArray* matches) {
  int pageNumber = 0;
  for (const std::u16string& label : LabelsOf(document)) {
    // Counts before the filter, so labels that do not match still count. Unlike in `FindPage`, the
    // first page is 1.
    ++pageNumber;
    if (!label.starts_with(text)) continue;
    auto* match = static_cast<PageLabelMatch*>(std::malloc(sizeof(PageLabelMatch)));
    *match = {Block(label), Block(u'"' + label + u'"'), pageNumber};
    PtrArrayAdd(matches, match);
  }
}

}  // namespace

// `SetEntry` takes the signature from the entry alone, so a procedure of another signature does
// not compile.
void SetPageLabelEntries(QN_HFT* table) {
  SetEntry(table, kPageLabelGet, GetLabel);
  SetEntry(table, kPageLabelFindPage, FindPage);
  SetEntry(table, kPageLabelIsUsed, IsUsed);
  SetEntry(table, kPageLabelCountPages, CountPages);
  SetEntry(table, kPageLabelMatch, Match);
}

}  // namespace test
