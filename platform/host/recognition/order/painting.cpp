/*
 * Compares the places of the pieces with the order of their painting, to tell whether the page
 * needs another order and how far its painting can still be relied on. A piece's index is its turn
 * in painting, so a piece is late if it has to be heard before one with a lower index. Labels,
 * running texts and the overall counts share one loop over such pairs, while names and rows have
 * their own. FindOrder asks for the trust only after something was found out of turn.
 */
#include "platform/host/recognition/order/painting.h"

#include <algorithm>

#include "platform/host/base/boxes.h"

namespace host {

Painting::Painting(const OrderPage& page, const std::vector<OrderPiece>& pieces, const PiecePlaces& places,
                   const PieceTexts& texts)
    : page_(page), pieces_(pieces), places_(places), texts_(texts) {
  // One line of 25 UTF-16 units is enough. Without any, no late name is looked for, and a late row
  // needn't be long or stacked with the other piece.
  constexpr size_t kShortestText = 25;
  for (int i = 0; i < page.LineCount(); ++i) hasText_ |= page.Line(i).text.size() >= kShortestText;
}

// A drawing is exempt only from the last two tests; late labels and stories count there, too.
bool Painting::IsOutOfTurn() const {
  return HasLateLabel() || HasLateStory() || (!IsDrawing() && (HasLateName() || HasLateRow()));
}

double Painting::Trust() const {
  constexpr double kMost = 4;
  constexpr double kMany = 0.1;  // of all
  // A late piece to the left counts only in the same row or between running texts. With 100
  // pieces, 5 late ones give 1 + 3 * (1 - 5 / 10) = 2.5; from 10 on it stays 1.
  const auto late = static_cast<double>(CountLate([this](size_t later, size_t earlier, bool isAbove) {
    return isAbove || places_.AreInRow(later, earlier) || (texts_.IsRunning(later) && texts_.IsRunning(earlier));
  }));
  return 1 + (kMost - 1) * std::max(0.0, 1 - late / (kMany * static_cast<double>(pieces_.size())));
}

bool Painting::HasLateLabel() const {
  return CountLate([this](size_t later, size_t earlier, bool) {
           return pieces_[later].isLabel && pieces_[earlier].isLabel;
         }) > 0;
}

bool Painting::HasLateStory() const {
  const bool hasBox = std::ranges::any_of(pieces_, [](const OrderPiece& piece) { return piece.frame >= 0; });
  const auto areTexts = [this](size_t later, size_t earlier, bool) {
    return texts_.IsRunning(later) && texts_.IsRunning(earlier);
  };
  // Columns alone don't tell what a box between them parts, so there have to be headings, too.
  return ((hasBox && HasColumns()) || CountLate(areTexts) > 0) && HasStories();
}

bool Painting::HasColumns() const {
  const auto isText = [this](size_t piece) { return texts_.IsRunning(piece); };
  // Both texts must be in boxes or both outside: frames 2 and 5 pass, -1 and 2 don't.
  for (size_t left = 0; left < pieces_.size(); ++left)
    for (size_t right = 0; right < pieces_.size() && isText(left); ++right)
      if (isText(right) && places_.IsLeft(left, right) && places_.AreBeside(left, right) &&
          (pieces_[left].frame < 0) == (pieces_[right].frame < 0))
        return true;
  return false;
}

bool Painting::HasLateName() const {
  for (size_t name = 0; name < pieces_.size() && hasText_; ++name) {
    const size_t text = texts_.TextBeside(name);
    if (text < name && places_.IsLeft(name, text) && !pieces_[text].hasField) return true;
  }
  return false;
}

bool Painting::HasLateRow() const {
  // Columns of text end at any height, and a box beside them may be painted first. So on a page with text one of the
  // two must be long, and stand above or below the other.
  const auto isRow = [this](size_t later, size_t earlier) {
    // On a page with text, whatever was painted first (index 0) proves nothing as the earlier
    // piece.
    return !hasText_ ||
           (earlier > 0 && AreStacked(pieces_[later].box, pieces_[earlier].box) && (IsLong(later) || IsLong(earlier)));
  };
  for (size_t later = 1; later < pieces_.size(); ++later)
    for (size_t earlier = 0; earlier < later; ++earlier)
      if (places_.IsSurelyAbove(later, earlier) && isRow(later, earlier) && !IsValue(later) && !IsGround(earlier))
        return true;
  return false;
}

// Partial overlap in height isn't below: for a bottom of 50, a top of 60 leaves the piece at the
// foot, one of 40 doesn't.
bool Painting::IsGround(size_t piece) const {
  if (hasText_ && !pieces_[piece].IsText()) return true;
  return std::ranges::none_of(pieces_,
                              [&](const OrderPiece& other) { return other.box.top < pieces_[piece].box.bottom; });
}

// Exactly half isn't enough: of 10 pieces, 6 must be late.
bool Painting::IsDrawing() const {
  return 2 * CountLate([](size_t, size_t, bool) { return true; }) > pieces_.size();
}

bool Painting::HasStories() const {
  constexpr int kFewest = 3;  // an article has a title, and maybe a box
  constexpr int kMostly = 4;  // the boxes of a family tree have names above some words, too
  int headings = 0;
  int running = 0;
  for (size_t heading = 0; heading < pieces_.size(); ++heading) {
    running += texts_.IsRunning(heading);
    bool isHeading = false;
    for (size_t text = 0; text < pieces_.size() && !isHeading; ++text)
      isHeading = heading != text && texts_.IsRunning(text) && texts_.Heads(heading, text);
    headings += isHeading;
  }
  // Of 20 pieces, at least 5 must be running text.
  return headings >= kFewest && kMostly * running >= std::ssize(pieces_);
}

bool Painting::IsLong(size_t piece) const {
  constexpr size_t kShortest = 15;
  return !pieces_[piece].IsText() || std::ranges::any_of(pieces_[piece].lines, [this](int line) {
    return page_.Line(line).text.size() >= kShortest;
  });
}

// The first name found settles it, since the answer then depends on the piece alone.
bool Painting::IsValue(size_t piece) const {
  for (size_t name = 0; name < piece; ++name)
    if (places_.IsLeft(name, piece) && places_.AreBeside(name, piece)) return !texts_.IsRunning(piece);
  return false;
}

template <typename IsPlain>
size_t Painting::CountLate(IsPlain isPlain) const {
  size_t late = 0;
  for (size_t later = 1; later < pieces_.size(); ++later) {
    bool isLate = false;
    for (size_t earlier = 0; earlier < later && !isLate; ++earlier) {
      const bool isAbove = places_.AreInOneFrame(later, earlier) && places_.IsRightAbove(later, earlier);
      const bool isLeft = places_.IsLeft(later, earlier) && places_.AreBeside(later, earlier);
      // Being above counts only within one frame, being to the left across frames, too. The first
      // match ends the inner loop, so a piece counts once however many it should precede.
      isLate = (isAbove || isLeft) && isPlain(later, earlier, isAbove);
    }
    late += isLate;
  }
  return late;
}

}  // namespace host
