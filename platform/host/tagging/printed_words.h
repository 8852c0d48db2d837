// Words that somebody has printed onto a page that has tags, such as the answers on a form or the sums of a letter, and
// where they are read. They were painted behind all else and may stand a little higher or lower than their line, so the
// order of the layout tells little of that.
#pragma once

#include <set>
#include <utility>
#include <vector>

#include "platform/host/tagging/region_tags.h"

namespace host {

class PrintedWords {
 public:
  /// The place of the words in the structure, beside others.
  struct Place {
    QPD_StructNode* neighbour = nullptr;
    bool isBefore = false;
    /// The text on their other side.
    QPD_StructNode* other = nullptr;
    /// True when they are a text of their own, and no part of that line.
    bool isApart = false;

    bool operator==(const Place&) const = default;
  };
  struct Text {
    Place place;
    Region region;
  };

  PrintedWords(const Region& page, const RegionTags& tags, const PrintedTexts& printed);

  /// Takes the words of the region. False when it holds anything else, and when only the layout knows its place.
  bool Take(const Region& region);
  /// Hands over all that were taken. Texts with the same place follow each other there.
  std::vector<Text> TakeTexts() { return std::move(texts_); }

 private:
  struct TaggedWord {
    QPD_StructNode* node;
    QPD_StructNode* block;
    RegionContent content;
  };
  /// The place behind the last text that has the same `place`.
  std::vector<Text>::iterator EndOf(const Place& place);
  /// A place in a line for each word. None when they stand in no line, or in a column of their own.
  std::vector<Place> FindInLines(const std::vector<RegionContent>& words) const;
  /// The place between other texts. It has no neighbour when the region stands above or below all of them.
  Place FindBetween(const Region& region) const;
  /// True when words can follow there: the word is the last one of its block, or others of the block stand further
  /// right.
  bool HasRoomBehind(const TaggedWord& word, const RegionContent& other) const;
  /// True when another line begins exactly above or below the word.
  bool StandsInColumn(const RegionContent& word) const;

  const PrintedTexts& printed_;
  /// The words with tags, in reading order.
  std::vector<TaggedWord> tagged_;
  std::set<QPD_Font*> fonts_;
  std::vector<Text> texts_;
};

}  // namespace host
