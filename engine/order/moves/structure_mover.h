// Moves nodes of the structure, so that they are read at another place of their page.
#pragma once

#include <optional>

#include "engine/order/pieces/page_references.h"
#include "engine/order/tagging/emptied_elements.h"

namespace lumarch {

/// What a person may do to tables and lists by a move. No cell or item is lost in any case.
enum class TableMoves {
  /// Cells and items change places with their siblings; other content stays inside or outside.
  kKeepContent,
  /// Content may also enter and leave a cell or an item.
  kSingleContent,
};

/// Makes one move, during which the page's content stays as it is. Elements go as a whole wherever all their content
/// goes. Content that leaves a part of its element behind gets a new element of that type, or becomes a part of the
/// text that it comes into. `behind` is a reference, or null for the top of the page.
class StructureMover {
 public:
  using Node = ITagTree::Node;
  using Nodes = ITagTree::Nodes;

  explicit StructureMover(const TaggedPage& page);

  /// Whether the node is in an element that goes as a whole with the references.
  bool TakesAlong(const Nodes& references, const Node& node) const;
  bool CanMoveItems(const Nodes& references, const Node& behind, TableMoves moves) const;
  /// Moves the references behind another one. `CanMoveItems` must have allowed it.
  void MoveItems(const Nodes& references, const Node& behind);

  /// Puts the references of all areas there, one area after the other. A table or list goes as a whole with the first
  /// area that holds some of it, unless it goes on over the page. Within it only list items, and the content of one
  /// cell, are ordered. Items that another area holds behind something else become a list of their own there.
  void MoveAreas(const std::vector<Nodes>& areas, const Node& behind);
  /// Puts the references of all areas behind the first of them, which stays.
  void GatherAreas(const std::vector<Nodes>& areas);

  // Both look only at references that are heard, because browsers paint the grounds of texts far in front of these.
  // They return the first one in the list, and the last one in the structure; empty when there is none.
  Node FindFirstRead(const Nodes& references) const;
  Node FindLastRead(const Nodes& references) const;
  bool HasMoved() const { return hasMoved_; }

 private:
  /// Siblings that move together.
  using Run = Nodes;

  std::vector<Run> GetRuns(const Nodes& references) const;
  /// Whether the runs can be read in front of all else on the page, and change something there.
  bool CanReadFirst(const std::vector<Run>& runs) const;
  /// Cuts an element that begins on an earlier page at the top of this one, so that others can stand there. Tables and
  /// the like stay whole.
  void OpenTop();
  void Part(const Node& before, const Node& text);
  bool IsHeard(const Run& run) const;
  /// Returns the place for a block that is to be read behind the anchor in the text. The text is cut there.
  TagNodeInsertPos OpenText(const Node& text, const TagNodeInsertPos& place);
  TagNodeInsertPos FindPlace(const Node& node, const Node& behind) const;
  TagNodeInsertPos FindTop() const;
  std::optional<TagNodeInsertPos> FindPlaceAmongSiblings(const Node& node, const Node& behind) const;
  Node MoveInArea(const Run& run, const Node& behind);
  /// Moves the items of a list that went elsewhere with the area before. They become a list of their own.
  Node MoveIntoOwnList(const Run& items, const Node& behind);
  /// Returns the place behind the table or list that the anchor is in.
  TagNodeInsertPos FindPlaceBesideTables(const Node& node, const Node& behind) const;
  Node Place(const Run& run, TagNodeInsertPos place);
  void LeaveNothingEmpty();

  const TaggedPage page_;
  CTagTree& tree_;
  const PageReferences references_;
  EmptiedElements emptied_;
  /// The nodes that are to move, and those that have moved.
  std::set<Node> moving_;
  std::set<Node> placed_;
  bool hasMoved_ = false;
};

}  // namespace lumarch
