/*
 * Flips a page about its vertical axis by negating each x and swapping left with right, so that
 * boxes and horizontal rules still run from the smaller to the larger value.
 */
#include "platform/host/recognition/tables/mirror.h"

#include <utility>

namespace host {

FloatRect Mirrored(const FloatRect& box) { return {-box.right, box.bottom, -box.left, box.top}; }

PagePieces Mirrored(PagePieces page) {
  constexpr Matrix kMirror = {-1, 0, 0, 1, 0, 0};
  for (TextPiece& text : page.texts) text.box = Mirrored(text.box);
  // A horizontal rule from 10 to 30 becomes one from -30 to -10; an upright one only changes its
  // position.
  for (Rule& rule : page.rules) {
    if (rule.isHorizontal)
      rule.from = -std::exchange(rule.to, -rule.from);
    else
      rule.position = -rule.position;
  }
  for (FilledBox& filled : page.boxes) filled.box = Mirrored(filled.box);
  for (Drawing& drawing : page.drawings) {
    drawing.box = Mirrored(drawing.box);
    drawing.placement = drawing.placement * kMirror;
    for (FloatPoint& corner : drawing.corners) corner.x = -corner.x;
  }
  for (AnnotationPiece& annotation : page.annotations) annotation.box = Mirrored(annotation.box);
  page.visible = Mirrored(page.visible);
  page.sheet = Mirrored(page.sheet);
  page.turn = page.turn * kMirror;
  return page;
}

}  // namespace host
