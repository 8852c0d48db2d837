// Tells shapes that are painted for the words on them from the parts of drawings: a badge, a round button, a circle or
// an arrow on a slide, the mark of a highlighter.
#pragma once

#include <vector>

#include "platform/host/recognition/figures/arrows.h"
#include "platform/host/recognition/page_pieces.h"

namespace host {

class WordGrounds {
 public:
  /// `shapes` are those of the page, without its backgrounds.
  WordGrounds(const PagePieces& page, const std::vector<const Drawing*>& shapes, const std::vector<Arrow>& arrows)
      : page_(page), shapes_(shapes), arrows_(arrows) {}

  /// Whether this is a simple shape with words on it and no other shape at its side. Ask in the order of painting.
  bool Has(const Drawing& drawing);
  /// Whether the image is the shadow of a ground that was found before.
  bool HasShadow(const FloatRect& image) const;

 private:
  bool IsBelowWords(const Drawing& drawing) const;
  bool IsPartOfDrawing(const FloatRect& box) const;
  /// Whether the line leads from the box to another thing.
  bool Connects(const Rule& rule, const FloatRect& box) const;

  const PagePieces& page_;
  const std::vector<const Drawing*>& shapes_;
  const std::vector<Arrow>& arrows_;
  std::vector<FloatRect> grounds_;
  int judged_ = 0;
};

}  // namespace host
