// Tells headings from other text, and their levels, by what holds for the whole document: how often a look is used and
// for what, and whether sections are numbered.
#pragma once

#include <map>
#include <set>
#include <string>
#include <tuple>
#include <utility>
#include <vector>

#include "platform/host/recognition/text/front_matter.h"
#include "platform/host/recognition/text/heading_look.h"
#include "platform/host/recognition/text/heading_numbers.h"
#include "platform/host/recognition/text/text_block.h"

namespace host {

class HeadingStyles {
 public:
  /// Text that is this many times as large as running text stands out by its size alone, as 12 points beside 11 do.
  static constexpr double kLarger = 1.09;

  void SetBody(const TextLook& body) { body_ = body; }
  /// Counts the blocks of a page, in reading order. `isAboveObject` tells for each block whether a table or a figure
  /// follows it, and not the next block.
  void Add(const std::vector<TextBlock>& blocks, const std::vector<bool>& isAboveObject);
  /// To be called when all pages are counted.
  void Finish();

  /// Returns the rank of the block among the headings of the document, from 1; 0 when it is no heading.
  int LevelOf(const TextBlock& block) const;
  /// Whether the block begins like a caption, but others of its kind head text where no table and no figure is: "Day 2:
  /// Florence".
  bool IsOneOfSeries(const TextBlock& block) const;
  /// Whether text of that look is clearly larger than running text.
  bool IsLarge(const TextLook& look) const { return look.size >= kLarger * body_.size; }

 private:
  friend class ReadingSteps;

  using Key = HeadingLook;
  struct Use {
    int headings = 0;   // blocks that could be one
    int equations = 0;  // of the headings
    int withText = 0;   // those of them that text follows before another one as high
    int others = 0;
    int notes = 0;  // between the title and the text
    int apart = 0;  // blocks that stand closer to the next one than to the last one
    int close = 0;
    int numbered = 0;
    int clauses = 0;            // sentences that have the numbers of sections
    int small = 0;              // begin with a small letter
    std::map<int, int> depths;  // of the section numbers
    /// How many of those that begin with a capital are in each typeface.
    std::map<size_t, int> faces;

    /// Whether the headings of both looks have section numbers, all of one depth.
    bool NestsAs(const Use& other) const {
      return depths.size() == 1 && other.depths.size() == 1 && depths.begin()->first == other.depths.begin()->first;
    }
    bool StandsApart() const { return apart > 0 && apart >= 2 * close; }
    /// Whether numbered lines that look like running text are headings. A single number may be that of anything else,
    /// and the clauses of a contract are numbered, too.
    bool HeadInLookOfText() const { return apart > 1 && apart > clauses && StandsApart(); }
    /// Whether headings of this look may begin with a small letter. Words that do so and don't stand apart are those of
    /// a program. A formula looks like plain headings that begin with capitals.
    bool CanBeginSmall(bool isPlain) const { return StandsApart() && (!isPlain || 4 * small >= headings); }
    /// Whether most headings of this look have that typeface. A formula has signs of several typefaces, or another one
    /// than the headings.
    bool IsUsual(size_t face) const {
      const auto known = faces.find(face);
      return face != 0 && known != faces.end() && 2 * known->second > headings - small;
    }
    bool IsForHeadings() const { return headings > notes && others + notes <= headings && 2 * withText >= headings; }
  };

  Key KeyOf(const TextBlock& block) const;
  /// Returns how the look is used; all zero for a look that was never counted, such as that of a framed part of a text.
  const Use& UseOf(const Key& key) const;
  void FindTitle(const std::vector<TextBlock>& blocks);
  void See(const TextBlock& block, bool headsText);
  void CountWhatHeadsText();
  bool CanBeHeading(const TextBlock& block) const;
  /// Whether the block may be a heading although it ends in a full stop, such as "1.8 Commands, names, etc." or, where
  /// the titles of a journal have one, "2. Methods."
  bool MayEndInStop(const TextBlock& block) const;
  bool StandsOut(const Key& look) const {
    return !look.isInText || look.IsNumberedTitle() || !look.isOfBody ||
           IsSetOff(look.Size(), look.letters == Key::kBold);
  }
  /// Whether the letters that stand alone follow the alphabet, as over the parts of an index.
  bool AreIndexed() const;
  /// Whether text stands out from running text by its size or weight.
  bool IsSetOff(double size, bool isBold) const;
  bool IsHeading(const TextBlock& block) const;
  void FindDepths();

  TextLook body_;
  std::vector<SeenText> seen_;
  std::map<Key, Use> uses_;
  std::map<Key, int> levels_;
  /// The numbers of headings, each with its look, kind and value, in the order of the document.
  std::vector<std::tuple<Key, NumberKind, int>> numbers_;
  HeadingNumbers nesting_;
  /// The depths of the numbers that headings of each look have.
  std::map<Key, std::set<int>> depths_;
  /// Texts at the beginning that look like headings and head nothing: authors, dates, addresses.
  std::set<std::u16string> names_;
  /// The looks and first words of headings that begin like captions, such as "Day" of "Day 2: Florence".
  std::set<std::pair<Key, std::u16string>> series_;
  std::set<std::u16string> buttons_;
  /// All letters that stand alone, in the order of the document.
  std::u16string letters_;
  int pages_ = 0;
  /// The title of the document. On a page of its own it counts as a heading although only names stand around it.
  std::u16string title_;
  /// The text that is larger than all else on the first page. Marks behind its words lead to notes, and not to
  /// addresses.
  std::u16string largest_;
  bool isNumbered_ = false;
  bool hasNumberedTitle_ = false;
  /// Whether the first heading, before any numbered title, is no larger than running text.
  bool isTitleSmall_ = false;
  int leastDepth_ = 0;
  int firstLevel_ = 0;  // of the headings with the shortest numbers
};

}  // namespace host
