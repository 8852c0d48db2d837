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
  /// Puts new blocks below one "Document", never at the top level.
  explicit ElementBuilder(QPD_StructTree* tree);

  /// `marks` tells which marked content the regions have become.
  void Add(QPD_Dictionary* page, const OpenRegions& regions, const ContentMarker& marks);
  /// Call it once all pages are there. Writes the scopes of header cells.
  void Finish() const;

 private:
  struct Place {
    /// The element that gets the next kid; null for the top level.
    QPD_StructElement* parent = nullptr;
    /// The kid before it; null at the front.
    QPD_StructNode* before = nullptr;

    bool operator==(const Place&) const = default;
  };
  /// Adds a "Document" around all that there is.
  QPD_StructElement* AddDocument();
  void GoTo(const Place& place);
  Place PlaceOf(const RegionPlace& place) const;
  static Place EndOf(QPD_StructElement* element);
  /// Puts the node into the place, and moves the place behind it.
  void Put(QPD_StructNode* node, Place* place);

  void AddRegion(const Region& region, Place* place);
  /// Moves what stands behind the list on the page before into its last item, when the list goes on: a picture there
  /// belongs to that item.
  void TakeIntoLastItem(QPD_StructElement* list);
  void AddKids(const Region& region, Place* place);
  /// Adds the cells to the rows of the table on the other page. False when these are not there.
  bool AddToRows(const Region& table);
  void AddContent(const RegionContent& content, Place* place);
  void NameNote(QPD_StructElement* note);
  /// True when anything of the region is left for the structure. What its author has named an artifact is not.
  bool HasContent(const Region& region) const;
  /// True when another page has the annotation already. Pages may share one, but it has one place in the structure, and
  /// its text on other pages is plain text.
  bool IsOfOtherPage(const QPD_Dictionary* annotation) const;
  /// The element in which a region from the page before goes on; null when there is none.
  QPD_StructElement* FindOpen(const Region& region, const Place& place) const;
  /// The element that the annotation of the region has already; null when there is none.
  QPD_StructElement* FindOwn(const Region& region) const;

  QPD_StructTree* tree_;
  /// The place of the next block.
  Place place_;
  /// The blocks of this page and the one before that follow each other directly.
  std::vector<QPD_StructElement*> blocks_;
  size_t lastPage_ = 0;
  /// The paragraphs of this page that go on on the next one, and those of the page before, by their numbers.
  std::map<int, QPD_StructElement*> parted_;
  std::map<int, QPD_StructElement*> partedBefore_;
  std::vector<QPD_StructElement*> tables_;
  /// The rows of the last table on each page.
  std::unordered_map<const QPD_Dictionary*, std::vector<QPD_StructElement*>> rows_;
  /// The page on which each annotation was seen first.
  std::unordered_map<const QPD_Dictionary*, const QPD_Dictionary*> pageOf_;
  int notes_ = 0;

  QPD_Dictionary* page_ = nullptr;
  const ContentMarker* marks_ = nullptr;
};

}  // namespace host
