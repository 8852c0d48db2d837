#include "platform/host/recognition/words/text_cutter.h"

#include <algorithm>
#include <cmath>
#include <span>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/content/page_geometry.h"
#include "platform/host/recognition/words/color_hash.h"
#include "platform/host/text_page/accents.h"
#include "platform/host/text_page/letters.h"
#include "platform/host/text_page/reading_direction.h"
#include "platform/interface/blank_text.h"

namespace host {

namespace {

constexpr double kAscent = 0.74;
constexpr double kDescent = 0.22;

/// Rounds the box. Cutting a text changes the last bits of its boxes, which must not decide what is recognised.
FloatRect Rounded(const FloatRect& box) {
  constexpr float kParts = 64;
  const auto round = [](float side) { return std::round(side * kParts) / kParts; };
  return {round(box.left), round(box.bottom), round(box.right), round(box.top)};
}

/// Returns which way a text runs aslant, as in `TextPiece`. A few degrees that nobody notices don't count.
int Aslant(double x, double y) {
  constexpr double kFlat = 0.2;
  if (std::min(std::abs(x), std::abs(y)) < kFlat * std::max(std::abs(x), std::abs(y))) return 0;
  return x * y > 0 ? 1 : -1;
}

/// Takes out the slant of letters that are made italic by the matrix: it would make words too wide by the height of
/// their letters.
Matrix Unslanted(const Matrix& matrix) {
  const double length = std::hypot(matrix.a, matrix.b);
  const double slant = (matrix.a * matrix.c + matrix.b * matrix.d) / (length * length);
  return {matrix.a, matrix.b, matrix.c - slant * matrix.a, matrix.d - slant * matrix.b, matrix.e, matrix.f};
}

/// Goes through one text object, character by character.
class TextCutter {
 public:
  TextCutter(const PlacedText& text, const FontLook& look, const ScannedText* scanned, PagePieces* out)
      : placed_(text),
        object_(*text.object),
        state_(object_.State()),
        way_(state_.size < 0 ? -1 : 1),
        matrix_(scanned ? scanned->matrix
                        : Matrix{way_, 0, 0, way_, text.across.x, text.across.y} * object_.PreciseMatrix() *
                              text.placement),
        scanned_(scanned),
        look_(look),
        out_(*out) {
    const double x = placed_.runsDown ? -matrix_.c : matrix_.a;
    const double y = placed_.runsDown ? -matrix_.d : matrix_.b;
    turn_ = QuarterTurns(x, y);
    if (!scanned) aslant_ = Aslant(x, y);
    size_ = scanned ? scanned->size : text.fontSize * look.em;
    em_ = std::abs(state_.size) * (scanned ? scanned->size / text.fontSize : look.em);
    // The gap that parts words shrinks together with the space between letters.
    wordGap_ = placed_.wordGap * em_ + std::min(0.0, state_.charSpace);
    color_ = ColorOf(object_);
  }

  /// Whether the text has a usual size. Nobody sees text that the page squeezes to a line or a point, or throws out of
  /// all measure, and loops that go through lines by their size would never end.
  bool HasSize() const {
    return matrix_.IsInvertible() && std::min(size_, em_) > 0 && std::max(size_, placed_.width) < kLongestSide;
  }

  void Cut() {
    const std::vector<TextEntry>& entries = object_.Entries();
    const double spacing = placed_.runsDown || IsSpacedOut() ? 0 : state_.charSpace;
    double blank = 0;
    for (int i = 0; i < static_cast<int>(entries.size()); ++i) {
      if (entries[i].IsKerning()) continue;
      const std::u16string text = TextOf(entries[i]);
      // A blank without a character leaves a gap that parts words by itself.
      if (text.empty() && state_.font && IsEmpty(state_.font->GlyphBox(entries[i].code))) continue;
      const double start = way_ * entries[i].position;
      if (IsBlank(text) && !text.empty()) {
        if (!std::exchange(hasBlank_, true)) {
          blanks_ = i;
          blankStart_ = start;
          blankCount_ = 0;
        }
        ++blankCount_;
        isEnded_ = true;
        blank = start;
        blankEnd_ = start + way_ * placed_.AdvanceOf(i);
        if (scanned_ && scanned_->coversBlank) end_ = start + placed_.AdvanceOf(i);
        continue;
      }
      const double gap = placed_.runsDown ? end_ - start : start - end_;
      const Script script = ScriptOf(text);
      const double end = start + way_ * (placed_.AdvanceOf(i) - spacing);
      const bool isSign = !HasLetterOrDigit(text);
      const bool isAccent = isSign && IsAccent(text) && (gap < kJumpBack * em_ || IsPaintedOver(i, end));
      if (isEnded_ || gap > wordGap_ || gap < kJumpBack * em_ || IsOtherWay(script, start) || isAccent || isAccent_ ||
          (isSign != isSign_ && LinkAt(start, end) != LinkAt(last_, end_)))
        Begin(i, start, script);
      if (script != Script::kNone) script_ = script;
      isSign_ = isSign;
      isAccent_ = isAccent;
      last_ = start;
      end_ = end;
      text_ += text;
      ++letters_;
    }
    const int count = static_cast<int>(entries.size());
    if (first_ >= 0) return Finish(count);
    if (out_.texts.empty()) return;
    TextPiece& last = out_.texts.back();
    const bool isReadBefore = IsRightToLeft(last.text) && matrix_.X(blank, 0) > (last.box.left + last.box.right) / 2;
    const FloatPoint start = {static_cast<float>(matrix_.X(blank, 0)), static_cast<float>(matrix_.Y(blank, 0))};
    out_.blanks.push_back(
        {const_cast<TextObject*>(&object_), 0, count, static_cast<int>(out_.texts.size()) - 1, start, isReadBefore});
    // TeX may put a blank at the beginning of a sequence that has a text of its own; that text alone tells whether
    // there is a blank.
    if (placed_.replacement && !placed_.replacement->starts_with(u' ')) return;
    if (!isReadBefore) last.isBlankAdded = TakesNoRoom(0) && (!last.hasBlankBehind || last.isBlankAdded);
    (isReadBefore ? last.hasBlankBefore : last.hasBlankBehind) = true;
  }

 private:
  /// Whether the document says that nothing is read in place of the text, such as of the dots that lead to a page
  /// number.
  bool IsSilent() const { return placed_.replacement && placed_.replacement->empty(); }

  /// Returns the text of a letter. If the document gives one text for all letters, the first one has it and the others
  /// have none.
  std::u16string TextOf(const TextEntry& letter) const {
    if (!placed_.isSpelled) return state_.font ? state_.font->Unicode(letter.code) : std::u16string();
    return &letter == &object_.Entries().front() ? *placed_.replacement : std::u16string();
  }

  /// Whether the spacing of characters belongs to the letters of a word that is  s p a c e d  o u t. Some programs part
  /// words by it instead: they show the two letters beside a gap alone, or take the spacing back by kerning between all
  /// others.
  bool IsSpacedOut() const {
    constexpr double kWidest = 0.4;
    constexpr int kFewestLetters = 3;
    if (placed_.isParted || state_.charSpace <= 0 || state_.charSpace > kWidest * em_ || placed_.TakesSpacingBack())
      return false;
    const auto letters = std::ranges::count_if(object_.Entries(), [this](const TextEntry& entry) {
      return !entry.IsKerning() && !IsBlank(state_.font->Unicode(entry.code));
    });
    return letters >= kFewestLetters;
  }

  /// Whether all movement from the entry on is taken back.
  bool TakesNoRoom(int entry) const {
    constexpr double kNoRoom = 0.01;
    const std::vector<TextEntry>& entries = object_.Entries();
    double room = 0;
    for (int i = entry; i < static_cast<int>(entries.size()); ++i)
      room += entries[i].IsKerning() ? KerningShift(state_, entries[i].position) : placed_.AdvanceOf(i);
    return std::abs(room) < kNoRoom * em_;
  }

  /// Whether the next letter goes back over the one that ends there. For the last letter the next text may do so.
  bool IsPaintedOver(int entry, double end) const {
    const std::vector<TextEntry>& entries = object_.Entries();
    const auto next = std::ranges::find_if_not(std::span(entries).subspan(entry + 1), &TextEntry::IsKerning);
    return next == std::span(entries).end() || way_ * next->position - end < kJumpBack * em_;
  }

  enum class Script { kNone, kFromLeft, kFromRight };
  static Script ScriptOf(std::u16string_view text) {
    if (IsRightToLeft(text)) return Script::kFromRight;
    return HasLetterOrDigit(text) ? Script::kFromLeft : Script::kNone;
  }

  /// Whether the letter begins a piece because its script runs the other way than that before. So does a right-to-left
  /// letter that is painted on the left of the last one, as some programs paint them in the order of reading.
  bool IsOtherWay(Script script, double start) const {
    constexpr double kStepBack = 0.1;
    if (script == Script::kFromRight && start < last_ - kStepBack * em_) return true;
    return script != Script::kNone && script_ != Script::kNone && script != script_;
  }

  /// Returns the link on a letter, or null. Several may stand on one word: [3-5].
  const AnnotationPiece* LinkAt(double start, double end) const {
    const FloatRect letter = matrix_.Box(start, -kDescent * em_, end, kAscent * em_);
    const auto link = std::ranges::find_if(out_.annotations, [&](const AnnotationPiece& annotation) {
      return annotation.kind == AnnotationPiece::kLink && HoldsCenter(annotation.box, letter);
    });
    return link == out_.annotations.end() ? nullptr : &*link;
  }

  void Begin(int entry, double start, Script script) {
    // Blanks belong to the word that they are read behind, unless a sign of another font stands between. Those in front
    // of all words belong to the first one.
    const bool isBehind = script == Script::kFromRight && start - blankEnd_ < wordGap_;
    const bool takesBlanks = hasBlank_ && (first_ < 0 || isBehind);
    const int first = first_ < 0 ? 0 : takesBlanks ? blanks_ : entry;
    if (takesBlanks) hasBlank_ = false;
    gapBehindBlank_ = start - blankEnd_;
    if (first_ >= 0) Finish(first);
    beginsWithBlank_ = takesBlanks;
    hasBlank_ = false;
    first_ = first;
    start_ = start;
    script_ = Script::kNone;
    isEnded_ = false;
  }

  /// Returns the text of the piece from its last letter to its first: right-to-left text that is painted from the left.
  std::u16string TextFromRight(int next) const {
    std::u16string text;
    for (int i = next; i-- > first_;) {
      const TextEntry& entry = object_.Entries()[i];
      const std::u16string letter = entry.IsKerning() ? std::u16string() : TextOf(entry);
      if (!IsBlank(letter)) text += letter;
    }
    return text;
  }

  void Finish(int next) {
    constexpr double kOneGap = 0.1;  // of the size
    TextPiece piece;
    piece.object = const_cast<TextObject*>(&object_);
    piece.first = first_;
    piece.count = next - first_;
    piece.isReversed = script_ == Script::kFromRight && letters_ > 1;
    piece.text = piece.isReversed ? TextFromRight(next) : std::move(text_);
    text_.clear();
    letters_ = 0;
    piece.hasBlankBefore = !IsSilent() && (piece.isReversed ? hasBlank_ : beginsWithBlank_);
    piece.hasBlankBehind = !IsSilent() && (piece.isReversed ? beginsWithBlank_ : hasBlank_);
    piece.blanksBehind = hasBlank_ ? next - blanks_ : 0;
    if (hasBlank_ && !piece.isReversed) piece.gapToBlank = (blankStart_ - end_) / em_ * size_;
    piece.isBlankHalfway =
        hasBlank_ && blankCount_ == 1 && std::abs(blankStart_ - end_ - gapBehindBlank_) < kOneGap * em_;
    piece.isBlankAdded =
        piece.hasBlankBehind && !piece.isReversed && next == std::ssize(object_.Entries()) && TakesNoRoom(blanks_);
    const double half = em_ / 2;
    piece.box = Rounded(placed_.runsDown ? matrix_.Box(-half, end_, half, start_)
                                         : Unslanted(matrix_).Box(start_, -kDescent * em_, end_, kAscent * em_));
    piece.baseline = TurnBack(turn_).Y(matrix_.X(0, 0), matrix_.Y(0, 0));
    piece.size = size_;
    if (placed_.fontSize > 0) piece.wordGap = wordGap_ / em_ * placed_.width / placed_.fontSize;
    piece.font = state_.font;
    piece.isBold = look_.isBold;
    piece.isItalic = look_.isItalic;
    piece.isFixed = look_.isFixed && !scanned_;
    piece.face = look_.face;
    piece.color = color_;
    piece.turn = turn_;
    piece.aslant = aslant_;
    piece.isScanned = scanned_;
    piece.isSaidBefore = placed_.isSpelled && placed_.replacement->empty();
    if (HoldsCenter(out_.visible, PlaceOf(piece.box))) out_.texts.push_back(std::move(piece));
  }

  /// Returns the box that tells whether a word is selected. Whoever frames the words that are seen means the hidden
  /// ones, too, so what a clip hides counts as lying at the edge of the clip.
  FloatRect PlaceOf(const FloatRect& word) const {
    const Frame* frame = object_.state->frame.get();
    if (!out_.isSelection || !frame || !frame->isClipped) return word;
    const FloatRect clip = placed_.placement.Box(frame->clipBox);
    const float x = std::clamp((word.left + word.right) / 2, clip.left, clip.right);
    const float y = std::clamp((word.bottom + word.top) / 2, clip.bottom, clip.top);
    return {x, y, x, y};
  }

  static constexpr double kJumpBack = -0.5;  // of the size

  const PlacedText& placed_;
  const TextObject& object_;
  const TextState& state_;
  /// -1 for text of a negative size, which runs against its space; otherwise 1. All measures here run with the text.
  const double way_;
  const Matrix matrix_;
  const ScannedText* const scanned_;
  const FontLook& look_;
  PagePieces& out_;
  int turn_;
  int aslant_ = 0;
  double size_;
  /// The letter size and the gap that parts words, both in text space.
  double em_;
  double wordGap_;
  uint64_t color_;

  int first_ = -1;
  double start_ = 0;
  /// Where the last letter of the piece begins and ends.
  double last_ = 0;
  double end_ = 0;
  bool isSign_ = false;    // neither letter nor digit
  bool isAccent_ = false;  // over a letter of its own
  Script script_ = Script::kNone;
  bool isEnded_ = true;
  bool beginsWithBlank_ = false;
  bool hasBlank_ = false;
  /// The entry of the first blank behind the piece.
  int blanks_ = 0;
  int blankCount_ = 0;
  double blankStart_ = 0;
  double blankEnd_ = 0;
  /// The gap between the last blank and the next word.
  double gapBehindBlank_ = 0;
  std::u16string text_;
  int letters_ = 0;
};

}  // namespace

void CutText(const PlacedText& text, const FontLook& look, const ScannedText* scanned, PagePieces* out) {
  if (TextCutter cutter(text, look, scanned, out); cutter.HasSize()) cutter.Cut();
}

}  // namespace host
