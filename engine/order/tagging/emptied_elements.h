// Elements that an edit takes content from.
#pragma once

#include <set>
#include <vector>

#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// Deletes those that are left without words, pictures and annotations, with the elements above them that held nothing
/// else. Blanks, underlines and borders that they still have become artifacts. A heading or paragraph that has lost all
/// its own words lets its notes go, and its pictures where another element has the words: they would be heard as a
/// heading. A logo whose words are only silent is still one.
class EmptiedElements {
 public:
  enum class Content { kIsMoved, kIsSilenced };

  /// The content is taken from this page.
  explicit EmptiedElements(const TaggedPage& page, Content content = Content::kIsMoved)
      : page_(page), tree_(page.tree), content_(content) {}

  /// To be called while the reference is in its place.
  void Watch(const ITagTree::Node& reference);
  void Watch(const std::vector<PageObjectLocation>& objects);
  void Watch(QPD_Dictionary* annotation);
  /// What stands alone in them now, with blanks at most. To be called when no other edit of the page is open.
  std::vector<QPD_Dictionary*> FindLinksWithoutText() const;
  /// The fields that are all that is left of a text or of an item of a list.
  std::vector<QPD_Dictionary*> FindFieldsWithoutText() const;
  /// The same holds here. Figures in them that never had any content stay.
  void Delete();

 private:
  void ReleaseRest();
  /// They go behind the element that they were in.
  void KeepFigures();
  ITagTree::Nodes FindFigures(const ITagTree::Node& element) const;

  const TaggedPage page_;
  CTagTree& tree_;
  const Content content_;
  /// Each before those that were around it at first.
  ITagTree::Nodes elements_;
  std::set<ITagTree::Node> watched_;
  /// Around pictures that may have gone since.
  std::set<ITagTree::Node> borders_;
};

}  // namespace lumarch
