// Turns objects into artifacts, among others that stay in the document's text.
#pragma once

#include <map>
#include <set>

#include "engine/content/content_items_edit.h"
#include "engine/content/object_container.h"
#include "engine/content/sequence_cutter.h"

namespace lumarch {

/// Works on the objects of one list. The sequences around an artifact lose their MCID there. What follows in the same
/// sequence gets a sequence of its own, with a reference beside the first one, because an MCID stands for one stretch
/// of content.
class ArtifactMarker {
 public:
  ArtifactMarker(ContentItemsEdit& edit, QPD_Page* page, QPD_PageObjectHolder* list, MarkItem artifact)
      : edit_(edit),
        page_(page),
        list_(list),
        artifact_(std::move(artifact)),
        cutter_(edit, edit.GetTree(), page, list) {}

  /// Notes that an object becomes an artifact. The artifact goes around its sequences from `depth` on. Where it would
  /// cut a sequence with a replacement text, all of that sequence becomes the artifact.
  void Choose(uint64_t position, size_t depth);
  /// Notes that all objects with the MCID become artifacts, except those that have another MCID further inside.
  void ChooseSequence(int mcid);
  void Run();

 private:
  /// What the walk through the objects has seen of a tagged sequence.
  struct Progress {
    bool hasContent = false;
    bool isCut = false;
  };

  void MakeArtifact(const ListedObject& listed, size_t depth);
  void Keep(const ListedObject& listed);
  const MarkItem& Untag(const MarkItem& item);

  ContentItemsEdit& edit_;
  QPD_Page* page_;
  QPD_PageObjectHolder* list_;
  const MarkItem artifact_;
  /// The depths of the chosen objects, by position.
  std::map<uint64_t, size_t> depths_;
  std::set<int> chosenMCIDs_;
  /// By MCID.
  std::map<int, Progress> progress_;
  SequenceCutter cutter_;
  MarkItemSuccessors untagged_;
};

/// The markers of one edit, one for each list.
class ArtifactMarkers {
 public:
  ArtifactMarkers(ContentItemsEdit& edit, MarkItem artifact) : edit_(edit), artifact_(std::move(artifact)) {}

  bool Has(QPD_PageObjectHolder* list) const { return markers_.contains(list); }
  ArtifactMarker& Get(QPD_Page* page, QPD_PageObjectHolder* list) {
    return markers_.try_emplace(list, edit_, page, list, artifact_.CopyWithMCID(-1)).first->second;
  }
  /// False when there is nothing to mark.
  bool Run() {
    for (auto& [list, marker] : markers_) marker.Run();
    return !markers_.empty();
  }

 private:
  ContentItemsEdit& edit_;
  const MarkItem artifact_;
  std::map<QPD_PageObjectHolder*, ArtifactMarker> markers_;
};

}  // namespace lumarch
