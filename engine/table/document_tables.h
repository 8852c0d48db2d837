// The tables of a document, as far as somebody has looked for them.
#pragma once

#include "engine/table/table_model.h"

namespace lumarch {

/// Reads each table once. What it answers is borrowed until `Forget`, and null when the page has no such table.
class DocumentTables {
 public:
  using Node = std::shared_ptr<ITagTreeNode>;

  /// Finds the table of an element or of a reference in it. Of tables within tables it is the innermost.
  CTableEditor_Table* FindTableOfContent(QPD_Document* document, QPD_Page* page, const Node& node);
  /// Finds the innermost table at the point. Of several beside each other the first counts, unless a later one is both
  /// narrower and lower.
  CTableEditor_Table* FindTableAtPoint(QPD_Document* document, QPD_Page* page, const FloatPoint& point);
  /// Returns the parts of the same table on all pages.
  TableParts& GetParts(const CTableEditor_Table& part) { return tables_.at(part.element); }

  void Forget() { tables_.clear(); }

 private:
  std::map<Node, TableParts> tables_;
};

}  // namespace lumarch
