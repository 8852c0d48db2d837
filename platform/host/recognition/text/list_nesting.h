// Knows which lists and items are open at some place of the text. It outlives the page, because lists do.
#pragma once

#include <optional>
#include <vector>

#include "platform/host/recognition/text/text_block.h"

namespace host {

class ListNesting {
 public:
  struct Open {
    /// The label of the last item.
    LineLabel label;
    /// Where the labels of the list and the text behind them begin.
    double start;
    double bodyStart;
    double end;
    double size;
    /// Where the column of the last item begins on the page, and the baseline on which the item does.
    double column;
    double baseline;
  };

  /// What a block does to the lists: it may close some, and then begin an item of the innermost one.
  struct Step {
    /// How many lists stay open, the one with the new item included.
    int depth = 0;
    bool beginsList = false;
    bool beginsItem = false;
  };

  Step Add(const TextBlock& block, bool isItem);
  /// Closes all lists, as a heading does and all else that no list goes on behind.
  void Close() { open_.clear(); }
  /// Forgets how high the open items stand, because what follows is on another page.
  void TurnPage();
  int Depth() const { return static_cast<int>(open_.size()); }

 private:
  /// Whether the block has the next number of an open list, however much stands between them.
  bool IsNextNumber(const TextBlock& block) const;
  /// Whether the block is the next item of the list at the top of another column or page, where labels begin elsewhere.
  /// Bullets say less than numbers: those of an inner list may be the same.
  bool GoesOnElsewhere(const Open& open, const TextBlock& block) const;
  /// Whether the block stands beside the lists or behind a picture, and is no part of an item. There, only text that is
  /// flush with that of an item is a part of it.
  bool IsApart(const TextBlock& block) const;
  /// Closes the lists of a narrow column above the block, which begins left of it.
  void LeaveColumn(const TextBlock& block);

  std::vector<Open> open_;
  /// Where the last text begins when it stands beside the lists, above all that follows in its column.
  std::optional<double> head_;
};

/// Returns the first label with a number; an empty one when there is none.
LineLabel FirstNumber(const std::vector<TextBlock>& blocks);

/// Returns for each block whether it is a list item. Labels that running text could begin with need others beside them,
/// or on the next page, where the first number is `nextNumber`.
std::vector<bool> FindItems(const std::vector<TextBlock>& blocks, const LineLabel& nextNumber);

}  // namespace host
