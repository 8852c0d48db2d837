/*
 * Puts the operations of text pages into the function tables, as thin calls into QPD_TextPage. The
 * search by rectangle takes two steps that share foundRanges: the count call fills it, and the get
 * call then reads single ranges from it. A new count replaces the ranges of the one before, so
 * callers fetch what they need before they search again.
 */
#include "platform/host/text_page/provide.h"

#include <tuple>

#include "platform/host/base/arrays.h"
#include "platform/host/base/strings.h"
#include "platform/host/text_page/text_page.h"
#include "platform/interface/records.h"
#include "platform/interface/text_page.h"

namespace host {

namespace {

void AddLineBoxes(QPD_TextPage* textPage, int first, int count, QS_RectRegion* region) {
  if (!region) return;
  // The boxes are appended, so those that the region already holds stay in it.
  for (const FloatRect& box : textPage->LineBoxes(first, count)) region->rects.push_back(box);
}

// The caller chooses through `codes` whether the text is wanted; without it only the object and
// the entry are filled in. A negative index gives an empty text, and `count` is 0 when there is no
// object for the index.
void GetCharInfo(QPD_TextPage* textPage, int index, TextPageCharInfo* record) {
  if (!record) return;
  if (record->codes) {
    const std::u16string_view text = index < 0 ? std::u16string_view() : textPage->Text(index, 1);
    record->codes->values.assign(text.begin(), text.end());
  }
  record->object = textPage->Object(index);
  record->index = textPage->Entry(index);
  record->count = record->object ? 1 : 0;
}

void ProvideMaking(FunctionTables& tables) {
  tables.Provide(PDFTextPageNew, [](QPD_Page* page, int) { return new QPD_TextPage(page, nullptr); });
  tables.Provide(PDFTextPageNewWithOptions,
                 [](QPD_Page* page, const uint8_t*) { return new QPD_TextPage(page, nullptr); });
  tables.Provide(PDFTextPageNewForForm, [](QPD_Form* form, int) { return new QPD_TextPage(nullptr, form); });
  tables.Provide(PDFTextPageRelease, [](QPD_TextPage* textPage) { delete textPage; });
  tables.Provide(PDFTextPageParse, [](QPD_TextPage* textPage) -> int {
    textPage->Parse();
    return 1;
  });
  tables.Provide(PDFTextPageIsParsed, [](QPD_TextPage* textPage) -> int { return textPage->IsParsed(); });
}

void ProvideReading(FunctionTables& tables) {
  tables.Provide(PDFTextPageCountChars, [](QPD_TextPage* textPage) { return textPage->Count(); });
  tables.Provide(PDFTextPageGetCharInfo, GetCharInfo);
  tables.Provide(PDFTextPageGetText, [](QPD_TextPage* textPage, int first, int count, QS_WideString** out) {
    Answer(out, std::u16string(textPage->Text(first, count)));
  });
  tables.Provide(PDFTextPageGetRangeRects, [](QPD_TextPage* textPage, int first, int count, QS_RectRegion* region,
                                              int) { AddLineBoxes(textPage, first, count, region); });
}

void ProvideRanges(FunctionTables& tables) {
  tables.Provide(PDFTextPageCountRectRanges,
                 [](QPD_TextPage* textPage, float left, float top, float right, float bottom) {
                   // The arguments come with the top before the bottom, while the rectangle takes
                   // the bottom first.
                   textPage->foundRanges = textPage->RangesIn({left, bottom, right, top});
                   return static_cast<int>(textPage->foundRanges.size());
                 });
  tables.Provide(PDFTextPageGetRectRange, [](QPD_TextPage* textPage, int index, int* first, int* count) {
    // An index outside the last search leaves both results as they were.
    if (!first || !count || index < 0 || index >= static_cast<int>(textPage->foundRanges.size())) return;
    std::tie(*first, *count) = textPage->foundRanges[index];
  });
}

}  // namespace

void ProvideTextPages(FunctionTables& tables) {
  ProvideMaking(tables);
  ProvideReading(tables);
  ProvideRanges(tables);
}

}  // namespace host
