/*
 * Moves the alternate texts of the old structure to the figures of a newly read page. Figures in
 * the regions are served first, and described pictures in links become figures on the way. What is
 * painted but held by no region is then gathered into signs, which go beside a word in their line
 * or else among the blocks. A text is emptied in the shared store when it is used, which keeps
 * later steps from giving it again.
 */
#include "platform/host/tagging/picture_texts.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <set>
#include <unordered_set>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/content/page_object.h"
#include "platform/host/tagging/placed_objects.h"

namespace host {

namespace {

/// A word in a line of text, or several words of one.
struct Word {
  // The pointer and both indexes hold only until kids or content of a region around the word
  // change.
  Region* text;
  /// The index among the kids of the text, and in the content of that kid.
  size_t kid;
  size_t content;
  FloatRect box;
};

// Takes text from spans and links alone and looks into other regions for these. Artifacts and
// figures are passed over, so no sign is put into them.
void CollectWords(Region* region, std::vector<Word>* words) {
  for (size_t i = 0; i < region->kids.size(); ++i) {
    Region& kid = region->kids[i];
    if (kid.type == Region::kArtifact || kid.type == Region::kFigure) continue;
    if (kid.type == Region::kSpan || kid.type == Region::kLink) {
      for (size_t j = 0; j < kid.content.size(); ++j)
        if (const RegionContent& word = kid.content[j]; word.object && word.object->Type() == kPageObjectText)
          words->push_back({region, i, j, word.box});
    } else {
      CollectWords(&kid, words);
    }
  }
}

void CollectObjects(const Region& region, std::unordered_set<const QPD_PageObject*>* objects) {
  for (const RegionContent& content : region.content) objects->insert(content.object);
  for (const Region& kid : region.kids) CollectObjects(kid, objects);
}

bool IsSignBeside(const FloatRect& picture, const FloatRect& word) {
  const float middle = (picture.bottom + picture.top) / 2, height = word.top - word.bottom;
  const float gap =
      picture.left + picture.right > word.left + word.right ? picture.left - word.right : word.left - picture.right;
  // The limits grow with the word: beside one that is 10 high, a picture must be less than 30 high
  // and less than 20 away, and its middle must lie within the word's height. A small overlap gives
  // a negative gap, hence the absolute value.
  return word.bottom < middle && middle < word.top && picture.top - picture.bottom < 3 * height &&
         std::abs(gap) < 2 * height;
}

/// The word beside the picture in its line, if possible the one before it. Null when there is none.
const Word* FindWordBeside(const FloatRect& picture, const std::vector<Word>& words) {
  const Word* nearest = nullptr;
  float distance = 0;
  for (const Word& word : words) {
    if (!IsSignBeside(picture, word.box)) continue;
    const bool isBefore = word.box.left + word.box.right < picture.left + picture.right;
    // A word behind the picture counts as farther by its own height. With a word 3 to the left and
    // one of height 10 that is 1 to the right, the distances are 3 and 11, and the left one wins.
    const float gap =
        isBefore ? picture.left - word.box.right : word.box.top - word.box.bottom + word.box.left - picture.right;
    if (nearest && gap > distance) continue;
    nearest = &word;
    distance = gap;
  }
  return nearest;
}

/// Puts the sign beside the word. A link stays whole.
void PutBeside(const Word& word, Region sign) {
  std::vector<Region>& kids = word.text->kids;
  const auto kid = kids.begin() + static_cast<std::ptrdiff_t>(word.kid);
  const bool isBehind = word.box.left + word.box.right < sign.box.left + sign.box.right;
  // The place is an index in the content of the kid: 0 is in front of its first word, size()
  // behind its last one.
  const size_t place = word.content + isBehind;
  // At either end nothing has to be split, and a link is not split even in its middle; the sign
  // then goes before or behind the whole kid.
  const bool isWhole = kid->type == Region::kLink || place == 0 || place == kid->content.size();
  if (isWhole) {
    kids.insert(kid + isBehind, std::move(sign));
    return;
  }
  // Splits the span in two: with three words and place 2, the kid keeps words 0 and 1, and the
  // copy gets word 2.
  Region rest = *kid;
  rest.content.erase(rest.content.begin(), rest.content.begin() + static_cast<std::ptrdiff_t>(place));
  kid->content.resize(place);
  // The kid must be cut before this, since the insertion can invalidate its iterator. The inner
  // call returns the position of the rest, and the sign goes in front of that.
  kids.insert(kids.insert(kid + 1, std::move(rest)), std::move(sign));
}

/// Puts the picture in front of the first block of its column that stands below it; without one at the end.
void PutAmongBlocks(Region picture, Region* page) {
  // The middle of the picture decides, so a block whose top reaches a little above the lower edge
  // still counts as below.
  const float height = (picture.box.bottom + picture.box.top) / 2;
  const auto isArtifact = [](const Region& block) { return block.type == Region::kArtifact; };
  const auto isBelow = [&](const Region& block) {
    return !isArtifact(block) && block.box.top < height && block.box.left < picture.box.right &&
           picture.box.left < block.box.right;
  };
  std::vector<Region>& blocks = page->kids;
  auto next = std::ranges::find_if(blocks, isBelow);
  // With no block below, the picture still goes before the first artifact; the end is taken only
  // when there are no artifacts either.
  if (next == blocks.end()) next = std::ranges::find_if(blocks, isArtifact);
  blocks.insert(next, std::move(picture));
}

}  // namespace

PictureTexts::PictureTexts(QPD_Document* document) : old_(document, kStructAlternateText) {}

void PictureTexts::Describe(const QPD_PageObjectHolder& content, Region* page) {
  if (old_.textOf.empty()) return;
  // This has to come before TakeSigns, which skips texts that are already used up.
  DescribeFigures(page);
  for (Region& sign : TakeSigns(content, *page)) {
    // The words are collected anew for each sign, because placing one shifts kids and splits
    // spans, which makes earlier pointers and indexes stale.
    std::vector<Word> words;
    CollectWords(page, &words);
    const Word* word = FindWordBeside(sign.box, words);
    word ? PutBeside(*word, std::move(sign)) : PutAmongBlocks(std::move(sign), page);
  }
}

std::vector<Region> PictureTexts::TakeSigns(const QPD_PageObjectHolder& content, const Region& page) {
  std::unordered_set<const QPD_PageObject*> read;
  CollectObjects(page, &read);
  // The key is the index of the text, so several objects with one text make one figure, whose box
  // grows around them all.
  std::map<size_t, Region> signs;
  std::set<size_t> ofWords;
  ForAllPlaced(content, {}, [&](QPD_PageObject* object, const FloatRect& box) {
    const auto known = old_.textOf.find(object);
    if (known == old_.textOf.end() || old_.texts[known->second].empty()) return;
    if (read.contains(object) || object->Type() == kPageObjectText) {
      // When a region already holds a part of what the text describes, or that includes text, no
      // sign is made for it, even if other parts were gathered.
      ofWords.insert(known->second);
      return;
    }
    Region& sign = signs[known->second];
    sign.type = Region::kFigure;
    sign.box = Union(sign.box, box);
    sign.content.push_back({object, 0, 0, nullptr, box});
  });
  std::vector<Region> taken;
  for (auto& [text, sign] : signs) {
    if (ofWords.contains(text)) continue;
    sign.alternateText = std::exchange(old_.texts[text], {});
    taken.push_back(std::move(sign));
  }
  return taken;
}

void PictureTexts::DescribeFigures(Region* page) {
  if (page->type != Region::kFigure) {
    // The new figure becomes a kid of the link, so the loop below reaches it and gives it its
    // text.
    if (page->type == Region::kLink) DescribeSign(page);
    for (Region& kid : page->kids) DescribeFigures(&kid);
    return;
  }
  const std::function<void(const Region&)> read = [&](const Region& region) {
    for (const RegionContent& content : region.content) {
      const auto known = old_.textOf.find(content.object);
      if (known == old_.textOf.end()) continue;
      // Objects that share a text find it empty after the first one, so it is added once.
      // Different texts are joined: "Key" and "Lock" become "Key, Lock".
      const std::u16string text = std::exchange(old_.texts[known->second], {});
      if (!text.empty()) page->alternateText += (page->alternateText.empty() ? u"" : u", ") + text;
    }
    for (const Region& kid : region.kids) read(kid);
  };
  read(*page);
}

void PictureTexts::DescribeSign(Region* link) {
  const auto isOther = [this](const RegionContent& content) {
    return !content.object || content.object->Type() == kPageObjectText || !old_.textOf.contains(content.object);
  };
  // Moves described pictures to the end and keeps the order within both groups. Text and the
  // annotation itself, which has no object, stay in the link.
  const auto signs = std::ranges::stable_partition(link->content, isOther);
  if (signs.empty()) return;
  Region figure;
  figure.type = Region::kFigure;
  figure.content.assign(signs.begin(), signs.end());
  for (const RegionContent& content : figure.content) figure.box = Union(figure.box, content.box);
  link->content.erase(signs.begin(), signs.end());
  link->kids.push_back(std::move(figure));
}

}  // namespace host
