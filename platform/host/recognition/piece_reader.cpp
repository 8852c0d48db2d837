#include "platform/host/recognition/piece_reader.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/content/form.h"
#include "platform/host/content/form_object.h"
#include "platform/host/content/image_object.h"
#include "platform/host/content/path_object.h"
#include "platform/host/pdf/object.h"
#include "platform/host/recognition/letters.h"
#include "platform/host/text_page/reading_direction.h"

namespace host {

namespace {

/// Forms that repeat forms make endless pages out of little files.
constexpr int kMostObjects = 300'000;
/// A filled box that is thinner looks like a line.
constexpr double kThin = 3;
constexpr double kAscent = 0.74;
constexpr double kDescent = 0.22;

uint64_t HashOf(const Color* color) {
  static const std::vector<double> kBlack = {0};
  const std::vector<double>& components = color ? color->components : kBlack;
  uint64_t hash = 0xCBF29CE484222325;
  for (const double& component : components)
    // Black and white in whatever space they are written: equal components are a gray.
    if (component != components.front() || &component == &components.front())
      hash = (hash ^ static_cast<uint64_t>(component * 255 + 0.5)) * 0x100000001B3;
  return hash;
}

bool IsBlank(std::u16string_view text) {
  return std::all_of(text.begin(), text.end(), [](char16_t unit) {
    return unit <= u' ' || unit == 0xA0 || (unit >= 0x2000 && unit <= 0x200B) || unit == 0x3000 || unit == 0xAD;
  });
}

/// The document itself says that it is there for the look alone.
bool IsOrnament(const QPD_PageObject& object) {
  return object.marks && std::ranges::any_of(*object.marks, [](const MarkItem& item) {
           return item->tag == "Artifact" && item->Properties() && item->Properties()->IsName("Type", "Layout");
         });
}

/// What `clip` leaves of the box; empty when that is nothing.
FloatRect Inside(const FloatRect& clip, const FloatRect& box) {
  const FloatRect left = Common(box, clip);
  return left.left < left.right && left.bottom < left.top ? left : FloatRect();
}

/// What the clip leaves of the box, in the space of the object's list.
FloatRect Clipped(const QPD_PageObject& object, const FloatRect& box) {
  const Frame* frame = object.state->frame.get();
  return frame && frame->isClipped ? Inside(frame->clipBox, box) : box;
}

/// Some writers paint the lines of tables as images of a single sample.
bool IsPaintedLine(const QPD_PageObject& object, const FloatRect& box) {
  const auto* image = dynamic_cast<const ImageObject*>(&object);
  return image && std::min(box.right - box.left, box.top - box.bottom) < kThin && image->Image()->Width() == 1 &&
         image->Image()->Height() == 1;
}

/// Quarter turns against the clock.
int TurnOf(double x, double y) { return static_cast<int>(std::lround(std::atan2(y, x) / std::acos(0.0))) & 3; }

struct Outline {
  std::vector<FloatPoint> points;
  FloatRect box;
  /// Made of horizontal and vertical lines.
  bool isStraight = true;
};

/// How far the outline runs neither across nor up.
double SlantedLength(const std::vector<FloatPoint>& outline) {
  double length = 0;
  for (size_t i = 1; i < outline.size(); ++i) {
    const double x = std::abs(outline[i].x - outline[i - 1].x);
    const double y = std::abs(outline[i].y - outline[i - 1].y);
    if (std::min(x, y) > 0.1 * std::max(x, y)) length += std::hypot(x, y);
  }
  return length;
}

/// A box with round corners looks like any other box.
void StraightenCorners(Outline* outline) {
  constexpr float kRound = 0.35;  // of the shorter side
  const FloatRect& box = outline->box;
  const float corner = kRound * std::min(box.right - box.left, box.top - box.bottom);
  const auto isAtCorner = [&](const FloatPoint& point) {
    return std::min(point.x - box.left, box.right - point.x) < corner &&
           std::min(point.y - box.bottom, box.top - point.y) < corner;
  };
  if (!std::all_of(outline->points.begin(), outline->points.end(), isAtCorner)) return;
  outline->isStraight = true;
  outline->points = {{box.left, box.bottom},
                     {box.right, box.bottom},
                     {box.right, box.top},
                     {box.left, box.top},
                     {box.left, box.bottom}};
}

std::vector<Outline> OutlinesOf(const Path& segments, const Matrix& matrix) {
  constexpr float kStraight = 0.5;
  std::vector<Outline> outlines;
  for (const PathSegment& segment : segments) {
    if (segment.kind == PathSegment::kMove || outlines.empty()) outlines.emplace_back();
    Outline& outline = outlines.back();
    if (segment.kind == PathSegment::kClose) {
      if (!outline.points.empty()) outline.points.push_back(outline.points.front());
      continue;
    }
    const PathSegment::Point& end = segment.points[segment.kind == PathSegment::kCurve ? 2 : 0];
    const FloatPoint point = {static_cast<float>(matrix.X(end.x, end.y)), static_cast<float>(matrix.Y(end.x, end.y))};
    if (outline.points.empty()) {
      outline.box = {point.x, point.y, point.x, point.y};
    } else {
      const FloatPoint& last = outline.points.back();
      outline.isStraight &= segment.kind == PathSegment::kLine &&
                            std::min(std::abs(point.x - last.x), std::abs(point.y - last.y)) < kStraight;
    }
    outline.points.push_back(point);
    outline.box = {std::min(outline.box.left, point.x), std::min(outline.box.bottom, point.y),
                   std::max(outline.box.right, point.x), std::max(outline.box.top, point.y)};
  }
  std::erase_if(outlines, [](const Outline& outline) { return outline.points.size() < 2; });
  for (Outline& outline : outlines)
    if (!outline.isStraight && outline.points.size() > 4) StraightenCorners(&outline);
  return outlines;
}

/// A text that is cut gives the same boxes but for the last bits, which must not decide what is recognised.
FloatRect Rounded(const FloatRect& box) {
  constexpr float kParts = 64;
  const auto round = [](float side) { return std::round(side * kParts) / kParts; };
  return {round(box.left), round(box.bottom), round(box.right), round(box.top)};
}

/// One text object, character by character.
class TextCutter {
 public:
  TextCutter(const PlacedText& text, const FontLook& look, PagePieces* out)
      : object_(*text.object),
        state_(object_.State()),
        way_(state_.size < 0 ? -1 : 1),
        matrix_(Matrix{way_, 0, 0, way_, 0, 0} * object_.PreciseMatrix() * text.placement),
        isVertical_(state_.font && state_.font->IsVertical()),
        look_(look),
        out_(*out) {
    const double x = isVertical_ ? -matrix_.c : matrix_.a;
    const double y = isVertical_ ? -matrix_.d : matrix_.b;
    turn_ = TurnOf(x, y);
    size_ = text.fontSize * look.em;
    em_ = std::abs(state_.size) * look.em;
    color_ = HashOf(object_.state->fill.get());
  }

  void Cut() {
    const std::vector<TextEntry>& entries = object_.Entries();
    const double spacing = isVertical_ || IsSpacedOut() ? 0 : state_.charSpace;
    const double wordGap = std::max(kWordGap, 1.6 * LetterGap()) * em_;
    double blank = 0;
    for (int i = 0; i < static_cast<int>(entries.size()); ++i) {
      if (entries[i].IsKerning()) continue;
      const std::u16string text = state_.font ? state_.font->Unicode(entries[i].code) : std::u16string();
      const double start = way_ * entries[i].position;
      if (IsBlank(text) && !text.empty()) {
        if (!std::exchange(hasBlank_, true)) blanks_ = i;
        isEnded_ = true;
        blank = start;
        continue;
      }
      constexpr double kJumpBack = -0.5;
      const double gap = isVertical_ ? end_ - start : start - end_;
      const Script script = ScriptOf(text);
      if (isEnded_ || gap > wordGap || gap < kJumpBack * em_ || IsOtherWay(script, start)) Begin(i, start, script);
      if (script != Script::kNone) script_ = script;
      last_ = start;
      end_ = start + way_ * (object_.Advance(i) - spacing);
      text_ += text;
      ++letters_;
    }
    const int count = static_cast<int>(entries.size());
    if (first_ >= 0) return Finish(count);
    if (out_.texts.empty()) return;
    TextPiece& last = out_.texts.back();
    const bool isReadBefore = IsRightToLeft(last.text) && matrix_.X(blank, 0) > (last.box.left + last.box.right) / 2;
    out_.blanks.push_back(
        {const_cast<TextObject*>(&object_), count, static_cast<int>(out_.texts.size()) - 1, isReadBefore});
    (isReadBefore ? last.hasBlankBefore : last.hasBlankBehind) = true;
  }

 private:
  /// The spacing of characters belongs to the letters of a word that is  s p a c e d  o u t. Some writers part words by
  /// it instead: they show the two letters beside a gap alone, or take the spacing back by kerning between all others.
  bool IsSpacedOut() const {
    constexpr double kWidest = 0.4;
    constexpr int kFewestLetters = 3;
    if (state_.charSpace <= 0 || state_.charSpace > kWidest * em_) return false;
    int letters = 0;
    bool isBehindBlank = false;  // tagging adds blanks whose advance the kerning takes back
    for (const TextEntry& entry : object_.Entries()) {
      if (entry.IsKerning()) {
        const double back = -way_ * KerningShift(state_, entry.position);
        if (!isBehindBlank && back > std::max(state_.charSpace / 2, kWordGap * em_)) return false;
        continue;
      }
      isBehindBlank = IsBlank(state_.font->Unicode(entry.code));
      letters += !isBehindBlank;
    }
    return letters >= kFewestLetters;
  }

  /// Of the size: how far kerning spaces out the letters of words; 0 where it does not.
  double LetterGap() const {
    constexpr double kNarrowest = 0.1;
    constexpr double kWidest = 0.25;  // single letters with blanks between them stand further apart
    constexpr int kFewest = 4;
    double narrowest = kWidest;
    int gaps = 0;
    int pairs = 0;
    double gap = 0;
    bool isBehindLetter = false;
    for (const TextEntry& entry : object_.Entries()) {
      if (entry.IsKerning()) {
        gap = -entry.position / 1000 / look_.em;
        continue;
      }
      // The dots that lead to a page number stand apart in any text.
      const bool isLetter = state_.font && HasLetterOrDigit(state_.font->Unicode(entry.code));
      if (isLetter && isBehindLetter) {
        ++pairs;
        if (gap >= kNarrowest) {
          ++gaps;
          narrowest = std::min(narrowest, gap);
        }
      }
      isBehindLetter = isLetter;
      gap = 0;
    }
    return gaps >= kFewest && 2 * gaps > pairs && narrowest < kWidest ? narrowest : 0;
  }

  enum class Script { kNone, kFromLeft, kFromRight };
  static Script ScriptOf(std::u16string_view text) {
    if (IsRightToLeft(text)) return Script::kFromRight;
    return HasLetterOrDigit(text) ? Script::kFromLeft : Script::kNone;
  }

  /// Numbers stand in right-to-left text as everywhere. Some writers paint its letters as they are read.
  bool IsOtherWay(Script script, double start) const {
    constexpr double kStepBack = 0.1;
    if (script == Script::kFromRight && start < last_ - kStepBack * em_) return true;
    return script != Script::kNone && script_ != Script::kNone && script != script_;
  }

  void Begin(int entry, double start, Script script) {
    // Blanks belong to the word that they are read behind, those in front to the first one.
    const bool takesBlanks = hasBlank_ && (first_ < 0 || script == Script::kFromRight);
    const int first = first_ < 0 ? 0 : takesBlanks ? blanks_ : entry;
    if (takesBlanks) hasBlank_ = false;
    if (first_ >= 0) Finish(first);
    beginsWithBlank_ = takesBlanks;
    hasBlank_ = false;
    first_ = first;
    start_ = start;
    script_ = Script::kNone;
    isEnded_ = false;
  }

  /// Right-to-left text that is painted from the left, as it is read.
  std::u16string TextFromRight(int next) const {
    std::u16string text;
    for (int i = next; i-- > first_;) {
      const TextEntry& entry = object_.Entries()[i];
      const std::u16string letter = entry.IsKerning() ? std::u16string() : state_.font->Unicode(entry.code);
      if (!IsBlank(letter)) text += letter;
    }
    return text;
  }

  void Finish(int next) {
    TextPiece piece;
    piece.object = const_cast<TextObject*>(&object_);
    piece.first = first_;
    piece.count = next - first_;
    piece.isReversed = script_ == Script::kFromRight && letters_ > 1;
    piece.text = piece.isReversed ? TextFromRight(next) : std::move(text_);
    text_.clear();
    letters_ = 0;
    piece.hasBlankBefore = piece.isReversed ? hasBlank_ : beginsWithBlank_;
    piece.hasBlankBehind = piece.isReversed ? beginsWithBlank_ : hasBlank_;
    piece.blanksBehind = hasBlank_ ? next - blanks_ : 0;
    const double half = em_ / 2;
    piece.box = Rounded(isVertical_ ? matrix_.Box(-half, end_, half, start_)
                                    : matrix_.Box(start_, -kDescent * em_, end_, kAscent * em_));
    piece.baseline = TurnBack(turn_).Y(matrix_.X(0, 0), matrix_.Y(0, 0));
    piece.size = size_;
    piece.font = state_.font;
    piece.isBold = look_.isBold;
    piece.isItalic = look_.isItalic;
    piece.isFixed = look_.isFixed;
    piece.color = color_;
    piece.turn = turn_;
    if (HoldsCenter(out_.visible, piece.box)) out_.texts.push_back(std::move(piece));
  }

  const TextObject& object_;
  const TextState& state_;
  /// -1 for text of a negative size, which runs against its space. All measures here run with the text.
  const double way_;
  const Matrix matrix_;
  const bool isVertical_;
  const FontLook& look_;
  PagePieces& out_;
  int turn_;
  double size_;
  /// In text space.
  double em_;
  uint64_t color_;

  int first_ = -1;
  double start_ = 0;
  /// Where its last letter begins and ends.
  double last_ = 0;
  double end_ = 0;
  Script script_ = Script::kNone;
  bool isEnded_ = true;
  bool beginsWithBlank_ = false;
  bool hasBlank_ = false;
  /// The entry of the first one.
  int blanks_ = 0;
  std::u16string text_;
  int letters_ = 0;
};

}  // namespace

void PieceReader::ReadTexts(const QPD_PageObjectHolder& content) {
  const PlacedTexts texts(content);
  constexpr size_t kEntriesOfWord = 5;
  size_t pieces = 0;
  for (const PlacedText& text : texts.All()) pieces += 1 + text.object->Entries().size() / kEntriesOfWord;
  out_.texts.reserve(pieces);
  for (const PlacedText& text : texts.All())
    if (!IsOrnament(*text.object)) ReadText(text);
  out_.copies.assign(texts.Copies().begin(), texts.Copies().end());
  for (size_t i = 0; i < out_.texts.size(); ++i) textEnds_[out_.texts[i].object] = static_cast<int>(i) + 1;
}

void PieceReader::ReadText(const PlacedText& text) {
  const QPD_Font* font = text.object->State().font;
  TextCutter(text, looks_.try_emplace(font, font).first->second, &out_).Cut();
}

void PieceReader::ReadGraphics(const QPD_PageObjectHolder& content, const Matrix& placement, const FloatRect& seen) {
  for (QPD_PageObject* object : content.Objects()) {
    if (++visited_ > kMostObjects) return;
    switch (object->Type()) {
      case kPageObjectForm: {
        const auto& form = static_cast<const FormObject&>(*object);
        const FloatRect inside = Inside(seen, placement.Box(Clipped(form, form.Box())));
        if (const QPD_Form* inner = form.Form()) ReadGraphics(*inner, form.PreciseMatrix() * placement, inside);
        break;
      }
      case kPageObjectText:
        if (const auto end = textEnds_.find(object); end != textEnds_.end()) textsBefore_ = end->second;
        break;
      case kPageObjectPath:
        AddPath(object, placement, seen);
        break;
      case kPageObjectImage:
      case kPageObjectInlineImage:
      case kPageObjectShading: {
        const FloatRect box = Inside(seen, placement.Box(Clipped(*object, object->Box())));
        if (IsEmpty(box)) break;
        if (IsPaintedLine(*object, box))
          AddRule(box, 0, object);
        else
          out_.drawings.push_back({box, object->Type() != kPageObjectShading, object, textsBefore_});
        break;
      }
      default:
        break;
    }
  }
}

void PieceReader::AddLines(const std::vector<FloatPoint>& outline, double width, QPD_PageObject* object) {
  for (size_t i = 1; i < outline.size(); ++i) {
    const FloatPoint& a = outline[i - 1];
    const FloatPoint& b = outline[i];
    const bool isHorizontal = std::abs(a.y - b.y) < std::abs(a.x - b.x);
    if (isHorizontal)
      out_.rules.push_back({true, (a.y + b.y) / 2, std::min(a.x, b.x), std::max(a.x, b.x), width, object});
    else
      out_.rules.push_back({false, (a.x + b.x) / 2, std::min(a.y, b.y), std::max(a.y, b.y), width, object});
  }
}

void PieceReader::AddRule(const FloatRect& box, double stroke, QPD_PageObject* object) {
  const double across = box.right - box.left;
  const double up = box.top - box.bottom;
  out_.rules.push_back(across >= up
                           ? Rule{true, (box.bottom + box.top) / 2, box.left, box.right, up + stroke, object}
                           : Rule{false, (box.left + box.right) / 2, box.bottom, box.top, across + stroke, object});
}

void PieceReader::AddPath(QPD_PageObject* object, const Matrix& placement, const FloatRect& seen) {
  const auto& path = static_cast<const PathObject&>(*object);
  if (!path.IsFilled() && !path.IsStroked()) return;
  const Matrix matrix = path.state->UserMatrix() * placement;
  const double width = path.IsStroked() ? path.state->lineWidth * std::hypot(matrix.a, matrix.b) : 0;
  const Path segments = path.Outline();
  visited_ += static_cast<int>(segments.size());
  FloatRect drawing;
  double slanted = 0;
  // Some writers fill the whole page each time, clipped to the cell.
  const FloatRect shown = placement.Box(Clipped(*object, object->Box()));
  for (const Outline& outline : OutlinesOf(segments, matrix)) {
    const bool isGround = outline.isStraight && !path.IsStroked();
    const FloatRect box = isGround ? Common(outline.box, shown) : outline.box;
    if (isGround && (box.left > box.right || box.bottom > box.top)) continue;
    if (IsEmpty(Inside(seen, {box.left - 1, box.bottom - 1, box.right + 1, box.top + 1}))) continue;
    const double across = box.right - box.left;
    const double up = box.top - box.bottom;
    const bool isDot = !outline.isStraight && std::max(across, up) < 2 * kThin;
    if (std::min(across, up) < kThin && !isDot) {
      AddRule(box, width, object);
    } else if (outline.isStraight) {
      if (path.IsFilled()) out_.boxes.push_back({box, HashOf(path.state->fill.get()), object});
      if (path.IsStroked()) AddLines(outline.points, width, object);
    } else {
      drawing = Union(drawing, box);
      slanted += SlantedLength(outline.points);
    }
  }
  drawing = Inside(Inside(seen, shown), drawing);
  if (!IsEmpty(drawing)) out_.drawings.push_back({drawing, false, object, textsBefore_, slanted});
}

}  // namespace host
