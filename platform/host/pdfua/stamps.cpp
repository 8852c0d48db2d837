/*
 * Finds repeated untagged texts by comparing pages. One walk over the painted objects lists the
 * visible texts of each page, with a print of words and place for the untagged ones. Each list is
 * then cut down to its untagged ends, and the pages of each print are counted. Objects are picked
 * last, since that needs the counts of all pages. The result holds plain pointers, valid only
 * while the page objects live.
 */
#include "platform/host/pdfua/stamps.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>
#include <string>
#include <tuple>
#include <vector>

#include "platform/host/content/text_object.h"
#include "platform/host/fonts/font.h"
#include "platform/host/pdf/document.h"
#include "platform/host/pdfua/painted_objects.h"
#include "platform/host/validation/shown_content.h"

namespace host {

namespace {

/// Words and where they stand. Stamps may count the pages.
using StampPrint = std::tuple<std::u16string, long, long>;

StampPrint PrintOf(const TextObject& text, const FloatRect& box) {
  constexpr float kSamePlace = 3;
  std::u16string words;
  for (const TextEntry& entry : text.Entries())
    if (!entry.IsKerning() && text.State().font) words += text.State().font->Unicode(entry.code);
  // "Page 7" and "Page 8" both become "Page #", but "Page 10" becomes "Page ##" and differs.
  for (char16_t& unit : words)
    if (unit >= u'0' && unit <= u'9') unit = u'#';
  // Rounding to steps of 3 absorbs small shifts: 100 and 101 both give 33 or 34 by the nearest
  // step, here 33 and 34, while 101 and 103 both give 34.
  return {words, std::lround(box.left / kSamePlace), std::lround(box.bottom / kSamePlace)};
}

struct PaintedText {
  const QPD_PageObject* object;
  StampPrint print;
  bool isTagged;
};

/// The texts in front of the first one that has tags, and those behind the last one.
std::vector<PaintedText> TakeOuter(std::vector<PaintedText> texts) {
  const auto tagged = std::ranges::count_if(texts, &PaintedText::isTagged);
  // With 5 of 10 texts tagged the page yields nothing, with 6 it goes on. An empty page also ends
  // here, so the searches below always find a tagged text.
  if (2 * tagged <= std::ssize(texts)) return {};
  const auto first = std::ranges::find_if(texts, &PaintedText::isTagged);
  const auto last = std::find_if(texts.rbegin(), texts.rend(), [](const PaintedText& one) { return one.isTagged; });
  texts.erase(first, last.base());
  return texts;
}

}  // namespace

std::unordered_set<const QPD_PageObject*> FindStamps(QPD_Document& document, const QPD_StructTree& tree) {
  std::vector<std::vector<PaintedText>> pages(document.PageCount());
  ForAllObjects(document, &tree, [&](const PaintedObject& painted) {
    if (painted.object->Type() != kPageObjectText || painted.isArtifact || ShowsNothing(*painted.object)) return;
    const auto& text = static_cast<const TextObject&>(*painted.object);
    const bool isTagged = painted.element != nullptr;
    // Tagged texts need no print, as TakeOuter drops them before prints are compared.
    pages[painted.pageIndex].push_back(
        {&text, isTagged ? StampPrint() : PrintOf(text, painted.toPage.Box(text.Box())), isTagged});
  });
  // Sets of page indices count a print once per page, however often it stands there.
  std::map<StampPrint, std::set<size_t>> pagesOf;
  for (size_t i = 0; i < pages.size(); ++i) {
    pages[i] = TakeOuter(std::move(pages[i]));
    for (const PaintedText& text : pages[i]) pagesOf[text.print].insert(i);
  }
  std::unordered_set<const QPD_PageObject*> stamps;
  // Of 4 pages a print needs 3, of 2 both; a single page never has stamps.
  for (const std::vector<PaintedText>& page : pages)
    for (const PaintedText& text : page)
      if (const size_t count = pagesOf[text.print].size(); count > 1 && 2 * count > pages.size())
        stamps.insert(text.object);
  return stamps;
}

}  // namespace host
