#include "platform/host/recognition/order/piece_maker.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numeric>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/lines/captions.h"
#include "platform/host/recognition/lines/line_pairs.h"
#include "platform/host/recognition/order/piece_places.h"
#include "platform/host/recognition/order/piece_texts.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

class PieceMaker {
 public:
  explicit PieceMaker(const OrderPage& page) : page_(page) {}

  std::vector<OrderPiece> Make() {
    JoinLines();
    JoinCaptions();
    JoinNamed();
    JoinClusters();
    for (OrderPiece& piece : pieces_)
      if (piece.frame >= 0 && page_.IsInFlow(piece.frame)) piece.frame = -1;
    return std::move(pieces_);
  }

 private:
  /// Lines side by side that are heard one after the other, such as a name and its value, or the parts of a formula.
  struct Row {
    int first = 0;
    int end = 0;
    FloatRect box;
    /// The line with most letters.
    int longest = 0;
  };

  void JoinLines() {
    const std::vector<OrderObject>& objects = page_.Objects();
    std::vector<int> painted(objects.size());
    std::iota(painted.begin(), painted.end(), 0);
    std::ranges::stable_sort(painted, {}, [&](int object) { return objects[object].textsBefore; });
    // For each line the first text that it or a later line was painted with. A line that was painted late and stands
    // early must not draw along all objects that were painted before it.
    std::vector<int> earliest(page_.LineCount() + 1, std::numeric_limits<int>::max());
    for (int i = page_.LineCount(); i-- > 0;)
      earliest[i] = std::min(earliest[i + 1], std::ranges::min(page_.Line(i).pieces));
    auto object = painted.begin();
    std::vector<Row> rows;  // the last one of each piece
    Row last;
    size_t current = 0;
    while (true) {
      bool isNew = last.end == 0;
      for (; object != painted.end() && objects[*object].textsBefore <= earliest[last.end]; ++object) {
        const FloatRect& box = objects[*object].box;
        pieces_.push_back({.objects = {*object}, .lines = {}, .box = box, .frame = page_.FrameOf(box)});
        isNew = true;
      }
      if (last.end == page_.LineCount()) break;
      const Row row = RowFrom(
          last.end, object == painted.end() ? std::numeric_limits<int>::max() : objects[*object].textsBefore, earliest);
      if (!isNew && IsBit(row, pieces_[current])) {
        for (int i = row.first; i < row.end; ++i) pieces_[current].lines.push_back(i);
        last.end = row.end;
        continue;
      }
      size_t at = pieces_.size();
      if (!isNew && !HasField(last.first) && !HasField(row.first) && !EndsCaption(row.first))
        at = GoesOn(last, row) ? current : PieceAbove(rows, row);
      if (at == pieces_.size())
        pieces_.push_back({.objects = {}, .lines = {}, .box = {}, .frame = page_.FrameOf(page_.BoxOf(row.longest))});
      OrderPiece& piece = pieces_[at];
      for (int i = row.first; i < row.end; ++i) piece.lines.push_back(i);
      piece.box = Union(piece.box, Union(row.box, page_.FieldsOf(row.first)));
      piece.hasField |= HasField(row.first);
      piece.isLabel |= !IsEmpty(page_.FieldsOf(row.first));
      rows.resize(pieces_.size());
      rows[at] = last = row;
      current = at;
    }
  }

  /// Returns the piece that a sentence of the row began in, one of the last ones, or the number of pieces if there is
  /// none. Columns side by side may be painted line by line.
  size_t PieceAbove(const std::vector<Row>& rows, const Row& row) const {
    constexpr int kMostBetween = 3;
    for (size_t i = rows.size(); i-- > 0;) {
      const Row& last = rows[i];
      if (!IsLong(last.longest)) break;
      if (last.end > 0 && last.end + kMostBetween >= row.first && !HasField(last.first) && IsLong(row.longest) &&
          page_.TextOf(last.longest).GoesOnBelow(page_.TextOf(row.longest)) && GoesOn(last, row))
        return i;
    }
    return pieces_.size();
  }

  /// Whether the line is longer than a label.
  bool IsLong(int line) const {
    constexpr size_t kShortest = 15;
    return page_.Line(line).text.size() >= kShortest;
  }

  /// Whether the row is a little thing that belongs to the piece painted before it: an arrow at the end of a broken
  /// line, a tall bracket or the limit of a sum.
  bool IsBit(const Row& row, const OrderPiece& piece) const {
    constexpr size_t kLongest = 3;
    double farthest = 1;  // of the size
    for (int i = row.first; i < row.end; ++i) {
      const std::u16string& text = page_.Line(i).text;
      if (!HasLetterOrDigit(text))
        farthest = 2;
      else if (text.size() > kLongest)
        return false;
    }
    return !HasField(row.first) && Distance(row.box, piece.box) < farthest * page_.BodySize();
  }

  /// Returns the row that begins with this line. `object` tells how many texts were painted before the next object.
  Row RowFrom(int first, int object, const std::vector<int>& earliest) const {
    Row row = {first, first + 1, page_.BoxOf(first), first};
    if (HasField(first)) return row;
    while (row.end < page_.LineCount() && earliest[row.end] < object && !HasField(row.end) &&
           GoesOnBeside(row, row.end)) {
      row.box = Union(row.box, page_.BoxOf(row.end));
      if (page_.Line(row.end).text.size() > page_.Line(row.longest).text.size()) row.longest = row.end;
      ++row.end;
    }
    return row;
  }

  bool GoesOnBeside(const Row& row, int next) const {
    constexpr double kWidestBlank = 0.7;  // of the size
    const FloatRect& box = page_.BoxOf(next);
    const FloatRect& before = page_.BoxOf(next - 1);
    const double size = std::max(page_.Line(row.longest).look.size, page_.Line(next).look.size);
    const auto holds = [](const FloatRect& outer, const FloatRect& inner) {
      return MiddleOf(inner) > outer.bottom && MiddleOf(inner) < outer.top;
    };
    // Raised letters may stand over the edge of the next line.
    if (!(holds(row.box, box) || holds(box, row.box)) || box.left + box.right < before.left + before.right ||
        page_.FrameOf(box) != page_.FrameOf(before))
      return false;
    return box.left - before.right < kWidestBlank * size ||
           (!GoesOnBelow(next - 1) && !GoesOnBelow(next) && !IsGutter(before, box, 2 * size));
  }

  /// Whether the white between the two is a gutter: other lines near them leave it free, too.
  bool IsGutter(const FloatRect& left, const FloatRect& right, double reach) const {
    const FloatRect white = {left.right, std::min(left.bottom, right.bottom), right.left,
                             std::max(left.top, right.top)};
    bool hasOthers = false;
    for (int i = 0; i < page_.LineCount(); ++i) {
      const FloatRect& box = page_.BoxOf(i);
      const float distance = std::max(box.bottom - white.top, white.bottom - box.top);
      if (distance < -HeightOf(box) / 2 || distance > reach) continue;
      if (box.left < (white.left + white.right) / 2 && box.right > (white.left + white.right) / 2) return false;
      hasOthers |= AreStacked(box, left) || AreStacked(box, right);
    }
    return hasOthers;
  }

  /// Whether the line belongs to a column of its own, as a part of its text or as its heading.
  bool GoesOnBelow(int line) const {
    constexpr double kFarthest = 2.5;  // of the size
    const FloatRect& box = page_.BoxOf(line);
    const HeardText& text = page_.TextOf(line);
    for (int i = 0; i < page_.LineCount(); ++i) {
      const FloatRect& other = page_.BoxOf(i);
      if (i == line || !AreStacked(other, box)) continue;
      const float white = std::max(box.bottom - other.top, other.bottom - box.top);
      if (white < -1 || white > kFarthest * page_.Line(line).look.size) continue;
      if ((IsLong(line) && IsLong(i) && (text.GoesOnBelow(page_.TextOf(i)) || page_.TextOf(i).GoesOnBelow(text))) ||
          (other.top < box.top && text.Heads(page_.TextOf(i))))
        return true;
    }
    return false;
  }

  bool HasField(int line) const { return page_.IsInFormRow(line); }

  bool IsPicture(const OrderPiece& piece) const {
    return !piece.IsText() && page_.Objects()[piece.objects.front()].isPicture;
  }

  /// Whether a caption ends before the next line, which stands apart from it.
  bool EndsCaption(int next) const {
    if (pieces_.empty() || !pieces_.back().IsText()) return false;
    const std::u16string& first = page_.Line(pieces_.back().lines.front()).text;
    const double size = page_.Line(next).look.size;
    const bool isBelowPicture = pieces_.size() > 1 && IsPicture(pieces_[pieces_.size() - 2]) &&
                                page_.Line(next - 1).look.size < kSmaller * size;
    return (isBelowPicture || (IsCaption(first) && NamesObject(first))) &&
           page_.BoxOf(next - 1).bottom - page_.BoxOf(next).top > 0.8 * size;
  }

  /// Whether the text goes on in the row below, as far as places and letters tell.
  bool GoesOn(const Row& last, const Row& next) const {
    constexpr double kHighest = 2.5;  // of the size
    const LayoutLine& one = page_.Line(last.longest);
    const LayoutLine& other = page_.Line(next.longest);
    const auto size = static_cast<float>(std::max(one.look.size, other.look.size));
    return page_.FrameOf(page_.BoxOf(last.longest)) == page_.FrameOf(page_.BoxOf(next.longest)) &&
           AreAlike(one.look, other.look) && one.look.isBold == other.look.isBold &&
           one.baseline - other.baseline >= 0.5 * size && AreStacked(last.box, next.box) &&
           last.box.bottom - next.box.top <= kHighest * size && IsFree(last, next, size);
  }

  /// Whether nothing stands between the two rows, and the upper one doesn't head another column.
  bool IsFree(const Row& last, const Row& next, float size) const {
    const auto isBetween = [&](const FloatRect& other) {
      return MiddleOf(other) < last.box.top && MiddleOf(other) > next.box.top && AreStacked(other, last.box) &&
             AreStacked(other, next.box);
    };
    const auto isOtherColumn = [&](const FloatRect& other) {
      return !AreStacked(other, next.box) && ShareColumn(other, last.box) && MiddleOf(other) < last.box.bottom &&
             MiddleOf(other) > next.box.bottom - 2 * size;
    };
    for (int i = 0; i < page_.LineCount(); ++i)
      if ((i < last.first || i >= next.end || (i >= last.end && i < next.first && IsLong(i))) &&
          (isBetween(page_.BoxOf(i)) || isOtherColumn(page_.BoxOf(i))))
        return false;
    return std::ranges::none_of(page_.Objects(), [&](const OrderObject& object) { return isBetween(object.box); });
  }

  /// Joins pictures side by side, and the smaller text right below them.
  void JoinCaptions() {
    std::vector<OrderPiece> joined;
    for (OrderPiece& piece : pieces_) {
      OrderPiece* last =
          joined.empty() || !IsPicture(joined.back()) || joined.back().IsFloat() ? nullptr : &joined.back();
      const bool isBeside =
          last && IsPicture(piece) && piece.box.top > last->box.bottom && piece.box.bottom < last->box.top;
      if (!isBeside && !(last && StandsBelow(piece, last->box))) {
        joined.push_back(std::move(piece));
        continue;
      }
      last->objects.insert(last->objects.end(), piece.objects.begin(), piece.objects.end());
      last->lines = std::move(piece.lines);
      last->box = Union(last->box, piece.box);
    }
    pieces_ = std::move(joined);
  }

  bool StandsBelow(const OrderPiece& piece, const FloatRect& picture) const {
    if (!piece.IsText()) return false;
    const double size = page_.Line(piece.lines.front()).look.size;
    return size < kSmaller * page_.BodySize() && std::abs(picture.bottom - piece.box.top) < 2 * size &&
           ShareColumn(piece.box, picture);
  }

  /// Joins a caption such as "Table 1. ..." and its table, whichever was painted first.
  void JoinNamed() {
    for (size_t i = 0; i < pieces_.size(); ++i) {
      if (!pieces_[i].IsText()) continue;
      const std::u16string& text = page_.Line(pieces_[i].lines.front()).text;
      if (!IsCaption(text) || !NamesObject(text)) continue;
      constexpr double kFarthest = 2.5;  // of the size
      const double size = page_.Line(pieces_[i].lines.front()).look.size;
      size_t nearest = pieces_.size();
      float least = static_cast<float>(kFarthest * size);
      for (size_t k = 0; k < pieces_.size(); ++k) {
        if (pieces_[k].objects.empty() || pieces_[k].IsFloat()) continue;
        const float distance = Distance(pieces_[k].box, pieces_[i].box);
        if (distance < least) nearest = k, least = distance;
      }
      if (nearest == pieces_.size()) continue;
      OrderPiece& object = pieces_[nearest];
      object.isNamedBefore = pieces_[i].box.bottom > MiddleOf(object.box) && !IsPicture(object);
      object.lines = std::move(pieces_[i].lines);
      object.box = Union(object.box, pieces_[i].box);
      pieces_.erase(pieces_.begin() + i--);
    }
  }

  /// Joins labels that were painted in one go and have their place to themselves.
  void JoinClusters() {
    const PiecePlaces places(page_, pieces_);
    const PieceTexts texts(page_, pieces_, places);
    const auto isLabel = [&](size_t piece) {
      return pieces_[piece].IsText() && !pieces_[piece].hasField && !texts.IsRunning(piece);
    };
    std::vector<OrderPiece> joined;
    for (size_t first = 0, end; first < pieces_.size(); first = end) {
      end = first + 1;
      FloatRect box = pieces_[first].box;
      for (size_t i = first; i < pieces_.size() && isLabel(i) && pieces_[i].frame == pieces_[first].frame; ++i) {
        if (Contradicts(places, first, i)) break;
        box = Union(box, pieces_[i].box);
        if (i > first && AreAlone(first, i + 1, box)) end = i + 1;
      }
      OrderPiece piece = std::move(pieces_[first]);
      for (size_t i = first + 1; i < end; ++i) {
        piece.lines.insert(piece.lines.end(), pieces_[i].lines.begin(), pieces_[i].lines.end());
        piece.box = Union(piece.box, pieces_[i].box);
      }
      piece.isCluster = end > first + 1;
      joined.push_back(std::move(piece));
    }
    pieces_ = std::move(joined);
  }

  /// Whether something that was painted before the piece must be heard behind it, or all of that is far away.
  bool Contradicts(const PiecePlaces& places, size_t first, size_t piece) const {
    if (piece == first) return false;
    constexpr double kFarthest = 4;  // in font sizes
    float nearest = std::numeric_limits<float>::max();
    for (size_t i = first; i < piece; ++i) {
      if (places.IsAbove(piece, i) || (places.IsLeft(piece, i) && places.AreBeside(piece, i))) return true;
      nearest = std::min(nearest, std::max(pieces_[i].box.bottom - pieces_[piece].box.top,
                                           pieces_[piece].box.bottom - pieces_[i].box.top));
    }
    return nearest > kFarthest * page_.BodySize();
  }

  /// Whether nothing but the given pieces stands in the box.
  bool AreAlone(size_t first, size_t end, const FloatRect& box) const {
    const auto isIn = [&box](const OrderPiece& piece) {
      const FloatRect common = Common(piece.box, box);
      return common.right > common.left + 1 && common.top > common.bottom + 1;
    };
    return std::none_of(pieces_.begin(), pieces_.begin() + first, isIn) &&
           std::none_of(pieces_.begin() + end, pieces_.end(), isIn);
  }

  static constexpr double kSmaller = 0.98;

  const OrderPage& page_;
  std::vector<OrderPiece> pieces_;
};

}  // namespace

std::vector<OrderPiece> MakePieces(const OrderPage& page) { return PieceMaker(page).Make(); }

}  // namespace host
