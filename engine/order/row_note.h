// What artifacts keep of the table row that they were a part of, as an entry of their properties.
#pragma once

#include <map>
#include <utility>
#include <vector>

#include "engine/order/content_piece.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "platform/interface/holders.h"
#include "platform/interface/pdf_dictionary.h"

namespace lumarch {

using DictionaryHolder = HostHolder<PDFDictionaryRelease>;
DictionaryHolder CopyDictionary(QPD_Dictionary* dictionary);

/// One note. It names no element: those may be gone, or be another document's when pages are taken out.
class RowNote {
 public:
  /// Of the note among the entries of what keeps it. A row that stays though it is empty has one, too.
  static constexpr char kKey[] = "TableCell";

  /// An empty row that stayed for what it had. One that is still to be filled in waits for nothing.
  static bool Waits(const ITagTree::Node& row);

  /// Borrowed.
  explicit RowNote(QPD_Dictionary* note) : note_(note) {}

  // Each goes into a copy of the one before.
  static DictionaryHolder Describe(const ITagTree::Node& table, int pageIndex, const ITagTree::Nodes& freeRows);
  static DictionaryHolder AddRow(QPD_Dictionary* table, const ITagTree::Node& row, int pageIndex);
  static DictionaryHolder AddCell(QPD_Dictionary* row, int index);

  /// Any file may bring such an entry.
  bool IsSound() const;

  /// Where the table was on the page that is `offset` behind that of the note; all zero without one.
  FloatRect GetTable(int offset) const;
  /// The same for all that somebody took out of a table while it had these rows.
  std::vector<float> GetState() const;
  int GetRow() const;
  /// Of the table.
  int CountRows() const;
  int GetCell() const;
  int CountCells() const;
  bool IsOfSeveralRows(int cell) const;
  /// Some of the table were still to be filled in.
  bool KnowsFreeRows() const;
  /// It said what stands in the columns.
  bool IsHead() const;
  /// A part of it stood on another page.
  bool GoesOn() const;

  /// Makes those anew that were still to be filled in, which have no content to come back with. Takes the rows that did
  /// by their former numbers.
  void MakeFreeRows(CTagTree& tree, QPD_Page* page, std::map<int, ITagTree::Node> rows) const;
  /// As it was, with empty cells, between two rows of the table. Either may be empty.
  ITagTree::Node MakeRow(CTagTree& tree, QPD_Page* page, const ITagTree::Node& table,
                         const std::pair<ITagTree::Node, ITagTree::Node>& around) const;

 private:
  QPD_Dictionary* note_;
};

}  // namespace lumarch
