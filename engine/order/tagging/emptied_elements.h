// Elements that an edit takes content from.
#pragma once

#include <set>
#include <vector>

#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// Watches elements and deletes those that are left without words, pictures and annotations, with the elements above
/// them that held nothing else. Blanks, underlines and borders in them become artifacts. A heading or paragraph that
/// has lost all its own words lets its notes go, or they would be heard as a heading. It lets its pictures go, too,
/// when another element has the words. A logo whose words were only silenced is still a logo.
class EmptiedElements {
 public:
  enum class Content { kIsMoved, kIsSilenced };

  /// Makes a watcher for an edit that takes content from this page.
  explicit EmptiedElements(const TaggedPage& page, Content content = Content::kIsMoved)
      : page_(page), tree_(page.tree), content_(content) {}

  /// Watches the elements around a reference, around objects or around an annotation. Call these while the content is
  /// still in its place.
  void Watch(const ITagTree::Node& reference);
  void Watch(const std::vector<PageObjectLocation>& objects);
  void Watch(QPD_Dictionary* annotation);
  /// Returns the links that now stand alone in watched elements, with blanks at most. Call this when no other edit of
  /// the page is open.
  std::vector<QPD_Dictionary*> FindLinksWithoutText() const;
  /// Returns the fields that are all that is left of a text or of a list item.
  std::vector<QPD_Dictionary*> FindFieldsWithoutText() const;
  /// Deletes the elements that are empty now. Call this when no other edit of the page is open. Figures in them that
  /// never had any content stay.
  void Delete();

 private:
  void ReleaseRest();
  /// Moves the figures behind the element that they were in.
  void KeepFigures();
  /// Whether kids stay that were empty before: cells in their row, and whatever stands beside a silenced paragraph.
  bool KeepsEmptyKids(const ITagTree::Node& element) const;
  ITagTree::Nodes FindFigures(const ITagTree::Node& element) const;

  const TaggedPage page_;
  CTagTree& tree_;
  const Content content_;
  /// The watched elements. Each comes before those that were around it at first.
  ITagTree::Nodes elements_;
  std::set<ITagTree::Node> watched_;
  /// References to the borders around pictures that may have gone since.
  std::set<ITagTree::Node> borders_;
};

}  // namespace lumarch
