#include "platform/host/recognition/words/overlays.h"

#include <algorithm>
#include <cmath>
#include <set>
#include <utility>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

/// The middles of texts, in rows.
class TextPlaces {
 public:
  void Add(const TextPiece& piece) {
    rows_.emplace(RowOf((piece.box.bottom + piece.box.top) / 2), (piece.box.left + piece.box.right) / 2);
  }

  bool AnyIn(const FloatRect& box) const {
    const long last = RowOf(box.top);
    for (auto next = rows_.lower_bound({RowOf(box.bottom), box.left}); next != rows_.end() && next->first <= last;
         next = rows_.lower_bound({next->first + (next->second < box.left ? 0 : 1), box.left}))
      if (next->second >= box.left && next->second <= box.right) return true;
    return false;
  }

 private:
  static long RowOf(double height) {
    constexpr double kHeight = 3;  // two of them are less than a line of small print
    return std::lround(height / kHeight);
  }

  std::set<std::pair<long, float>> rows_;
};

}  // namespace

void FindOverlays(PagePieces* page) {
  std::vector<TextPiece>& texts = page->texts;
  // The end of a text may run under the next one, which stands in a box of many lines.
  constexpr float kEdge = 0.15;  // of the height
  constexpr float kManyLines = 80;
  std::vector<FilledBox> grounds;
  TextPlaces places;
  int known = 0;
  for (const FilledBox& box : page->boxes) {
    if (!box.hidesTexts) continue;
    for (; known < box.textsBefore; ++known) places.Add(texts[known]);
    const float height = box.box.top - box.box.bottom;
    const float edge = height > kManyLines ? kEdge * height : 0;
    if (places.AnyIn({box.box.left, box.box.bottom + edge, box.box.right, box.box.top - edge})) grounds.push_back(box);
  }
  std::vector<const QPD_PageObject*> groundOf(texts.size());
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
  // They are no cells of the text below.
  std::erase_if(page->boxes, [&](const FilledBox& box) {
    return std::ranges::any_of(grounds, [&](const FilledBox& ground) {
      return box.textsBefore >= ground.textsBefore && HoldsCenter(ground.box, box.box);
    });
  });
}

}  // namespace host
