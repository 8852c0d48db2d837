#include "platform/host/content/text_object.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"
#include "platform/host/content/content_syntax.h"
#include "platform/host/content/shown_text.h"
#include "platform/host/fonts/font.h"

namespace host {

TextObject::TextObject(StatePtr state, const TextPlace& place, ContentBytes shown)
    : QPD_PageObject(std::move(state)), place_(place), shown_(std::move(shown)) {}

std::unique_ptr<QPD_PageObject> TextObject::Clone() const { return std::make_unique<TextObject>(*this); }

bool TextObject::CopyFrom(const QPD_PageObject& other) {
  if (const auto* text = dynamic_cast<const TextObject*>(&other)) {
    *this = *text;
    return true;
  }
  return false;
}

void TextObject::Read() const {
  if (isRead_) return;
  ShownText text = ReadShownText(shown_.View(), State());
  entries_ = std::move(text.entries);
  start_ = text.start;
  width_ = text.width - text.start;
  isRead_ = true;
}

const std::vector<TextEntry>& TextObject::Entries() const {
  Read();
  return entries_;
}

Matrix TextObject::PreciseMatrix() const {
  Read();
  return StartOf(State(), start_) * place_.Total() * state->UserMatrix();
}

float TextObject::Advance(int entry) const {
  const std::vector<TextEntry>& entries = Entries();
  if (entry < 0 || entry >= static_cast<int>(entries.size()) || entries[entry].IsKerning()) return 0;
  return static_cast<float>(AdvanceOf(State(), entries[entry].code));
}

float TextObject::Width() const {
  Read();
  return static_cast<float>(width_);
}

FloatPoint TextObject::Origin(int entry) const {
  const std::vector<TextEntry>& entries = Entries();
  if (entry < 0 || entry >= static_cast<int>(entries.size())) return {};
  // Kerning stands where the character and the kerning before it have moved the text.
  int character = entry;
  while (entries[character].IsKerning()) --character;
  double offset = entries[character].position;
  if (character < entry) offset += Advance(character);
  for (int i = character + 1; i < entry; ++i) offset += KerningShift(State(), entries[i].position);
  const bool isVertical = State().font && State().font->IsVertical();
  const float place = static_cast<float>(offset);
  return isVertical ? FloatPoint{0, place} : FloatPoint{place, 0};
}

FloatRect TextObject::CharBoxInText(int entry) const {
  const std::vector<TextEntry>& entries = Entries();
  if (entry < 0 || entry >= static_cast<int>(entries.size()) || entries[entry].IsKerning() || !State().font) return {};
  const uint32_t code = entries[entry].code;
  FloatRect box = State().font->GlyphBox(code);
  if (IsEmpty(box)) return {};
  FloatPoint origin = Origin(entry);
  const float unit = static_cast<float>(State().size / 1000);
  if (State().font->IsVertical()) {
    const FloatPoint shift = State().font->VerticalOrigin(code);
    origin.x -= shift.x * unit;
    origin.y -= shift.y * unit;
  }
  return Ordered({box.left * unit + origin.x, box.bottom * unit + origin.y, box.right * unit + origin.x,
                  box.top * unit + origin.y});
}

FloatRect TextObject::CharBox(int entry) const {
  const FloatRect box = CharBoxInText(entry);
  return IsEmpty(box) ? FloatRect{} : PreciseMatrix().Box(box);
}

FloatRect TextObject::Measure() const {
  FloatRect box;
  for (int i = 0; i < static_cast<int>(Entries().size()); ++i) box = Union(box, CharBoxInText(i));
  if (IsEmpty(box)) return {};
  const bool isStroked = State().renderMode % 4 == 1 || State().renderMode % 4 == 2;
  return Widened(PreciseMatrix().Box(box), isStroked ? state->lineWidth / 2 : 0, state->UserMatrix());
}

TextArrays* TextObject::Arrays() {
  if (arrays_) return arrays_.get();
  arrays_.reset(new TextArrays());
  for (const TextEntry& entry : Entries()) {
    if (!arrays_->codes.empty()) arrays_->positions.push_back(entry.position);
    arrays_->codes.push_back(entry.code);
  }
  return arrays_.get();
}

double TextObject::ShiftOf(const TextEntry& entry) const {
  return entry.IsKerning() ? KerningShift(State(), entry.position) : AdvanceOf(State(), entry.code);
}

void TextObject::Replace(std::vector<TextEntry> entries) {
  start_ = width_ = 0;
  for (TextEntry& entry : entries) {
    if (!entry.IsKerning()) entry.position = static_cast<float>(width_);
    width_ += ShiftOf(entry);
  }
  entries_ = std::move(entries);
  arrays_.reset();
  shown_ = {};
  isRead_ = true;
}

std::unique_ptr<TextObject> TextObject::Part(int first, int count) const {
  const std::vector<TextEntry>& entries = Entries();
  const auto end = entries.begin() + std::min(first + count, static_cast<int>(entries.size()));
  const auto begin =
      std::find_if(entries.begin() + first, end, [](const TextEntry& entry) { return !entry.IsKerning(); });
  double before = start_;
  for (auto entry = entries.begin(); entry != begin; ++entry) before += ShiftOf(*entry);

  auto part = std::make_unique<TextObject>(*this);
  part->Replace({begin, end});
  if (State().font && State().font->IsVertical())
    part->place_.shiftY += before;
  else
    part->place_.shiftX += before * State().horizontalScale;
  part->Changed();
  return part;
}

void TextObject::SetEntries(std::vector<TextEntry> entries, double x, double y) {
  Replace(std::move(entries));
  const host::Matrix toUser = state->UserMatrix().Inverse();
  host::Matrix matrix = place_.matrix;
  matrix.e = toUser.X(x, y) - State().rise * matrix.c;
  matrix.f = toUser.Y(x, y) - State().rise * matrix.d;
  place_ = {matrix};
  Changed();
}

void TextObject::AppendShow(std::string* out) const {
  if (!shown_.IsEmpty()) {
    *out += shown_.View();
    return AppendWord(out, shown_.View().front() == '[' ? "TJ" : "Tj");
  }
  *out += '[';
  std::string codes;
  const auto flush = [&] {
    if (!codes.empty()) AppendHexString(out, codes);
    codes.clear();
  };
  for (const TextEntry& entry : entries_) {
    if (!entry.IsKerning()) {
      State().font->AppendCode(entry.code, &codes);
      continue;
    }
    flush();
    AppendNumber(out, entry.position);
  }
  flush();
  AppendWord(out, "] TJ");
}

}  // namespace host
