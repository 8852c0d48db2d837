// Makes bookmarks of structure elements.
#pragma once

#include <memory>
#include <set>
#include <string>

#include "engine/check/document_fixes.h"
#include "engine/check/finding_places.h"

namespace lumarch {

class ITagTreeNode;

/// One run over the structure. A bookmark has the element's title, else what its content says, else its type, and leads
/// to where that content begins.
class BookmarkMaker {
 public:
  BookmarkMaker(QPD_Document* document, const BookmarkFixRequest& request);

  /// False for a document without structure. Without an element of the wanted types the outline stays as it is.
  bool Run();

 private:
  using Node = std::shared_ptr<ITagTreeNode>;

  void AddBelow(const Node& node, QPD_Dictionary* parent);
  /// Null when the element lies on no page.
  QPD_Dictionary* AddItem(const Node& element, QPD_Dictionary* parent);
  /// The item that the outermost bookmarks go under, made when there is one.
  QPD_Dictionary* GetTop();
  QPD_Dictionary* NewItem(const std::u16string& title, QPD_Dictionary* parent);
  void Append(QPD_Dictionary* item, QPD_Dictionary* parent);
  void Refer(QPD_Dictionary* from, const char* key, QPD_Dictionary* to);
  void ReportPage(int pageIndex);

  QPD_Document* document_;
  const BookmarkFixRequest& request_;
  std::set<std::u16string> types_;
  QPD_Dictionary* top_;
  FindingPlaces places_;
  std::set<int> reportedPages_;
};

}  // namespace lumarch
