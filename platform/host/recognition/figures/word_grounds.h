// Tells shapes that are painted for the words on them from the parts of drawings: a badge, a round button, a circle or
// an arrow on a slide, the mark of a highlighter.
#pragma once

#include <vector>

#include "platform/host/recognition/figures/arrows.h"
#include "platform/host/recognition/page_pieces.h"

namespace host {

class WordGrounds {
 public:
  /// Of these shapes, without the backgrounds of the page.
  WordGrounds(const PagePieces& page, const std::vector<const Drawing*>& shapes, const std::vector<Arrow>& arrows)
      : page_(page), shapes_(shapes), arrows_(arrows) {}

  /// A simple shape with words and no other shape at its side. Ask in the order in which they are painted.
  bool Has(const Drawing& drawing);
  /// The picture of a shadow lies below one of them.
  bool HasShadow(const FloatRect& image) const;

 private:
  bool IsBelowWords(const Drawing& drawing) const;
  bool IsPartOfDrawing(const FloatRect& box) const;
  /// Does the line lead from the box to another thing?
  bool Connects(const Rule& rule, const FloatRect& box) const;

  const PagePieces& page_;
  const std::vector<const Drawing*>& shapes_;
  const std::vector<Arrow>& arrows_;
  std::vector<FloatRect> grounds_;
  int judged_ = 0;
};

}  // namespace host
