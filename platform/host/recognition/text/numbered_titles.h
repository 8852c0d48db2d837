// Finds titles in the size and weight of running text: "II. RELATED WORK", "A. Notation" in italics, "3. Diagrams" in
// the middle of the column, or "§ 3 Fees" in either way.
//
// Lists begin in the same way. What tells titles apart is the text between two of them. Beside those in capitals or in
// the middle there are others without a number: "REFERENCES".
#pragma once

#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "platform/host/recognition/text/heading_numbers.h"
#include "platform/host/recognition/text/text_block.h"

namespace host {

class NumberedTitles {
 public:
  void SetBody(const TextLook& body) { body_ = body; }
  /// Takes note of the blocks of a page, in reading order.
  void Add(const std::vector<TextBlock>& blocks);

  /// Sets `isNumberedTitle` for the titles.
  void Mark(std::vector<TextBlock>* blocks) const;

 private:
  enum class Setting { kCapitals, kItalics, kCentered };
  using Kind = std::pair<Setting, NumberKind>;
  struct Use {
    int value = 0;  // the last number
    bool hasText = false;
    /// How many numbers follow the last one, with text between both titles and without.
    int apart = 0;
    int close = 0;
  };

  /// Returns how the title is set and numbered; nothing for a block that can be no such title.
  std::optional<Kind> KindOf(size_t place, const std::vector<TextBlock>& blocks) const;

  bool HasLookOfText(const TextBlock& block, double smallest) const;
  /// Returns how a title without a number is set; nothing unless the block can be one and stands right above a
  /// paragraph.
  std::optional<Setting> SettingOf(size_t place, const std::vector<TextBlock>& blocks) const;
  bool IsForTitles(const Kind& kind) const;
  bool AreTitles(Setting setting) const;

  TextLook body_;
  std::map<Kind, Use> uses_;
  /// Texts that may be titles without a number.
  std::map<std::u16string, Setting> others_;
};

}  // namespace host
