// The empty cells of tables that have tags, for what stands in them without tags, such as a field.
#pragma once

#include <set>
#include <vector>

#include "platform/host/tagging/region_tags.h"

namespace host {

/// Finds empty cells. Each one is given away only once.
class EmptyCells {
 public:
  /// `content` is all tagged content that is read on the page: a cell that holds any is not empty.
  EmptyCells(const RegionTags& tags, std::vector<QPD_StructNode*> content)
      : tags_(tags), content_(content.begin(), content.end()) {}

  /// The empty cell at that place in a recognised row, found from a cell beside it that has tags. Null when the cell is
  /// not empty.
  QPD_StructElement* Take(const Region& row, size_t index);
  /// The cells of the next empty row below that of the tagged content, if it has so many. None when there is no such
  /// row.
  std::vector<QPD_StructElement*> TakeRowBelow(QPD_StructNode* content, size_t count);
  /// A cell for each of the fields that are read behind the text. None when there are no such cells.
  std::vector<QPD_StructElement*> TakeForFields(QPD_StructNode* text, size_t count);

 private:
  /// The innermost element of the cell; null when something is in it, or will be.
  QPD_StructElement* FindRoom(QPD_StructNode* cell) const;
  bool HoldsSomething(QPD_StructNode* node) const;

  const RegionTags& tags_;
  const std::set<QPD_StructNode*> content_;
  std::set<const QPD_StructElement*> taken_;
};

}  // namespace host
