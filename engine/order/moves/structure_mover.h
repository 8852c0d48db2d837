// Has nodes of the structure read at another place of their page.
#pragma once

#include <optional>

#include "engine/order/pieces/page_references.h"
#include "engine/order/tagging/emptied_elements.h"

namespace lumarch {

/// What a person may do to tables and lists by a move. None loses a cell or an item in any case.
enum class TableMoves {
  /// Cells and items change places with their siblings; other content stays inside or outside.
  kKeepContent,
  /// Content may also enter and leave a cell or an item.
  kSingleContent,
};

/// Serves one move, during which the page's content stays as it is. Elements go as a whole wherever all their content
/// goes; content that leaves a part of its element behind gets a new element of that type, or becomes a part of the
/// text that it comes into. `behind` is a reference, or null for the top of the page.
class StructureMover {
 public:
  using Node = ITagTree::Node;
  using Nodes = ITagTree::Nodes;

  explicit StructureMover(const TaggedPage& page);

  /// The node is in an element that goes as a whole with the references.
  bool TakesAlong(const Nodes& references, const Node& node) const;
  bool CanMoveItems(const Nodes& references, const Node& behind, TableMoves moves) const;
  /// Only what `CanMoveItems` allows.
  void MoveItems(const Nodes& references, const Node& behind);

  /// Puts the references of one area after the other there. A table or list goes as a whole with the first area that
  /// holds some of it, unless it goes on over the page; within it only list items, and the content of one cell, are
  /// ordered. Items that another area holds behind something else become a list of their own there.
  void MoveAreas(const std::vector<Nodes>& areas, const Node& behind);
  /// The same behind the first of them, which stays.
  void GatherAreas(const std::vector<Nodes>& areas);

  // Of the references that are heard, the first in the list and the last in the structure; empty when there is none.
  // Browsers paint the grounds of texts far in front of these.
  Node FindFirstRead(const Nodes& references) const;
  Node FindLastRead(const Nodes& references) const;
  bool HasMoved() const { return hasMoved_; }

 private:
  /// Siblings that go together.
  using Run = Nodes;

  std::vector<Run> GetRuns(const Nodes& references) const;
  /// Whether the runs can be read in front of all else on the page, and change something there.
  bool CanReadFirst(const std::vector<Run>& runs) const;
  /// An element that begins on an earlier page is parted at the top of this one, so that others can stand there. Tables
  /// and the like stay whole.
  void OpenTop();
  void Part(const Node& before, const Node& text);
  bool IsHeard(const Run& run) const;
  /// The place for a block that is to be read behind the anchor, which is in the text.
  TagNodeInsertPos OpenText(const Node& text, const TagNodeInsertPos& place);
  TagNodeInsertPos FindPlace(const Node& node, const Node& behind) const;
  TagNodeInsertPos FindTop() const;
  std::optional<TagNodeInsertPos> FindPlaceAmongSiblings(const Node& node, const Node& behind) const;
  Node MoveInArea(const Run& run, const Node& behind);
  /// For the items of a list that went elsewhere with the area before.
  Node MoveIntoOwnList(const Run& items, const Node& behind);
  /// Behind the table or list that the anchor is in.
  TagNodeInsertPos FindPlaceBesideTables(const Node& node, const Node& behind) const;
  Node Place(const Run& run, TagNodeInsertPos place);
  void LeaveNothingEmpty();

  const TaggedPage page_;
  CTagTree& tree_;
  const PageReferences references_;
  EmptiedElements emptied_;
  /// The nodes that are to move, and those that have.
  std::set<Node> moving_;
  std::set<Node> placed_;
  bool hasMoved_ = false;
};

}  // namespace lumarch
