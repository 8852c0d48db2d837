// Builds the structure elements for the regions of a document, page after page.
#pragma once

#include "platform/host/recognition/region.h"
#include "platform/host/structure/struct_tree.h"
#include "platform/host/tagging/content_marker.h"

namespace host {

class ElementBuilder {
 public:
  /// The tree is empty; everything goes below one "Document".
  explicit ElementBuilder(QPD_StructTree* tree);

  /// `marks` tells which marked content the regions have become.
  void Add(QPD_Dictionary* page, const Region& regions, const ContentMarker& marks);
  /// Once all pages are there: header cells say what they head.
  void Finish() const;

 private:
  void AddKids(const Region& region, QPD_StructElement* element);
  void AddContent(const Region& region, QPD_StructElement* element);
  void Append(QPD_StructNode* node, QPD_StructElement* parent);
  /// True when anything of the region is left: what its author has named an artifact is none of the structure.
  bool HasContent(const Region& region) const;
  /// The element that a region from the page before goes on in; null when there is none.
  QPD_StructElement* FindOpen(const Region& region, const QPD_StructElement& parent) const;

  QPD_StructTree* tree_;
  QPD_StructElement* document_;
  /// Where the kids of the last page begin among those of the document.
  size_t lastPage_ = 0;
  /// The paragraph that goes on on the next page.
  QPD_StructElement* continued_ = nullptr;
  std::vector<QPD_StructElement*> tables_;
  int notes_ = 0;

  QPD_Dictionary* page_ = nullptr;
  const ContentMarker* marks_ = nullptr;
};

}  // namespace host
