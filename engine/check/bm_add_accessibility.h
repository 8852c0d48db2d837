// Makes bookmarks of structure elements.
#pragma once

#include <memory>
#include <set>
#include <string>

#include "engine/check/document_fixes.h"
#include "engine/check/finding_places.h"
#include "engine/document/document_record.h"

namespace lumarch {

class ITagTreeNode;

/// One run over the structure. A bookmark has the element's title, else what its content says, else its type, and leads
/// to where that content begins.
class BM_AddAccessibility {
 public:
  BM_AddAccessibility(QPD_Document* document, const BookmarkFixRequest& request);

  /// False for a document without structure, and when it closes while the progress is shown. Without an element of the
  /// wanted types the outline stays as it is.
  bool RunAddBookmarks();

 private:
  using Node = std::shared_ptr<ITagTreeNode>;

  void AddChildItems(const Node& node, QPD_Dictionary* parent);
  /// Null when the element lies on no page.
  QPD_Dictionary* AddOutlineItem(const Node& element, QPD_Dictionary* parent);
  /// Replaces the document's outline by a new one, and returns the only item of that.
  QPD_Dictionary* CreateOutlinesRoot();
  QPD_Dictionary* NewItem(const std::u16string& title, QPD_Dictionary* parent);
  void Append(QPD_Dictionary* item, QPD_Dictionary* parent);
  void Refer(QPD_Dictionary* from, const char* key, QPD_Dictionary* to);
  void ReportPage(int pageIndex);

  QPD_Document* document_;
  const DocumentReference open_;
  const BookmarkFixRequest& request_;
  std::set<std::u16string> types_;
  /// The item above the outermost bookmarks: the one that the request names, or one that is made with the first
  /// bookmark.
  QPD_Dictionary* top_;
  FindingPlaces places_;
  std::set<int> reportedPages_;
};

}  // namespace lumarch
