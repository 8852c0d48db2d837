// Reading and writing what a "TH" or "TD" says of itself.
#pragma once

#include <map>

#include "engine/table/cell_attribute.h"
#include "engine/tagtree/tag_tree_node.h"

namespace lumarch {

inline constexpr char kTableOwner[] = "Table";
inline constexpr char kRowSpan[] = "RowSpan";
inline constexpr char kColumnSpan[] = "ColSpan";

/// IDs as they are stored, by their texts: one text can be written in several ways, and readers compare the bytes.
using StoredIds = std::map<std::u16string, std::string>;

CellType GetCellType(ITagTreeNode& cell);
/// Returns the span as it is stored; 1 without an entry.
int ReadSpan(ITagTreeNode& cell, const char* key);
/// Empty for a data cell and for a header cell without one.
std::string ReadScope(ITagTreeNode& cell);
CPDF_CellAttribute ReadCellAttributes(ITagTreeNode& cell);
/// Writes what differs, each value as a new object: the old one may be shared with other cells. Only changes of type
/// and ID are announced. True when something was written.
bool WriteCellAttributes(ITagTreeNode& cell, const CPDF_CellAttribute& wanted, CellWrites writes,
                         const StoredIds& headerIds);

void AddStoredId(ITagTreeNode& element, StoredIds& ids);

}  // namespace lumarch
