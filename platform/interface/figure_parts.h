// What a figure is made of. Plug-in and editor have nodes of their own, but one figure needs a text for both or for
// neither.
#pragma once

#include <algorithm>
#include <vector>

enum class FigureKidKind { kContent, kFigure, kCaption, kOtherElement };

template <typename Node>
struct FigureKid {
  Node node;
  FigureKidKind kind = FigureKidKind::kContent;
  /// True for an element with an alternate or actual text.
  bool hasText = false;
};

/// What lies below a figure.
template <typename Node>
struct FigureParts {
  int figures = 0;
  bool hasFigureWithText = false;
  std::vector<Node> captions;
  /// The page content of the figures in it.
  std::vector<Node> pictures;
  /// The page content that is in none of these figures and in no caption.
  std::vector<Node> ownContent;

  /// `kidsOf` answers what stands right below an element, as `FigureKid`s.
  template <typename KidsOf>
  FigureParts(const Node& figure, KidsOf kidsOf) {
    Add(figure, true, kidsOf);
  }

  /// True when the figure is only a frame around pictures, with a caption or without, as browsers write it. Such a
  /// figure gets no text, since nobody would then hear what its parts say. A drawing whose parts say nothing is one
  /// picture, and no frame. `showsNothing` is asked about content, since blanks and borders between pictures are in no
  /// element of their own.
  template <typename ShowsNothing>
  bool IsPictureFrame(ShowsNothing showsNothing) const {
    return figures > 0 && (hasFigureWithText || !captions.empty()) && std::ranges::all_of(ownContent, showsNothing);
  }

 private:
  template <typename KidsOf>
  void Add(const Node& element, bool isOwn, KidsOf kidsOf) {
    for (const FigureKid<Node>& kid : kidsOf(element)) {
      const bool isFigure = kid.kind == FigureKidKind::kFigure;
      if (kid.kind == FigureKidKind::kContent) {
        (isOwn ? ownContent : pictures).push_back(kid.node);
      } else if (kid.kind == FigureKidKind::kCaption) {
        captions.push_back(kid.node);
      } else {
        figures += isFigure;
        hasFigureWithText |= isFigure && kid.hasText;
        Add(kid.node, isOwn && !isFigure, kidsOf);
      }
    }
  }
};
