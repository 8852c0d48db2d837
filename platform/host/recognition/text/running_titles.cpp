#include "platform/host/recognition/text/running_titles.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/text/edge_lines.h"
#include "platform/host/text_page/letters.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

constexpr double kOneRow = 0.5;  // of the size

/// Returns all that stands on the baseline of a line as one line, for on some pages only the columns above it may
/// divide it. Numbers are judged by themselves.
LayoutLine RowOf(const LayoutLine& line, const std::vector<LayoutLine>& lines) {
  if (!HasLetter(line.text)) return line;
  std::vector<const LayoutLine*> parts;
  for (const LayoutLine& other : lines)
    if (std::abs(other.baseline - line.baseline) < kOneRow * line.look.size) parts.push_back(&other);
  std::ranges::sort(parts, {}, [](const LayoutLine* part) { return part->box.left; });
  LayoutLine row = line;
  row.text.clear();
  for (const LayoutLine* part : parts) (row.text += row.text.empty() ? u"" : u" ") += part->text;
  return row;
}

/// Whether another line is painted over this one, as browsers do on each page with what stays on the screen.
bool IsPaintedOver(const LayoutLine& line, const std::vector<LayoutLine>& lines) {
  return std::ranges::any_of(lines, [&](const LayoutLine& other) {
    return &other != &line && std::abs(other.baseline - line.baseline) < kOneRow * line.look.size &&
           Gap(other.box, line.box) < -kHair;
  });
}

/// Text that is more than this many times as large as other text is a heading beside it.
constexpr double kAsLarge = 1.12;

/// How much further from its edge a line may stand on another page.
constexpr double kSamePlace = 3;

// How far from its edge a running title may stand, as a part of the height of the page.
constexpr double kEdge = 0.13;
/// The outermost line may stand further in: articles of small journals come on sheets with wide margins.
constexpr double kWideEdge = 0.22;

/// Returns the numbers that only the first of two titles has.
std::vector<int> Without(std::vector<int> numbers, std::vector<int> others) {
  std::ranges::sort(numbers);
  std::ranges::sort(others);
  std::vector<int> own;
  std::ranges::set_difference(numbers, others, std::back_inserter(own));
  return own;
}

bool IsNearEdge(double distance, const PageFrame& page, double edge = kEdge) {
  return distance < edge * (page.visible.top - page.visible.bottom);
}

}  // namespace

double RunningTitles::DistanceFrom(Edge edge, const LayoutLine& line, const PageFrame& page) {
  return edge == Edge::kTop ? page.visible.top - line.baseline : line.baseline - page.visible.bottom;
}

std::vector<const LayoutLine*> RunningTitles::TextOf(const PageFrame& page, const std::vector<LayoutLine>& lines) {
  std::vector<const LayoutLine*> text;
  const auto outermost = std::ranges::minmax_element(lines, {}, &LayoutLine::baseline);
  const auto canBeTitle = [&](Edge edge, const LayoutLine& line) {
    const LayoutLine& outer = edge == Edge::kTop ? *outermost.max : *outermost.min;
    const bool isOutermost = std::abs(outer.baseline - line.baseline) < line.look.size;
    return IsNearEdge(DistanceFrom(edge, line, page), page, isOutermost ? kWideEdge : kEdge);
  };
  for (const LayoutLine& line : lines)
    if (!canBeTitle(Edge::kTop, line) && !canBeTitle(Edge::kBottom, line)) text.push_back(&line);
  return text;
}

void RunningTitles::Add(const PageFrame& page, const std::vector<LayoutLine>& lines) {
  pages_ = std::max(pages_, page.index + 1);
  constexpr int kMost = 200;           // lines near the edges of one page
  constexpr size_t kShortestWord = 3;  // initials and braces are larger than anything
  int count = 0;
  const std::vector<const LayoutLine*> text = TextOf(page, lines);
  if (!text.empty()) withText_.insert(page.index);
  if (steps_.Pages() == page.index) {
    steps_.Add(text);
    copies_.Add(text);
  }
  for (const LayoutLine& line : lines) {
    if (line.text.size() > kShortestWord) largest_ = std::max(largest_, line.look.size);
    sections_.Add(page.index, line);
    for (const Edge edge : {Edge::kTop, Edge::kBottom}) {
      Place place = {page.index, edge, DistanceFrom(edge, line, page), {}, std::hash<std::u16string>()(line.text)};
      if (!IsNearEdge(place.distance, page, kWideEdge) || ++count > kMost) continue;
      if (edge == Edge::kTop) heads_.Add(page.index, place.distance, line.text);
      const LayoutLine row = RowOf(line, lines);
      if (edge == Edge::kTop) slideTitles_.Add(page.visible, row);
      if (row.text != line.text) AddPlace(row.text, place);
      AddPlace(line.text, std::move(place));
    }
  }
}

void RunningTitles::AddPlace(std::u16string_view line, Place place) {
  const std::u16string text = SortedWords(line, &place.numbers);
  places_[text].push_back(std::move(place));
}

std::vector<LayoutLine> RunningTitles::Take(const PageFrame& page, std::vector<LayoutLine>* lines) const {
  if (withText_.empty()) return {};
  std::vector<bool> isTitle(lines->size());
  for (const Edge edge : {Edge::kTop, Edge::kBottom}) Find(edge, page, *lines, &isTitle);
  bool areBesideText = withText_.contains(page.index);
  // The last page of a letter may have two lines, which stand where titles do.
  const bool isAll = std::ranges::count(isTitle, false) == 0;
  for (size_t i = 0; i < lines->size(); ++i)
    areBesideText |=
        isTitle[i] && (ReturnsBesideText((*lines)[i]) || (!isAll && ContinuesLetter(Edge::kTop, (*lines)[i], page)));
  if (!areBesideText) return {};
  std::vector<LayoutLine> titles;
  std::vector<LayoutLine> others;
  for (size_t i = 0; i < lines->size(); ++i) (isTitle[i] ? titles : others).push_back(std::move((*lines)[i]));
  *lines = std::move(others);
  return titles;
}

bool RunningTitles::AreOne(const PageFrame& page, const std::vector<LayoutLine>& row) const {
  const auto isAtEdge = [&](Edge edge) {
    const auto returns = [&](const LayoutLine& line) {
      return IsNearEdge(DistanceFrom(edge, line, page), page) && CanBeTitle(edge, line, page) &&
             EchoOf(edge, line, page) == Echo::kTheSame;
    };
    const auto isPart = [&](const LayoutLine& line) {
      return returns(line) || CountsPage(line.text, page.index, pages_);
    };
    return std::ranges::all_of(row, isPart) &&
           std::ranges::any_of(row, [&](const LayoutLine& line) { return HasLetter(line.text) && returns(line); });
  };
  return isAtEdge(Edge::kTop) || isAtEdge(Edge::kBottom);
}

bool RunningTitles::ReturnsBesideText(const LayoutLine& line) const {
  std::vector<int> numbers;
  const auto known = places_.find(SortedWords(line.text, &numbers));
  return known != places_.end() &&
         std::ranges::any_of(known->second, [this](const Place& place) { return withText_.contains(place.page); });
}

void RunningTitles::Find(Edge edge, const PageFrame& page, const std::vector<LayoutLine>& lines,
                         std::vector<bool>* isTitle) const {
  constexpr int kMostRows = 3;
  constexpr double kGap = 1.7;  // of the size, between baselines
  constexpr double kSmaller = 0.95;
  std::vector<std::pair<double, size_t>> inwards;
  for (size_t i = 0; i < lines.size(); ++i) inwards.emplace_back(DistanceFrom(edge, lines[i], page), i);
  std::ranges::sort(inwards);

  std::vector<size_t> titles;
  double outerSize = 0;
  auto next = inwards.begin();
  for (int row = 0; row < kMostRows && next != inwards.end(); ++row) {
    if (!IsNearEdge(next->first, page, row == 0 ? kWideEdge : kEdge)) return;
    const double distance = next->first;
    const double size = lines[next->second].look.size;
    // Slides have their own titles below the running ones, and some return: "Results (2/3)".
    if (edge == Edge::kTop && row > 0 && size > kAsLarge * outerSize) return;
    outerSize = size;
    bool returns = false;
    bool changes = false;
    bool countsPage = false;
    bool hasText = false;
    bool hasLabel = false;
    bool hasAmount = false;
    do {
      const LayoutLine& line = lines[next->second];
      if (!CanBeTitle(edge, line, page)) continue;
      // Only the outermost row may name a section. Several such rows below each other are the contents of a chapter.
      const bool namesSection = row == 0 && NamesSection(edge, line, page);
      const LayoutLine wholeRow = RowOf(line, lines);
      const bool isSame = TellsSource(line) || TellsTimeOfPrint(line, lines) || namesSection ||
                          ContinuesLetter(edge, wholeRow, page) || EchoOf(edge, wholeRow, page) == Echo::kTheSame;
      const Echo echo = isSame ? Echo::kTheSame : EchoOf(edge, line, page);
      if (echo != Echo::kTheSame && IsPaintedOver(line, lines)) continue;
      returns |= echo == Echo::kTheSame;
      changes |= echo != Echo::kTheSame;
      const bool isCount = CountsPage(line.text, page.index, pages_);
      countsPage |= isCount;
      // A number beside words as large as the text may be what they speak of. Browsers print the address there.
      hasText |= !isCount && !IsAddress(line) && line.look.size > kSmaller * body_.size;
      hasLabel |= EndsInColon(line);
      hasAmount |= echo == Echo::kOtherNumbers && !HasLetter(std::u16string_view(line.text).substr(0, 1));
      // The title of the chapter changes, but is a running title when it stands beside one that doesn't.
      if (echo != Echo::kOtherNumbers) titles.push_back(next->second);
    } while (++next != inwards.end() && next->first - distance < kOneRow * size);
    // A label returns on other pages, too, but belongs to the value beside it.
    returns |= countsPage && !hasText;
    if (!returns || hasAmount || (hasLabel && changes)) return;
    const bool isApart = next == inwards.end() || next->first - distance >= kGap * size;
    if (!isApart && (titles.empty() || !CanBeClose(lines[titles.back()]))) continue;
    for (const size_t title : titles) (*isTitle)[title] = true;
  }
}

bool RunningTitles::CanBeTitle(Edge edge, const LayoutLine& line, const PageFrame& page) const {
  // These sizes are in points, for the body is no sure measure: slides can have more text in their titles than anywhere
  // else, and tables and listings make the body small.
  constexpr double kLargest = 16;
  constexpr double kLargestBesideSmallPrint = 9.5;
  constexpr double kLargestPageNumber = 12;
  constexpr double kHead = 1.7;  // of the body
  // Some programs make slides of several times the size of paper.
  constexpr double kPaper = 842;
  const double sheet = std::max(page.visible.right - page.visible.left, page.visible.top - page.visible.bottom);
  const double scale = std::max(1.0, sheet / kPaper);
  const double size = line.look.size;
  const bool isPageNumber = !HasLetter(line.text) && size <= std::max(kLargestPageNumber * scale, body_.size);
  // Some journals set their name, or that of a section, like a heading on each page. One that counts, such as "Step 2",
  // may head what stands below it.
  const bool isHead = size < kHead * body_.size && kAsLarge * size < largest_ &&
                      (NamesSection(edge, line, page) ||
                       EchoOf(edge, line, page, /*numbersStay=*/edge == Edge::kTop) == Echo::kTheSame);
  const double largest = std::max((isHead ? kHead : kAsLarge) * body_.size, kLargestBesideSmallPrint * scale);
  if (size > std::min(largest, kLargest * scale) && !isPageNumber && !IsTurned(edge, line, page)) return false;
  if (edge == Edge::kTop && slideTitles_.Has(page.visible, line, body_)) return false;
  if (CanBeDeclaration(line) && !page.fields.empty()) return false;
  return std::ranges::none_of(page.fields, [&](const FloatRect& field) {
    return field.bottom < line.box.top + size && field.top > line.box.bottom - size;
  });
}

bool RunningTitles::NamesSection(Edge edge, const LayoutLine& line, const PageFrame& page) const {
  return edge == Edge::kTop && sections_.Has(page.index, line);
}

bool RunningTitles::ContinuesLetter(Edge edge, const LayoutLine& row, const PageFrame& page) const {
  if (edge != Edge::kTop || page.index == 0 || IsSlide(page.visible)) return false;
  return NamesItsPage(row.text, page.index, pages_) ||
         (row.look.size <= body_.size && sections_.HasAll(page.index, row));
}

bool RunningTitles::IsTurned(Edge edge, const LayoutLine& line, const PageFrame& page) const {
  std::vector<int> numbers;
  const auto known = places_.find(SortedWords(line.text, &numbers));
  if (known == places_.end() || !numbers.empty()) return false;
  const size_t hash = std::hash<std::u16string>()(line.text);
  return std::ranges::any_of(known->second, [&](const Place& place) {
    return place.edge == edge && place.hash != hash && std::abs(place.page - page.index) == 1 &&
           std::abs(place.distance - DistanceFrom(edge, line, page)) <= kSamePlace;
  });
}

bool RunningTitles::Counts(Edge edge, int pages, int numbers) {
  // Pages that were put in later have no number, so the numbers may count slower than the pages. At the head of a page
  // such a line may be a heading.
  const bool isBetween = pages > 0 ? numbers > 0 && numbers < pages : numbers < 0 && numbers > pages;
  return numbers == pages || (edge == Edge::kBottom && isBetween);
}

RunningTitles::Echo RunningTitles::EchoOf(Edge edge, const LayoutLine& line, const PageFrame& page,
                                          bool numbersStay) const {
  constexpr int kFewPages = 5;
  std::vector<int> numbers;
  const std::u16string text = SortedWords(line.text, &numbers);
  const auto known = places_.find(text);
  if (known == places_.end()) return Echo::kNothing;
  const double distance = DistanceFrom(edge, line, page);
  // Only the heads of the pages are asked, for at their foot the numbers of notes may rise with the pages.
  if (!numbersStay && edge == Edge::kTop && heads_.Has(page.index, distance, line.text)) return Echo::kTheSame;
  const auto isHere = [&](const Place& place) {
    return place.edge == edge && std::abs(place.distance - distance) <= kSamePlace;
  };
  const auto isOnNextPage = [&](const Place& place) { return isHere(place) && std::abs(place.page - page.index) == 1; };
  const bool canCount = !numbersStay || std::ranges::none_of(known->second, isOnNextPage);
  const int slide = steps_.SlideOf(page.index);
  int others = 0;
  int last = slide;
  bool hasOtherNumbers = false;
  for (const Place& place : known->second) {
    const int other = steps_.SlideOf(place.page);
    // Text that stays while a slide grows belongs to the slide.
    if (!isHere(place) || other == last || other == slide) continue;
    if (copies_.Are(page.index, place.page) && std::ranges::none_of(known->second, isOnNextPage)) continue;
    // A number alone must count the pages, or the slides.
    const auto fits = [&](int own, int theirs) {
      const int step = theirs - own;
      return (canCount && (Counts(edge, place.page - page.index, step) || step == other - slide)) ||
             (step == 0 && text != kAnyNumber);
    };
    // Facing pages may have the numbers in another order.
    const bool doFit = std::ranges::equal(numbers, place.numbers, fits) ||
                       (numbers.size() > 1 &&
                        std::ranges::equal(Without(numbers, place.numbers), Without(place.numbers, numbers), fits));
    if (!doFit) {
      hasOtherNumbers = true;
      continue;
    }
    last = other;
    // A line that may be a declaration is heard once, on the first page that has it.
    const bool isEnoughAlone =
        pages_ <= kFewPages && (!CanBeDeclaration(line) || numbers != place.numbers || place.page < page.index);
    if (++others > 1 || isEnoughAlone) return Echo::kTheSame;
  }
  return hasOtherNumbers && others == 0 ? Echo::kOtherNumbers : Echo::kNothing;
}

}  // namespace host
