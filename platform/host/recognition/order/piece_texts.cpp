/*
 * Sorts the pieces of a page into running text and the rest, and finds hints in the words about
 * which piece follows which. The constructor first marks pieces with sentences, then pairs between
 * which a sentence runs on, then the headings of both, and at last looks for notes in the margin,
 * which depends on those marks. The places must be complete by then, for headings and notes ask
 * them what is above. Counting on and going on are worked out when asked, from the stored numbers
 * and the lines at the ends of the pieces.
 */
#include "platform/host/recognition/order/piece_texts.h"

#include <algorithm>
#include <numeric>

#include "platform/host/base/boxes.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// Whether the line has at least three words. Labels and values have fewer, and program text has no sentences.
bool HasWords(const LayoutLine& line) { return std::ranges::count(line.text, u' ') > 1 && !line.look.isFixed; }

}  // namespace

PieceTexts::PieceTexts(const OrderPage& page, const std::vector<OrderPiece>& pieces, const PiecePlaces& places)
    : page_(page), pieces_(pieces), places_(places), byName_(pieces.size()) {
  for (const OrderPiece& piece : pieces) {
    isRunning_.push_back(HasSentences(piece));
    numbers_.push_back(piece.IsText() ? NumberOf(page.Line(piece.lines.front()).text) : Numbered());
  }
  for (size_t a = 0; a < pieces.size(); ++a)
    for (size_t b = 0; b < pieces.size(); ++b)
      if (a != b && RunsOn(pieces[a], pieces[b])) isRunning_[a] = isRunning_[b] = true;
  // The copy keeps headings from passing the mark on. If a piece heads a heading that heads a
  // text, the upper one isn't running text because of the lower one, whatever their order.
  const std::vector<char> texts = isRunning_;
  for (size_t a = 0; a < pieces.size(); ++a)
    for (size_t b = 0; b < pieces.size() && !isRunning_[a]; ++b) isRunning_[a] = texts[b] && Heads(a, b);
  FindNotes();
}

// A piece that stays its own entry in `besides_` is no note. A note must stand beside a text more
// than twice as wide, and must not share its column with half or more of the lines of a wide
// running text.
void PieceTexts::FindNotes() {
  besides_.resize(pieces_.size());
  std::iota(besides_.begin(), besides_.end(), 0);
  constexpr float kWider = 2;
  const auto widthOf = [](const FloatRect& box) { return box.right - box.left; };
  // Numbers such as the days of a month need no name beside them.
  const auto hasLetter = [this](const OrderPiece& piece) {
    return std::ranges::any_of(piece.lines, [this](int line) { return HasLetter(page_.Line(line).text); });
  };
  for (size_t note = 0; note < pieces_.size(); ++note) {
    const FloatRect& box = pieces_[note].box;
    if (!pieces_[note].IsText()) continue;
    const FloatRect& first = page_.BoxOf(pieces_[note].lines.front());
    size_t text = pieces_.size();
    bool isInMargin = true;
    for (size_t i = 0; i < pieces_.size() && isInMargin; ++i) {
      if (i == note || !pieces_[i].IsText()) continue;
      const bool isWide = widthOf(pieces_[i].box) > kWider * widthOf(box);
      const auto isBelow = [&](int line) { return ShareColumn(page_.BoxOf(line), box); };
      // With ten lines in the running text, four in the column of the note are allowed, but five
      // are not.
      isInMargin = !isRunning_[i] || !isWide || pieces_[i].lines.size() < 2 ||
                   2 * std::ranges::count_if(pieces_[i].lines, isBelow) < std::ssize(pieces_[i].lines);
      const bool isBeside = isWide && !AreStacked(pieces_[i].box, box) && MiddleOf(first) < pieces_[i].box.top &&
                            MiddleOf(first) > pieces_[i].box.bottom && hasLetter(pieces_[i]);
      // The nearest text wins; `pieces_.size()` stands for none found yet.
      if (isBeside && (text == pieces_.size() || Gap(pieces_[i].box, box) < Gap(pieces_[text].box, box))) text = i;
    }
    if (!isInMargin || text == pieces_.size()) continue;
    // What was painted far from the text is no note, but a column of its own.
    size_t between = 0;
    for (size_t i = std::min(note, text) + 1; i < std::max(note, text); ++i)
      between += isRunning_[i] && widthOf(pieces_[i].box) > kWider * widthOf(box);
    if (between < 2) besides_[note] = text;
    // The note takes over the neighbours of its text: what is right above the text is also above
    // the note by name, and the note is above what is right below the text.
    for (size_t i = 0; i < pieces_.size(); ++i) {
      if (i == note || i == text) continue;
      if (places_.IsRightAbove(i, text)) byName_.Set(i, note);
      if (places_.IsRightAbove(text, i)) byName_.Set(note, i);
    }
  }
}

bool PieceTexts::IsAboveByName(size_t upper, size_t lower) const { return byName_.Has(upper, lower); }

bool PieceTexts::HasSentences(const OrderPiece& piece) const {
  constexpr int kFewestLines = 3;
  if (!piece.IsText() || piece.isCluster) return false;
  std::vector<HeardText> texts;
  int count = 0;
  for (const int line : piece.lines) {
    texts.push_back(page_.TextOf(line));
    count += HasWords(page_.Line(line));
  }
  // Both are needed: enough lines with several words, and a text that reads as running when taken
  // as a whole.
  return count >= kFewestLines && IsRunningText(texts);
}

bool PieceTexts::RunsOn(const OrderPiece& above, const OrderPiece& below) const {
  if (!above.IsText() || !below.IsText() || above.isCluster || below.isCluster) return false;
  const int last = above.lines.back();
  const int next = below.lines.front();
  const std::u16string& text = page_.Line(next).text;
  if (!page_.TextOf(last).GoesOnBelow(page_.TextOf(next)) || page_.Line(last).text.ends_with(u':')) return false;
  const FloatRect& box = page_.BoxOf(next);
  // Estimates the width of the next word from its share of the letters. If the line is 200 wide
  // with 40 characters and the first space is at 6, the word takes 30. Without a space, the whole
  // line counts as the word.
  const float word = (box.right - box.left) * static_cast<float>(std::min(text.find(u' '), text.size())) /
                     static_cast<float>(text.size());
  return page_.BoxOf(last).right + word > below.box.right;
}

// Compares the last line of the heading with the first line of the text, so the places must
// already know which of them is above.
bool PieceTexts::Heads(size_t heading, size_t text) const {
  constexpr double kLarger = 1.15;
  constexpr size_t kMostLines = 3;  // the authors of an article have more
  constexpr double kNear = 2.5;     // in font sizes
  const OrderPiece& one = pieces_[heading];
  const OrderPiece& next = pieces_[text];
  if (!one.IsText() || !next.IsText() || next.isCluster || !places_.IsAbove(heading, text) ||
      one.lines.size() > kMostLines)
    return false;
  const int last = one.lines.back();
  const int first = next.lines.front();
  const TextLook& look = page_.Line(last).look;
  // Text in usual letters heads no small print.
  if ((look.size < kLarger * page_.BodySize() && !look.isBold) || !page_.TextOf(last).Heads(page_.TextOf(first)))
    return false;
  // A number heads nothing, and neither does what stands at the other end of the line.
  if (!HasLetter(page_.Line(last).text) || one.box.left > (next.box.left + next.box.right) / 2) return false;
  // With a heading of 14 over text of 10, the gap must be smaller than 35.
  const double reach = kNear * std::max(page_.Line(first).look.size, look.size);
  const auto isNear = [&](const OrderPiece& piece) { return one.box.bottom - piece.box.top < reach; };
  if (!isNear(next)) return false;
  const auto startOf = [this](const OrderPiece& piece) -> const FloatRect& {
    return piece.IsText() ? page_.BoxOf(piece.lines.front()) : piece.box;
  };
  // The heading is refused if it also stands close above something that starts further left, or if
  // a third piece comes between it and the text.
  for (size_t other = 0; other < pieces_.size(); ++other) {
    if (other == heading || other == text || !places_.IsAbove(heading, other)) continue;
    const bool isFurtherLeft = isNear(pieces_[other]) && startOf(pieces_[other]).right < startOf(next).left + 2;
    if (isFurtherLeft || places_.IsAbove(other, text)) return false;
  }
  return true;
}

// Goes by the order of the indices, not by the places. A text that comes before its heading counts
// as parted, and direct neighbours don't.
bool PieceTexts::AreParted(size_t heading, size_t text) const {
  const auto stands = [&](size_t other, size_t one) { return AreStacked(pieces_[other].box, pieces_[one].box); };
  for (size_t other = heading + 1; other < text; ++other)
    if (isRunning_[other] || stands(other, heading) || stands(other, text)) return true;
  return text < heading;
}

// Reads "Step 3: Mix" as the words "Step " and the number 3. "2024" has too many digits, and "3
// eggs" has a space behind the number, so both give no words and 0.
PieceTexts::Numbered PieceTexts::NumberOf(const std::u16string& text) {
  constexpr size_t kLongestWord = 12;
  constexpr size_t kMostDigits = 3;
  constexpr std::u16string_view kBehindNumber = u".):";
  const size_t first = text.find_first_of(u"0123456789");
  // Without a digit, `first` is `npos`, which is greater than the limit, so this also catches
  // texts without a number.
  if (first > kLongestWord) return {};
  const size_t end = std::min(text.find_first_not_of(u"0123456789", first), text.size());
  if (end - first > kMostDigits || (end < text.size() && kBehindNumber.find(text[end]) == kBehindNumber.npos))
    return {};
  int number = 0;
  for (size_t i = first; i < end; ++i) number = 10 * number + (text[i] - u'0');
  return {text.substr(0, first), number};
}

bool PieceTexts::CountsOn(size_t piece, size_t next) const {
  const auto& [words, number] = numbers_[piece];
  // The number must be above 0, so pieces without one never start a count. The words must match
  // exactly, and a number that occurs twice on the page is dropped, for it can't tell which of the
  // two is meant.
  return number > 0 && numbers_[next] == Numbered(words, number + 1) &&
         std::ranges::count(numbers_, numbers_[piece]) == 1 && std::ranges::count(numbers_, numbers_[next]) == 1;
}

double PieceTexts::GoesOn(size_t piece, size_t next) const {
  constexpr size_t kShortest = 15;        // a date or a label is no sentence
  constexpr double kRightBelow = 4. / 3;  // in another column small letters may follow by chance
  constexpr double kWithCapital = 0.25;   // it may be a name or a noun
  const OrderPiece& one = pieces_[piece];
  const OrderPiece& other = pieces_[next];
  if (!one.IsText() || !other.IsText()) return 0;
  const LayoutLine& end = page_.Line(one.lines.back());
  const LayoutLine& begin = page_.Line(other.lines.front());
  const HeardText& last = page_.TextOf(one.lines.back());
  const HeardText& first = page_.TextOf(other.lines.front());
  const bool isLong = one.lines.size() > 1;
  // A single line needs at least 15 characters and a longer piece after it, while a piece of
  // several lines needs neither.
  if (last.GoesOnIn(first) && (isLong || (end.text.size() >= kShortest && other.lines.size() > 1)))
    return last.GoesOnBelow(first) ? kRightBelow : 1;
  // What is left is a weaker hint: a last line of several words that doesn't end its sentence,
  // followed by a similar line that doesn't begin with a small letter.
  const bool isOpen = HasWords(end) && !last.EndsSentence() && !end.text.ends_with(u':');
  return isOpen && isLong && last.IsLike(first) && !BeginsSmall(begin.text) ? kWithCapital : 0;
}

}  // namespace host
