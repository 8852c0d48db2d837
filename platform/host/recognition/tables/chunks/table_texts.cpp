#include "platform/host/recognition/tables/chunks/table_texts.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/lines/captions.h"
#include "platform/host/recognition/tables/chunks/chunk_lines.h"
#include "platform/host/recognition/words/joined_words.h"
#include "platform/host/text_page/letters.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

/// Takes the labels of charts out of the texts. A word that only begins beside a chart stays.
void DropLabels(const PagePieces& page, const std::vector<Chart>& charts, std::vector<int>* texts) {
  if (charts.empty()) return;
  const auto isInside = [&](int index) {
    return std::ranges::any_of(charts, [&](const Chart& chart) { return Holds(chart.box, page.texts[index]); });
  };
  const auto areOneWord = [](const TextPiece& a, const TextPiece& b) {
    return a.baseline == b.baseline && Touch(a, b);
  };
  std::vector<int> kept;
  for (auto word = texts->begin(), next = word; word != texts->end(); word = next) {
    do ++next;
    while (next != texts->end() && areOneWord(page.texts[*(next - 1)], page.texts[*next]));
    if (!std::all_of(word, next, isInside)) kept.insert(kept.end(), word, next);
  }
  *texts = std::move(kept);
}

/// Whether `next`, which was painted behind the line, is the second half of a caption. Heads stand below a caption,
/// too, but several beside each other.
bool GoesOnInLine(const JoinedWords& line, const JoinedWords& next, const JoinedWords* behind) {
  // All of these are in font sizes.
  constexpr double kNextLine = 1.5;
  constexpr double kOneLine = 0.5;
  constexpr double kOneSize = 0.05;
  const double size = line.first->size;
  const double distance = line.first->baseline - next.first->baseline;
  const bool isAlone = !behind || std::abs(behind->first->baseline - next.first->baseline) > kOneLine * size;
  return isAlone && BeginsSmall(next.text) && !line.text.ends_with(u'.') && distance > kOneLine * size &&
         distance < kNextLine * size && std::abs(next.first->size - size) < kOneSize * size &&
         next.first->isBold == line.first->isBold && next.box.left < line.box.right && next.box.right > line.box.left;
}

/// Whether the caption names a picture that belongs to a table of pictures. Whoever frames such a table wants the
/// captions in it, too.
bool NamesPictureInTable(const PagePieces& page, const JoinedWords& caption) {
  // The farthest picture that a caption can name, in font sizes.
  constexpr double kFarthest = 2;
  const auto isAbove = [&](const Drawing& drawing) {
    return drawing.isImage && AreStacked(caption.box, drawing.box) &&
           Gap(caption.box, drawing.box) < kFarthest * caption.first->size;
  };
  return page.isSelection && NamesPicture(caption.text) &&
         std::ranges::count_if(page.drawings, &Drawing::isImage) > 1 && std::ranges::any_of(page.drawings, isAbove);
}

/// Takes the captions out of the texts, for they stand beside tables and not in them. A text that begins like a caption
/// but has others beside it is a cell, and stays.
void TakeCaptions(const PagePieces& page, TextsForTables* found) {
  // Both are in font sizes.
  constexpr double kBlank = 1.1;
  constexpr double kOneRow = 0.5;
  // A single capital may begin a caption, too, for some programs write letter by letter.
  const auto mayBegin = [](const std::u16string& text) {
    return BeginsName(text) || (text.size() == 1 && IsCapital(text.front()));
  };
  if (std::ranges::none_of(page.texts, mayBegin, &TextPiece::text)) return;
  const std::vector<JoinedWords> lines = JoinLetters(page.texts, kBlank, kOneRow);
  std::vector<JoinedWords> captions;
  for (auto line = lines.begin(); line != lines.end(); ++line) {
    const bool isName = std::ranges::count(line->text, u' ') < 2 && !line->text.ends_with(u'.');  // "see Table 3"
    if (isName || !NamesObject(line->text) || !IsCaption(line->text)) continue;
    captions.push_back(*line);
    for (auto next = line + 1; next != lines.end(); ++next) {
      if (!GoesOnInLine(*(next - 1), *next, next + 1 == lines.end() ? nullptr : &*(next + 1))) break;
      captions.back().box = Union(captions.back().box, next->box);
    }
  }
  const auto isCell = [&lines](const JoinedWords& caption) {
    return std::ranges::any_of(lines, [&caption](const JoinedWords& other) {
      return std::abs(other.first->baseline - caption.first->baseline) < kHair && !NamesObject(other.text);
    });
  };
  for (const JoinedWords& caption : captions) {
    if (isCell(caption) || NamesPictureInTable(page, caption)) continue;
    std::erase_if(found->texts, [&](int text) { return HoldsCenter(caption.box, page.texts[text].box); });
    if (NamesTable(caption.text)) found->captions.push_back(caption.box);
  }
}

}  // namespace

bool Holds(const FloatRect& box, const TextPiece& piece) {
  const double x = (piece.box.left + piece.box.right) / 2;
  const double y = piece.Middle();
  return x > box.left && x < box.right && y > box.bottom && y < box.top;
}

TextsForTables FindTextsForTables(const PagePieces& page, const std::vector<FoundContents>& contents,
                                  const std::vector<Chart>& charts) {
  std::vector<bool> isTaken(page.texts.size());
  for (const FoundContents& one : contents) one.MarkTexts(&isTaken);
  TextsForTables found;
  for (size_t i = 0; i < page.texts.size(); ++i)
    if (page.texts[i].IsRunning() && !page.texts[i].isClippedAway && !page.texts[i].isPoints && !isTaken[i])
      found.texts.push_back(static_cast<int>(i));
  if (!page.isSelection) DropLabels(page, charts, &found.texts);
  TakeCaptions(page, &found);
  std::ranges::stable_sort(found.texts, {}, [&page](int text) { return page.texts[text].baseline; });
  return found;
}

}  // namespace host
