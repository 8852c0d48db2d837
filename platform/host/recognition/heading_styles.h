// Tells headings from other text, and their levels, by what holds for the whole document: how often a look is used and
// for what, and whether sections are numbered.
#pragma once

#include <map>
#include <tuple>
#include <vector>

#include "platform/host/recognition/text_block.h"

namespace host {

class HeadingStyles {
 public:
  void SetBody(const TextLook& body) { body_ = body; }
  /// Counts the blocks of a page.
  void Add(const std::vector<TextBlock>& blocks);
  /// To be called when all pages are counted.
  void Finish();

  /// 1 to 6; 0 for a block that is no heading.
  int LevelOf(const TextBlock& block) const;

 private:
  /// Size in half points, bold, italic, colour.
  using Key = std::tuple<int, bool, bool, uint64_t>;
  struct Use {
    int headings = 0;  // blocks that could be one
    int others = 0;
    int numbered = 0;
    std::map<int, int> depths;  // of the section numbers
  };

  static Key KeyOf(const TextLook& look);
  bool CanBeHeading(const TextBlock& block) const;
  bool StandsOut(const TextLook& look) const;
  bool IsHeading(const TextBlock& block) const;

  TextLook body_;
  std::map<Key, Use> uses_;
  std::map<Key, int> levels_;
  bool isNumbered_ = false;
  int leastDepth_ = 0;
  int firstLevel_ = 0;  // of the headings with the shortest numbers
};

}  // namespace host
