/*
 * Lists the contents of a text region by region and finds a place beside tagged text for those
 * without tags. The list is built first, then open words are joined along their lines, and what is
 * still open is tried between two tags of one paragraph. A word that has found a neighbour keeps
 * it through the later steps.
 */
#include "platform/host/tagging/open_words.h"

#include "platform/host/tagging/text_places.h"

namespace host {

namespace {

using Words = std::vector<OpenWord>;

bool GoAlong(const RegionContent& word, const RegionContent& other) {
  return word.annotation || IsBlank(word) || IsBlank(other) || StandInOneLine(word, other);
}

/// The next tag on that side; null when there is none.
QPD_StructNode* TagBeyond(const Words& words, size_t i, size_t step) {
  // A step of -1 wraps in size_t: from index 2 it leads to 1, from 0 to a huge value that ends the
  // loop.
  while ((i += step) < words.size())
    if (words[i].tag.node) return words[i].tag.node;
  return nullptr;
}

void JoinLines(bool isCell, Words* words) {
  const auto join = [&](size_t i, size_t step, bool isBefore) {
    OpenWord& word = (*words)[i];
    const OpenWord& other = (*words)[i + step];
    if (word.tag.isTagged || word.neighbour || !(isCell || GoAlong(*word.content, *other.content))) return;
    // The neighbour of an open word is copied, so a place spreads: with a tag followed by b and c,
    // b finds the tag and c takes over b's place.
    word.neighbour = other.tag.node ? TextAround(other.tag.node, TagBeyond(*words, i, -step)) : other.neighbour;
    word.isBefore = other.tag.node ? isBefore : other.isBefore;
  };
  const auto joinBefore = [&](bool withChoices) {
    for (size_t i = 1; i < words->size(); ++i)
      if (withChoices || !(*words)[i].content->precedesLabel) join(i, -1, false);
  };
  // A word that precedes a label skips the first pass, so that the text behind it is asked before
  // the text in front.
  joinBefore(false);
  for (size_t i = words->size() - 1; i-- > 0;) join(i, 1, true);
  joinBefore(true);
}

void JoinParagraphs(Words* words) {
  for (size_t i = 0; i < words->size(); ++i) {
    OpenWord& word = (*words)[i];
    if (word.tag.isTagged || word.neighbour) continue;
    QPD_StructNode* before = TagBeyond(*words, i, -1);
    QPD_StructNode* behind = TagBeyond(*words, i, 1);
    before = before ? TextAround(before, behind) : nullptr;
    behind = behind ? TextAround(behind, before) : nullptr;
    if (before && behind && before->Parent() == behind->Parent()) word.neighbour = before;
  }
}

}  // namespace

Words FindOpenWords(const Region& text, const RegionTags& tags) {
  Words words;
  ForAllContents(text, [&](const Region& holder, const RegionContent& content) {
    const RegionTags::Tag tag = tags.Find(holder, content);
    // A blank goes along with the text before it.
    if (IsBlank(content) && (words.empty() || words.back().tag.isTagged || tag.isTagged)) return;
    if (tags.IsPageMostlyTagged() && holder.type == Region::kFigure && IsDrawing(content) && !tag.isTagged) return;
    words.push_back({&holder, &content, tag});
    if (!tag.isTagged && holder.type == Region::kLink) words.back().neighbour = tags.FindBareLink(holder);
  });
  if (words.empty()) return words;
  // JoinLines counts down from size() - 1, which would wrap for an empty list, so the return above
  // must come first.
  JoinLines(text.type == Region::kHeaderCell || text.type == Region::kDataCell, &words);
  JoinParagraphs(&words);
  return words;
}

}  // namespace host
