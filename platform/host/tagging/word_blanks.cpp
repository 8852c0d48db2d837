#include "platform/host/tagging/word_blanks.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "platform/host/base/boxes.h"
#include "platform/host/content/content_syntax.h"
#include "platform/host/content/list_resources.h"
#include "platform/host/fonts/blank_font.h"
#include "platform/host/fonts/font.h"
#include "platform/host/pdf/document.h"
#include "platform/host/text_page/placed_text.h"
#include "platform/host/text_page/reading_direction.h"

namespace host {

namespace {

/// The kerning that takes back how far the character moves the text.
double KerningAgainst(const TextState& state, uint32_t code) {
  constexpr double kParts = 1e6;
  return std::round(AdvanceOf(state, code) * 1000 / state.size * kParts) / kParts;
}

std::optional<uint32_t> FindBlank(const TextObject& text) {
  const QPD_Font& font = *text.State().font;
  for (const TextEntry& entry : text.Entries())
    if (!entry.IsKerning() && font.Unicode(entry.code) == u" " && IsEmpty(font.GlyphBox(entry.code)) &&
        (!font.Face() || font.Glyph(entry.code) != 0))
      return entry.code;
  return {};
}

/// An operand that shows a blank a hair before the place and leaves the text there. Right at the edge of a letter the
/// blank might be read in front of that.
std::string BlankOperand(const TextState& state, double distance) {
  const double back = distance == 0 ? 0 : std::ceil(distance * 1000 / state.size) + 1;
  std::string operand = "[";
  if (back != 0) AppendNumber(&operand, back);
  operand += "( )";
  if (const double kerning = KerningAgainst(state, kBlankCode) - back; kerning != 0) AppendNumber(&operand, kerning);
  return operand + ']';
}

std::vector<ShownAddition> BlanksAt(const TextObject& text, const std::vector<int>& wordEnds, uint32_t code) {
  ShownAddition blank{0, {}, KerningAgainst(text.State(), code)};
  text.State().font->AppendCode(code, &blank.codes);
  std::vector<ShownAddition> blanks;
  for (const int end : wordEnds) {
    for (blank.entry = end - 1; text.Entries()[blank.entry].IsKerning();) --blank.entry;
    blanks.push_back(blank);
  }
  return blanks;
}

/// True when the text follows right behind the letter before it. Browsers paint words of such letters so, from the
/// left, one letter after the other.
bool GoesOnAtLeft(const TextObject& text) {
  const int index = text.holder->IndexOf(&text);
  const QPD_PageObject* before = index > 0 ? text.holder->At(index - 1) : nullptr;
  if (!before || before->Type() != kPageObjectText) return false;
  const PlacedText letter(static_cast<const TextObject*>(before), {}), next(&text, {});
  return HasLettersFromRight(*letter.object) && letter.IsParallelTo(next) && letter.baseline == next.baseline &&
         std::abs(next.start - letter.end) < kWordGap * next.width;
}

MarkList MarksAround(const MarkItem& item, const MarkItems& marks) {
  return std::make_shared<const MarkItems>(marks.begin(), std::ranges::find(marks, item));
}

}  // namespace

std::vector<WordBlanks::Part> WordBlanks::Cut(const TextObject& text, const std::vector<int>& cuts,
                                              std::vector<int> wordEnds) {
  if (text.State().size == 0) wordEnds.clear();
  // A blank within text that is replaced is not heard, so only one behind its end is of use.
  const MarkItem replacement = wordEnds.empty() ? nullptr : ReplacementOf(text.marks);
  if (replacement) {
    const QPD_PageObject* next = text.holder->At(text.holder->IndexOf(&text) + 1);
    const bool goesOn = next && ReplacementOf(next->marks) == replacement;
    std::erase_if(wordEnds, [&](int end) { return goesOn || end < static_cast<int>(text.Entries().size()); });
  }
  if (cuts.empty() && wordEnds.empty()) return {};

  // A blank for letters from the right becomes a text of its own, since it would be read in front of them.
  const bool hasLettersFromRight = !wordEnds.empty() && HasLettersFromRight(text);
  const bool needsOther = wordEnds.empty() || replacement || hasLettersFromRight;
  const std::optional<uint32_t> own = needsOther ? std::nullopt : OwnBlank(text);
  std::vector<Part> parts;
  if (wordEnds.empty() || own) {
    for (auto& part : text.Cut(cuts, own ? BlanksAt(text, wordEnds, *own) : std::vector<ShownAddition>()))
      parts.push_back({std::move(part), true});
    return parts;
  }
  parts = CutAtWords(text, cuts, wordEnds, hasLettersFromRight);
  if (replacement) parts.back().text->marks = MarksAround(replacement, *text.marks);
  return parts;
}

std::optional<uint32_t> WordBlanks::OwnBlank(const TextObject& text) {
  const QPD_Font* font = text.State().font;
  if (const auto known = ownBlanks_.find(font); known != ownBlanks_.end()) return known->second;
  if (!searched_.emplace(text.holder, font).second) return {};
  for (const QPD_PageObject* object : text.holder->Objects()) {
    if (object->Type() != kPageObjectText || object->state->text.font != font) continue;
    if (const std::optional<uint32_t> code = FindBlank(static_cast<const TextObject&>(*object)))
      return ownBlanks_[font] = *code;
  }
  return {};
}

std::vector<WordBlanks::Part> WordBlanks::CutAtWords(const TextObject& text, const std::vector<int>& cuts,
                                                     const std::vector<int>& wordEnds, bool hasLettersFromRight) {
  const int count = static_cast<int>(text.Entries().size());
  std::vector<int> all;
  std::ranges::set_union(cuts, wordEnds, std::back_inserter(all));
  std::erase(all, count);

  const StatePtr state = BlankState(text);
  const bool goesOnAtLeft = hasLettersFromRight && GoesOnAtLeft(text);
  std::vector<std::unique_ptr<TextObject>> texts;
  std::vector<Part> parts;
  size_t index = 0;
  for (std::unique_ptr<TextObject>& words : text.Cut(all)) {
    parts.push_back({nullptr, index == 0 || std::ranges::binary_search(cuts, all[index - 1])});
    texts.push_back(std::move(words));
    const int end = index < all.size() ? all[index++] : count;
    if (!std::ranges::binary_search(wordEnds, end)) continue;
    parts.push_back({nullptr, false});
    // Letters from the right end at their left.
    const bool endsLeft = hasLettersFromRight && HasLettersFromRight(*texts.back()) && !goesOnAtLeft;
    const double back = endsLeft ? texts.back()->Width() : 0;
    texts.push_back(texts.back()->Following(state, BlankOperand(state->text, back)));
  }
  text.HandPlaceTo(texts);
  for (size_t i = 0; i < parts.size(); ++i) parts[i].text = std::move(texts[i]);
  return parts;
}

StatePtr WordBlanks::BlankState(const TextObject& text) {
  if (!font_) font_ = std::make_shared<const Resource>(Resource{"Blank", AddBlankFont(document_)});
  if (listsWithFont_.insert(text.holder).second) {
    const std::string name = ListResources(text.holder).NameOf("Font", *font_);
    if (changes_) changes_->RememberAsNew(text.holder->Resources()->GetDictionary("Font"), name);
  }
  auto state = std::make_shared<GraphicsState>(*text.state);
  state->text.resource = font_;
  state->text.font = QPD_Font::Of(document_, font_->value->Dictionary());
  constexpr int kInvisible = 3;
  // A pattern goes: a blank has no outlines for it to fill, and some readers fill the page instead.
  const auto isPattern = [](const std::shared_ptr<const Color>& color) { return color && color->pattern.value; };
  if (!state->text.Clips() && (isPattern(state->fill) || isPattern(state->stroke))) {
    state->text.renderMode = kInvisible;
    state->set |= GraphicsState::kRenderMode;
  }
  return state;
}

}  // namespace host
