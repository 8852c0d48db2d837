// The IDs of structure elements, and the "Headers" of table cells, which name other cells by theirs. One text can be
// written in several ways, and readers compare the bytes.
#pragma once

#include <string>
#include <vector>

#include "engine/tagtree/tag_tree.h"

namespace lumarch {

std::string EncodeId(const std::u16string& text);
std::u16string DecodeId(const std::string& bytes);
/// Whether an element of the tree has an ID with that text.
bool IsIdUsed(QPD_StructTree* tree, const std::u16string& id);

/// As they are stored.
std::vector<std::string> ReadHeaderIds(ITagTreeNode& cell);
/// Writes them as a new object: the old one may be shared with other cells. There is no undo step.
void WriteHeaderIds(ITagTreeNode& cell, const std::vector<std::string>& ids);

/// The cells in the table around a header name it by its new ID from now on; an empty one is taken out. Records into
/// the caller's undo step.
void RenameHeader(QPD_Document* document, const ITagTree::Node& header, const std::u16string& before,
                  const std::u16string& after);

}  // namespace lumarch
