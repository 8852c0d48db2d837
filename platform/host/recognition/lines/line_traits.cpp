#include "platform/host/recognition/lines/line_traits.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <limits>
#include <optional>
#include <string>
#include <string_view>

#include "platform/host/annotations/link_target.h"
#include "platform/host/base/boxes.h"
#include "platform/host/text_page/letters.h"
#include "platform/host/text_page/reading_direction.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

constexpr double kOneSize = 0.95;

/// Whether the text has letters, digits or the signs among them. Ornaments, bullets, upright strokes and what has no
/// meaning don't count.
bool IsWriting(std::u16string_view text) {
  return std::ranges::any_of(
      text, [](char16_t unit) { return (unit > u' ' && unit < 0x7F && unit != u'|') || IsLetter(unit); });
}

/// Whether the text is a square, a triangle or the like, also one that only its font knows.
bool IsPictogram(std::u16string_view text) {
  const char16_t unit = text.size() == 1 ? text.front() : u' ';
  return text.empty() || unit == 0x220E || (unit >= 0x25A0 && unit < 0x2600) || IsPrivate(unit);
}

bool IsRaised(const TextPiece& piece, const LayoutLine& line) {
  return piece.size < 0.85 * line.look.size && piece.baseline > line.baseline + 0.1 * line.look.size;
}

bool IsWord(const TextPiece& piece) {
  constexpr std::ptrdiff_t kShortest = 3;
  return !piece.isFixed && std::ranges::count_if(piece.text, IsLetter) >= kShortest;
}

/// Whether the letter is the large one in front of small capitals.
bool IsInitialOf(const TextPiece& letter, const TextPiece& word) {
  constexpr double kTouch = 0.1;  // of the size
  return letter.text.size() == 1 && IsCapital(letter.text.front()) && !word.text.empty() &&
         IsCapital(word.text.front()) && std::ranges::none_of(word.text, IsSmall) && letter.size > word.size &&
         std::abs(word.box.left - letter.box.right) < kTouch * word.size;
}

/// Whether the word is a month in a language that puts a full stop behind the day: "9. Juni" begins no list.
bool IsMonth(std::u16string_view word) {
  constexpr std::u16string_view kMonths[] = {
      u"Januar",  u"Jänner", u"Februar",   u"März",    u"April",    u"Mai",      u"Juni",
      u"Juli",    u"August", u"September", u"Oktober", u"November", u"Dezember", u"januar",
      u"februar", u"marts",  u"mars",      u"april",   u"maj",      u"mai",      u"juni",
      u"juli",    u"august", u"september", u"oktober", u"november", u"desember", u"december"};
  if (word.ends_with(u',')) word.remove_suffix(1);
  return std::ranges::find(kMonths, word) != std::end(kMonths);
}

}  // namespace

LineTraits::LineTraits(const PagePieces& page, bool isRightToLeft)
    : page_(page), isRightToLeft_(isRightToLeft), bullets_(page, isRightToLeft), fields_(page.Fields()) {
  constexpr double kShortest = 30;
  constexpr double kLongest = 0.4;  // of the page
  for (const Rule& rule : page.rules)
    if (const double length = rule.to - rule.from;
        rule.isHorizontal && length > kShortest && length < kLongest * (page.visible.right - page.visible.left))
      shortRules_.push_back(rule.Box());
  std::ranges::sort(shortRules_, {}, &FloatRect::bottom);
  for (const TextPiece& text : page.texts) leftOfText_ = std::min(leftOfText_, text.box.left);
}

void LineTraits::Read(LayoutLine* line) const {
  line->start = StartOf(line->box);
  line->end = EndOf(line->box);
  line->text.clear();
  line->label = {};
  line->labelPieces = 0;
  line->markedNames = 0;
  line->raised = 0;
  ReadLook(line);
  ReadRaisedSigns(line);
  ReadLabel(line);
  line->firstWord = RoomOfFirstWord(*line);
  ReadFields(line);
  line->valueStart = StartOfValue(*line);
  line->isBelowRule = IsBelowRule(*line);
  line->endsProof = EndsProof(*line);
  line->target = TargetOf(*line);
}

size_t LineTraits::TargetOf(const LayoutLine& line) const {
  const auto holdsLine = [&](const AnnotationPiece& link) {
    return link.kind == AnnotationPiece::kLink &&
           std::ranges::all_of(line.pieces, [&](int piece) { return HoldsCenter(link.box, page_.texts[piece].box); });
  };
  const auto link = std::ranges::find_if(page_.annotations, holdsLine);
  const std::string target = link == page_.annotations.end() ? "" : LinkTarget(*link->dictionary);
  return target.empty() ? 0 : std::hash<std::string>()(target);
}

bool LineTraits::EndsProof(const LayoutLine& line) const {
  if (line.pieces.size() == 1) return false;
  const TextPiece& sign = page_.texts[line.pieces.back()];
  const TextPiece& word = page_.texts[line.pieces[line.pieces.size() - 2]];
  return IsPictogram(sign.text) && word.text.ends_with(u'.') && StartOf(sign.box) - EndOf(word.box) > sign.size;
}

std::optional<double> LineTraits::StartOfValue(const LayoutLine& line) const {
  constexpr double kWidestBlank = 2;  // of the size
  const TextPiece* last = nullptr;
  for (size_t i = line.labelPieces; i < line.pieces.size(); ++i) {
    const TextPiece& piece = page_.texts[line.pieces[i]];
    if (last && StartOf(piece.box) - EndOf(last->box) > kWidestBlank * line.look.size) return StartOf(piece.box);
    last = &piece;
  }
  return std::nullopt;
}

bool LineTraits::IsBelowRule(const LayoutLine& line) const {
  // How far above the baseline the rule lies, in sizes of the letters. A higher one underlines the line above.
  constexpr double kNearest = 0.7;
  constexpr double kFarthest = 1.9;
  constexpr double kFlush = 0.3;
  const double em = line.look.size;
  const auto first = std::ranges::lower_bound(shortRules_, line.baseline + kNearest * em, {}, &FloatRect::bottom);
  const auto end = std::ranges::upper_bound(shortRules_, line.baseline + kFarthest * em, {}, &FloatRect::bottom);
  return std::any_of(first, end, [&](const FloatRect& rule) {
    // Places to sign are as wide as what is asked for there, and may stand side by side.
    const bool isToSign = !line.isMarked && (line.IsRow() || EndOf(rule) > line.end);
    // Office suites may draw the rule on the left, also above notes that run from the right.
    const bool isOnLeft = isRightToLeft_ && std::abs(rule.left - leftOfText_) < kFlush * em;
    return (std::abs(StartOf(rule) - line.start) < kFlush * em || isOnLeft) && !isToSign && !Underlines(rule);
  });
}

bool LineTraits::Underlines(const FloatRect& rule) const {
  constexpr double kFarthest = 0.3;   // below the baseline, in font sizes
  constexpr float kMostBlank = 0.3F;  // of the rule
  float blank = rule.right - rule.left;
  for (const TextPiece& text : page_.texts)
    if (text.baseline > rule.bottom && text.baseline - rule.top < kFarthest * text.size &&
        text.box.left > rule.left - kHair && text.box.right < rule.right + kHair)
      blank -= text.box.right - text.box.left;
  return blank < kMostBlank * (rule.right - rule.left);
}

void LineTraits::ReadFields(LayoutLine* line) const {
  constexpr double kFarthestBox = 1.5;  // of the size
  constexpr double kFarthestBlank = 3;  // of the size
  constexpr int kFewestBoxes = 2;       // a heading may have one, such as "none"
  const double size = line->look.size;
  int boxesWithin = 0;
  bool endsInBox = false;
  line->isChoice = line->isQuestion = line->isAboveField = line->isAboveBox = false;
  for (const FloatRect& field : fields_) {
    const bool isBelow = field.top > line->box.bottom - size && field.top < line->box.top + size / 2 &&
                         std::abs(StartOf(field) - line->start) < size;
    line->isAboveField |= isBelow;
    line->isAboveBox |= isBelow && IsCheckBox(field, size);
    if (!AreBeside(field, line->box)) continue;
    const double behind = StartOf(field) - line->end;
    if (!IsCheckBox(field, size))
      line->isQuestion |= behind > -size && behind < kFarthestBlank * size;
    else if (StartOf(field) < line->start)
      line->isChoice |= line->start - EndOf(field) < kFarthestBox * size;
    else if (EndOf(field) < line->end)
      ++boxesWithin;
    else
      endsInBox |= behind > size / 2 && behind < kFarthestBox * size;
  }
  // Behind a box at the end, the answer goes on in the next line, unless the box is close to the answer in front of it.
  line->isQuestion |= boxesWithin + line->isChoice >= kFewestBoxes && !endsInBox;
}

/// Returns the size of the words in the line. Signs and the letters of formulas have fonts of their own, whose sizes
/// may be measured otherwise. They count only where there are no words.
double LineTraits::SizeOfWords(const LayoutLine& line) const {
  double largest = 0;
  double ofWords = 0;
  double ofInitials = 0;
  bool hasSmallLetters = false;
  const TextPiece* last = nullptr;
  for (const int index : line.pieces) {
    const TextPiece& piece = page_.texts[index];
    if (IsWriting(piece.text)) largest = std::max(largest, piece.size);
    const bool isBehindInitial = last && IsInitialOf(*last, piece);
    if (IsWord(piece)) ofWords = std::max(ofWords, isBehindInitial ? last->size : piece.size);
    if (isBehindInitial) ofInitials = std::max(ofInitials, last->size);
    hasSmallLetters |= std::ranges::any_of(piece.text, IsSmall);
    last = &piece;
  }
  if (ofWords > 0 && !hasSmallLetters) return std::max(ofWords, ofInitials);
  return ofWords > 0 ? ofWords : largest;
}

size_t LineTraits::FaceOf(const LayoutLine& line) const {
  const auto isFixed = [this](int index) { return page_.texts[index].isFixed; };
  // The names of commands have letters of their own in whatever text they stand.
  const bool isOfCommands = std::ranges::all_of(line.pieces, isFixed);
  std::optional<size_t> face;
  for (const int index : line.pieces)
    if (isOfCommands || !isFixed(index)) {
      const size_t own = page_.texts[index].face;
      if (face.value_or(own) != own) return 0;
      face = own;
    }
  return *face;
}

void LineTraits::ReadLook(LayoutLine* line) const {
  size_t letters = 0;
  size_t bold = 0;
  size_t italic = 0;
  // Full-width letters come from another font, also in program text, so only the others tell.
  size_t narrow = 0;
  size_t fixed = 0;
  size_t most = 0;
  bool hasWords = false;
  std::u16string plain;  // what is not bold up to the first word
  const TextPiece* last = nullptr;
  for (int index : line->pieces) {
    const TextPiece& piece = page_.texts[index];
    const size_t count = piece.text.size();
    if (!piece.isFixed && !hasWords) {
      hasWords = HasLetter(piece.text);
      if (!piece.isBold) plain += piece.text;
    }
    letters += count;
    bold += piece.isBold ? count : 0;
    italic += piece.isItalic ? count : 0;
    const size_t narrowCount = count - std::ranges::count_if(piece.text, IsFullWidth);
    narrow += narrowCount;
    fixed += piece.isFixed ? narrowCount : 0;
    if (count > most) {
      most = count;
      line->look.color = piece.color;
    }
    if (last && std::max(piece.box.left - last->box.right, last->box.left - piece.box.right) > kWordGap * piece.size)
      line->text += u' ';
    line->text += piece.text;
    last = &piece;
  }
  // Ornaments and tall signs don't make a line larger, nor does the bold end of a sentence, or the post behind a date,
  // make it bold.
  if (const double size = SizeOfWords(*line); size > 0) line->look.size = size;
  line->look.isBold = 2 * bold > letters && !HasLetter(plain) && !HasYear(plain);
  line->look.face = FaceOf(*line);
  line->look.isInCapitals = IsInCapitals(line->text);
  line->isAllBold = bold == letters;
  line->isAllPlain = bold == 0;
  line->look.isItalic = 2 * italic > letters;
  line->look.isFixed = 2 * fixed > narrow && (2 * narrow > letters || page_.texts[line->pieces.front()].isFixed);
}

void LineTraits::ReadRaisedSigns(LayoutLine* line) const {
  constexpr float kNone = std::numeric_limits<float>::lowest();
  float top = kNone;  // of the letters
  bool isBehindName = false;
  for (const int index : line->pieces) {
    const TextPiece& piece = page_.texts[index];
    if (!IsRaised(piece, *line)) {
      top = std::max(top, piece.box.top);
      isBehindName = piece.text.size() > 1 && IsCapital(piece.text.front()) && !piece.hasBlankBehind;
      continue;
    }
    line->markedNames += isBehindName;
    isBehindName = false;
  }
  if (top != kNone) line->raised = line->box.top - top;
}

int LineTraits::FirstWord(const LayoutLine& line) const {
  size_t count = 1;
  for (; count < line.pieces.size(); ++count) {
    const TextPiece& piece = page_.texts[line.pieces[count]];
    if (StartOf(piece.box) - EndOf(page_.texts[line.pieces[count - 1]].box) > kWordGap * piece.size) break;
  }
  return static_cast<int>(count);
}

std::u16string LineTraits::Begin(const LayoutLine& line, int pieces) const {
  std::u16string text;
  for (const int index : std::span(line.pieces).first(pieces)) text += page_.texts[index].text;
  return text;
}

// Office suites leave no room behind a label when they print a web page that is read from the right.
int LineTraits::TouchingLabel(const LayoutLine& line) const {
  const auto runsFromRight = [this](int index) { return IsRightToLeft(page_.texts[index].text); };
  const auto word = std::ranges::find_if(line.pieces, runsFromRight);
  if (!isRightToLeft_ || word == line.pieces.end()) return 0;
  const int count = static_cast<int>(word - line.pieces.begin());
  const LineLabel label = LabelOf(Begin(line, count));
  return label.kind == LineLabel::kBullet || label.IsNumbering() ? count : 0;
}

bool LineTraits::IsMarked(const LayoutLine& line) const {
  constexpr size_t kLongest = 3;
  const TextPiece& first = page_.texts[line.pieces.front()];
  const double em = line.look.size;
  // Large numbers are no marks: they may count what is read most.
  if (first.text.size() > kLongest || line.pieces.size() == 1 || kOneSize * first.size > em) return false;
  if (IsRaised(first, line)) return true;
  return line.label.kind == LineLabel::kNumber && line.label.style == 0 && line.bodyStart - EndOf(first.box) > 0.6 * em;
}

void LineTraits::ReadHangingLabel(LayoutLine* line) const {
  LineLabel& label = line->label;
  const int word = line->pieces.size() > 1 ? FirstWord(*line) : 0;
  if (word == 0 || word == std::ssize(line->pieces) ||
      (label.kind != LineLabel::kNone && label.kind != LineLabel::kDash && !label.IsBareNumber()))
    return;
  const TextPiece& last = page_.texts[line->pieces[word - 1]];
  const TextPiece& behind = page_.texts[line->pieces[word]];
  constexpr double kWide = 0.6;     // of the size
  constexpr double kSmaller = 0.9;  // the numbers of lines are small, those of items are not
  if (StartOf(behind.box) - EndOf(last.box) < kWide * line->look.size ||
      (last.size < kSmaller * behind.size && !bullets_.IsOnOne(last)))
    return;
  if (label.kind != LineLabel::kNone) {
    label.hangs = label.kind == LineLabel::kDash || !BeginsSmall(behind.text);
    return;
  }
  if (word > 1 || last.text.size() != 1) return;
  // Fonts of signs have these in the places of letters. Formulas begin with letters of their own fonts, too.
  if (HasLetterOrDigit(last.text) && (last.font == behind.font || !HasLetterOrDigit(behind.text))) return;
  label = {LineLabel::kDash, 0, 0, last.text.front(), true};
  line->labelPieces = 1;
  line->bodyStart = StartOf(behind.box);
}

void LineTraits::ReadLabel(LayoutLine* line) const {
  const TextPiece& first = page_.texts[line->pieces.front()];
  line->bodyStart = line->start;
  const int touching = TouchingLabel(*line);
  const int word = touching > 0 ? touching : FirstWord(*line);
  if (const FloatRect* dot = bullets_.Before(*line)) {
    line->label.kind = LineLabel::kBullet;
    line->start = StartOf(*dot);
  } else if (const FloatRect* box = bullets_.BoxBefore(*line)) {
    line->label = {LineLabel::kBullet, 0, 0, LineLabel::kDrawnBox};
    line->start = StartOf(*box);
  } else if (word < std::ssize(line->pieces)) {
    const std::u16string_view text = line->text;
    const size_t blank = std::min(text.find(u' '), text.size() - 1);
    const std::u16string_view behind = text.substr(blank + 1);
    line->label = LabelOf(touching > 0 ? Begin(*line, touching) : text.substr(0, text.find(u' ')));
    if (line->label.kind == LineLabel::kNumber && IsMonth(behind.substr(0, behind.find(u' ')))) line->label = {};
    if (line->label.kind != LineLabel::kNone) {
      line->labelPieces = word;
      line->bodyStart = StartOf(page_.texts[line->pieces[word]].box);
    }
  }
  // Program text has no bullets.
  if (line->label.kind == LineLabel::kBullet && (line->labelPieces == 0 || !first.isFixed)) line->look.isFixed = false;
  line->isMarked = IsMarked(*line);
  // Program text has no notes either, but a note may give an address in such letters. A raised number that stands apart
  // counts a line of a program instead.
  const bool isNote = line->isMarked && !first.isFixed && IsRaised(first, *line);
  if (isNote && (line->label.kind == LineLabel::kNone || !page_.texts[line->pieces[1]].isFixed))
    line->look.isFixed = false;
  ReadHangingLabel(line);
  // The lines of programs don't begin with the number of a step or a section in other letters. Their own numbers are
  // bare.
  if (const LineLabel& label = line->label; label.IsNumbering() && line->labelPieces > 0 && !first.isFixed) {
    const bool isBare = label.kind == LineLabel::kNumber && label.style == 0;
    line->look.isFixed &= isBare && page_.texts[line->pieces[line->labelPieces]].isFixed;
  }
  // A number on a ball stands a little higher or lower than the words behind it.
  if (line->labelPieces > 0 && line->labelPieces < std::ssize(line->pieces))
    if (const TextPiece& word = page_.texts[line->pieces[line->labelPieces]]; word.size >= kOneSize * line->look.size)
      line->baseline = word.baseline;
}

double LineTraits::RoomOfFirstWord(const LayoutLine& line) const {
  const TextPiece& first = page_.texts[line.pieces.front()];
  double edge = isRightToLeft_ ? first.box.right : first.box.left;
  const double begin = edge;
  bool hasLetter = false;
  for (int index : line.pieces) {
    const TextPiece& piece = page_.texts[index];
    const double gap = isRightToLeft_ ? edge - piece.box.right : piece.box.left - edge;
    // An arrow or a quotation mark does not stand alone at the end of a line.
    if (gap > kWordGap * piece.size && hasLetter) break;
    hasLetter |= HasLetterOrDigit(piece.text);
    const auto breaks = std::find_if(piece.text.begin(), piece.text.end(), IsIdeographic);
    edge = isRightToLeft_ ? piece.box.left : piece.box.right;
    if (breaks == piece.text.end()) continue;
    // Signs may not stand at the start of a line, so the break may need some more characters.
    const double part = double(breaks - piece.text.begin()) / piece.text.size() * piece.Width();
    edge = (isRightToLeft_ ? piece.box.right - part : piece.box.left + part) + 2 * piece.size;
    break;
  }
  return std::abs(edge - begin);
}

}  // namespace host
