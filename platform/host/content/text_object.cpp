/*
 * Holds the text of one show operator, either as the operand from the content or as entries that
 * have replaced it. The operand is read into entries when they are first needed, and can be read
 * again after they were forgotten. `SetEntries` ends that: from then on the entries are the only
 * source, and the operand is built from them. Cutting goes through the operand in both cases and
 * places the new texts by their distance from this one.
 */
#include "platform/host/content/text_object.h"

#include "platform/host/base/boxes.h"
#include "platform/host/content/content_syntax.h"
#include "platform/host/content/shown_text.h"
#include "platform/host/fonts/font.h"

namespace host {

TextObject::TextObject(StatePtr state, const TextPlace& place, ContentBytes shown)
    : CopiedPageObject(std::move(state)), place_(place), shown_(std::move(shown)) {}

void TextObject::Read() const {
  if (isRead_) return;
  ShownText text = ReadShownText(shown_.View(), State());
  entries_ = std::move(text.entries);
  start_ = text.start;
  // The kerning in front belongs to the start. If it moves the text by 2 and the whole operand by
  // 12, the width is 10.
  width_ = text.width - text.start;
  isRead_ = true;
}

const std::vector<TextEntry>& TextObject::Entries() const {
  Read();
  return entries_;
}

void TextObject::ForgetEntries() {
  // Replaced entries have no operand to be read from again, so they must stay.
  if (shown_.IsEmpty()) return;
  entries_ = std::vector<TextEntry>();
  isRead_ = false;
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
  // Kerning stands where the character before it and the kerning since have moved the text.
  int character = entry;
  while (entries[character].IsKerning()) --character;
  // The walk back needs a character as the first entry. With a character at 0 that advances by 6,
  // then kerning of -100 at size 10, a second kerning stands at 0 + 6 + 1 = 7.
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
  // Glyph boxes and vertical origins are in thousandths of the font size: at size 12, a top of 700
  // lies 8.4 above the origin.
  const float unit = static_cast<float>(State().size / 1000);
  if (State().font->IsVertical()) {
    const FloatPoint shift = State().font->VerticalOrigin(code);
    origin.x -= shift.x * unit;
    origin.y -= shift.y * unit;
  }
  // A negative font size makes the sides change places, so they have to be put in order.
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
  // Half of a stroke lies outside the outline. The line width is in user space, so it is passed
  // with the user matrix and not with that of the text.
  return Widened(PreciseMatrix().Box(box), State().IsStroked() ? state->lineWidth / 2 : 0, state->UserMatrix());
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

void TextObject::SetEntries(std::vector<TextEntry> entries, double x, double y) {
  start_ = width_ = 0;
  for (TextEntry& entry : entries) {
    // Whatever offset came in for a character is overwritten by the width so far. Kerning keeps
    // its value, which moves the characters behind it.
    if (!entry.IsKerning()) entry.position = static_cast<float>(width_);
    width_ += entry.IsKerning() ? KerningShift(State(), entry.position) : AdvanceOf(State(), entry.code);
  }
  entries_ = std::move(entries);
  // Pointers that `Arrays` has returned are dead from here on.
  arrays_.reset();
  shown_ = {};
  isRead_ = true;

  const host::Matrix toUser = state->UserMatrix().Inverse();
  host::Matrix matrix = place_.matrix;
  // `StartOf` lifts the text by the rise, so the matrix has to begin that much lower for the first
  // character to stand at `x` and `y`. Without turning or scaling, a rise of 3 puts `f` 3 below
  // the point.
  matrix.e = toUser.X(x, y) - State().rise * matrix.c;
  matrix.f = toUser.Y(x, y) - State().rise * matrix.d;
  // The line offsets and shifts go back to 0, since the matrix now holds the whole position.
  place_ = {matrix};
  Changed();
}

std::unique_ptr<TextObject> TextObject::NewAt(double distance, StatePtr state, std::string operand) const {
  TextPlace place = place_;
  if (State().font && State().font->IsVertical())
    place.shiftY += distance;
  else
    place.shiftX += distance * State().horizontalScale;
  const auto size = static_cast<uint32_t>(operand.size());
  auto text = std::make_unique<TextObject>(
      std::move(state), place, ContentBytes{std::make_shared<const std::string>(std::move(operand)), 0, size});
  text->marks = marks;
  return text;
}

std::vector<std::unique_ptr<TextObject>> TextObject::Cut(const std::vector<int>& entries,
                                                         const std::vector<ShownAddition>& additions) const {
  std::vector<std::unique_ptr<TextObject>> parts;
  for (ShownPart& shown : CutShownText(Operand(), State(), entries, additions))
    parts.push_back(NewAt(shown.before, state, std::move(shown.operand)));
  HandPlaceTo(parts);
  return parts;
}

std::unique_ptr<TextObject> TextObject::Following(StatePtr state, std::string operand) const {
  Read();
  // The distance counts from the place of the operator and not from the first character, so the
  // kerning in front is part of it.
  return NewAt(start_ + width_, std::move(state), std::move(operand));
}

void TextObject::HandPlaceTo(const std::vector<std::unique_ptr<TextObject>>& parts) const {
  const int count = static_cast<int>(parts.size());
  // A part that is replaced by a single text stays the same part of the same whole, and only its
  // look is renewed. One that is cut into several becomes the whole for them.
  if (count == 1 && AsPart()) {
    parts[0]->part_ = part_;
    parts[0]->part_.look = parts[0]->Look();
    return;
  }
  for (int i = 0; i < count; ++i) parts[i]->part_ = {Look(), parts[i]->Look(), i, count, State().resource};
}

std::string TextObject::Operand() const {
  // Text that was not replaced is written byte for byte as the content had it, so it can be a
  // plain string without an array.
  if (!shown_.IsEmpty()) return std::string(shown_.View());
  std::string operand = "[";
  std::string codes;
  const auto flush = [&] {
    if (!codes.empty()) AppendHexString(&operand, codes);
    codes.clear();
  };
  for (const TextEntry& entry : entries_) {
    if (!entry.IsKerning()) {
      State().font->AppendCode(entry.code, &codes);
      continue;
    }
    // Codes gather in one string until kerning ends it.
    flush();
    AppendNumber(&operand, entry.position);
  }
  flush();
  return operand += ']';
}

void TextObject::AppendShow(std::string* out) const {
  const std::string operand = Operand();
  *out += operand;
  // `front` is there even for a text without entries, whose operand is "[]".
  AppendWord(out, operand.front() == '[' ? "TJ" : "Tj");
}

}  // namespace host
