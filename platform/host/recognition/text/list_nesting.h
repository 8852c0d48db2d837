// Which lists and items are open at some place of the text. It outlives the page, because lists do.
#pragma once

#include <optional>
#include <vector>

#include "platform/host/recognition/text/text_block.h"

namespace host {

class ListNesting {
 public:
  struct Open {
    /// Of the last item.
    LineLabel label;
    /// Where its labels and the text behind them begin.
    double start;
    double bodyStart;
    double end;
    double size;
    /// Where the column of the last item begins on the page, and how high the item does.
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
  /// For a heading, and for all else that no list goes on behind.
  void Close() { open_.clear(); }
  /// What follows stands elsewhere, however high.
  void TurnPage();
  int Depth() const { return static_cast<int>(open_.size()); }

 private:
  /// The item that an open list lacks next, however much stands between them.
  bool IsNextNumber(const TextBlock& block) const;
  /// True for the next item at the top of another column or page, where labels begin elsewhere. Signs say less than
  /// numbers: those of an inner list may be the same.
  bool GoesOnElsewhere(const Open& open, const TextBlock& block) const;
  /// Beside the list, or behind a picture: only what is flush with the text of an item is a part of that there.
  bool IsApart(const TextBlock& block) const;
  /// Closes the lists of a narrow column above the block, which begins left of it.
  void LeaveColumn(const TextBlock& block);

  std::vector<Open> open_;
  /// Where the last text begins when it stands beside the lists, above all that follows in its column.
  std::optional<double> head_;
};

/// The first label with a number; none without one.
LineLabel FirstNumber(const std::vector<TextBlock>& blocks);

/// For each block whether it is a list item: labels that running text could begin with need others beside them, or on
/// the next page, where the first number is `nextNumber`.
std::vector<bool> FindItems(const std::vector<TextBlock>& blocks, const LineLabel& nextNumber);

}  // namespace host
