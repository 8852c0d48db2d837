#include "platform/host/recognition/tables/formulas.h"

#include <algorithm>
#include <ranges>

#include "platform/host/text_page/letters.h"

namespace host {

namespace {

bool IsBracket(char16_t unit) {
  constexpr std::u16string_view kBrackets = u"()[]{}|∣‖⟨⟩";
  const bool isUnknown = unit < 0x20;  // fonts of formulas often name none
  const bool isPart = (unit >= 0x239B && unit <= 0x23AE) || (unit >= 0xF8E6 && unit <= 0xF8FE);  // of a tall one
  return isUnknown || isPart || kBrackets.find(unit) != kBrackets.npos;
}

/// A formula may head a row of numbers.
bool IsRowHead(const ChunkLine& line) {
  constexpr std::ptrdiff_t kFewestNumbers = 3;
  const std::ptrdiff_t numbers = std::ranges::count_if(
      line.chunks, [](const TextChunk& chunk) { return chunk.IsNumber() && !chunk.hasFormulaSigns; });
  const TextChunk& first = line.chunks.front();
  return first.hasFormulaSigns && first.letters > 0 && numbers >= kFewestNumbers &&
         numbers + 2 >= std::ssize(line.chunks);
}

}  // namespace

bool IsLongWord(std::u16string_view word) {
  constexpr int kShortest = 5;
  return std::ranges::count_if(word, IsLetter) >= kShortest;
}

bool IsFormulaSign(std::u16string_view word) {
  constexpr std::u16string_view kRelations = u"→↦⇒⇔≠≈≡≤≥≪≫∼≃≅∝∈⊂⊆";  // the lowest first
  const auto isRelation = [&](char16_t unit) {
    return (unit >= u'<' && unit <= u'>') || (unit >= kRelations.front() && kRelations.find(unit) != kRelations.npos);
  };
  const bool isOfProgram = word == u"{" || word == u"}";  // with the number of its line, or alone
  return std::ranges::any_of(word, isRelation) ||
         (!word.empty() && !isOfProgram && std::ranges::all_of(word, IsBracket));
}

void DropFormulas(std::vector<ChunkLine>* lines) {
  // No lines of text stand closer to each other than the parts of fractions and matrices.
  constexpr double kOneFormula = 0.85;  // of the size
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
        hasSigns |= !chunk.isProse && !chunk.isFixed && chunk.hasFormulaSigns && !IsRowHead(part);
        // Code in a cell says how the sign beside it is written.
        hasWords |= !chunk.isProse && (chunk.hasLongWords || (chunk.isFixed && chunk.isParted));
      }
    if (hasSigns && !hasWords)
      for (ChunkLine& part : std::ranges::subrange(line, end))
        std::erase_if(part.chunks, [](const TextChunk& chunk) { return !chunk.isProse; });
    line = end;
  }
  std::erase_if(*lines, [](const ChunkLine& line) { return line.chunks.empty(); });
}

}  // namespace host
