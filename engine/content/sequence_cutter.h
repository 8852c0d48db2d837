// Marked content that an edit cuts in pieces. An MCID is for one stretch of content.
#pragma once

#include <map>
#include <memory>
#include <set>

#include "engine/content/object_container.h"
#include "engine/content/page_content_edit.h"

namespace lumarch {

class IInnerTagTree;
class ITagTreeNode;

/// Makes the cuts during one walk through the objects of a list, from the front to the back.
class SequenceCutter {
 public:
  /// The tree is null for a document without structure.
  SequenceCutter(PageContentEdit& edit, IInnerTagTree* tree, QPD_Page* page, QPD_PageObjectHolder* list)
      : edit_(edit), tree_(tree), page_(page), list_(list) {}

  /// Cuts the sequence in front of the next object. The rest gets an MCID of its own, which is returned, and a
  /// reference behind the former one. `mcid` is the one that the objects have in the page.
  int Cut(int mcid);
  /// Returns the sequence that the next object belongs to now. `item` is the one that it has in the page.
  MarkItem Get(const MarkItem& item);
  /// Puts the object into the sequences that it belongs to now.
  void Mark(const ListedObject& listed);

 private:
  struct Stretch {
    int mcid = -1;
    MarkItemSuccessors successors;
    /// The reference to the content; empty when nothing refers to it.
    std::shared_ptr<ITagTreeNode> reference;
  };

  PageContentEdit& edit_;
  IInnerTagTree* tree_;
  QPD_Page* page_;
  QPD_PageObjectHolder* list_;
  /// The last stretch of each MCID that was cut.
  std::map<int, Stretch> stretches_;
};

/// Cuts the marked content of the list wherever one of these objects follows another object or is followed by one. Each
/// stretch then has an MCID of its own and a reference under the same element, in content order. Sequences that hold
/// only these objects, or none, stay as they are.
void SeparateObjects(PageContentEdit& edit, IInnerTagTree* tree, QPD_Page* page, QPD_PageObjectHolder* list,
                     const std::set<uint64_t>& positions);

}  // namespace lumarch
