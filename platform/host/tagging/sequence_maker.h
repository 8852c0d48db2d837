// Makes the marks for the objects of one list, which are given in their order.
//
// Of the marks that they had, layers, replacement texts, languages and named artifacts stay; sequences of an older
// structure go.
#pragma once

#include <string>
#include <unordered_map>

#include "platform/host/content/page_object_holder.h"
#include "platform/host/structure/struct_tree.h"
#include "platform/host/tagging/content_place.h"

namespace host {

class SequenceMaker {
 public:
  /// Keeps the numbers of new sequences apart from those that the structure uses in the list.
  SequenceMaker(const QPD_PageObjectHolder& list, const QPD_StructTree& tree) : list_(list), tree_(tree) {}

  /// Call it first, for all marks that stay as they are.
  void Reserve(const MarkList& marks);
  /// Call it for all objects first: a replacement text that reaches over several sequences must not be repeated in
  /// each.
  void Announce(const MarkList& old, const ContentPlace& place);

  /// The marks of the next object. `tag` names its sequence if it begins one.
  MarkList Next(const MarkList& old, const ContentPlace& place, const std::string& tag);
  /// The marks that stay on a form whose content is marked by itself.
  MarkList Keep(const MarkList& old);

  /// Ends the open sequence, so that the next object begins another one.
  void End();

  /// The MCID of the sequence that the last object has begun; -1 when it has begun none.
  int Begun() const { return begun_; }

  /// The marks inside an artifact which says that its content is there for the look alone.
  static MarkList AsOrnament(const MarkList& old);
  /// True for marks by which the author has named an artifact, such as a running title.
  static bool IsNamedArtifact(const MarkList& marks);

 private:
  /// The marks that stay, those first that stand around the new sequence.
  struct Kept {
    MarkItems outer;
    MarkItems inner;
  };
  const Kept& KeptOf(const MarkList& old);
  MarkItem KeptItem(const MarkItem& item);

  int NewMcid();

  struct Replacement {
    ContentPlace place;
    bool isDivided = false;
  };
  const QPD_PageObjectHolder& list_;
  const QPD_StructTree& tree_;
  std::unordered_map<const QPD_ContentMarkItem*, Replacement> replacements_;
  std::unordered_map<const QPD_ContentMarkItem*, MarkItem> keptItems_;

  MarkList old_;
  Kept kept_;

  /// The sequence that is open: of an element, or an artifact.
  MarkItem item_;
  MarkItems around_;
  ContentPlace place_;
  MarkList given_;
  bool isReversed_ = false;
  int begun_ = -1;
  int nextMcid_ = 0;
};

}  // namespace host
