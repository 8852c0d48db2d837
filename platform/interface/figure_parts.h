// What a figure is made of. Plug-in and editor have elements of their own, but one figure needs a text for both or for
// neither.
#pragma once

#include <vector>

template <typename Element>
struct FigureKid {
  /// Null for page content.
  Element element;
  bool isFigure = false;
  bool isCaption = false;
};

/// What there is below a figure.
template <typename Element>
struct FigureParts {
  int figures = 0;
  std::vector<Element> captions;
  /// Some of it is in neither.
  bool hasOwnContent = false;

  /// `kidsOf` answers what stands right below an element, as `FigureKid`s.
  template <typename KidsOf>
  FigureParts(const Element& figure, KidsOf kidsOf) {
    Add(figure, true, kidsOf);
  }

  /// Browsers put a figure around a picture and its caption. These speak for themselves, so that it needs no text.
  bool IsPictureFrame() const { return figures > 0 && !captions.empty() && !hasOwnContent; }

 private:
  template <typename KidsOf>
  void Add(const Element& element, bool isOwn, KidsOf kidsOf) {
    for (const FigureKid<Element>& kid : kidsOf(element)) {
      if (!kid.element) {
        hasOwnContent |= isOwn;
      } else if (kid.isCaption) {
        captions.push_back(kid.element);
      } else {
        figures += kid.isFigure;
        Add(kid.element, isOwn && !kid.isFigure, kidsOf);
      }
    }
  }
};
