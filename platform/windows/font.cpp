/*
 * Makes fonts, and measures and draws single lines of text with Cairo. A Font holds the shared
 * face at one size. For each call a Line turns the text into glyphs, and GetTextExtentPoint32W and
 * DrawTextW both take the size from it, so that measured and drawn widths agree.
 */
#include <cairo-ft.h>

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/text/text.h"
#include "platform/windows/device_context.h"

using namespace windows;

namespace {

constexpr char kFontFile[] = "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf";
constexpr int kDefaultHeight = -12;

/// The face that all fonts share, kept for the life of the process.
cairo_font_face_t* TheFace() {
  // The font file is loaded once, at the first use. The FreeType face has to outlive the Cairo
  // face made from it, hence neither it nor the library is released.
  static cairo_font_face_t* theFace = [] {
    FT_Library library = nullptr;
    FT_Face face = nullptr;
    if (FT_Init_FreeType(&library) == 0 && FT_New_Face(library, kFontFile, 0, &face) == 0)
      return cairo_ft_font_face_create_for_ft_face(face, FT_LOAD_NO_HINTING);
    // Without the font file texts are still drawn, but may measure differently.
    return cairo_toy_font_face_create("sans-serif", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
  }();
  return theFace;
}

cairo_scaled_font_t* Scale(double size) {
  cairo_matrix_t fontMatrix, identity;
  cairo_matrix_init_scale(&fontMatrix, size, size);
  cairo_matrix_init_identity(&identity);
  // Letters advance by whole pixels, so that a text is as wide as the sum of its letters.
  cairo_font_options_t* options = cairo_font_options_create();
  cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
  cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_ON);
  cairo_font_options_set_antialias(options, CAIRO_ANTIALIAS_GRAY);
  cairo_scaled_font_t* scaled = cairo_scaled_font_create(TheFace(), &fontMatrix, &identity, options);
  cairo_font_options_destroy(options);
  return scaled;
}

/// The text as Cairo can draw it. Texts of documents may hold U+FFFF and its like, for which Cairo would refuse the
/// whole text.
std::string Drawable(std::u16string_view text) {
  std::u16string drawable(text);
  // These code points are reserved as noncharacters. Each takes one unit, as does its substitute,
  // so the text keeps its length in UTF-16 units.
  const auto isNone = [](char16_t unit) { return unit >= 0xFFFE || (unit >= 0xFDD0 && unit < 0xFDF0); };
  std::ranges::replace_if(drawable, isNone, u'\xFFFD');
  return text::ToUtf8(drawable);
}

/// The glyphs of one line of text, set from (0, 0), and its size.
class Line {
 public:
  // Takes no reference to the scaled font, so the Font must outlive the line.
  Line(const Font& font, std::u16string_view text) : font_(font.scaled) {
    const std::string utf8 = Drawable(text);
    // Cairo allocates the array, since glyphs_ is null at first; the destructor frees it.
    cairo_scaled_font_text_to_glyphs(font_, 0, 0, utf8.data(), static_cast<int>(utf8.size()), &glyphs_, &count_,
                                     nullptr, nullptr, nullptr);
    cairo_text_extents_t extents;
    cairo_scaled_font_glyph_extents(font_, glyphs_, count_, &extents);
    cairo_font_extents_t lineExtents;
    cairo_scaled_font_extents(font_, &lineExtents);
    // The width is the advance, not the inked part, so that spaces at the end count.
    size.cx = static_cast<int>(std::lround(extents.x_advance));
    // The height comes from the font, so a text without letters has it too.
    size.cy = static_cast<int>(std::lround(lineExtents.ascent + lineExtents.descent));
    ascent_ = lineExtents.ascent;
  }
  ~Line() { cairo_glyph_free(glyphs_); }
  // A copy would free the same glyphs twice.
  Line(const Line&) = delete;
  Line& operator=(const Line&) = delete;

  void Draw(cairo_t* cairo, int x, int y) const {
    cairo_save(cairo);
    // Cairo sets glyphs on their baseline, so the upper side y is moved down by the ascent.
    cairo_translate(cairo, x, y + ascent_);
    cairo_set_scaled_font(cairo, font_);
    cairo_show_glyphs(cairo, glyphs_, count_);
    cairo_restore(cairo);
  }

  SIZE size;

 private:
  cairo_scaled_font_t* font_;
  cairo_glyph_t* glyphs_ = nullptr;
  int count_ = 0;
  double ascent_ = 0;
};

}  // namespace

Font::Font(int height, Ownership ownership) : GdiObject(ownership) {
  if (height == 0) height = kDefaultHeight;
  // A negative height is the size of the letters itself: -12 gives 12, and so does 0 through the
  // default.
  double size = std::abs(height);
  if (height > 0) {
    // Looks for the letter size that gives the wanted height of a line.
    scaled = Scale(size);
    cairo_font_extents_t extents;
    cairo_scaled_font_extents(scaled, &extents);
    cairo_scaled_font_destroy(scaled);
    // The line grows with the letters: when a size of 20 gives a line of 25, 20 * 20 / 25 = 16
    // gives one of about 20.
    if (extents.ascent + extents.descent > 0) size *= size / (extents.ascent + extents.descent);
  }
  scaled = Scale(size);
}

Font::~Font() { cairo_scaled_font_destroy(scaled); }

HFONT CreateFontW(int height, int, int, int, int, DWORD, DWORD, DWORD, DWORD, DWORD, DWORD, DWORD, DWORD,
                  const char16_t*) {
  return new Font(height);
}

int SetBkMode(HDC dc, int mode) { return IsLive(dc) ? std::exchange(dc->backgroundMode, mode) : 0; }

COLORREF SetTextColor(HDC dc, COLORREF color) { return IsLive(dc) ? std::exchange(dc->textColor, color) : 0; }

bool GetTextExtentPoint32W(HDC dc, const char16_t* text, int length, SIZE* size) {
  if (!IsLive(dc) || !text || length < 0 || !size) return false;
  *size = Line(*dc->font, {text, static_cast<size_t>(length)}).size;
  return true;
}

int DrawTextW(HDC dc, const char16_t* text, int length, RECT* rect, UINT format) {
  if (!IsLive(dc) || !text || !rect) return 0;
  const std::u16string_view view =
      length < 0 ? std::u16string_view(text) : std::u16string_view(text, static_cast<size_t>(length));
  const Line line(*dc->font, view);
  // A text that is too wide sticks out on both sides alike, and the clip cuts it: 120 in a width
  // of 100 begins 10 to the left of the rectangle.
  const int x = format & DT_CENTER ? rect->left + (rect->right - rect->left - line.size.cx) / 2 : rect->left;
  const int y = format & DT_VCENTER ? rect->top + (rect->bottom - rect->top - line.size.cy) / 2 : rect->top;

  cairo_save(dc->cairo);
  cairo_rectangle(dc->cairo, rect->left, rect->top, rect->right - rect->left, rect->bottom - rect->top);
  // Lasts until cairo_restore, so that later drawing on the context is not confined to this
  // rectangle.
  cairo_clip(dc->cairo);
  if (dc->backgroundMode == OPAQUE) {
    // Covers the box of the text, not the whole rectangle.
    cairo_rectangle(dc->cairo, x, y, line.size.cx, line.size.cy);
    dc->Fill(RGB(255, 255, 255));
  }
  dc->SetColor(dc->textColor);
  line.Draw(dc->cairo, x, y);
  cairo_restore(dc->cairo);
  return line.size.cy;
}
