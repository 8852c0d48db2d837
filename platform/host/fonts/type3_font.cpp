/*
 * Measures fonts whose glyphs are content streams, by the numbers with which each stream opens. A
 * code leads to its stream, the beginning of that stream is decoded once and kept, and the advance
 * or box read there goes through the font matrix into thousandths. Where a glyph states no usable
 * box, the measure of the base class takes its place.
 */
#include "platform/host/fonts/type3_font.h"

#include <algorithm>
#include <charconv>
#include <span>

#include "platform/host/base/boxes.h"
#include "platform/host/fonts/glyph_names.h"
#include "platform/host/pdf/stream_filters.h"
#include "platform/host/pdf/syntax.h"

namespace host {

namespace {

constexpr float kUsualScale = 0.001f;

/// Reads numbers at the beginning of a glyph's stream. Returns where they end, or 0 when there are fewer.
size_t ReadNumbers(std::string_view content, std::span<float> numbers) {
  size_t at = 0;
  const auto skipSpaces = [&] {
    while (at < content.size() && IsSpace(content[at])) ++at;
  };
  for (float& number : numbers) {
    skipSpaces();
    const char* end = content.data() + content.size();
    const auto [next, error] = std::from_chars(content.data() + at, end, number);
    // Zero can stand for failure, since even a single number that was read moves the position past
    // it.
    if (error != std::errc()) return 0;
    at = next - content.data();
  }
  skipSpaces();
  return at;
}

/// The box that a glyph's stream states with "wx wy left bottom right top d1"; all zero when it begins otherwise, and
/// for a blank, whose box some writers turn inside out.
FloatRect StatedBox(std::string_view content) {
  float numbers[6] = {};
  const size_t at = ReadNumbers(content, numbers);
  // The spaces after the last number are skipped already, so the operator must stand right here:
  // "500 0 0 -20 480 700 d1" gives the box 0, -20, 480, 700.
  if (at == 0 || content.substr(at, 2) != "d1") return {};
  const FloatRect box = {numbers[2], numbers[3], numbers[4], numbers[5]};
  return box.left > box.right && box.bottom > box.top ? FloatRect() : box;
}

/// True for a blank: nothing follows its "wx wy d0", or its box.
bool PaintsNothing(std::string_view content) {
  float numbers[2] = {};
  size_t at = ReadNumbers(content, numbers);
  if (at == 0) return false;
  // The search passes over the four box numbers of a "d1". The operator has two characters, and
  // the minimum keeps `substr` from throwing when the content ends with the "d".
  at = content.find('d', at);
  return at != content.npos && std::ranges::all_of(content.substr(std::min(at + 2, content.size())), IsSpace);
}

}  // namespace

Type3Font::Type3Font(DocumentFonts& fonts, QPD_Dictionary* dictionary) : SimpleFont(fonts, dictionary) {
  // Set before anything else, since `ToThousandths` reads it below. An element without a value
  // keeps its default.
  matrix_ = {kUsualScale, 0, 0, kUsualScale, 0, 0};
  QPD_Array* matrix = dictionary->GetArray("FontMatrix");
  if (matrix && matrix->Count() == 6) {
    float* fields[] = {&matrix_.a, &matrix_.b, &matrix_.c, &matrix_.d, &matrix_.e, &matrix_.f};
    for (int i = 0; i < 6; ++i)
      if (QPD_Object* value = matrix->Value(i)) *fields[i] = static_cast<float>(value->Number());
  }
  const FloatRect box = ToThousandths(dictionary->GetRect("FontBBox"));
  // A box without width or height leaves the ascent and descent as the base class set them.
  if (box.left == box.right || box.bottom == box.top) return;
  statedBox_ = box;
  ascent_ = box.top;
  descent_ = std::min(box.bottom, 0.0f);
}

FloatRect Type3Font::ToThousandths(const FloatRect& box) const {
  const auto map = [this](float x, float y) {
    return FloatPoint{(matrix_.a * x + matrix_.c * y + matrix_.e) * 1000,
                      (matrix_.b * x + matrix_.d * y + matrix_.f) * 1000};
  };
  // All four corners are mapped, since the matrix may turn or mirror the box: with d = -0.001,
  // heights from 0 to 700 become -700 to 0, and top and bottom change places.
  const FloatPoint corners[] = {map(box.left, box.bottom), map(box.right, box.bottom), map(box.left, box.top),
                                map(box.right, box.top)};
  const auto byX = [](const FloatPoint& a, const FloatPoint& b) { return a.x < b.x; };
  const auto byY = [](const FloatPoint& a, const FloatPoint& b) { return a.y < b.y; };
  const auto [left, right] = std::minmax_element(std::begin(corners), std::end(corners), byX);
  const auto [bottom, top] = std::minmax_element(std::begin(corners), std::end(corners), byY);
  return {left->x, bottom->y, right->x, top->y};
}

const std::string& Type3Font::MeasuresOf(QPD_Stream& glyph) const {
  constexpr size_t kEnough = 1024;
  // Later insertions do not move the strings of this map, so references returned earlier stay
  // valid.
  const auto [measures, isNew] = measures_.try_emplace(&glyph);
  if (isNew) measures->second = DecodeBeginning(glyph, kEnough);
  return measures->second;
}

FloatRect Type3Font::FontBox() const {
  if (!glyphBox_) glyphBox_ = UnionOfGlyphs();
  if (!IsEmpty(*glyphBox_)) return *glyphBox_;
  return IsEmpty(statedBox_) ? SimpleFont::FontBox() : statedBox_;
}

FloatRect Type3Font::UnionOfGlyphs() const {
  FloatRect all;
  if (const QPD_Dictionary* glyphs = dictionary_->GetDictionary("CharProcs"))
    for (const auto& [name, value] : glyphs->Entries())
      if (QPD_Stream* glyph = value->Stream()) all = Union(all, ToThousandths(StatedBox(MeasuresOf(*glyph))));
  return all;
}

QPD_Stream* Type3Font::GlyphContent(uint32_t code) const {
  QPD_Dictionary* glyphs = dictionary_->GetDictionary("CharProcs");
  if (!glyphs || code > 0xFF) return nullptr;
  // A name from the encoding decides alone: when no glyph bears it, the search by character is not
  // tried.
  if (const std::string_view name = NameOf(code); !name.empty()) return glyphs->GetStream(name);
  // The glyph is found by the character when an encoding is only named.
  const std::u16string text = Unicode(code);
  const auto& entries = glyphs->Entries();
  // A code without text must match nothing, or it would meet the first glyph whose name has no
  // text either.
  const auto glyph = std::ranges::find_if(
      entries, [&](const auto& entry) { return !text.empty() && TextOfGlyphName(entry.key) == text; });
  return glyph == entries.end() ? nullptr : glyph->value->Stream();
}

std::optional<float> Type3Font::GlyphAdvance(uint32_t code) const {
  float advance = 0;
  QPD_Stream* glyph = GlyphContent(code);
  // Only the first number is read, so it does not matter which operator follows. With a = 0.01, an
  // advance of 50 becomes 500.
  if (!glyph || !ReadNumbers(MeasuresOf(*glyph), {&advance, 1})) return {};
  return advance * matrix_.a * 1000;
}

FloatRect Type3Font::MeasureGlyph(uint32_t code) const {
  if (QPD_Stream* glyph = GlyphContent(code)) {
    // Blanks are told apart first; their empty box would otherwise fall through to the measure of
    // the base class.
    if (PaintsNothing(MeasuresOf(*glyph))) return {};
    const FloatRect box = ToThousandths(StatedBox(MeasuresOf(*glyph)));
    if (box.left != box.right && box.bottom != box.top) return box;
  }
  return SimpleFont::MeasureGlyph(code);
}

}  // namespace host
