/*
 * Turns the user's text selection into the places of the text objects behind it. The host gives
 * the selection as ranges of characters for each page. For every such page the content is indexed
 * first, and then each selected character is led to its object and looked up in that index. A page
 * that is selected as a whole skips the characters and returns the index itself.
 */
#include "common/text_selection.h"

#include <algorithm>
#include <set>
#include <unordered_map>

#include "common/drawing/page_views.h"
#include "engine/content/object_container.h"
#include "platform/interface/arrays.h"
#include "platform/interface/document.h"
#include "platform/interface/holders.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/records.h"
#include "platform/interface/selection.h"
#include "platform/interface/text_page.h"
#include "platform/interface/view.h"

namespace accessibility_plugin::CTextObjMgr {

namespace {

using lumarch::PageObjectLocation;

/// The text objects of a page and of the forms on it, in the order of the content.
class PageTexts {
 public:
  explicit PageTexts(QPD_Page* page) { Add(page, PDFPageGetObjectHolder(page)); }

  const std::vector<PageObjectLocation>& All() const { return locations_; }

  /// The place of the object; null when it is not on the page.
  const PageObjectLocation* Find(QPD_PageObject* object) const {
    const auto found = indices_.find(object);
    return found == indices_.end() ? nullptr : &locations_[found->second];
  }

 private:
  /// A form that is painted again adds nothing new.
  void Add(QPD_Page* page, QPD_PageObjectHolder* list) {
    // Besides sparing repeated work, this ends the recursion if a form should contain itself.
    if (!seen_.insert(list).second) return;
    for (const auto& [position, object] : lumarch::ListObjects(list)) {
      if (PageObjectGetType(object) != kPageObjectText) {
        Add(page, lumarch::GetFormObjects(object));
      } else if (indices_.try_emplace(object, locations_.size()).second) {
        locations_.push_back({page, list, position});
      }
    }
  }

  std::vector<PageObjectLocation> locations_;
  std::unordered_map<QPD_PageObject*, size_t> indices_;
  std::set<QPD_PageObjectHolder*> seen_;
};

std::vector<PageObjectLocation> CollectRanges(QS_TextRangeSet* ranges, int pageIndex, QPD_TextPage* textPage,
                                              const PageTexts& texts) {
  std::vector<PageObjectLocation> result;
  // Many characters share one object. The first of them sets its place in the result, and the
  // others are passed over.
  std::set<QPD_PageObject*> taken;
  HostHolder<DWordArrayDestroy> codes(DWordArrayNew());
  const int rangeCount = TextRangeSetCountRanges(ranges, pageIndex);
  const int characterCount = PDFTextPageCountChars(textPage);
  for (int i = 0; i < rangeCount; ++i) {
    const uint64_t range = TextRangeSetGetRange(ranges, pageIndex, i);
    // A range packs its first character into the low 32 bits and its last one, inclusive, into the
    // high 32. 0x0000000900000005 means 5 to 9; on a page of 8 characters the end is cut to 7.
    const int last = std::min(static_cast<int>(range >> 32), characterCount - 1);
    for (int index = static_cast<int>(range & 0xFFFFFFFF); index <= last; ++index) {
      TextPageCharInfo character{.codes = codes};
      PDFTextPageGetCharInfo(textPage, index, &character);
      if (!character.object || !taken.insert(character.object).second) continue;
      // An object that the index does not know has no place to report and is left out.
      if (const PageObjectLocation* location = texts.Find(character.object)) result.push_back(*location);
    }
  }
  return result;
}

std::vector<PageObjectLocation> CollectOnPage(QN_Document* document, QN_TextSelection* selection,
                                              QS_TextRangeSet* ranges, int pageIndex) {
  QN_PageView* pageView = FindPageView(document, pageIndex);
  QPD_Page* page = PageViewGetPDFPage(pageView);
  if (!page) return {};
  const PageTexts texts(page);
  // The index is already in content order, so no text page is needed here.
  if (TextSelectionIsWholePage(selection, pageIndex)) return texts.All();
  QPD_TextPage* textPage = DocumentGetTextPage(document, pageIndex, 0);
  return textPage ? CollectRanges(ranges, pageIndex, textPage, texts) : std::vector<PageObjectLocation>();
}

}  // namespace

std::map<int, std::vector<PageObjectLocation>> CollectSelectedTextObjects(QN_Document* document) {
  QN_TextSelection* selection = DocumentGetTextSelection(document);
  if (!selection) return {};
  HostHolder<TextRangeSetDestroy> ranges(TextRangeSetNew());
  HostHolder<IntArrayDestroy> pages(IntArrayNew());
  TextSelectionGetRanges(selection, ranges);
  // The pages are read from the ranges, so the ranges have to be filled from the selection first.
  TextRangeSetGetPages(ranges, pages);

  std::map<int, std::vector<PageObjectLocation>> result;
  const int pageCount = IntArrayGetSize(pages);
  for (int i = 0; i < pageCount; ++i) {
    const int pageIndex = IntArrayGetAt(pages, i);
    std::vector<PageObjectLocation> found = CollectOnPage(document, selection, ranges, pageIndex);
    if (!found.empty()) result[pageIndex] = std::move(found);
  }
  return result;
}

}  // namespace accessibility_plugin::CTextObjMgr
