/*
 * Turns the operand of a show operator into character codes and kerning, and adds up how far they
 * move the text. One walk over the operand drives reading, cutting and measuring, so the three
 * agree on the order and the width of the characters. Widths are summed before horizontal scaling,
 * which `StartOf` applies together with the rise.
 */
#include "platform/host/content/shown_text.h"

#include "platform/host/content/content_lexer.h"
#include "platform/host/content/content_syntax.h"
#include "platform/host/fonts/font.h"

namespace host {
namespace {

/// Calls `character(code, bytes)` and `kerning(value)` in the order of the operand.
template <typename Character, typename Kerning>
void Walk(std::string_view operand, const TextState& state, Character character, Kerning kerning) {
  ContentLexer parts = ContentLexer::OfShown(operand);
  for (Token part = parts.NextToken(); part.kind != Token::kEnd; part = parts.NextToken()) {
    // Kerning is reported even without a font, so it still counts towards the width, while strings
    // are passed over then.
    if (part.kind == Token::kNumber) kerning(part.number);
    if (!state.font || (part.kind != Token::kString && part.kind != Token::kHexString)) continue;
    const std::string bytes = parts.BytesOf(part);
    for (size_t at = 0; at < bytes.size();) {
      const size_t begin = at;
      // The font decides how many bytes a code takes. The loop relies on it to move `at` forward.
      const uint32_t code = state.font->NextCode(bytes, &at);
      character(code, std::string_view(bytes).substr(begin, at - begin));
    }
  }
}

}  // namespace

double AdvanceOf(const TextState& state, uint32_t code) {
  if (!state.font) return 0;
  const double advance = state.font->IsVertical() ? state.font->VerticalAdvance(code) : state.font->Width(code);
  const bool isSpace = code == ' ' && state.font->CodeLength(code) == 1;
  // Word spacing goes to the code 32 only where it takes a single byte. A width of 500 at size 12
  // with a character spacing of 1 gives 500 * 12 / 1000 + 1 = 7.
  return advance * state.size / 1000 + state.charSpace + (isSpace ? state.wordSpace : 0);
}

double KerningShift(const TextState& state, double kerning) { return -kerning * state.size / 1000; }

Matrix StartOf(const TextState& state, double start) {
  const double scale = state.horizontalScale;
  const bool isVertical = state.font && state.font->IsVertical();
  return {scale, 0, 0, 1, isVertical ? 0 : start * scale, state.rise + (isVertical ? start : 0)};
}

ShownText ReadShownText(std::string_view operand, const TextState& state) {
  ShownText shown;
  shown.entries.reserve(operand.size());
  Walk(
      operand, state,
      [&](uint32_t code, std::string_view) {
        // Kerning up to here has changed `width` alone, so that becomes the start, and the first
        // character gets the offset 0.
        if (shown.entries.empty()) shown.start = shown.width;
        shown.entries.push_back({code, static_cast<float>(shown.width - shown.start)});
        shown.width += AdvanceOf(state, code);
      },
      [&](double kerning) {
        if (!shown.entries.empty()) shown.entries.push_back({TextEntry::kKerning, static_cast<float>(kerning)});
        shown.width += KerningShift(state, kerning);
      });
  shown.entries.shrink_to_fit();  // objects keep them as long as their document
  return shown;
}

std::vector<ShownPart> CutShownText(std::string_view operand, const TextState& state, const std::vector<int>& entries,
                                    const std::vector<ShownAddition>& additions) {
  std::vector<ShownPart> parts = {{"[", 0}};
  auto next = entries.begin();
  auto addition = additions.begin();
  int entry = 0;
  double width = 0;
  std::string codes;
  const auto endString = [&] {
    if (!codes.empty()) AppendHexString(&parts.back().operand, codes);
    codes.clear();
  };
  const auto beginEntry = [&] {
    // `entry` counts as in `ReadShownText`. Only the next listed entry is compared, so one that is
    // doubled or out of order would keep all later cuts from happening.
    if (next != entries.end() && *next == entry) {
      endString();
      parts.back().operand += ']';
      parts.push_back({"[", width});
      ++next;
    }
    ++entry;
  };
  Walk(
      operand, state,
      [&](uint32_t code, std::string_view bytes) {
        beginEntry();
        codes += bytes;
        width += AdvanceOf(state, code);
        // `beginEntry` has already counted this character, so its own index is `entry - 1`.
        if (addition == additions.end() || addition->entry != entry - 1) return;
        // The added codes join the string of the character, and their kerning follows at once.
        // `width` counts neither, so `before` of later parts is right only if the kerning cancels
        // the added codes.
        codes += addition->codes;
        endString();
        AppendNumber(&parts.back().operand, (addition++)->kerning);
      },
      [&](double kerning) {
        // Kerning in front of the first character is no entry.
        if (entry > 0) beginEntry();
        endString();
        AppendNumber(&parts.back().operand, kerning);
        width += KerningShift(state, kerning);
      });
  endString();
  parts.back().operand += ']';
  return parts;
}

double MeasureShownText(std::string_view operand, const TextState& state) {
  double width = 0;
  Walk(
      operand, state, [&](uint32_t code, std::string_view) { width += AdvanceOf(state, code); },
      [&](double kerning) { width += KerningShift(state, kerning); });
  return width;
}

}  // namespace host
