#include "platform/host/pdfua/printed_texts.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>
#include <string>
#include <tuple>
#include <vector>

#include "platform/host/base/boxes.h"
#include "platform/host/content/text_object.h"
#include "platform/host/fonts/font.h"
#include "platform/host/pdf/document.h"
#include "platform/host/pdfua/painted_objects.h"
#include "platform/host/validation/annotations.h"
#include "platform/host/validation/shown_content.h"

namespace host {

namespace {

struct LooseText {
  const TextObject* object;
  Matrix toPage;
  FloatRect box;

  bool RunsAcross() const { return std::abs(toPage.a) >= std::abs(toPage.b); }
};

struct TextsOfPage {
  std::vector<LooseText> loose;
  /// The number of these texts that were painted before the first text with tags, and before the last one.
  size_t before = 0;
  size_t within = 0;
  size_t tagged = 0;
  /// The box around all texts that have tags.
  FloatRect text;

  /// Takes the printed texts out. None when much else lacks tags, too.
  std::vector<LooseText> TakePrinted() {
    constexpr size_t kMost = 2000;  // nobody fills in so much
    if (tagged <= loose.size()) return {};
    loose.erase(loose.begin() + before, loose.begin() + within);
    return loose.size() > kMost ? std::vector<LooseText>() : std::move(loose);
  }
};

/// True when the text stands further away from the others than the next line would.
bool StandsOutside(const LooseText& loose, const FloatRect& text) {
  constexpr float kGap = 0.5;  // of the height
  const FloatRect& box = loose.box;
  return loose.RunsAcross() ? std::max(text.bottom - box.top, box.bottom - text.top) > kGap * (box.top - box.bottom)
                            : std::max(text.left - box.right, box.left - text.right) > kGap * (box.right - box.left);
}

/// The words of a stamp and their height on the page.
using StampPrint = std::tuple<std::u16string, long>;

/// The words as they stand on the page, and once more for each number in them that may count the pages.
std::vector<StampPrint> PrintsOf(const LooseText& loose, size_t page) {
  constexpr float kSamePlace = 3;
  constexpr size_t kLongest = 9;  // digits that the type holds
  std::u16string words;
  for (const TextEntry& entry : loose.object->Entries())
    if (const auto& font = loose.object->State().font; font && !entry.IsKerning()) words += font->Unicode(entry.code);
  const long place = std::lround((loose.RunsAcross() ? loose.toPage.f : loose.toPage.e) / kSamePlace);
  std::vector<StampPrint> prints = {{words, place}};
  constexpr std::u16string_view kDigits = u"0123456789";
  for (size_t first = 0, end; (first = words.find_first_of(kDigits, first)) != words.npos; first = end) {
    end = std::min(words.find_first_not_of(kDigits, first), words.size());
    if (end - first > kLongest) continue;
    long number = 0;
    for (size_t i = first; i < end; ++i) number = 10 * number + (words[i] - u'0');
    std::u16string counting = words;
    std::u16string start = u"#";
    for (const char digit : std::to_string(number - static_cast<long>(page))) start += static_cast<char16_t>(digit);
    prints.emplace_back(counting.replace(first, end - first, start), place);
  }
  return prints;
}

std::vector<TextsOfPage> ReadPages(QPD_Document& document, const QPD_StructTree& tree) {
  std::vector<TextsOfPage> pages(document.PageCount());
  ForAllObjects(document, &tree, [&](const PaintedObject& painted) {
    if (painted.object->Type() != kPageObjectText || painted.isArtifact || ShowsNothing(*painted.object)) return;
    const auto& text = static_cast<const TextObject&>(*painted.object);
    const FloatRect box = painted.toPage.Box(text.Box());
    TextsOfPage& page = pages[painted.pageIndex];
    if (painted.element) {
      if (page.tagged++ == 0) page.before = page.loose.size();
      page.within = page.loose.size();
      page.text = Union(page.text, box);
    } else {
      page.loose.push_back({&text, text.PreciseMatrix() * painted.toPage, box});
    }
  });
  return pages;
}

/// The boxes of the links on the page. Their words must be heard, since a link is named by them.
std::vector<FloatRect> FindLinks(QPD_Dictionary* page) {
  std::vector<FloatRect> links;
  for (const QPD_Dictionary* annotation : VisibleAnnotations(page))
    if (annotation->IsName("Subtype", "Link")) links.push_back(Ordered(annotation->GetRect("Rect")));
  return links;
}

}  // namespace

PrintedTexts FindPrintedTexts(QPD_Document& document, const QPD_StructTree& tree) {
  PrintedTexts found;
  std::map<StampPrint, std::vector<const TextObject*>> stampsOf;
  std::map<StampPrint, std::set<int>> pagesOf;
  std::vector<TextsOfPage> pages = ReadPages(document, tree);
  for (int i = 0; i < std::ssize(pages); ++i) {
    const std::vector<LooseText> printed = pages[i].TakePrinted();
    if (printed.empty()) continue;
    const std::vector<FloatRect> links = FindLinks(document.Page(i));
    for (const LooseText& text : printed) {
      found.words.insert(text.object);
      const auto isUnder = [&text](const FloatRect& link) { return HoldsCenter(link, text.box); };
      if (!StandsOutside(text, pages[i].text) || std::ranges::any_of(links, isUnder)) continue;
      for (const StampPrint& print : PrintsOf(text, i)) {
        stampsOf[print].push_back(text.object);
        pagesOf[print].insert(i);
      }
    }
  }
  for (const auto& [print, objects] : stampsOf)
    if (const size_t count = pagesOf[print].size(); count > 1 && 2 * count > pages.size())
      found.stamps.insert(objects.begin(), objects.end());
  return found;
}

}  // namespace host
