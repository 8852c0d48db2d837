// Builds the structure elements for the regions of a document, page after page.
#pragma once

#include <map>
#include <unordered_map>
#include <vector>

#include "platform/host/recognition/region.h"
#include "platform/host/structure/struct_tree.h"
#include "platform/host/tagging/content_marker.h"
#include "platform/host/tagging/open_regions.h"

namespace host {

class ElementBuilder {
 public:
  /// New blocks never stand at the top level, but below one "Document".
  explicit ElementBuilder(QPD_StructTree* tree);

  /// `marks` tells which marked content the regions have become.
  void Add(QPD_Dictionary* page, const OpenRegions& regions, const ContentMarker& marks);
  /// Once all pages are there: header cells say what they head.
  void Finish() const;

 private:
  struct Place {
    /// Null for the top level.
    QPD_StructElement* parent = nullptr;
    /// The kid before it; null at the front.
    QPD_StructNode* before = nullptr;

    bool operator==(const Place&) const = default;
  };
  /// Around all that there is.
  QPD_StructElement* AddDocument();
  void GoTo(const Place& place);
  Place PlaceOf(const RegionPlace& place) const;
  static Place EndOf(QPD_StructElement* element);
  /// The place is behind the node then.
  void Put(QPD_StructNode* node, Place* place);

  void AddRegion(const Region& region, Place* place);
  /// What the page before has behind the list, which goes on on this one: a picture there belongs to the last item.
  void TakeIntoLastItem(QPD_StructElement* list);
  void AddKids(const Region& region, Place* place);
  /// False when the rows of the other page are not there.
  bool AddToRows(const Region& table);
  void AddContent(const RegionContent& content, Place* place);
  void NameNote(QPD_StructElement* note);
  /// True when anything of the region is left: what its author has named an artifact is none of the structure.
  bool HasContent(const Region& region) const;
  /// Pages may share an annotation. It has one place in the structure, and its text on other pages is text.
  bool IsOfOtherPage(const QPD_Dictionary* annotation) const;
  /// The element that a region from the page before goes on in; null when there is none.
  QPD_StructElement* FindOpen(const Region& region, const Place& place) const;
  /// The element that the annotation of the region has already; null when there is none.
  QPD_StructElement* FindOwn(const Region& region) const;

  QPD_StructTree* tree_;
  /// Of the next block.
  Place place_;
  /// The blocks of this page and the one before that nothing else stands between.
  std::vector<QPD_StructElement*> blocks_;
  size_t lastPage_ = 0;
  /// By number, the paragraphs of this page that go on on the next one, and those of the page before.
  std::map<int, QPD_StructElement*> parted_;
  std::map<int, QPD_StructElement*> partedBefore_;
  std::vector<QPD_StructElement*> tables_;
  /// Of the last table on each page.
  std::unordered_map<const QPD_Dictionary*, std::vector<QPD_StructElement*>> rows_;
  /// Where each annotation was seen first.
  std::unordered_map<const QPD_Dictionary*, const QPD_Dictionary*> pageOf_;
  int notes_ = 0;

  QPD_Dictionary* page_ = nullptr;
  const ContentMarker* marks_ = nullptr;
};

}  // namespace host
