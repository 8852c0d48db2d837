// Edits of a document's structure at random, for tests and for trials on real files.
#pragma once

#include <map>
#include <random>
#include <string>
#include <vector>

#include "engine/tagtree/page_object_location.h"
#include "engine/tagtree/tag_tree.h"
#include "platform/host/application/document.h"

namespace lumarch {
class CTagTree;
}

namespace test {

/// Does what a person does with tags: creates, tags, moves, merges, retypes, deletes. The same seed gives the same
/// edits.
class RandomTagEdits {
 public:
  RandomTagEdits(QN_Document& document, unsigned seed);

  /// Now and then automatic tagging or the conversion to PDF/UA, by its name; mostly nothing.
  std::string Convert();
  /// One edit, by its name. It may turn out to change nothing.
  std::string Edit();
  /// Inserts, moves or deletes pages, which no undo takes back.
  std::string EditPages(bool deletes);

  /// All that edits change, as text: elements with their properties and content, and the marks on the pages. Pages are
  /// named by object number, so that they may move.
  std::string State() const;
  /// What does not fit together; empty when all does: the engine's nodes and the document as a fresh reading gives it,
  /// references and the ways back from their content, the sequences on the pages.
  std::string FindFaults() const { return DescribeFaults({}); }
  /// The same, without the faults that the document had when this was made.
  std::string FindNewFaults() const { return DescribeFaults(faultsAtStart_); }

 private:
  using Node = lumarch::ITagTree::Node;
  /// How many there are of each kind.
  using Faults = std::map<std::string, int>;

  int Pick(size_t count) { return static_cast<int>(random_() % count); }
  lumarch::CTagTree& Tree() const;
  Faults CountFaults() const;
  void CountLostNodes(Faults& faults) const;
  void CountWrongSequences(Faults& faults) const;
  std::string DescribeFaults(const Faults& known) const;
  /// Null when the document has none, and for one that cannot be loaded.
  QPD_Page* PickPage();
  Node PickNode(bool isElement);
  Node PickKid(const Node& parent);
  std::vector<lumarch::PageObjectLocation> PickObjects();

  QN_Document& document_;
  std::mt19937 random_;
  const Faults faultsAtStart_;
};

enum class PageEdits { kNone, kMoves, kDeletions };
enum class Conversions { kNone, kMixedIn };

/// Edits the document so many times, with edits of the pages in between, then undoes all and redoes all. After each
/// step nothing new must be at fault, and undo and redo must lead to the states that were there before; where pages
/// were deleted only the former is asked. Other programs must see and read the same pages all the while. Answers what
/// went wrong, and the steps that led there; empty when nothing did.
std::string TryRandomTagEdits(QN_Document& document, unsigned seed, int count, PageEdits pageEdits,
                              Conversions conversions, int stepsBetweenLooks = 1);

}  // namespace test
