#include "platform/host/recognition/words/pictured_letters.h"

#include <algorithm>
#include <numeric>
#include <string_view>
#include <vector>

#include "platform/host/content/read_matrix.h"
#include "platform/host/drawing/bitmap.h"
#include "platform/host/drawing/painted_glyph.h"
#include "platform/host/drawing/painter.h"
#include "platform/host/drawing/surface.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

constexpr uint32_t kCodes = 256;
constexpr int kPixels = 64;  // of the size

/// Returns the character that the font has a glyph for, or 0.
char16_t LetterOf(const QPD_Font& font, uint32_t code) {
  const std::u16string text = font.Unicode(code);
  return text.size() == 1 && font.GlyphAdvance(code) ? text.front() : 0;
}

bool IsOneOf(char16_t letter, std::u16string_view letters) { return letters.find(letter) != letters.npos; }

Matrix MatrixOf(const QPD_Font& font) { return ReadMatrix(*font.Dict(), "FontMatrix", {0.001, 0, 0, 0.001, 0, 0}); }

/// Returns how many strokes cross the lower half of the letter, all of them upright; 0 for letters with other strokes
/// there.
int UprightStrokesOf(char16_t letter) {
  if (IsOneOf(letter, u"filrIFPT1")) return 1;
  if (IsOneOf(letter, u"hnuH")) return 2;
  return letter == u'm' ? 3 : 0;
}

/// Returns how much of a level line through the lower half of the glyph is covered, as a part of the letter size.
double InkOf(const QPD_Form& glyph, const Matrix& toSize) {
  constexpr double kHeight = 0.22;  // of the size, above the baseline
  constexpr double kOpaque = 255;
  QS_BitmapSource line;
  line.Create(2 * kPixels, 1, kArgb32);
  const Surface surface = NewSurface(line.width, line.height);
  const Canvas canvas(cairo_create(surface.get()));
  Painter(canvas.get()).DrawPage(glyph, toSize * Matrix{kPixels, 0, 0, -kPixels, kPixels / 2.0, kPixels * kHeight});
  CopyPixels(surface.get(), line);
  std::vector<uint32_t> colors(line.width);
  line.ReadRow(0, colors.data());
  const auto add = [](double sum, uint32_t color) { return sum + (color >> 24) / kOpaque; };
  return std::accumulate(colors.begin(), colors.end(), 0.0, add) / kPixels;
}

}  // namespace

PicturedLetters::PicturedLetters(const QPD_Font& font) : font_(font) {
  // The heights of letters as parts of the letter size, as most typefaces have them.
  constexpr double kHigh = 0.68;
  constexpr double kLow = 0.44;
  constexpr double kThousand = 1000;
  constexpr float kAtBaseline = 0.1F;  // of the height
  // Letters that the font turns upside down are turned back by the text, if they were upright before. Signs don't tell,
  // for large brackets hang below the baseline.
  double middle = 0;
  for (uint32_t code = 0; code < kCodes; ++code)
    if (IsLetter(LetterOf(font, code))) middle += font.GlyphBox(code).top + font.GlyphBox(code).bottom;
  isUpsideDown_ = MatrixOf(font).d < 0 && middle <= 0;
  std::vector<double> high;
  std::vector<double> low;
  std::vector<double> ofSigns;
  for (uint32_t code = 0; code < kCodes; ++code) {
    const char16_t letter = LetterOf(font, code);
    if (letter == 0) continue;
    const bool isHigh = IsOneOf(letter, u"ABCDEFGHIKLMNOPRSTUVWXYZ0123456789");
    const FloatRect box = font.GlyphBox(code);
    const float height = box.top - box.bottom;
    if (height <= 0) continue;
    const float above = isUpsideDown_ ? -box.bottom : box.top;
    // Fonts of signs have them in the places of letters. Their brackets are as high as the letter size, and larger ones
    // hang below the baseline.
    if (height - above > kAtBaseline * height)
      ofSigns.push_back(height / (above < kAtBaseline * height ? 2 : 1) / kThousand);
    else if (isHigh)
      high.push_back(height / kHigh / kThousand);
    else if (IsOneOf(letter, u"acemnorsuvwxz"))
      low.push_back(height / kLow / kThousand);
  }
  for (std::vector<double>* heights : {&high, &low, &ofSigns}) {
    if (heights->empty()) continue;
    constexpr double kAlike = 0.9;
    std::ranges::sort(*heights);
    const size_t count = heights->size();
    em_ = (*heights)[count / 2];
    areLetters_ = heights != &ofSigns && (*heights)[count / 4] > kAlike * (*heights)[count * 3 / 4];
    break;
  }
}

bool PicturedLetters::AreBold(QPD_Document* document) const {
  constexpr double kThick = 0.1;  // of the size
  constexpr size_t kEnough = 9;
  if (!areLetters_) return false;
  Matrix toSize = MatrixOf(font_) * Matrix{1 / em_, 0, 0, 1 / em_, 0, 0};
  if (isUpsideDown_) toSize = toSize * Matrix{1, 0, 0, -1, 0, 0};
  std::vector<double> strokes;
  for (uint32_t code = 0; code < kCodes && strokes.size() < kEnough; ++code) {
    const int count = UprightStrokesOf(LetterOf(font_, code));
    const QPD_Form* glyph = count > 0 ? PaintedGlyph(document, font_.Dict(), code, nullptr) : nullptr;
    if (!glyph) continue;
    if (const double ink = InkOf(*glyph, toSize); ink > 0) strokes.push_back(ink / count);
  }
  std::ranges::sort(strokes);
  return !strokes.empty() && strokes[strokes.size() / 2] > kThick;
}

}  // namespace host
