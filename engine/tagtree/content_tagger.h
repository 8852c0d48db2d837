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

/// Puts page objects into marked-content sequences with an MCID, and gives the structure references to these. It serves
/// one edit of the document, which is one undo step. At its end it tidies up: empty sequences lose their references,
/// with the elements that held nothing else, and a sequence that was cut in two gets a second reference.
class ContentTagger {
 public:
  using Node = ITagTree::Node;

  explicit ContentTagger(CTagTree& tree);
  /// Tidies up what the objects left behind.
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

  /// Notes an object that is tagged already and is read between those that are tagged here.
  void PassTagged(const PageObjectLocation& object);
  /// Moves all that was tagged or passed together, list by list, as long as the page looks the same.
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
  /// Gives the tag of a form to all that is in it. Otherwise what is tagged in it would be read twice, with the form
  /// and by itself.
  void OpenFormsAround(QPD_Page* page, QPD_PageObjectHolder* list);
  std::map<int, int>& GetObjectsByMCID(ListChanges& changes);
  /// Returns the sequence of the first object when it holds no objects but these and can hold them all; an empty item
  /// otherwise.
  MarkItem FindOwnSequence(ListChanges& changes, const std::vector<PageObjectLocation>& objects);
  /// Puts the object into the sequence. False when it is there already.
  bool PutInto(const MarkItem& sequence, ListChanges& changes, const PageObjectLocation& location,
               MarkItemSuccessors& copies);
  /// Whether `count` objects from `first` on can go behind another one without a change of the page. They must not
  /// overlap any object that they pass.
  static bool CanMove(QPD_PageObjectHolder* list, int first, int count, int behind);
  void DeleteReference(const ListChanges& changes, int mcid);
  /// Gives each piece of a cut sequence a reference of its own. The pieces are looked at again, as one may be an empty
  /// sequence.
  void RepairCutSequences(ListChanges& changes);

  CTagTree& tree_;
  PageContentEdit edit_;
  std::map<QPD_PageObjectHolder*, ListChanges> changes_;
  /// Elements that may have lost all their content.
  ITagTree::Nodes left_;
};

}  // namespace lumarch
