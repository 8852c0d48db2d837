/*
 * Answers where the fields and texts of a page stand to each other. Fields are turned into reading
 * direction once, at the start, so that "left" means "read before" on right-to-left pages too.
 * Texts are passed as indices into the pieces of the page, and belong either to a table cell or to
 * the running lines.
 */
#include "platform/host/recognition/form_layout.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"

namespace host {

FormLayout::FormLayout(const PageText& page) : page_(page), texts_(page.pieces.texts) {
  for (const FloatRect& field : page.pieces.Fields()) fields_.push_back(AsRead(field));
  for (const LayoutLine& line : page.lines) running_.insert(running_.end(), line.pieces.begin(), line.pieces.end());
}

// Mirrors at x = 0 and swaps the sides, so left stays below right: 10 to 30 becomes -30 to -10. A
// second call gives the first box back.
FloatRect FormLayout::AsRead(const FloatRect& box) const {
  return page_.isRightToLeft ? FloatRect{-box.right, box.bottom, -box.left, box.top} : box;
}

// Expects the field as it stands on the page, not mirrored, for the boxes of tables are not
// mirrored either.
const FoundTable* FormLayout::TableAround(const FloatRect& field) const {
  const auto table = std::ranges::find_if(page_.tables, [&](const auto& one) { return HoldsCenter(one.box, field); });
  return table == page_.tables.end() ? nullptr : &*table;
}

const FoundCell* FormLayout::CellAround(const FoundTable& table, const FloatRect& field) {
  const auto cell = std::ranges::find_if(table.cells, [&](const auto& one) { return HoldsCenter(one.box, field); });
  return cell == table.cells.end() ? nullptr : &*cell;
}

const std::vector<int>& FormLayout::TextsAround(const FloatRect& field) const {
  // Static because a reference to it is returned. It serves fields within a table but in none of
  // its cells, which must not get the running text.
  static const std::vector<int> none;
  const FoundTable* table = TableAround(field);
  if (!table) return running_;
  const FoundCell* cell = CellAround(*table, field);
  return cell ? cell->texts : none;
}

const std::vector<int>& FormLayout::TextsWith(int text) const {
  // The binary search needs the texts of each cell in ascending order.
  for (const FoundTable& table : page_.tables)
    for (const FoundCell& cell : table.cells)
      if (std::ranges::binary_search(cell.texts, text)) return cell.texts;
  return running_;
}

std::vector<int> FormLayout::TextsInTables() const {
  std::vector<int> all;
  for (const FoundTable& table : page_.tables)
    for (const FoundCell& cell : table.cells) all.insert(all.end(), cell.texts.begin(), cell.texts.end());
  return all;
}

bool FormLayout::IsBeside(const FloatRect& field, int text) const {
  const double middle = texts_[text].Middle();
  return middle > field.bottom && middle < field.top;
}

bool FormLayout::HasFieldBetween(int text, const FloatRect& next) const {
  const float left = BoxOf(text).left;
  return std::ranges::any_of(fields_, [&](const FloatRect& field) {
    return IsBeside(field, text) && field.left > left && field.left < next.left;
  });
}

bool FormLayout::IsInGrid(const FloatRect& field) const {
  constexpr float kHair = 1;
  return std::ranges::any_of(fields_, [&](const FloatRect& other) {
    // Negative where the two overlap. A field from 100 to 120 and another from 130 to 150 give 10,
    // below the limit of 40. Compared with itself, a field gives minus its height, so one higher
    // than a hair is not its own neighbour.
    const float gap = std::max(other.bottom - field.top, field.bottom - other.top);
    if (std::abs(other.left - field.left) > kHair || std::abs(other.right - field.right) > kHair || gap < -kHair ||
        gap > 2 * (field.top - field.bottom))
      return false;
    // The strip between the two, here from 120 to 130. A text centred in it means that they are no
    // plain grid.
    const FloatRect between = {field.left, std::min(field.top, other.top), field.right,
                               std::max(field.bottom, other.bottom)};
    return std::ranges::none_of(texts_,
                                [&](const TextPiece& piece) { return HoldsCenter(between, AsRead(piece.box)); });
  });
}

// The larger size sets both limits: with sizes 10 and 8, baselines must be less than 5 apart.
bool FormLayout::AreInOneLine(int text, int next, double widestGap) const {
  const double size = std::max(texts_[text].size, texts_[next].size);
  return std::abs(texts_[next].baseline - texts_[text].baseline) < size / 2 &&
         Distance(texts_[text].box, texts_[next].box) < widestGap * size;
}

}  // namespace host
