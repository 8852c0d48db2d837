#include "platform/host/text_page/line_characters.h"

#include <algorithm>
#include <string_view>
#include <utility>

#include "platform/host/fonts/font.h"
#include "platform/host/text_page/reading_direction.h"
#include "platform/interface/blank_text.h"

namespace host {

namespace {

bool IsSaidBlank(const LineCharacter& character) { return !character.text.empty() && IsBlank(character.text); }

/// True for a gap as wide as that between two columns, or between the number of a list item and its text.
bool IsWide(double gap, const PlacedText& text) {
  constexpr double kWidestBlank = 1.5;  // of the size
  return gap > kWidestBlank * text.width;
}

/// Returns the middle of the sign's ink, since the place of the sign itself may be beside its letter.
double MiddleOf(const LineCharacter& sign) {
  const TextObject& object = *sign.source->object;
  const QPD_Font* font = object.State().font;
  const FloatRect box = font ? font->GlyphBox(object.Entries()[sign.entry].code) : FloatRect();
  return sign.Start() + (box.left + box.right) / 2 * sign.source->width / 1000;
}

bool StandsOn(const LineCharacter& sign, const LineCharacter& letter) {
  if (sign.End() != sign.Start()) return false;
  const double middle = MiddleOf(sign);
  return middle >= letter.Start() && middle < letter.End();
}

/// Returns the texts of the characters, with a tab for each blank between columns.
std::vector<std::u16string_view> TextsOf(const std::vector<LineCharacter>& line, bool hasColumns) {
  std::vector<std::u16string_view> texts;
  const LineCharacter* last = nullptr;
  for (const LineCharacter& character : line) {
    const bool isBlank = IsSaidBlank(character);
    const bool isBehindBlank = !texts.empty() && IsSaidBlank(line[texts.size() - 1]);
    if (hasColumns && last && !isBlank && isBehindBlank && IsWide(character.Start() - last->End(), *character.source))
      texts.back() = u"\t";
    texts.push_back(character.text);
    if (!isBlank) last = &character;
  }
  return texts;
}

}  // namespace

bool TakesNoRoom(const LineCharacter& sign, const LineCharacter& letter) {
  return sign.End() == sign.Start() && sign.Start() >= letter.Start() && sign.Start() < letter.End();
}

void SortFromLeft(std::vector<LineCharacter>* line) {
  std::vector<std::pair<double, LineCharacter>> placed;
  for (LineCharacter& character : *line) placed.push_back({character.Start(), std::move(character)});
  // A blank in the place of the letter behind it ends the line, and stands on its left.
  for (size_t i = placed.size(); i-- > 1;) {
    auto& [start, character] = placed[i - 1];
    const auto& [nextStart, next] = placed[i];
    if (IsSaidBlank(character) && next.source == character.source && nextStart < start &&
        2 * next.End() > character.Start() + character.End())
      start = nextStart;
  }
  std::ranges::stable_sort(placed, {}, &std::pair<double, LineCharacter>::first);
  for (size_t i = 0; i < placed.size(); ++i) (*line)[i] = std::move(placed[i].second);
}

std::vector<LineCharacter> InReadingOrder(std::vector<LineCharacter> line, bool isFromRight) {
  // A sign that stands on a letter is read behind it.
  for (size_t i = 1; i < line.size(); ++i)
    if (IsVowelSign(line[i].text) && line[i - 1].source && StandsOn(line[i], line[i - 1]))
      std::swap(line[i - 1], line[i]);
  std::u16string text;
  for (const LineCharacter& character : line) text += character.text;
  std::vector<LineCharacter> ordered;
  // A line that runs from the right in another script alone is a sentence or program text.
  const double share = ShareFromRight(text);
  const std::vector<std::u16string_view> texts = TextsOf(line, share > 0);
  for (int i : ReadingOrder(texts, RunsFromRight(texts, isFromRight || share >= 0.5))) ordered.push_back(line[i]);
  return ordered;
}

}  // namespace host
