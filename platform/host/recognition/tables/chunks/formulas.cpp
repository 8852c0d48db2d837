#include "platform/host/recognition/tables/chunks/formulas.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "platform/host/base/boxes.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// The parts of fractions and matrices are closer to each other than this, in font sizes; lines of text are not.
constexpr double kOneFormula = 0.85;

bool IsBracket(char16_t unit) {
  constexpr std::u16string_view kBrackets = u"()[]{}|∣‖⟨⟩";
  const bool isUnknown = unit < 0x20;  // fonts of formulas often name none
  const bool isPart = (unit >= 0x239B && unit <= 0x23AE) || (unit >= 0xF8E6 && unit <= 0xF8FE);  // of a tall one
  return isUnknown || isPart || kBrackets.find(unit) != kBrackets.npos;
}

/// Whether the line is a row of numbers with a formula as its head.
bool IsRowHead(const ChunkLine& line) {
  constexpr std::ptrdiff_t kFewestNumbers = 3;
  const std::ptrdiff_t numbers = std::ranges::count_if(
      line.chunks, [](const TextChunk& chunk) { return chunk.IsNumber() && !chunk.wording.hasFormulaSigns; });
  const TextChunk& first = line.chunks.front();
  return first.wording.hasFormulaSigns && first.letters > 0 && numbers >= kFewestNumbers &&
         numbers + 2 >= std::ssize(line.chunks);
}

}  // namespace

bool IsLongWord(std::u16string_view word) {
  constexpr int kShortest = 5;
  // Chinese characters count as letters, for formulas have no signs that are so wide.
  const auto isOfWord = [](char16_t unit) { return IsLetterOfWord(unit) || IsIdeographic(unit); };
  return std::ranges::count_if(word, isOfWord) >= kShortest;
}

bool IsRelation(std::u16string_view word) {
  constexpr std::u16string_view kRelations = u"→↦⇒⇔≠≈≡≤≥≪≫∼≃≅∝∈⊂⊆";  // the lowest first
  return std::ranges::any_of(word, [&](char16_t unit) {
    return (unit >= u'<' && unit <= u'>') || (unit >= kRelations.front() && kRelations.find(unit) != kRelations.npos);
  });
}

bool IsFormulaSign(std::u16string_view word) {
  const bool isOfProgram = word == u"{" || word == u"}";  // with the number of its line, or alone
  return IsRelation(word) || (!word.empty() && !isOfProgram && std::ranges::all_of(word, IsBracket));
}

std::vector<TextChunk> TakeStrokes(std::vector<ChunkLine>* lines) {
  constexpr double kOnePlace = 0.5;
  std::vector<TextChunk> strokes;
  for (const ChunkLine& line : *lines)
    for (const TextChunk& chunk : line.chunks) {
      if (!chunk.wording.hasFormulaSigns || chunk.letters + chunk.digits > 0 || chunk.texts.size() > 1) continue;
      const auto stroke = std::ranges::find_if(strokes, [&chunk](const TextChunk& above) {
        return AreSame(above, chunk) && std::abs(above.box.left - chunk.box.left) < kOnePlace &&
               above.baseline - chunk.baseline < kOneFormula * chunk.size;
      });
      if (stroke == strokes.end()) {
        strokes.push_back(chunk);
        continue;
      }
      stroke->texts.push_back(chunk.texts.front());
      stroke->box = Union(stroke->box, chunk.box);
      stroke->baseline = chunk.baseline;
    }
  std::erase_if(strokes, [](const TextChunk& stroke) { return stroke.texts.size() == 1; });
  const auto isPart = [&strokes](const TextChunk& chunk) {
    return std::ranges::any_of(strokes, [&chunk](const TextChunk& stroke) {
      return std::ranges::find(stroke.texts, chunk.texts.front()) != stroke.texts.end();
    });
  };
  for (ChunkLine& line : *lines) std::erase_if(line.chunks, isPart);
  std::erase_if(*lines, [](const ChunkLine& line) { return line.chunks.empty(); });
  return strokes;
}

void DropFormulas(std::vector<ChunkLine>* lines) {
  const auto goOn = [](const ChunkLine& above, const ChunkLine& below) {
    return above.baseline - below.baseline < kOneFormula * std::max(above.size, below.size);
  };
  for (auto line = lines->begin(); line != lines->end();) {
    auto end = line + 1;
    while (end != lines->end() && goOn(*(end - 1), *end)) ++end;
    bool hasWords = false;
    bool hasSigns = false;
    for (const ChunkLine& part : std::ranges::subrange(line, end))
      for (const TextChunk& chunk : part.chunks) {
        hasSigns |= !chunk.isProse && !chunk.isFixed && chunk.wording.hasFormulaSigns && !IsRowHead(part);
        // Code in a cell counts as words: it says how the sign beside it is written.
        hasWords |= !chunk.isProse && (chunk.wording.hasLongWords || (chunk.isFixed && chunk.isParted));
      }
    if (hasSigns && !hasWords)
      for (ChunkLine& part : std::ranges::subrange(line, end))
        std::erase_if(part.chunks, [](const TextChunk& chunk) { return !chunk.isProse; });
    line = end;
  }
  std::erase_if(*lines, [](const ChunkLine& line) { return line.chunks.empty(); });
}

}  // namespace host
