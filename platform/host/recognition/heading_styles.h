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
  /// Than running text, as 12 points beside 11: what is as large needs nothing else to stand out.
  static constexpr double kLarger = 1.09;

  void SetBody(const TextLook& body) { body_ = body; }
  /// Counts the blocks of a page, in reading order. `isAboveObject`: a table or a figure follows, and not the next
  /// block.
  void Add(const std::vector<TextBlock>& blocks, const std::vector<LayoutLine>& lines,
           const std::vector<bool>& isAboveObject);
  /// To be called when all pages are counted.
  void Finish();

  /// The rank among the headings of the document, from 1; 0 for a block that is no heading.
  int LevelOf(const TextBlock& block) const;
  /// Clearly larger than running text.
  bool IsLarge(const TextLook& look) const { return look.size >= kLarger * body_.size; }

 private:
  /// Size in half points, title of a page, bold, italic, colour; the highest first.
  using Key = std::tuple<int, bool, bool, bool, uint64_t>;
  struct Use {
    int headings = 0;  // blocks that could be one
    int withText = 0;  // those of them that text follows before another one as high
    int others = 0;
    int notes = 0;  // between the title and the text
    int apart = 0;  // blocks that stand closer to the next one than to the last one
    int close = 0;
    int numbered = 0;
    std::map<int, int> depths;  // of the section numbers

    bool IsForHeadings() const { return headings > notes && others + notes <= headings && 2 * withText >= headings; }
  };

  /// What headings are told by, block after block.
  struct Seen {
    enum Kind { kHeading, kNote, kText } kind;
    Key look;
  };

  static Key KeyOf(const TextBlock& block);
  void See(const TextBlock& block);
  void CountWhatFollowsTitle();
  void CountWhatHeadsText();
  bool CanBeHeading(const TextBlock& block) const;
  bool StandsOut(const TextBlock& block) const {
    return block.isPageTitle || StandsOut(block.look.size, block.look.isBold);
  }
  bool StandsOut(double size, bool isBold) const;
  bool IsHeading(const TextBlock& block) const;

  TextLook body_;
  std::vector<Seen> seen_;
  std::map<Key, Use> uses_;
  std::map<Key, int> levels_;
  bool isNumbered_ = false;
  int leastDepth_ = 0;
  int firstLevel_ = 0;  // of the headings with the shortest numbers
};

}  // namespace host
