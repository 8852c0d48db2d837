// Texts that stood beside a table while it was something else, or background, together with them.
#pragma once

#include <string>
#include <vector>

#include "engine/order/content_piece.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// Serves an edit that makes a table of the rest.
class TextsBeside {
 public:
  TextsBeside(CTagTree& tree, QPD_Page* page, int pageIndex) : tree_(tree), page_(page), pageIndex_(pageIndex) {}

  /// Takes them out of the pieces, with the fields on their lines. Without former cells among what was framed, only a
  /// caption is known to be no row.
  void TakeFrom(ContentPieces& pieces, bool wereCells);
  /// Each of the captions, or of the others, becomes what it was. A caption may have been in its table, so that comes
  /// first.
  void Tag(bool areCaptions);
  bool AreAny() const { return !texts_.empty(); }

 private:
  struct Text {
    std::u16string type;
    /// Null for what is in the background.
    const QPD_Dictionary* note;
    ContentPieces pieces;
  };

  CTagTree& tree_;
  QPD_Page* page_;
  const int pageIndex_;
  std::vector<Text> texts_;
  ContentPieces fields_;
};

}  // namespace lumarch
