/*
 * Finds places for printed words by comparing their boxes with those of the tagged words, since
 * their own order tells little. The constructor collects the tagged words and their fonts, and
 * Take then tries a region first within lines and after that as a text between blocks. Accepted
 * words gather in one list, which TakeTexts hands over at the end.
 */
#include "platform/host/tagging/printed_words.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"
#include "platform/host/content/text_object.h"
#include "platform/host/tagging/text_places.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

float CenterOf(const RegionContent& word) { return (word.box.left + word.box.right) / 2; }
float HeightOf(const FloatRect& box) { return (box.bottom + box.top) / 2; }
// The cast is unchecked, so the content must be known to be a text object.
QPD_Font* FontOf(const RegionContent& word) { return static_cast<const TextObject*>(word.object)->State().font; }

}  // namespace

PrintedWords::PrintedWords(const Region& page, const RegionTags& tags, const PrintedTexts& printed)
    : printed_(printed) {
  if (printed_.words.empty()) return;
  ForAllContents(page, [&](const Region& holder, const RegionContent& content) {
    if (IsBlank(content) || !content.object || content.object->Type() != kPageObjectText) return;
    QPD_StructNode* node = tags.Find(holder, content).node;
    if (!node) return;
    tagged_.push_back({node, BlockAround(node, nullptr), content});
    fonts_.insert(FontOf(content));
  });
}

bool PrintedWords::Take(const Region& region) {
  std::vector<RegionContent> words;
  bool isPrinted = true;
  ForAllContents(region, [&](const Region&, const RegionContent& content) {
    if (IsBlank(content)) return;
    // Words in a font of the author are his own, with tags and without.
    isPrinted = isPrinted && printed_.words.contains(content.object) &&
                (region.type == Region::kArtifact || !fonts_.contains(FontOf(content)));
    words.push_back(content);
  });
  if (!isPrinted || words.empty()) return false;
  // The answer holds one place for each word or is empty, so a region is placed in lines as a
  // whole or not at all.
  const std::vector<Place> places = FindInLines(words);
  for (size_t i = 0; i < places.size(); ++i) {
    // Words with an equal place share one span, even when they come from different calls of Take.
    auto text = EndOf(places[i]);
    if (text == texts_.begin() || (text - 1)->place != places[i]) {
      text = texts_.insert(text, {places[i], Region()}) + 1;
      (text - 1)->region.kids.emplace_back().type = Region::kSpan;
    }
    (text - 1)->region.kids.front().content.push_back(words[i]);
  }
  if (!places.empty()) return true;
  const Place between = FindBetween(region);
  if (!between.neighbour) return false;
  // Such a text goes behind earlier ones with the same place, so the order of the calls is the
  // order of reading there.
  const auto text = texts_.insert(EndOf(between), {between, region});
  // As an artifact the region would not be read, so it becomes a paragraph.
  if (region.type == Region::kArtifact) text->region.type = Region::kParagraph;
  return true;
}

std::vector<PrintedWords::Text>::iterator PrintedWords::EndOf(const Place& place) {
  // The base of a reverse iterator is the position behind the element it shows. Without a match
  // this is begin(), where Take then inserts.
  return std::ranges::find(texts_.rbegin(), texts_.rend(), place, &Text::place).base();
}

bool PrintedWords::HasRoomBehind(const TaggedWord& word, const RegionContent& other) const {
  const auto isOfBlock = [&word](const TaggedWord& one) { return one.block == word.block; };
  const auto last = std::find_if(tagged_.rbegin(), tagged_.rend(), isOfBlock);
  // Compares addresses, so the word must be an element of tagged_ itself and no copy. If the lines
  // of its block end at 300 and the other word has its center at 350, there is room only behind
  // the block's last word.
  return &*last == &word || std::ranges::any_of(tagged_, [&](const TaggedWord& one) {
    return isOfBlock(one) && one.content.box.right > CenterOf(other);
  });
}

bool PrintedWords::StandsInColumn(const RegionContent& word) const {
  return std::ranges::any_of(tagged_, [&word](const TaggedWord& other) {
    // Words in the same line are left out, so a tagged word does not count as its own column.
    return std::abs(other.content.box.left - word.box.left) < kHair && !StandInOneLine(other.content, word);
  });
}

std::vector<PrintedWords::Place> PrintedWords::FindInLines(const std::vector<RegionContent>& words) const {
  std::vector<Place> places;
  for (const RegionContent& word : words) {
    const TaggedWord* left = nullptr;
    const TaggedWord* right = nullptr;
    for (const TaggedWord& other : tagged_) {
      if (!StandInOneLine(other.content, word)) continue;
      const bool isLeft = CenterOf(other.content) < CenterOf(word);
      if (isLeft && (!left || other.content.box.right > left->content.box.right)) left = &other;
      if (!isLeft && (!right || other.content.box.left < right->content.box.left)) right = &other;
    }
    // Only the first word has to find a line, as later ones can fall back on the place before
    // them.
    if (!left && !right && places.empty()) return {};
    // A word beside which nothing stands is a further line of the same answer.
    const Place place = left    ? Place{left->node, false, right ? right->node : nullptr}
                        : right ? Place{right->node, true}
                                : places.back();
    const bool isNew = places.empty() || place != places.back();
    // A word with tagged text only to its right is judged by that text: if another line begins at
    // the same left edge, the word stands outside that column. One such word gives up the whole
    // region.
    if (isNew && (StandsInColumn(left ? word : right->content) || (left && !HasRoomBehind(*left, word)))) return {};
    places.push_back(place);
  }
  return places;
}

PrintedWords::Place PrintedWords::FindBetween(const Region& region) const {
  const FloatRect& box = region.box;
  const auto isAbove = [&box](const TaggedWord& word) { return HeightOf(word.content.box) > HeightOf(box); };
  // This also holds when there are no tagged words at all.
  if (std::ranges::all_of(tagged_, isAbove)) return {};
  // Sorts the texts above: those in the column of the words come first, then those that are nearer.
  const auto rank = [&box](const TaggedWord& word) {
    // Pairs compare the column first, then the height. For a region at 400, texts at 700 and 500
    // rank as -700 and -500, so the lower and nearer one wins.
    return std::pair(AreStacked(word.content.box, box), -HeightOf(word.content.box));
  };
  const TaggedWord* above = nullptr;
  for (const TaggedWord& word : tagged_)
    if (isAbove(word) && (!above || rank(word) >= rank(*above))) above = &word;
  // Nothing is answered when no text stands above in the same column: the layout knows better then, except for words
  // that it would leave out.
  if (above && !AreStacked(above->content.box, box) && region.type != Region::kArtifact) return {};
  return {.neighbour = above ? above->block : nullptr, .isApart = true};
}

}  // namespace host
