// Finds structure elements by their "ID", whoever wrote it last: the tree, undo or another tool.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <unordered_map>

#include "platform/host/structure/struct_node.h"

namespace host {

class ElementIds {
 public:
  /// Takes up the id that the element has now. Called for each element, and again after each change of its dictionary.
  void Note(QPD_StructElement* element);
  /// The first element with that id that is in the tree; null when there is none.
  QPD_StructElement* Find(std::string_view id) const;

 private:
  /// The elements by id. Damaged files give several elements the same one.
  using Elements = std::multimap<std::string, QPD_StructElement*, std::less<>>;

  Elements elements_;
  std::unordered_map<const QPD_StructElement*, Elements::iterator> places_;
};

}  // namespace host
