#include "platform/host/pdfua/font_widths.h"

#include <cmath>
#include <map>
#include <memory>
#include <unordered_map>
#include <unordered_set>

#include "platform/host/content/list_resources.h"
#include "platform/host/pdf/number_array.h"
#include "platform/host/pdfua/font_conditions.h"
#include "platform/host/pdfua/used_fonts.h"

namespace host {

namespace {

/// The widths by code.
using Widths = std::map<uint32_t, double>;

Widths RightWidths(const UsedFont& used) {
  Widths widths;
  for (const uint32_t code : used.codes) {
    const std::optional<float> other = DifferingWidth(*used.font, code);
    widths[code] = other ? std::round(*other) : used.font->Width(code);
  }
  return widths;
}

void SetSimpleWidths(const Widths& widths, QPD_Dictionary* font) {
  const uint32_t first = widths.begin()->first;
  const uint32_t last = widths.rbegin()->first;
  std::vector<double> all(last - first + 1);
  for (const auto& [code, width] : widths) all[code - first] = width;
  font->Set("FirstChar", NewNumber(first));
  font->Set("LastChar", NewNumber(last));
  font->Set("Widths", NewNumbers(all));
}

QPD_Dictionary* NewCidFont(const QPD_Font& font, const Widths& widths) {
  QPD_Array* all = NewArray();
  for (const auto& [code, width] : widths) {
    all->Add(NewNumber(font.Cid(code)));
    all->Add(NewNumbers({width}));
  }
  QPD_Dictionary* descendant = DescribedFont(font.Dict())->Clone()->Dictionary();
  descendant->Set("W", all);
  return descendant;
}

/// Makes a copy of the font's dictionary with these widths. The old one stays, since fields that are filled in later
/// may still name it.
QPD_Dictionary* AddFont(QPD_Document& document, const QPD_Font& font, const Widths& widths) {
  QPD_Dictionary* copy = font.Dict()->Clone()->Dictionary();
  document.Add(copy);
  if (!font.IsComposite()) {
    SetSimpleWidths(widths, copy);
    return copy;
  }
  QPD_Dictionary* descendant = NewCidFont(font, widths);
  document.Add(descendant);
  QPD_Array* descendants = NewArray();
  descendants->Add(descendant);
  copy->Set("DescendantFonts", descendants);
  return copy;
}

std::unique_ptr<TextObject> InFont(const TextObject& text, QPD_Font* font,
                                   const std::shared_ptr<const Resource>& resource) {
  const std::vector<TextEntry>& entries = text.Entries();
  std::vector<ShownAddition> kernings;
  for (int i = 0; i < static_cast<int>(entries.size()); ++i) {
    const double more =
        entries[i].IsKerning() ? 0 : font->Width(entries[i].code) - text.State().font->Width(entries[i].code);
    constexpr double kParts = 1000;  // fonts keep their widths no more exactly
    if (more != 0) kernings.push_back({i, {}, std::round(more * kParts) / kParts});
  }
  auto state = std::make_shared<GraphicsState>(*text.state);
  state->text.font = font;
  state->text.resource = resource;
  std::vector<std::unique_ptr<TextObject>> whole = text.Cut({}, kernings);
  whole.front()->SetState(std::move(state));
  text.HandPlaceTo(whole);
  return std::move(whole.front());
}

}  // namespace

void RepairWidths(QPD_Document& document, const std::vector<Failure>& failures) {
  const UsedFonts fonts(&document);
  std::unordered_map<const QPD_PageObject*, std::unique_ptr<TextObject>> replacements;
  // The lists in the order of use: fonts get their names in this order, and lists may share these.
  std::vector<QPD_PageObjectHolder*> lists;
  std::unordered_set<QPD_PageObjectHolder*> known;
  for (const Failure& failure : failures) {
    const UsedFont& used = fonts.At(failure.subject);
    // Vertical writing is left alone: the width tells there where a glyph stands across the line, which no kerning
    // takes back.
    if (used.font->IsVertical()) continue;
    // Type 3 fonts are left alone, since their widths count in units of their own.
    if (!used.font->Face()) continue;
    QPD_Dictionary* font = AddFont(document, *used.font, RightWidths(used));
    const auto resource = std::make_shared<const Resource>(Resource{"F", font});
    for (const TextObject* text : used.texts) {
      replacements[text] = InFont(*text, QPD_Font::Of(&document, font), resource);
      if (known.insert(text->holder).second) lists.push_back(text->holder);
    }
  }
  for (QPD_PageObjectHolder* list : lists) {
    std::vector<ListedObject> objects = list->Listed();
    // The font gets its name now, as a part of the repair: undo takes back nothing that writing the content adds.
    ListResources names(list);
    for (ListedObject& entry : objects) {
      const auto text = replacements.find(entry.object);
      if (text == replacements.end()) continue;
      names.NameOf("Font", *text->second->State().resource);
      entry = {text->second.release(), entry.marks, 0};
    }
    list->Arrange(objects);
  }
}

}  // namespace host
