#include "platform/host/recognition/words/overlays.h"

#include <algorithm>
#include <cmath>
#include <compare>
#include <limits>
#include <set>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

/// Keeps the middles of texts, sorted by rows.
class TextPlaces {
 public:
  void Add(const TextPiece& piece) {
    const float height = (piece.box.bottom + piece.box.top) / 2;
    places_.insert({RowOf(height), (piece.box.left + piece.box.right) / 2, height});
  }

  bool AnyIn(const FloatRect& box) const {
    const long last = RowOf(box.top);
    for (auto place = places_.lower_bound({RowOf(box.bottom), box.left}); place != places_.end() && place->row <= last;)
      if (place->x < box.left)
        place = places_.lower_bound({place->row, box.left});
      else if (place->x > box.right)
        place = places_.lower_bound({place->row + 1, box.left});
      else if (place->height >= box.bottom && place->height <= box.top)
        return true;
      else  // in the first or the last row, which reach over the edges of the box
        ++place;
    return false;
  }

 private:
  struct Place {
    long row;
    float x;
    float height = std::numeric_limits<float>::lowest();

    auto operator<=>(const Place&) const = default;
  };

  static long RowOf(double height) {
    constexpr double kHeight = 3;  // two of them are less than a line of small print
    return std::lround(height / kHeight);
  }

  std::set<Place> places_;
};

/// Whether the ground is the header of a web page, with a title in its largest words. What it hides stands apart from
/// all other text, such as a link for people who use no mouse.
bool HasPageTitle(const FilledBox& ground, const std::vector<TextPiece>& texts, const TextPlaces& places) {
  constexpr double kNextLine = 2;  // of the size
  double title = 0;
  double others = 0;
  double hidden = 0;
  for (int i = 0; i < std::ssize(texts); ++i) {
    const bool isInside = HoldsCenter(ground.box, texts[i].box);
    double& largest = !isInside ? others : i < ground.textsBefore ? hidden : title;
    largest = std::max(largest, texts[i].size);
  }
  const auto near = static_cast<float>(kNextLine * hidden);
  const auto& [left, bottom, right, top] = ground.box;
  return title > std::max(hidden, others) && !places.AnyIn({left, top, right, top + near}) &&
         !places.AnyIn({left, bottom - near, right, bottom}) && !places.AnyIn({left - near, bottom, left, top}) &&
         !places.AnyIn({right, bottom, right + near, top});
}

}  // namespace

void FindOverlays(PagePieces* page) {
  std::vector<TextPiece>& texts = page->texts;
  // In a box as high as many lines, the end of a text above may run a little under the box.
  constexpr float kEdge = 0.15;  // of the height
  constexpr float kManyLines = 80;
  std::vector<FilledBox> grounds;
  std::vector<const QPD_PageObject*> groundOf(texts.size());
  TextPlaces places;
  int known = 0;
  for (const FilledBox& box : page->boxes) {
    if (!box.hidesTexts) continue;
    for (; known < box.textsBefore; ++known)
      if (!texts[known].isUnread) places.Add(texts[known]);  // a watermark lies below all boxes
    const float height = box.box.top - box.box.bottom;
    const float edge = height > kManyLines ? kEdge * height : 0;
    if (!places.AnyIn({box.box.left, box.box.bottom + edge, box.box.right, box.box.top - edge})) continue;
    if (!HasPageTitle(box, texts, places)) {
      grounds.push_back(box);
      continue;
    }
    for (int i = 0; i < box.textsBefore; ++i)
      if (HoldsCenter(box.box, texts[i].box)) groundOf[i] = box.object;
  }
  std::vector<bool> isHidden(texts.size());
  for (const FilledBox& ground : grounds)
    for (int i = 0; i < std::ssize(texts); ++i) {
      if (!HoldsCenter(ground.box, texts[i].box)) continue;
      if (i < ground.textsBefore)
        isHidden[i] = true;
      else
        groundOf[i] = ground.object;
    }
  size_t onGround = 0;
  size_t all = 0;
  for (size_t i = 0; i < texts.size(); ++i) {
    all += texts[i].text.size();
    if (groundOf[i]) onGround += texts[i].text.size();
  }
  if (onGround == 0 || 2 * onGround > all) return;
  for (size_t i = 0; i < texts.size(); ++i) {
    texts[i].ground = groundOf[i];
    texts[i].isCovered = isHidden[i];
  }
  // Boxes on a ground are no cells of the text below it.
  std::erase_if(page->boxes, [&](const FilledBox& box) {
    return std::ranges::any_of(grounds, [&](const FilledBox& ground) {
      return box.textsBefore >= ground.textsBefore && HoldsCenter(ground.box, box.box);
    });
  });
}

}  // namespace host
