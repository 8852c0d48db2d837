// Where the pages of a document lie in a view: one below the other, at the view's scale and turned as the page and the
// user want them. All lengths are device pixels, counted from the upper left corner of the first page.
#pragma once

#include <vector>

#include "platform/host/base/matrix.h"
#include "platform/interface/types.h"

namespace host {

class PageLayout {
 public:
  struct Place {
    FloatRect box;  // the visible part of the page in page space
    int rotation;   // clockwise: 0, 90, 180 or 270
    int top;
    int width;
    int height;
  };

  PageLayout() = default;
  PageLayout(QPD_Document& document, double scale, int rotation);

  int Count() const { return static_cast<int>(places_.size()); }
  const Place& operator[](int page) const { return places_[page]; }
  /// The page at that height, or the one above when it is a gap. 0 for a document without pages.
  int PageAt(int y) const;
  /// The matrix from page space to pixels, y downwards.
  Matrix ToDevice(int page) const;

 private:
  double scale_ = 1;
  std::vector<Place> places_;
};

}  // namespace host
