// Where on their pages the words and pictures of structure elements stand.
#pragma once

#include <unordered_map>

#include "platform/host/structure/struct_tree.h"

namespace host {

/// Reads the pages when the first box is wanted.
class ElementBoxes {
 public:
  explicit ElementBoxes(QPD_Document& document) : document_(document) {}

  /// Around all that the element holds, whatever page it is on; empty without words and pictures.
  FloatRect Around(const QPD_StructElement& element);

 private:
  void Read();

  QPD_Document& document_;
  bool isRead_ = false;
  /// Of what belongs to no element further down.
  std::unordered_map<const QPD_StructElement*, FloatRect> own_;
};

}  // namespace host
