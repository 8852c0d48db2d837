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
  /// Than running text, as 12 points beside 11: what is as large needs nothing else to stand out.
  static constexpr double kLarger = 1.09;

  void SetBody(const TextLook& body) { body_ = body; }
  /// Counts the blocks of a page, in reading order. `isAboveObject`: a table or a figure follows, and not the next
  /// block.
  void Add(const std::vector<TextBlock>& blocks, const std::vector<bool>& isAboveObject);
  /// To be called when all pages are counted.
  void Finish();

  /// The rank among the headings of the document, from 1; 0 for a block that is no heading.
  int LevelOf(const TextBlock& block) const;
  /// It begins like a caption, but others of its kind head text where no table and no figure is: "Day 2: Florence".
  bool IsOneOfSeries(const TextBlock& block) const;
  /// Clearly larger than running text.
  bool IsLarge(const TextLook& look) const { return look.size >= kLarger * body_.size; }

 private:
  friend class ReadingSteps;

  using Key = HeadingLook;
  struct Use {
    int headings = 0;  // blocks that could be one
    int withText = 0;  // those of them that text follows before another one as high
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

    /// Both have numbers, of one depth.
    bool NestsAs(const Use& other) const {
      return depths.size() == 1 && other.depths.size() == 1 && depths.begin()->first == other.depths.begin()->first;
    }
    bool StandsApart() const { return apart > 0 && apart >= 2 * close; }
    /// A single number may be that of anything else, and the clauses of a contract are numbered, too.
    bool HeadInLookOfText() const { return apart > 1 && apart > clauses && StandsApart(); }
    /// Words that begin small and don't stand apart are those of a program. A formula looks like plain headings that
    /// begin with capitals.
    bool CanBeginSmall(bool isPlain) const { return StandsApart() && (!isPlain || 4 * small >= headings); }
    /// A formula has signs of several typefaces, or another one than the headings.
    bool IsUsual(size_t face) const {
      const auto known = faces.find(face);
      return face != 0 && known != faces.end() && 2 * known->second > headings - small;
    }
    bool IsForHeadings() const { return headings > notes && others + notes <= headings && 2 * withText >= headings; }
  };

  Key KeyOf(const TextBlock& block) const;
  /// Nothing for a look that only a framed part of a text has.
  const Use& UseOf(const Key& key) const;
  void FindTitle(const std::vector<TextBlock>& blocks);
  void See(const TextBlock& block, bool headsText);
  void CountWhatHeadsText();
  bool CanBeHeading(const TextBlock& block) const;
  /// "1.8 Commands, names, etc." or, where the titles of a journal have a full stop, "2. Methods."
  bool MayEndInStop(const TextBlock& block) const;
  bool StandsOut(const Key& look) const {
    return !look.isInText || look.IsNumberedTitle() || !look.isOfBody ||
           IsSetOff(look.Size(), look.letters == Key::kBold);
  }
  /// True where letters alone follow the alphabet, as over the parts of an index.
  bool AreIndexed() const;
  /// By its size or weight.
  bool IsSetOff(double size, bool isBold) const;
  bool IsHeading(const TextBlock& block) const;
  void FindDepths();

  TextLook body_;
  std::vector<SeenText> seen_;
  std::map<Key, Use> uses_;
  std::map<Key, int> levels_;
  /// With their looks and values, in the order of the document.
  std::vector<std::tuple<Key, NumberKind, int>> numbers_;
  HeadingNumbers nesting_;
  /// How deep the numbers of headings nest that share a look.
  std::map<Key, std::set<int>> depths_;
  /// What stands between the title and the text without heading either: authors, dates, addresses.
  std::set<std::u16string> names_;
  /// With the word that is numbered.
  std::set<std::pair<Key, std::u16string>> series_;
  std::set<std::u16string> buttons_;
  /// All that stand alone.
  std::u16string letters_;
  int pages_ = 0;
  /// Of the document. On a page of its own names stand around it, and nothing that it heads.
  std::u16string title_;
  /// What is larger than all else on the first page. Marks behind its words lead to notes, and not to addresses.
  std::u16string largest_;
  bool isNumbered_ = false;
  bool hasNumberedTitle_ = false;
  /// The first heading, before any numbered title, is no larger than running text.
  bool isTitleSmall_ = false;
  int leastDepth_ = 0;
  int firstLevel_ = 0;  // of the headings with the shortest numbers
};

}  // namespace host
