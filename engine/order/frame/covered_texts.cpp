/*
 * Drops from a frame's pieces the texts that a path painted later hides. The page's objects, those
 * inside forms included, are first numbered in the order of painting, and paths that hide texts
 * are kept as grounds. A text is then compared with the grounds by number and by box. Texts go
 * only if the frame holds at least one that is seen, and each of its texts is either covered or
 * written on a ground that covers another.
 */
#include "engine/order/frame/covered_texts.h"

#include <algorithm>
#include <map>

#include "engine/content/object_container.h"
#include "engine/content/rects.h"
#include "platform/interface/geometry.h"
#include "platform/interface/hair.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

class Grounds {
 public:
  Grounds(QPD_Page* page, const ContentPieces& pieces) {
    // Add passes over paths that don't meet this box, so it has to be complete before the page is
    // walked.
    for (const ContentPiece& piece : pieces)
      if (piece.IsText()) around_ = FloatRectUnion(around_, piece.rect);
    Add(PDFPageGetObjectHolder(page), {});
  }

  // Say a ground painted as 5 holds two texts, painted as 3 and 7: the first is covered, as 5 > 3,
  // and the second carries the banner, as 5 < 7 and 3 < 5.
  bool Cover(const ContentPiece& text) const {
    return std::ranges::any_of(grounds_, [&](const Ground& ground) {
      return ground.painted > painted_.at(text.position) && Holds(ground.box, text.rect);
    });
  }
  /// Whether the text is written on a ground that covers another text.
  bool CarryBanner(const ContentPiece& text, const ContentPieces& others) const {
    return std::ranges::any_of(grounds_, [&](const Ground& ground) {
      const auto isCovered = [&](const ContentPiece& other) {
        return other.IsText() && painted_.at(other.position) < ground.painted && Holds(ground.box, other.rect);
      };
      return ground.painted < painted_.at(text.position) && Holds(ground.box, text.rect) &&
             std::ranges::any_of(others, isCovered);
    });
  }

 private:
  struct Ground {
    FloatRect box;
    int painted;
  };

  /// Whether the text stands on the ground. Its line may stick out above or below.
  static bool Holds(const FloatRect& ground, const FloatRect& text) {
    const float middle = GetCentre(text).y;
    return ground.left <= text.left + kHair && ground.right >= text.right - kHair && ground.bottom < middle &&
           middle < ground.top;
  }

  void Add(QPD_PageObjectHolder* list, const FloatMatrix& matrix) {
    for (const ListedObject& listed : ListObjects(list)) {
      // Taken before the insertion, so the first object gets 0, and a form gets a lower number
      // than what is inside it.
      const int painted = static_cast<int>(painted_.size());
      painted_.emplace(listed.position, painted);
      const bool isPath = PageObjectGetType(listed.object) == kPageObjectPath;
      const FloatRect box = isPath ? MatrixTransformRect(matrix, GetVisibleBox(listed.object)) : FloatRect();
      if (Meet(box, around_) && PageObjectHidesTexts(listed.object)) grounds_.push_back({box, painted});
      if (QPD_PageObjectHolder* inside = GetFormObjects(listed.object))
        Add(inside, MatrixConcat(FormObjectGetMatrix(listed.object), matrix));
    }
  }

  FloatRect around_;
  std::vector<Ground> grounds_;
  /// The number of each object in the order of painting, by its position.
  std::map<uint64_t, int> painted_;
};

}  // namespace

void LeaveOutCoveredTexts(QPD_Page* page, ContentPieces& pieces) {
  if (std::ranges::none_of(pieces, &ContentPiece::IsText)) return;
  const Grounds grounds(page, pieces);
  const auto isCovered = [&](const ContentPiece& piece) { return piece.IsText() && grounds.Cover(piece); };
  // A single text that is neither, such as a paragraph beside the banner, keeps all pieces in the
  // frame.
  const auto isBanner = [&](const ContentPiece& piece) {
    return !piece.IsText() || isCovered(piece) || grounds.CarryBanner(piece, pieces);
  };
  const auto isSeen = [&](const ContentPiece& piece) { return piece.IsText() && !isCovered(piece); };
  // Were every text covered, erasing them would leave the frame without words.
  if (std::ranges::any_of(pieces, isSeen) && std::ranges::all_of(pieces, isBanner)) std::erase_if(pieces, isCovered);
}

}  // namespace lumarch
