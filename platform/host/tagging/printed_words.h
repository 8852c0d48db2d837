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
  /// What the words are read beside.
  struct Place {
    QPD_StructNode* neighbour = nullptr;
    bool isBefore = false;
    /// What stands on their other side.
    QPD_StructNode* other = nullptr;
    /// They are no part of that line, but a text of their own.
    bool isApart = false;

    bool operator==(const Place&) const = default;
  };
  struct Text {
    Place place;
    Region region;
  };

  PrintedWords(const Region& page, const RegionTags& tags, const PrintedTexts& printed);

  /// False for a region that holds anything else, and for one whose place only the layout knows.
  bool Take(const Region& region);
  /// All that were taken. Texts with the same place follow each other there.
  std::vector<Text> TakeTexts() { return std::move(texts_); }

 private:
  struct TaggedWord {
    QPD_StructNode* node;
    QPD_StructNode* block;
    RegionContent content;
  };
  /// Behind the last text that has the same place.
  std::vector<Text>::iterator EndOf(const Place& place);
  /// One for each word. None when they stand in no line, or in a column of their own.
  std::vector<Place> FindInLines(const std::vector<RegionContent>& words) const;
  /// No neighbour for what stands above or below all other text.
  Place FindBetween(const Region& region) const;
  /// The last word of the block, or one with others of it further right.
  bool HasRoomBehind(const TaggedWord& word, const RegionContent& other) const;
  /// Another line begins right above or below it.
  bool StandsInColumn(const RegionContent& word) const;

  const PrintedTexts& printed_;
  /// As they are read.
  std::vector<TaggedWord> tagged_;
  std::set<QPD_Font*> fonts_;
  std::vector<Text> texts_;
};

}  // namespace host
