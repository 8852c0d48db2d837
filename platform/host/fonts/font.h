// A font of a document: what its character codes mean, how far they advance and how large they are.
//
// One font for one font dictionary, made when it is first asked for and kept as long as the document. All measures are
// in thousandths of the font size.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "platform/host/fonts/program_form.h"
#include "platform/interface/types.h"

struct FT_FaceRec_;

namespace host {

/// How far the text of a code can be trusted.
enum class TextOrigin {
  /// The text is a guess: better than none to read, but it may well be wrong.
  kGuessed,
  /// The text is right, but other readers may not find it.
  kDerived,
  /// The text is right and every reader knows it, though the file does not say so: the usual codes of a standard font.
  kKnown,
  /// Every reader finds the text: by "ToUnicode", a listed glyph name, a known encoding or collection.
  kStated,
};

/// The dictionary with "FontDescriptor" and the widths. For a composite font it is that of its CID font, also when a
/// writer has left out the array around it.
QPD_Dictionary* DescribedFont(QPD_Dictionary* font);

}  // namespace host

struct QPD_Font {
  /// The font of a dictionary; a font without text and with width 0 when the dictionary is null or damaged.
  static QPD_Font* Of(QPD_Document* document, QPD_Dictionary* dictionary);

  virtual ~QPD_Font() = default;

  /// The font dictionary; null for the empty font.
  virtual QPD_Dictionary* Dict() const = 0;
  /// True for a Type 0 font, whose codes may have several bytes.
  virtual bool IsComposite() const = 0;
  virtual bool IsVertical() const = 0;

  /// Reads the code at `at` and moves behind it. Always moves while `at` is inside the bytes.
  virtual uint32_t NextCode(std::string_view bytes, size_t* at) const = 0;
  /// Appends the bytes of a code, as NextCode reads them.
  virtual void AppendCode(uint32_t code, std::string* bytes) const = 0;
  /// The number of bytes of the code. Word spacing is applied only to the code 32 of one byte.
  virtual int CodeLength(uint32_t code) const = 0;
  /// The CID of the code; the code itself for a simple font.
  virtual uint32_t Cid(uint32_t code) const = 0;

  /// False when nothing tells the text of any code.
  virtual bool HasText() const = 0;
  /// The text of the code: "ToUnicode", else the encoding and its glyph names, else the predefined CMap. Empty when
  /// unknown; may hold several characters.
  virtual std::u16string Unicode(uint32_t code) const = 0;
  virtual host::TextOrigin OriginOfText(uint32_t code) const = 0;
  /// The text when it can be trusted that far; empty otherwise.
  std::u16string UnicodeFrom(host::TextOrigin least, uint32_t code) const {
    return OriginOfText(code) < least ? std::u16string() : Unicode(code);
  }

  /// How far the code advances in horizontal writing.
  virtual float Width(uint32_t code) const = 0;
  /// How far the code advances in vertical writing, negative downwards, and where its origin lies relative to the
  /// horizontal one.
  virtual float VerticalAdvance(uint32_t code) const = 0;
  virtual FloatPoint VerticalOrigin(uint32_t code) const = 0;

  /// The box of the glyph, from the font program when there is one, else from the width, ascent and descent. All zero
  /// for a glyph that paints nothing.
  virtual FloatRect GlyphBox(uint32_t code) const = 0;
  /// The "FontBBox", or a plausible box when it is missing or empty.
  virtual FloatRect FontBox() const = 0;
  virtual float Ascent() const = 0;
  virtual float Descent() const = 0;
  /// True for strokes heavier than those of running text, as far as descriptor, name or font program tell.
  virtual bool IsBold() const = 0;

  /// The embedded font program, for drawing; null when there is none or FreeType cannot read it. Borrowed.
  virtual FT_FaceRec_* Face() const = 0;
  /// The number that FT_Load_Glyph takes for the code; 0 for a missing glyph.
  virtual uint32_t Glyph(uint32_t code) const = 0;
  /// The advance that the glyph has in itself, whatever the dictionary says; none where the glyph is missing or
  /// damaged.
  virtual std::optional<float> GlyphAdvance(uint32_t code) const = 0;
  virtual host::ProgramForm FormOfProgram() const = 0;
};
