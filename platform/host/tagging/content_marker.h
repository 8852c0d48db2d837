// Marks what a page paints by the elements that it belongs to.
//
// Neighbours of one element share a marked-content sequence with an MCID; a text object that reaches into several
// elements is cut, and words get the blanks that they lack. Whatever belongs to none becomes an artifact. A form whose
// content is one piece of one element is marked where it is painted, any other one inside. What has tags already keeps
// its marks.
#pragma once

#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <vector>

#include "platform/host/content/page_object_holder.h"
#include "platform/host/recognition/region.h"
#include "platform/host/structure/struct_tree.h"
#include "platform/host/tagging/content_place.h"
#include "platform/host/tagging/sequence_maker.h"
#include "platform/host/tagging/tagged_content.h"
#include "platform/host/tagging/word_blanks.h"

namespace host {

/// A marked-content sequence of the structure.
struct TaggedSequence {
  /// The page or the form that holds the sequence. A form can still get another stream when it is written.
  const QPD_PageObjectHolder* list = nullptr;
  int mcid = -1;
};

class ContentMarker {
 public:
  /// Marks the content of a page by its regions, which must outlive the marker. The tree tells the numbers in use.
  ContentMarker(QPD_PageObjectHolder* page, const Region& regions, const TaggedContent& tagged,
                const QPD_StructTree& tree, WordBlanks* blanks);

  /// The sequence that begins with that content. Null when the content stands inside one that began before it, and when
  /// it is no part of the structure.
  const TaggedSequence* Find(const RegionContent& content) const;
  std::vector<MarkedList> TakeLists() { return std::move(lists_); }

 private:
  struct Part {
    const RegionContent* content;
    const Region* element;
  };
  struct Piece {
    QPD_PageObject* object;
    ContentPlace place;
    /// True for a form that is marked inside.
    bool isOpen = false;
    /// True for what has tags, and for a form that holds some and cannot be marked inside.
    bool isTagged = false;
  };

  /// Collects the contents of a region with their elements. Spans have no element of their own: their content belongs
  /// to the block around them.
  void Collect(const Region& region, const Region* around);

  void MarkList(QPD_PageObjectHolder* list);
  /// Puts all that a replacement text stands for into the first of its elements, so that the text is said there, and
  /// once.
  static void JoinReplaced(std::vector<Piece>* pieces);
  /// Prepares a form that is marked from outside: takes the sequences of an older structure off, and puts blanks in.
  void Prepare(QPD_PageObjectHolder* form);
  void Arrange(QPD_PageObjectHolder* list, const std::vector<ListedObject>& objects);

  void AddPieces(const ListedObject& entry, std::vector<Piece>* out) const;
  void AddTextPieces(QPD_PageObject* object, const std::vector<int>& parts, std::vector<Piece>* out) const;
  std::vector<int> WordEndsOf(const QPD_PageObject* object) const;
  Piece FormPiece(QPD_PageObject* object, const QPD_Form& form) const;
  ContentPlace PlaceOf(int part) const {
    return {parts_[part].element, part, part, false, parts_[part].content->isReversed};
  }

  const TaggedContent& tagged_;
  const QPD_StructTree& tree_;
  WordBlanks& blanks_;
  const std::unordered_set<const QPD_PageObject*> copies_;
  /// The parts in reading order.
  std::vector<Part> parts_;
  std::unordered_map<const QPD_PageObject*, std::vector<int>> partsOf_;
  std::unordered_map<const RegionContent*, TaggedSequence> sequences_;
  std::vector<MarkedList> lists_;
};

}  // namespace host
