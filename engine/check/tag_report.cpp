/*
 * Joins strings into one HTML page about the results of automatic tagging: a summary, the
 * recognised things by page, the figures that lack alternate text, an introduction and hints. The
 * parts link to each other by ids that are made from the displayed texts, so a link and its target
 * must use the same helper with the same text. The texts come from the provider by number, and
 * rows of them are reached by adding a category or confidence to the first number. The count of
 * figures is read once, in the constructor, and decides alike in the summary, the figure section
 * and the hints whether figures appear.
 */
#include "engine/check/tag_report.h"

#include <algorithm>
#include <iterator>

#include "engine/check/finding_places.h"
#include "engine/content/provider_proxy.h"
#include "engine/content/rects.h"
#include "platform/interface/accessibility_rules.h"
#include "platform/interface/string_helpers.h"

namespace lumarch {

namespace {

// Must agree with the rows in TagReportText: names take 4 to 12 and hints 20 to 28, nine each,
// with other texts right behind them.
constexpr uint32_t kCategories = 9;
// Likewise the confidences take 13 to 17, and 18 is already a different text.
constexpr uint32_t kConfidences = 5;

constexpr char16_t kStyle[] =
    u"\t\t\t\tdd { margin: 0; }\r\n"
    u"\t\t\t\tli { list-style:square;}\r\n"
    u"\t\t\t\ttd.cattitle {background-color: #FFF;}\r\n"
    u"\t\t\t\t</style>\r\n"
    u"</head>\r\n";

std::u16string Link(const std::u16string& target, const std::u16string& label) {
  return u"<a href=\"" + target + u"\">" + label + u"</a>";
}

std::u16string SectionAnchor(const std::u16string& heading) { return u"Velto_" + heading; }
// BuildHint sets this id, and BuildPageItems and BuildFigures link to it, so they must all pass
// the same name.
std::u16string FixAnchor(const std::u16string& name) { return u"FixCategory_" + name; }

std::u16string SectionHeading(const std::u16string& heading) {
  return u"<h2 id=\"" + SectionAnchor(heading) + u"\">" + heading + u"</h2>";
}

/// Returns the target of a link. When that is clicked, the report's panel highlights the place in the document.
std::u16string PlaceLink(uint32_t pageIndex, const FloatRect& rect) {
  // The page counts from 0 here, unlike in the labels: a place on the page labelled 1 gets page=0.
  // The box goes in as left, bottom, right, top, which is not the order of its reading on screen.
  return FormatWString(u"<VeltoHighLight>page=%drect=%f,%f,%f,%f", pageIndex, rect.left, rect.bottom, rect.right,
                       rect.top);
}

}  // namespace

// Without `figures` the count is 0, and BuildFigures returns before it would use the null pointer.
CAccTagReportManager::CAccTagReportManager(QPD_Document* document, const AutoTagReportMap& pages,
                                           IPDF_CheckResults* figures, IPDF_ResultsProvide& provider)
    : document_(document),
      pages_(pages),
      figures_(figures),
      provider_(provider),
      figureCount_(figures ? figures->GetRuleItemCount(kFigureTextRule) : 0) {}

// The value goes straight into a printf-like format, so names are passed as c_str() and not as
// string objects, and the provider's placeholder must fit the type. The definition can stay in
// this file because only its own methods call it.
template <typename Value>
std::u16string CAccTagReportManager::Text(uint32_t formatId, Value value) const {
  return FormatWString(Text(formatId).c_str(), value);
}

std::u16string CAccTagReportManager::Numbered(uint32_t first, uint32_t number, uint32_t count) const {
  // Keeps a number beyond the row from reaching the next one: category 8 gives text 12, while 9
  // gives an empty string instead of text 13, a confidence. A negative category turns into a huge
  // unsigned number and is caught as well.
  return number < count ? Text(first + number) : std::u16string();
}

std::u16string CAccTagReportManager::BuildReport() {
  if (pages_.empty()) return {};
  // The file name doesn't come from the provider's texts and may hold characters such as "&" or
  // "<", so it is escaped before it goes into the title.
  const std::u16string fileName = EscapeHtml(GetProvider().GetDocumentFileName(document_));
  return BuildReportHead(kStyle, Text(kTagReportTitleOf, fileName.c_str())) + BuildSummary() + BuildPages() +
         BuildFigures() + BuildIntroduction() + BuildHints() + BuildReportTail(Text(kTagReportBackToTop));
}

std::u16string CAccTagReportManager::BuildSummary() const {
  // The anchor comes from the section's heading, not from the label, because a label may carry a
  // count that the heading lacks.
  const auto entry = [&](uint32_t sectionId, const std::u16string& label) {
    return u"<li>" + Link(u"#" + SectionAnchor(Text(sectionId)), label) + u"</li>";
  };
  std::u16string summary = u"<h2>" + Text(kTagReportSummary) + u"</h2><ul>" +
                           entry(kTagReportIntroduction, Text(kTagReportIntroduction)) +
                           entry(kTagReportPages, Text(kTagReportPageCountOf, static_cast<int>(pages_.size())));
  // Uses the same condition as BuildFigures, or the entry would link to a section that isn't
  // written.
  if (figureCount_ > 0) summary += entry(kTagReportFigures, Text(kTagReportFigureCountOf, figureCount_));
  return summary + entry(kTagReportHints, Text(kTagReportHints)) + u"</ul>";
}

std::u16string CAccTagReportManager::BuildPages() const {
  std::u16string section = SectionHeading(Text(kTagReportPages)) + u"\r\n";
  // Walks with iterators because BuildPageLinks needs the neighbours of each entry.
  for (auto page = pages_.begin(); page != pages_.end(); ++page) {
    section += u"<p id=\"" + PageLabel(page->first) + u"\">" + BuildPageLinks(page) +
               BuildPageItems(page->first, page->second) + u"</p>\r\n";
  }
  return section;
}

std::u16string CAccTagReportManager::BuildPageLinks(AutoTagReportMap::const_iterator page) const {
  // Neighbours are the next entries in the map, not in the document. With only the indexes 0 and 3
  // recorded, "next" on page 1 leads to page 4. `page` must not be end(), or std::next would be
  // undefined.
  const bool hasPrevious = page != pages_.begin(), hasNext = std::next(page) != pages_.end();
  const auto link = [&](AutoTagReportMap::const_iterator other, uint32_t labelId) {
    return Link(u"#" + PageLabel(other->first), Text(labelId));
  };
  std::u16string links = PageLabel(page->first) + u":";
  if (hasPrevious) links += link(std::prev(page), kTagReportPreviousPage);
  if (hasPrevious && hasNext) links += u"|";
  if (hasNext) links += link(std::next(page), kTagReportNextPage);
  return links;
}

std::u16string CAccTagReportManager::BuildPageItems(uint32_t pageIndex, const AutoTagPageReport& page) const {
  std::u16string items = u"<ul>";
  for (const auto& [category, places] : page) {
    const std::u16string name = Numbered(kTagReportFirstCategory, category, kCategories);
    items += u"<li>" + Text(kTagReportCategoryOf, name.c_str()) +
             Link(u"#" + FixAnchor(name), u"(" + Text(kTagReportFixOf, name.c_str()) + u")") + u"<br>";
    // Numbers start again at 1 for each category on each page.
    int number = 0;
    for (const auto& [rect, confidence] : places) {
      items += FormatWString(u"%d.", ++number) +
               Link(PlaceLink(pageIndex, rect), Numbered(kTagReportFirstConfidence, confidence, kConfidences)) +
               u"<br>";
    }
    items += u"</li>";
  }
  return items + u"</ul>";
}

std::u16string CAccTagReportManager::BuildFigures() const {
  if (figureCount_ == 0) return {};
  const std::u16string name = Text(kTagReportAlternateText);
  std::u16string section = SectionHeading(Text(kTagReportFigures)) +
                           Link(u"#" + FixAnchor(name), Text(kTagReportFixOf, name.c_str())) + u"<ul>";
  // One locator serves all figures, so that its annotation map and its last measured page are
  // reused from one to the next.
  FindingPlaces places(document_);
  for (uint32_t i = 0; i < figureCount_; ++i) {
    // The holder that GetRuleItem returns lives until the end of this statement. That is enough,
    // because Locate returns its result by value.
    const FindingPlace place = places.Locate(figures_->GetRuleItem(kFigureTextRule, i).get());
    // A figure without a page or a visible box gives the panel nothing to highlight, so it is left
    // out, and the list can be shorter than the count in the summary.
    if (place.pageIndex < 0 || !HasExtent(place.rect)) continue;
    section += u"<li>" + Link(PlaceLink(place.pageIndex, place.rect), Text(kTagReportFigureOf, place.pageIndex + 1)) +
               u"</li>";
  }
  return section + u"</ul>";
}

std::u16string CAccTagReportManager::BuildIntroduction() const {
  return SectionHeading(Text(kTagReportIntroduction)) + u"<p>" + Text(kTagReportIntroductionText) + u"</p>";
}

std::u16string CAccTagReportManager::BuildHints() const {
  // Keeps each category once, in the order of first appearance: pages with {2, 5} and {1, 2} give
  // 2, 5, 1. A repeated hint would repeat its id, too.
  std::vector<int> categories;
  for (const auto& [pageIndex, page] : pages_) {
    for (const auto& [category, places] : page)
      if (std::ranges::find(categories, category) == categories.end()) categories.push_back(category);
  }
  std::u16string section = SectionHeading(Text(kTagReportHints));
  for (const int category : categories) {
    // Beyond the row the sums would hit unrelated texts: category 9 would take 4 + 9 = 13, a
    // confidence, as its name and 20 + 9 = 29, a section heading, as its hint.
    if (category >= 0 && category < static_cast<int>(kCategories))
      section += BuildHint(Text(kTagReportFirstCategory + category), kTagReportFirstHint + category);
  }
  if (figureCount_ > 0) section += BuildHint(Text(kTagReportAlternateText), kTagReportAlternateTextHint);
  return section;
}

std::u16string CAccTagReportManager::BuildHint(const std::u16string& name, uint32_t hintId) const {
  return u"<h3 id=\"" + FixAnchor(name) + u"\">" + Text(kTagReportFixOf, name.c_str()) + u"</h3><p>" + Text(hintId) +
         Link(u"<VeltoReadingOrder>", Text(kTagReportReadingOrder)) + u"</p>";
}

}  // namespace lumarch
