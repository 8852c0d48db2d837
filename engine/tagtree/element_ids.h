// The IDs of structure elements, and the "Headers" of table cells, which name other cells by theirs. One text can be
// written in several ways, and readers compare the bytes.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/tagtree/tag_tree.h"

namespace lumarch {

std::string EncodeId(const std::u16string& text);
std::u16string DecodeId(const std::string& bytes);
/// Whether an element of the tree has an ID with that text.
bool IsIdUsed(QPD_StructTree* tree, const std::u16string& id);
/// What refers to a note does so by its ID, and PDF/UA asks for one. Empty for other elements, and for a note that has
/// one.
std::u16string FindMissingId(QPD_StructElement* element);

/// Cells that name the element name the other one from now on. Goes into the undo step that the caller has open.
void MoveId(ITagTreeNode& element, ITagTreeNode& other);

/// As they are stored.
std::vector<std::string> ReadHeaderIds(ITagTreeNode& cell);
/// Writes them as a new object: the old one may be shared with other cells.
void WriteHeaderIds(ITagTreeNode& cell, const std::vector<std::string>& ids);

/// IDs that are no more, and what the cells in a table call their headers instead: an empty text takes the header out.
class RenamedHeaders {
 public:
  /// `header` is a node in the table that has, or had, the ID.
  void Add(const ITagTree::Node& header, const std::u16string& before, const std::u16string& after);
  /// The IDs of an element that is about to leave its table or to become something else, and of all below it.
  void AddLost(const ITagTree::Node& element);

  // Once the edit is done. Those that a header cell of the table has then stay.
  void Write() const;
  /// For headers that may come back: the cells go on naming them until `DropLostHeaders` is called.
  void WriteLater(QPD_Document* document) const;

 private:
  using Names = std::map<std::u16string, std::u16string>;
  using ChangeCell = std::function<void(ITagTreeNode& cell, const std::vector<std::string>& ids)>;

  void AddLost(const ITagTree::Node& table, const ITagTree::Node& element);
  /// Calls it for each cell that names another header from now on, or one less.
  void ForEachCell(const ChangeCell& change) const;

  /// By the outermost table.
  std::map<ITagTree::Node, Names> names_;
};

/// Before the document is saved: takes the headers that have not come back out of the cells that name them.
void DropLostHeaders(QPD_Document* document);

}  // namespace lumarch
