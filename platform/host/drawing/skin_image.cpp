/*
 * Draws small line icons by name into a bitmap. DrawSkinImage lets Find strip the endings from the
 * name and look up the rest in kIcons, then strokes the icon's path on a transparent Cairo surface
 * that is scaled from the 16 by 16 grid to the wanted size. CopyPixels finally moves the result
 * into the bitmap. The colour comes from the table, from the "_gray" ending or from the tint, and
 * the tint wins over both.
 */
#include "platform/host/drawing/skin_image.h"

#include <algorithm>
#include <iterator>
#include <string>

#include "platform/host/drawing/path_drawing.h"
#include "platform/host/drawing/surface.h"
#include "platform/text/text.h"

namespace host {
namespace {

// The side of the grid in which the table's coordinates and the line width are given.
constexpr double kGrid = 16;
// In grid units, so lines grow with the icon: 1.2 pixels at a size of 16, 2.4 at 32.
constexpr double kLineWidth = 1.2;
// Colours are 0xAARRGGBB and opaque. This one replaces the icon's own colour when the name ends in
// "_gray".
constexpr uint32_t kGray = 0xFF9A9A9A;
constexpr uint32_t kDark = 0xFF3C4650;
constexpr uint32_t kBlue = 0xFF2B6CB0;
constexpr uint32_t kGreen = 0xFF2F855A;
constexpr uint32_t kRed = 0xFFC53030;
constexpr uint32_t kOrange = 0xFFC05621;

/// An icon is a set of lines on a grid of 16 by 16, written as path operators.
struct Icon {
  // Without the endings for size and gray, which Find removes before it compares.
  std::string_view name;
  uint32_t color;
  // Operands come before their operator, and y points up. The path is only stroked, so "re" gives
  // an outline and not a filled box.
  std::string_view lines;
};

// Names must match exactly, so a new icon needs no entries for its sizes or its gray form. An
// ending such as "_p" is not cut and needs an entry of its own. As an example, "3 8 m 13 8 l" is a
// level bar from x = 3 to x = 13 at half height.
constexpr Icon kIcons[] = {
    // Page content
    {"left_panel_pdf", kRed, "3 1 10 14 re 5 4 m 5 11 l 9 11 l 9 8 l 5 8 l"},
    {"left_panel_pages", kDark, "2 1 9 12 re 5 13 m 5 15 l 14 15 l 14 3 l 11 3 l"},
    {"left_panel_text", kDark, "3 13 m 13 13 l 8 13 m 8 2 l 6 2 m 10 2 l"},
    {"left_panel_path", kDark, "2 3 m 5 14 11 2 14 13 c 1 2 2 2 re 13 12 2 2 re"},
    {"left_panel_image", kGreen, "2 3 12 10 re 3 4 m 7 9 l 9 6 l 11 8 l 13 4 l 10 10 1.5 1.5 re"},
    {"left_panel_annotion", kOrange, "2 5 12 9 re 5 5 m 5 2 l 8 5 l 4 11 m 12 11 l 4 8 m 9 8 l"},
    {"left_panel_pageobject", kBlue, "4 14 m 2 14 l 2 2 l 4 2 l 12 14 m 14 14 l 14 2 l 12 2 l 6 6 4 4 re"},
    {"left_panel_xobject", kBlue, "2 2 12 12 re 5 5 m 11 11 l 5 11 m 11 5 l"},
    {"left_panel_attachments_document", kDark, "3 1 10 14 re 5 11 m 11 11 l 5 8 m 11 8 l 5 5 m 9 5 l"},
    {"left_panel_content", kBlue, "2 2 12 12 re 5 11 m 11 11 l 5 8 m 11 8 l 5 5 m 11 5 l"},
    // Tags
    {"left_panel_tags", kBlue, "2 8 m 8 14 l 14 14 l 14 8 l 8 2 l h 11 11 1 1 re"},
    {"left_panel_tagnode", kBlue, "2 8 m 6 12 l 14 12 l 14 4 l 6 4 l h"},
    {"left_panel_tagsection", kBlue, "8 14 m 5 14 5 10 8 9 c 11 8 11 6 8 6 c 8 10 m 5 10 5 8 8 7 c 11 6 11 2 8 2 c"},
    {"left_panel_tagparagragh", kBlue, "13 14 m 6 14 l 3 14 3 8 6 8 c 8 8 l 8 14 m 8 2 l 11 14 m 11 2 l"},
    {"left_panel_table", kBlue, "2 3 12 10 re 2 8 m 14 8 l 6 3 m 6 13 l 10 3 m 10 13 l"},
    {"left_panel_tablerow", kBlue, "2 6 12 4 re 6 6 m 6 10 l 10 6 m 10 10 l"},
    {"left_panel_tableheadercell", kBlue, "3 4 10 8 re 3 9 m 13 9 l 3 10.5 m 13 10.5 l"},
    {"left_panel_tabledatacell", kBlue, "3 4 10 8 re 5 8 m 11 8 l"},
    {"left_panel_tags_expand_all_top_level_tags", kDark, "2 2 12 12 re 5 8 m 11 8 l 8 5 m 8 11 l"},
    {"left_panel_tags_collapse_all_expanded_tags_to_top_level", kDark, "2 2 12 12 re 5 8 m 11 8 l"},
    {"left_panel_bookmarks_options", kDark, "3 12 m 13 12 l 3 8 m 13 8 l 3 4 m 13 4 l"},
    {"left_panel_bookmarks_enlarge", kDark, "8 3 m 8 13 l 3 8 m 13 8 l"},
    {"left_panel_bookmarks_shrink", kDark, "3 8 m 13 8 l"},
    {"left_panel_order", kBlue, "2 11 m 5 11 l 5 14 l 2 14 l h 7 12.5 m 14 12.5 l 2 3 3 3 re 7 4.5 m 14 4.5 l"},
    // Checking
    {"left_panel_accessibility_check", kGreen, "2 2 12 12 re 4 8 m 7 5 l 12 11 l"},
    {"left_panel_accessibility_report", kGreen, "3 1 10 14 re 5 7 m 7 5 l 11 10 l 5 12 m 11 12 l"},
    {"left_panel_accessibility_pass", kGreen, "3 8 m 6.5 4.5 l 13 12 l"},
    {"left_panel_accessibility_fail", kRed, "4 4 m 12 12 l 4 12 m 12 4 l"},
    {"left_panel_accessibility_manual", kOrange, "5 11 m 5 15 11 15 11 11 c 11 8 8 9 8 6 c 8 3 m 8 2 l"},
    {"left_panel_accessibility_skip", kGray, "3 8 m 11 8 l 8 11 m 11 8 l 8 5 l 13 4 m 13 12 l"},
    {"left_panel_recognition_report", kGreen, "3 1 10 14 re 5 11 m 11 11 l 5 8 m 11 8 l 5 4 m 7 3 l 11 6 l"},
    {"Ribbon_accessibility_Accessibility_Report", kGreen, "3 1 10 14 re 5 7 m 7 5 l 11 10 l 5 12 m 11 12 l"},
    {"Ribbon_convert_to_rich_text", kBlue, "2 2 9 12 re 4 11 m 9 11 l 4 8 m 9 8 l 8 4 m 15 4 l 12 7 m 15 4 l 12 1 l"},
    // Dialogs
    {"Dialog_accessibility_warning", kOrange, "8 14 m 15 2 l 1 2 l h 8 10 m 8 6 l 8 4.5 m 8 4 l"},
    {"Dialog_accessibilitypre", kDark, "10 13 m 5 8 l 10 3 l"},
    {"Dialog_accessibility_pre_p", kBlue, "10 13 m 5 8 l 10 3 l"},
    {"Dialog_accessibility_next", kDark, "6 13 m 11 8 l 6 3 l"},
    {"Dialog_accessibility_next_p", kBlue, "6 13 m 11 8 l 6 3 l"},
    {"Dialog_accessibility_order", kBlue, "2 10 4 4 re 8 12 m 14 12 l 2 2 4 4 re 8 4 m 14 4 l 4 10 m 4 6 l"},
    {"Dialog_nocolor", kRed, "2 2 12 12 re 3 3 m 13 13 l"},
};

// Changes the name only when the ending is there, so calls can be chained with || until one
// succeeds.
bool CutEnding(std::string& name, std::string_view ending) {
  if (!name.ends_with(ending)) return false;
  name.resize(name.size() - ending.size());
  return true;
}

/// Finds the lines of a name and their colour. A name ends with the size that it is meant for.
const Icon* Find(std::string name, uint32_t* color) {
  // At most one size is cut, as || stops at the first match. The size must be cut before "_gray",
  // because it stands last: "left_panel_table_gray_24" becomes "left_panel_table_gray" and then
  // "left_panel_table".
  const bool hasSize =
      CutEnding(name, "_16") || CutEnding(name, "_19") || CutEnding(name, "_24") || CutEnding(name, "_32");
  const bool isGray = CutEnding(name, "_gray");
  const auto found =
      std::find_if(std::begin(kIcons), std::end(kIcons), [&](const Icon& icon) { return icon.name == name; });
  // A name without a size is refused even if the rest is in the table. The colour is then left
  // unset.
  if (!hasSize || found == std::end(kIcons)) return nullptr;
  *color = isGray ? kGray : found->color;
  return found;
}

}  // namespace

// The size in the name does not affect the drawing; only width and height do.
QS_Bitmap DrawSkinImage(std::u16string_view name, int width, int height, uint32_t tint) {
  uint32_t color = 0;
  const Icon* icon = Find(text::ToUtf8(name), &color);
  QS_Bitmap image;
  if (!icon || !image.Create(width, height, kArgb32)) return image;
  // Has the same size as the bitmap, which CopyPixels relies on when it reads row by row.
  const Surface surface = NewSurface(width, height);
  const Canvas canvas(cairo_create(surface.get()));
  // The matrix below also turns y around, since Cairo counts it downwards. The grid point (2, 3)
  // goes to (2.5, 12.5), which is pixel position (5, 25) in an icon of 32 by 32.
  cairo_scale(canvas.get(), width / kGrid, height / kGrid);
  // Moved by half a pixel, so that lines run through the middle of pixels.
  AddPath(canvas.get(), ReadPath(icon->lines), {1, 0, 0, -1, 0.5, kGrid - 0.5});
  cairo_set_line_width(canvas.get(), kLineWidth);
  // Swaps red and blue and makes the colour opaque: 0x00123456 becomes 0xFF563412. White as a tint
  // is 0x00FFFFFF and so differs from kNoTint.
  if (tint != kNoTint) color = 0xFF000000 | (tint & 0xFF) << 16 | (tint & 0xFF00) | (tint >> 16 & 0xFF);
  SetColor(canvas.get(), color);
  cairo_stroke(canvas.get());
  CopyPixels(surface.get(), image);
  return image;
}

}  // namespace host
