// Where on their pages the words and pictures of the structure stand.
#pragma once

#include <map>
#include <unordered_map>
#include <vector>

#include "platform/host/structure/struct_tree.h"

namespace host {

/// Finds the boxes. The pages are read when the first one is wanted.
class ContentBoxes {
 public:
  explicit ContentBoxes(QPD_Document& document) : document_(document) {}

  /// The box around all that the element holds, whatever page it is on; empty without words and pictures.
  FloatRect Around(const QPD_StructElement& element);
  /// The references to the content in that box of the page, in the order of painting.
  std::vector<QPD_StructNode*> FindIn(const QPD_Dictionary* page, const FloatRect& box);

 private:
  void Read();

  QPD_Document& document_;
  bool isRead_ = false;
  std::unordered_map<const QPD_StructNode*, FloatRect> boxes_;
  std::map<const QPD_Dictionary*, std::vector<QPD_StructNode*>> byPage_;
};

}  // namespace host
