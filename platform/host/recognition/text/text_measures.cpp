/*
 * Sums up letters by look, line distances and line starts over all pages, then settles on one body
 * look, a leading for each size, the column starts and the watermarks. The Add methods mostly
 * raise counts, page by page. Finish turns these into results, and the body look has to come
 * before the columns, whose spacing is measured in body sizes. The queries read those results, so
 * they mean something only after Finish.
 */
#include "platform/host/recognition/text/text_measures.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/lines/line_pairs.h"
#include "platform/host/recognition/words/color_hash.h"

namespace host {

namespace {

constexpr double kSteps = 4;  // distances are counted in quarters of a point

}  // namespace

// Half points are the unit, so sizes from 9.75 to just under 10.25 share key 20 and small
// differences in scaling don't split a look.
int TextMeasures::KeyOf(double size) { return static_cast<int>(std::lround(2 * size)); }

TextMeasures::SeenDrawing TextMeasures::SeenAs(const Drawing& drawing) {
  const FloatRect& box = drawing.box;
  // Sides are rounded to whole points, so that a drawing matches itself on another page despite
  // tiny shifts. The colour must be equal.
  return {ColorOf(*drawing.object), std::lround(box.left), std::lround(box.bottom), std::lround(box.right),
          std::lround(box.top)};
}

void TextMeasures::Count(const TextLook& look, size_t letters, Looks* looks) {
  Look& known = (*looks)[{KeyOf(look.size), look.isBold, look.isItalic, look.isFixed, look.isInCapitals}];
  // The first look with letters stands for the whole entry, with its exact size, though later ones
  // may differ slightly.
  if (known.letters == 0) known.look = look;
  known.letters += letters;
  if (look.face != 0) known.faces[look.face] += letters;
}

void TextMeasures::AddTables(const PagePieces& page, const std::vector<FoundTable>& tables) {
  for (const FoundTable& table : tables)
    for (const FoundCell& cell : table.cells)
      for (const int index : cell.texts) {
        // The indices count within the texts of this page, so the tables must have been found on
        // the same page.
        const TextPiece& text = page.texts[index];
        Count({text.size, text.isBold, text.isItalic, text.isFixed, text.face, text.color}, text.text.size(),
              &looksInTables_);
      }
}

void TextMeasures::AddWatermarks(const PagePieces& page) {
  // Pages without watermarks count too, as Finish compares against this total.
  ++pages_;
  for (const Drawing& letters : page.watermarks) drawnWatermarks_.insert(SeenAs(letters));
  // Words that look alike are one watermark, which lies across the middle of the page as a whole.
  const auto lookOf = [](const TextPiece& text) { return std::tuple(text.aslant, text.size, text.color); };
  std::map<std::tuple<int, double, uint64_t>, FloatRect> places;
  for (const TextPiece& text : page.texts)
    if (text.aslant != 0) places[lookOf(text)] = Union(places[lookOf(text)], text.box);
  // A set, so that a word repeated on one page counts once for it.
  std::set<std::u16string> across;
  for (const TextPiece& text : page.texts) {
    if (text.aslant == 0) continue;
    if (text.isUnread) watermarks_.insert(text.text);
    // The joint box of all words of that look is tested, so a word off the centre counts with its
    // neighbours.
    if (HoldsCenter(places[lookOf(text)], page.sheet)) across.insert(text.text);
  }
  for (const std::u16string& text : across) ++pagesAcross_[text];
}

void TextMeasures::Add(const std::vector<LayoutLine>& lines) {
  for (size_t i = 0; i < lines.size(); ++i) {
    const LayoutLine& line = lines[i];
    const TextLook& look = line.look;
    Count(look, line.text.size(), &looks_);
    ++starts_[static_cast<int>(std::lround(line.start))];
    if (line.text.ends_with(u'.') || (i > 0 && IsMidSentence(lines[i - 1], line)) ||
        (i + 1 < lines.size() && IsMidSentence(line, lines[i + 1])))
      lettersInSentences_ += line.text.size();

    if (i == 0) continue;
    const LayoutLine& last = lines[i - 1];
    // Baselines grow upwards: a line further down gives a positive distance.
    const double distance = last.baseline - line.baseline;
    const bool areStacked = last.start < line.end && line.start < last.end;
    // At size 10 this keeps distances between 8 and 22 points, which leaves out lines side by side
    // and wide gaps.
    if (KeyOf(last.look.size) == KeyOf(look.size) && areStacked && distance > 0.8 * look.size &&
        distance < 2.2 * look.size)
      ++distances_[KeyOf(look.size)][static_cast<int>(std::lround(distance * kSteps))];
  }
  CountLongSentences(lines);
}

void TextMeasures::CountLongSentences(const std::vector<LayoutLine>& lines) {
  Looks looks;
  // Only lines with a sentence running in from above and on below count, so it takes three lines
  // at least.
  for (size_t i = 1; i + 1 < lines.size(); ++i)
    if (IsMidSentence(lines[i - 1], lines[i]) && IsMidSentence(lines[i], lines[i + 1]))
      Count(lines[i].look, lines[i].text.size(), &looks);
  const auto most = std::ranges::max_element(looks, {}, [](const auto& known) { return known.second.letters; });
  // Each page gives one vote, to the look with most such letters. Add has counted these lines
  // before, so the entry exists.
  if (most != looks.end()) ++looks_[most->first].pages;
}

size_t TextMeasures::LettersOf(const Looks& looks) {
  size_t letters = 0;
  for (const auto& [key, known] : looks) letters += known.letters;
  return letters;
}

TextLook TextMeasures::Look::WithUsualFace() const {
  TextLook usual = look;
  const auto face = std::ranges::max_element(faces, {}, &std::pair<const size_t, size_t>::second);
  usual.face = face == faces.end() ? 0 : face->first;
  return usual;
}

const TextMeasures::Look& TextMeasures::MostUsed(const Looks& looks) {
  // Documents about programs can hold more program text than any other, and still are written around it.
  constexpr double kEnough = 0.2;
  // Static, since a reference to it is returned when there are no letters.
  static const Look kNone;
  const size_t letters = LettersOf(looks);
  size_t fixed = 0;
  for (const auto& [key, known] : looks) fixed += known.look.isFixed ? known.letters : 0;
  // With 1000 letters, more than 200 outside fixed width rule program text out.
  const bool isAboutPrograms = letters - fixed > kEnough * letters;
  const Look* most = &kNone;
  for (const auto& [key, known] : looks)
    if (known.letters > most->letters && !(isAboutPrograms && known.look.isFixed)) most = &known;
  return *most;
}

/// Returns the look of running text. An index, notes or program text in small print can be longer than it. But running
/// text is larger, and its sentences go on over many lines on more pages. A title may do so on one.
const TextMeasures::Look& TextMeasures::TextAround(const Look& mostUsed) const {
  // A larger look replaces this one only if it leads on more pages, and on two at least.
  const Look* text = &mostUsed;
  for (const auto& [key, known] : looks_)
    if (known.look.size > mostUsed.look.size && !known.look.isBold && !known.look.isFixed &&
        known.pages > std::max(text->pages, 1))
      text = &known;
  return *text;
}

TextLook TextMeasures::LookBelowHeadings() const {
  constexpr double kHardlyAny = 0.2;
  const size_t letters = LettersOf(looks_);
  const size_t inTables = LettersOf(looksInTables_);
  // With 1000 letters in tables and 600 outside, 150 in sentences make the others titles, while
  // 250 leave the body look in force.
  const bool areTitles = letters < inTables && lettersInSentences_ < kHardlyAny * inTables;
  return letters < kHardlyAny * inTables || areTitles ? MostUsed(looksInTables_).WithUsualFace() : body_;
}

void TextMeasures::Finish() {
  const Look& mostUsed = MostUsed(looks_);
  mostUsed_ = mostUsed.WithUsualFace();
  body_ = TextAround(mostUsed).WithUsualFace();
  FindColumns();
  // Of ten pages, six are enough and five are not. A single page never is.
  for (const auto& [text, count] : pagesAcross_)
    if (count > 1 && 2 * count > pages_) watermarks_.insert(text);
  for (const auto& [key, counts] : distances_) {
    int highest = 0;
    for (const auto& [distance, count] : counts) highest = std::max(highest, count);
    // Lists and headings can make a wider distance the most frequent one.
    const auto usual = std::find_if(counts.begin(), counts.end(),
                                    [highest](const auto& entry) { return entry.second >= 0.4 * highest; });
    // Writers round baselines to pixels, so that neighbouring distances are one.
    int count = 0;
    int sum = 0;
    // Takes in distances up to one point above the usual one. With 48 quarters seen 50 times, 49
    // seen 30 times and 60 seen 80 times, the limit is 32, so 48 is usual and the mean of the
    // first two is about 12.1 points.
    for (auto near = usual; near != counts.end() && near->first <= usual->first + kSteps; ++near) {
      count += near->second;
      sum += near->first * near->second;
    }
    leadings_[key] = sum / kSteps / count;
  }
}

void TextMeasures::FindColumns() {
  constexpr double kOften = 0.2;
  constexpr double kNarrowest = 10;  // of the size
  int most = 0;
  for (const auto& [start, count] : starts_) most = std::max(most, count);
  // Starts come in ascending order. At body size 10, frequent starts at 72, 80 and 320 give
  // columns at 72 and 320, because 80 is within 100 points of 72.
  for (const auto& [start, count] : starts_)
    if (count > kOften * most && (columns_.empty() || start - columns_.back() > kNarrowest * body_.size))
      columns_.push_back(start);
}

double TextMeasures::ColumnStart(double place) const {
  // A place may lie up to one body size left of its column. A place before all columns is its own
  // start.
  const auto next = std::upper_bound(columns_.begin(), columns_.end(), place + body_.size);
  return next == columns_.begin() ? place : *(next - 1);
}

bool TextMeasures::BeginsColumn(double place) const {
  return columns_.size() > 1 && std::abs(ColumnStart(place) - place) < 0.8 * body_.size;
}

double TextMeasures::Leading(double size) const {
  if (const auto known = leadings_.find(KeyOf(size)); known != leadings_.end()) return known->second;
  const auto body = leadings_.find(KeyOf(body_.size));
  // Sizes without a measured distance take the proportion of the body: 12 points at size 10 make
  // 16.8 at size 14.
  return size * (body == leadings_.end() || body_.size <= 0 ? 1.3 : body->second / body_.size);
}

}  // namespace host
