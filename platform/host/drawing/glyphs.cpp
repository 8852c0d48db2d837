/*
 * Turns a character code into a path by way of FreeType. A font with a face of its own supplies
 * the glyph directly; otherwise the font's flags and name choose an installed face, the glyph is
 * found by its Unicode value, and its width is adjusted. ReadOutline loads the glyph in font units
 * into the slot of the face, and OutlineReader receives its steps as callbacks. FitWidth reads the
 * advance from that same slot, so it must follow the load with no other glyph loaded on the face
 * in between.
 */
#include "platform/host/drawing/glyphs.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <array>
#include <string>

#include "platform/host/fonts/font.h"
#include "platform/host/fonts/standard_font.h"
#include "platform/host/pdf/object.h"

namespace host {
namespace {

/// Puts an outline of FreeType together as a path, in parts of the font size.
class OutlineReader {
 public:
  explicit OutlineReader(double unitsPerSize) : unit_(1 / unitsPerSize) {}

  // FreeType calls the steps below with `this` as their last argument. A contour is closed when
  // the next one starts, so the last one has to be closed here. The path is moved out, so a reader
  // serves for one outline.
  Path Read(FT_Outline& outline) {
    static constexpr FT_Outline_Funcs kSteps = {Move, Line, Conic, Cubic, 0, 0};
    FT_Outline_Decompose(&outline, &kSteps, this);
    Close();
    return std::move(path_);
  }

 private:
  static OutlineReader& Self(void* self) { return *static_cast<OutlineReader*>(self); }

  static int Move(const FT_Vector* to, void* self) {
    Self(self).Close();
    return Self(self).Add(PathSegment::kMove, {Self(self).Point(*to)});
  }
  static int Line(const FT_Vector* to, void* self) {
    return Self(self).Add(PathSegment::kLine, {Self(self).Point(*to)});
  }
  // Paths have only cubic curves, so both control points are put two thirds of the way from an end
  // to the single one. From (0, 0) by (3, 6) to (6, 0), they become (2, 4) and (4, 4). FreeType
  // does not pass the starting point, hence `last_`.
  static int Conic(const FT_Vector* control, const FT_Vector* to, void* self) {
    const PathSegment::Point from = Self(self).last_;
    const PathSegment::Point middle = Self(self).Point(*control);
    const PathSegment::Point end = Self(self).Point(*to);
    const auto between = [&](const PathSegment::Point& outer) {
      return PathSegment::Point{(outer.x + 2 * middle.x) / 3, (outer.y + 2 * middle.y) / 3};
    };
    return Self(self).Add(PathSegment::kCurve, {between(from), between(end), end});
  }
  static int Cubic(const FT_Vector* first, const FT_Vector* second, const FT_Vector* to, void* self) {
    return Self(self).Add(PathSegment::kCurve,
                          {Self(self).Point(*first), Self(self).Point(*second), Self(self).Point(*to)});
  }

  PathSegment::Point Point(const FT_Vector& vector) const {
    return {double(vector.x) * unit_, double(vector.y) * unit_};
  }

  int Add(PathSegment::Kind kind, std::array<PathSegment::Point, 3> points) {
    path_.push_back({kind, {points[0], points[1], points[2]}});
    last_ = points[kind == PathSegment::kCurve ? 2 : 0];
    // Zero tells FreeType to go on; another value would end the decomposition.
    return 0;
  }
  void Close() {
    // Nothing is open before the first move, so an empty path gets no closing segment.
    if (!path_.empty()) path_.push_back({PathSegment::kClose, {}});
  }

  double unit_;
  PathSegment::Point last_{};
  Path path_;
};

/// An installed font of the kind that the flags describe. It stands in for one that the document does not carry.
FT_Face Substitute(int flags) {
  struct Faces {
    std::array<FT_Face, 6> faces{};
    Faces() {
      FT_Library library;
      if (FT_Init_FreeType(&library) != 0) return;
      // The order matters: regular and bold alternate within each family, and the index below is
      // the family's start plus 1 for bold.
      const char* names[] = {"Sans", "Sans-Bold", "Serif", "Serif-Bold", "SansMono", "SansMono-Bold"};
      for (size_t i = 0; i < faces.size(); ++i) {
        const std::string file = std::string("/usr/share/fonts/truetype/dejavu/DejaVu").append(names[i]).append(".ttf");
        if (FT_New_Face(library, file.c_str(), 0, &faces[i]) != 0) faces[i] = nullptr;
      }
    }
  };
  // Loaded once and never freed, so the faces handed out stay valid until the program ends. A font
  // that is not installed stays null.
  static const Faces* installed = new Faces;
  // Fixed pitch wins over serif, so a font with both flags gets the monospaced face.
  const int family = flags & kFontFixedPitch ? 4 : flags & kFontSerif ? 2 : 0;
  return installed->faces[family + (flags & kFontBold ? 1 : 0)];
}

/// The flags of the font descriptor, and what the name says besides.
int FlagsOf(const QPD_Font& font) {
  QPD_Dictionary* dictionary = font.Dict();
  if (!dictionary) return 0;
  const std::string_view name = dictionary->GetBytes("BaseFont");
  const auto has = [&](std::string_view part) { return name.find(part) != name.npos; };
  QPD_Dictionary* descriptor = dictionary->GetDictionary("FontDescriptor");
  int flags = descriptor ? descriptor->GetInteger("Flags") : 0;
  // The name only adds flags and is searched anywhere, so "ABCDEF+Courier" counts as fixed pitch
  // even without a descriptor.
  if (has("Courier") || has("Mono")) flags |= kFontFixedPitch;
  if (has("Times") || has("Serif") || has("Roman")) flags |= kFontSerif;
  if (font.IsBold()) flags |= kFontBold;
  return flags;
}

Path ReadOutline(FT_Face face, uint32_t glyph) {
  // Without scaling, the coordinates and the advance are in font units, so no size has to be set
  // on the face.
  constexpr int kPlain = FT_LOAD_NO_SCALE | FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP;
  if (!face || FT_Load_Glyph(face, glyph, kPlain) != 0 || face->glyph->format != FT_GLYPH_FORMAT_OUTLINE) return {};
  return OutlineReader(face->units_per_EM ? face->units_per_EM : 1000).Read(face->glyph->outline);
}

/// Squeezes or widens the characters to the widths that the document counts on.
void FitWidth(Path& path, FT_Face face, float width) {
  // In thousandths of the font size, like `width`. An advance of 1024 in a font of 2048 units is
  // 500; for a width of 600 each x is multiplied by 1.2.
  const double advance = double(face->glyph->advance.x) / face->units_per_EM * 1000;
  if (width <= 0 || advance <= 0) return;
  for (PathSegment& segment : path)
    for (PathSegment::Point& point : segment.points) point.x *= width / advance;
}

}  // namespace

Path OutlineOf(const QPD_Font& font, uint32_t code) {
  if (font.Face()) return ReadOutline(font.Face(), font.Glyph(code));
  const FT_Face face = Substitute(FlagsOf(font));
  const std::u16string text = font.Unicode(code);
  if (!face || text.empty()) return {};
  // Only the first UTF-16 unit of the text is looked up, even where a code stands for several
  // characters.
  Path path = ReadOutline(face, FT_Get_Char_Index(face, text[0]));
  if (!path.empty()) FitWidth(path, face, font.Width(code));
  return path;
}

}  // namespace host
