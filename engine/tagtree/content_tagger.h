// Makes page content part of the structure.
#pragma once

#include <map>
#include <optional>
#include <set>
#include <span>
#include <vector>

#include "engine/content/content_marks.h"
#include "engine/content/page_content_edit.h"
#include "engine/tagtree/page_object_location.h"
#include "engine/tagtree/tag_tree.h"

namespace lumarch {

class CTagTree;

/// Puts page objects into marked-content sequences with an MCID and gives the structure references to these. Serves one
/// edit of the document, a single undo step. What the objects leave behind is put right at its end: references whose
/// sequences are empty go, with the elements that held nothing else, and a sequence that was cut in two gets a second
/// reference.
class ContentTagger {
 public:
  using Node = ITagTree::Node;

  explicit ContentTagger(CTagTree& tree);
  /// Puts right what the objects left behind.
  ~ContentTagger();
  ContentTagger(const ContentTagger&) = delete;
  ContentTagger& operator=(const ContentTagger&) = delete;

  struct Tagged {
    /// The reference under the parent; empty when there is no object.
    Node reference;
    /// False when all was as it should be.
    bool isChanged = false;
  };
  /// Tags the first of the objects and all that directly follow it, as one sequence, under an element and behind the
  /// anchor, and takes them from the front of the list. A sequence that holds nothing else keeps its MCID and moves.
  Tagged TagNext(std::span<const PageObjectLocation>& objects, const Node& parent, const Node& anchor);

  /// For an object that is tagged already and is read between those that are tagged here.
  void PassTagged(const PageObjectLocation& object);
  /// Moves what was tagged and passed together, list by list, as far as no page looks different then.
  void MoveTogether();

 private:
  /// What the edit does to one list of page objects.
  struct ListChanges {
    QPD_Page* page;
    QPD_PageObjectHolder* list;
    /// How many objects each MCID has; without a value until somebody has to know.
    std::optional<std::map<int, int>> objectsByMCID;
    /// MCIDs that objects were taken from.
    std::set<int> left;
    /// Positions of the objects that were tagged, each sequence by itself, and of those that were passed.
    std::vector<std::vector<uint64_t>> tagged;
  };

  ListChanges& GetChanges(QPD_Page* page, QPD_PageObjectHolder* list);
  /// What is in a tagged form would be read with it and by itself. So the form gives its tag to all that is in it.
  void OpenFormsAround(QPD_Page* page, QPD_PageObjectHolder* list);
  std::map<int, int>& GetObjectsByMCID(ListChanges& changes);
  /// The sequence of the first object when it holds none but these; an empty item otherwise.
  MarkItem FindOwnSequence(ListChanges& changes, const std::vector<PageObjectLocation>& objects);
  /// False when the object is in it already.
  bool PutInto(const MarkItem& sequence, ListChanges& changes, const PageObjectLocation& location,
               MarkItemSuccessors& copies);
  /// Whether objects that follow each other paint over nothing, and are painted over by nothing, that they would change
  /// places with.
  static bool CanMove(QPD_PageObjectHolder* list, int first, int count, int behind);
  void DeleteReference(const ListChanges& changes, int mcid);
  /// The MCIDs of the new pieces count as left: a piece may be an empty sequence and no more.
  void RepairCutSequences(ListChanges& changes);

  CTagTree& tree_;
  PageContentEdit edit_;
  std::map<QPD_PageObjectHolder*, ListChanges> changes_;
  /// Elements that may have lost all their content.
  ITagTree::Nodes left_;
};

}  // namespace lumarch
