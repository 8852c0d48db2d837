/*
 * Answers questions about a font from several sources, from the exact to the rough. The
 * constructor starts with the measures of a standard font and lets the descriptor replace them.
 * The font program, the ToUnicode map and the glyph boxes are fetched on first use and kept in
 * mutable members, so that const methods can fill them. A glyph is measured in the program if it
 * has one there, otherwise estimated from its text and the font's measures.
 */
#include "platform/host/fonts/dictionary_font.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"
#include "platform/interface/blank_text.h"

namespace host {

namespace {

QPD_Dictionary* DescriptorOf(QPD_Dictionary* described) {
  return described ? described->GetDictionary("FontDescriptor") : nullptr;
}

std::string_view NameOf(QPD_Dictionary* dictionary) {
  return dictionary ? dictionary->GetBytes("BaseFont") : std::string_view();
}

bool IsIdentity(QPD_Object* map) { return map && (map->IsName("Identity-H") || map->IsName("Identity-V")); }

}  // namespace

QPD_Dictionary* DescribedFont(QPD_Dictionary* font) {
  QPD_Object* descendant = font->Value("DescendantFonts");
  // The first descendant counts, and a dictionary in place of the array is accepted too. A font
  // without a usable descendant describes itself.
  if (descendant && descendant->Array()) descendant = descendant->Array()->Value(0);
  return descendant && descendant->Dictionary() ? descendant->Dictionary() : font;
}

DictionaryFont::DictionaryFont(DocumentFonts& fonts, QPD_Dictionary* dictionary, QPD_Dictionary* described)
    : fonts_(fonts),
      dictionary_(dictionary),
      descriptor_(DescriptorOf(described)),
      flags_(descriptor_ ? descriptor_->GetInteger("Flags") : 0),
      standard_(StandardFont::Find(NameOf(dictionary), flags_)),
      box_(standard_.box),
      ascent_(standard_.ascent),
      descent_(standard_.descent) {
  if (!descriptor_) return;
  if (const FloatRect box = descriptor_->GetRect("FontBBox"); HasArea(box)) box_ = box;
  const auto ascent = static_cast<float>(descriptor_->GetNumber("Ascent"));
  // The descent is always negative, though some writers leave out its sign.
  const auto descent = -std::abs(static_cast<float>(descriptor_->GetNumber("Descent")));
  // Ascent and descent are taken over together or not at all, so the two come from one source.
  if (ascent <= 0) return;
  ascent_ = ascent;
  descent_ = descent;
}

const FontProgram* DictionaryFont::Program() const {
  // The optional tells "not looked up" from "looked up and none": a null program is kept too and
  // not searched for again.
  if (!program_) program_ = fonts_.ProgramOf(descriptor_, IsComposite());
  return program_->get();
}

bool DictionaryFont::IsBold() const {
  constexpr double kSemibold = 600;
  if (HasBoldName(NameOf(dictionary_))) return true;
  if (!descriptor_) return false;
  // The face is asked last, because that may load the font program.
  return flags_ & kFontBold || descriptor_->GetNumber("FontWeight") >= kSemibold ||
         HasBoldName(descriptor_->GetBytes("FontName")) || (Face() && Face()->style_flags & FT_STYLE_FLAG_BOLD);
}

FT_FaceRec_* DictionaryFont::Face() const { return Program() ? Program()->Face() : nullptr; }

std::optional<float> DictionaryFont::GlyphAdvance(uint32_t code) const {
  return Program() ? Program()->Advance(Glyph(code)) : std::nullopt;
}

ProgramForm DictionaryFont::FormOfProgram() const { return Program() ? Program()->Form() : ProgramForm::kUnknown; }

const CMap* DictionaryFont::ToUnicode() const {
  // The returned pointer belongs to toUnicode_. It must not be kept over an edit of the document,
  // since the next call may replace the map.
  if (dictionary_ && fonts_.Document().HasNewEdits(&editsAtLookUp_)) {
    QPD_Object* entry = dictionary_->Value("ToUnicode");
    // "Identity" counts for composite fonts alone, since codes of one byte have an encoding, which tells more.
    toUnicode_ = IsComposite() && IsIdentity(entry) ? CMap::Unicode() : fonts_.MapOf(entry);
  }
  return toUnicode_.get();
}

std::u16string DictionaryFont::MappedText(uint32_t code) const {
  const CMap* map = ToUnicode();
  return map ? map->Text(code) : std::u16string();
}

TextOrigin DictionaryFont::OriginOfMappedText(uint32_t code) const {
  const bool isStated = dictionary_->GetStream("ToUnicode") && ToUnicode()->StatesText(code);
  return isStated ? TextOrigin::kStated : TextOrigin::kDerived;
}

FloatRect DictionaryFont::GlyphBox(uint32_t code) const {
  const auto [entry, isNew] = glyphBoxes_.try_emplace(code);
  // MeasureGlyph must not call GlyphBox: a new entry could rehash the table and make the iterator
  // invalid.
  if (isNew) entry->second = MeasureGlyph(code);
  return entry->second;
}

FloatRect DictionaryFont::MeasureGlyph(uint32_t code) const {
  const uint32_t glyph = Glyph(code);
  if (glyph != 0) return Program()->Box(glyph);
  const std::u16string text = Unicode(code);
  const bool isBlank = !text.empty() && std::ranges::all_of(text, ::IsSpace);
  // A code whose text is not known counts as visible. With descent -200, ascent 800 and width 500
  // its box is {0, -200, 500, 800}.
  return isBlank ? FloatRect() : FloatRect{0, descent_, Width(code), ascent_};
}

}  // namespace host
