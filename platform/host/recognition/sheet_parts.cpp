#include "platform/host/recognition/sheet_parts.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <limits>
#include <set>

#include "platform/host/recognition/letters.h"

namespace host {

SheetParts::Key SheetParts::KeyOf(const std::u16string& text, const FloatRect& box) {
  return {text, std::lround(box.left), std::lround(box.bottom), std::lround(box.right), std::lround(box.top)};
}

void SheetParts::Add(const std::vector<LayoutLine>& lines, const std::vector<FoundFigure>& figures) {
  std::set<Key> found;
  for (const LayoutLine& line : lines) found.insert(KeyOf(line.text, line.box));
  for (const FoundFigure& figure : figures) found.insert(KeyOf({}, figure.box));
  for (const Key& key : found) ++pagesWith_[key];
  ++pages_;
}

void SheetParts::Finish(const TextLook& body) {
  constexpr int kFewestPages = 3;
  constexpr int kFewestForText = 5;
  constexpr double kNearlyAll = 0.7;
  const double small = 0.8 * body.size;
  const auto returns = [this](int pages) { return pages >= kNearlyAll * pages_; };
  double returning = 0;  // slides have few words, but large ones: this counts room, not letters
  double others = 0;
  long from = std::numeric_limits<long>::max();
  long to = std::numeric_limits<long>::min();
  for (const auto& [key, pages] : pagesWith_) {
    const auto& [text, left, bottom, right, top] = key;
    if (!HasLetter(text)) continue;
    (returns(pages) ? returning : others) += double(pages) * (right - left) * (top - bottom);
    if (returns(pages) || top - bottom < small) continue;
    from = std::min(from, left);
    to = std::max(to, right);
  }
  // The labels of a form stand among what is filled in, and are seldom small.
  std::erase_if(pagesWith_, [&](const auto& part) {
    const auto& [text, left, bottom, right, top] = part.first;
    const bool isBeside = right < from || left > to;
    const bool canBeText = pages_ < kFewestForText || !isBeside || top - bottom >= small;
    return !returns(part.second) || (!text.empty() && canBeText);
  });
  if (pages_ < kFewestPages || returning >= others) pagesWith_.clear();
}

std::vector<LayoutLine> SheetParts::Take(std::vector<LayoutLine>* lines) const {
  if (pagesWith_.empty()) return {};
  const auto isText = [this](const LayoutLine& line) { return !pagesWith_.contains(KeyOf(line.text, line.box)); };
  const auto first = std::stable_partition(lines->begin(), lines->end(), isText);
  std::vector<LayoutLine> taken(std::make_move_iterator(first), std::make_move_iterator(lines->end()));
  lines->erase(first, lines->end());
  return taken;
}

bool SheetParts::Has(const FoundFigure& figure) const {
  return figure.texts.empty() && pagesWith_.contains(KeyOf({}, figure.box));
}

}  // namespace host
