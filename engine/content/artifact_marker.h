// Turns objects into artifacts, among others that stay in the document's text.
#pragma once

#include <map>
#include <memory>
#include <set>
#include <unordered_map>

#include "engine/content/content_items_edit.h"
#include "engine/content/object_container.h"

namespace lumarch {

class ITagTreeNode;

/// Works on the objects of one list. The sequences that an artifact lies in lose their MCID there. What follows behind
/// it in the same sequence gets a sequence of its own, with a reference beside the first one: an MCID is for one
/// stretch of content.
class ArtifactMarker {
 public:
  ArtifactMarker(ContentItemsEdit& edit, QPD_Page* page, QPD_PageObjectHolder* list, MarkItem artifact)
      : edit_(edit), page_(page), list_(list), artifact_(std::move(artifact)) {}

  /// The artifact goes around the sequences of the object from `depth` on. Where it would cut a sequence with a
  /// replacement text, that becomes an artifact as a whole.
  void Choose(uint64_t position, size_t depth);
  /// Nothing keeps the MCID. Its objects become artifacts, but for those that have one of their own further inside.
  void ChooseSequence(int mcid);
  void Run();

 private:
  /// A tagged sequence, as far as the objects were seen.
  struct Progress {
    /// Kept, so that its handle cannot come back for another one.
    MarkItem original;
    /// What the next object gets.
    MarkItem current;
    bool hasContent = false;
    bool isCut = false;
    /// The last reference to the sequence or to one that was cut off.
    std::shared_ptr<ITagTreeNode> reference;
  };

  void MakeArtifact(const ListedObject& listed, size_t depth);
  void Keep(const ListedObject& listed);
  const MarkItem& Untag(const MarkItem& item);
  Progress& GetProgress(const MarkItem& item);
  /// Begins a new sequence with the same tag and properties.
  void CutOff(Progress& progress);

  ContentItemsEdit& edit_;
  QPD_Page* page_;
  QPD_PageObjectHolder* list_;
  const MarkItem artifact_;
  /// Of the chosen objects, by position.
  std::map<uint64_t, size_t> depths_;
  std::set<int> chosenMCIDs_;
  std::unordered_map<QPD_ContentMarkItem*, Progress> progress_;
  MarkItemSuccessors untagged_;
};

}  // namespace lumarch
