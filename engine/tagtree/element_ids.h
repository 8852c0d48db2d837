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
/// Returns an ID for a note without one: references to a note need it, and PDF/UA asks for it. Empty for all other
/// elements.
std::u16string FindMissingId(QPD_StructElement* element);

/// Lets cells that name one element as their header name the other instead. The caller must have an undo step open.
void MoveId(ITagTreeNode& element, ITagTreeNode& other);

/// Returns the IDs in the bytes in which they are stored.
std::vector<std::string> ReadHeaderIds(ITagTreeNode& cell);
/// Writes the IDs as a new object, because other cells may share the old one.
void WriteHeaderIds(ITagTreeNode& cell, const std::vector<std::string>& ids);

/// IDs that are gone, and what the cells of the table call their headers from now on. An empty name takes the header
/// out.
class RenamedHeaders {
 public:
  /// `header` is a node in the table that has, or had, the ID.
  void Add(const ITagTree::Node& header, const std::u16string& before, const std::u16string& after);
  /// Adds the IDs of an element that is about to leave its table or to become something else, with those of all below
  /// it.
  void AddLost(const ITagTree::Node& element);

  // Call it when the edit is done. IDs that a header cell of the table has then stay.
  void Write() const;
  /// Does the same later, for headers that may come back: cells name them until `DropLostHeaders` is called.
  void WriteLater(QPD_Document* document) const;

 private:
  using Names = std::map<std::u16string, std::u16string>;
  using ChangeCell = std::function<void(ITagTreeNode& cell, const std::vector<std::string>& ids)>;

  void AddLost(const ITagTree::Node& table, const ITagTree::Node& element);
  /// Calls back for each cell whose headers change.
  void ForEachCell(const ChangeCell& change) const;

  /// The new names by the old ones, for each outermost table.
  std::map<ITagTree::Node, Names> names_;
};

/// Takes lost headers out of the cells that still name them. Call it before the document is saved.
void DropLostHeaders(QPD_Document* document);

}  // namespace lumarch
