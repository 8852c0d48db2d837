// Finds titles in the size and weight of running text, which only their numbers and letters set off: "II. RELATED WORK"
// or, in italics, "A. Notation".
//
// Lists begin in the same way. What tells titles apart is the text between two of them. Beside numbered ones in
// capitals others may have no number: "REFERENCES".
#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "platform/host/recognition/heading_numbers.h"
#include "platform/host/recognition/text_block.h"

namespace host {

class NumberedTitles {
 public:
  void SetBody(const TextLook& body) { body_ = body; }
  /// Takes note of the blocks of a page, in reading order.
  void Add(const std::vector<TextBlock>& blocks, const std::vector<LayoutLine>& lines);

  /// Sets `isNumberedTitle` for the titles.
  void Mark(std::vector<TextBlock>* blocks) const;

 private:
  enum class Letters { kCapitals, kItalics };
  using Kind = std::pair<Letters, NumberKind>;
  struct Use {
    int value = 0;  // of the last one
    bool hasText = false;
    /// How many follow the last one in their numbers, and have text between them or none.
    int apart = 0;
    int close = 0;
  };

  /// Nothing for a block that can be no such title.
  std::optional<Kind> KindOf(const TextBlock& block) const;

  bool HasLookOfText(const TextBlock& block, double smallest) const;
  bool HeadsText(size_t place, const std::vector<TextBlock>& blocks, const std::vector<LayoutLine>& lines) const;
  bool IsForTitles(const Kind& kind) const;

  TextLook body_;
  std::map<Kind, Use> uses_;
  /// Texts in capitals that may be titles without a number.
  std::set<std::u16string> others_;
};

}  // namespace host
