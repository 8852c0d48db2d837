// Pictures that come back from the background with what was said of them.
//
// "Background/Artifact" takes a picture out of the document's text, and the element with its alternate text goes. The
// artifact keeps the text meanwhile, where no reader looks for any, and by that also the fact that it was a picture.
#pragma once

#include <string>
#include <vector>

#include "engine/order/content_piece.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// Serves an edit that makes artifacts of page content.
class SilencedPictures {
 public:
  /// To be called while the pictures are in the structure.
  SilencedPictures(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces);

  /// Gives the artifacts the texts of those that are gone.
  void KeepTexts();

 private:
  struct Picture {
    ITagTree::Node figure;
    std::u16string text;
    std::vector<PageObjectLocation> objects;
  };

  CTagTree& tree_;
  std::vector<Picture> pictures_;
};

/// The object is a part of such an artifact.
bool WasPicture(const ContentPiece& piece);

/// Serves an edit that tags page content.
class FormerPictures {
 public:
  /// To be called before that. Words that are heard already have their pictures: one in the background among them stays
  /// silent, unless it is to become a picture itself.
  FormerPictures(QPD_Page* page, const ContentPieces& pieces, bool arePicture);

  /// Makes them figures again wherever they are tagged now. Words that are no picture any more are spoken themselves.
  void Return(CTagTree& tree);

 private:
  struct Picture {
    std::u16string text;
    std::vector<QPD_PageObject*> objects;
    bool holdsWords = false;
  };

  void Return(CTagTree& tree, const Picture& picture);

  QPD_Page* page_;
  std::vector<Picture> pictures_;
};

}  // namespace lumarch
