#include "engine/order/parted_cell.h"

#include <algorithm>
#include <cmath>

#include "engine/content/rects.h"
#include "engine/table/cell_element.h"
#include "platform/interface/pdf_object.h"

namespace lumarch {

namespace {

float GetWidth(ITagTreeNode& cell) {
  FloatRect box;
  for (const auto& [page, rects] : cell.GetPageIndexes()) box = FloatRectUnion(box, Unite(rects));
  return box.right - box.left;
}

void SetSpan(ITagTreeNode& cell, const char* key, int span) {
  cell.SetAttribute(kTableOwner, key, span > 1 ? PDFNumberNewInteger(span) : nullptr);
}

}  // namespace

void ShareCell(ITagTreeNode& old, ITagTreeNode& part) {
  if (GetCellType(old) == kHeaderCell) {
    part.SetType(old.GetType());
    if (const std::string scope = ReadScope(old); !scope.empty())
      part.SetAttribute(kTableOwner, "Scope", PDFNameNew(scope.c_str()));
  }
  if (const int rows = ReadSpan(old, kRowSpan); rows > 1) SetSpan(part, kRowSpan, rows);
  const int columns = ReadSpan(old, kColumnSpan);
  if (columns < 2) return;
  const float width = GetWidth(part), rest = GetWidth(old);
  const float share = width + rest > 0 ? width / (width + rest) : 0;
  const int taken = std::clamp(static_cast<int>(std::lround(share * static_cast<float>(columns))), 1, columns - 1);
  SetSpan(part, kColumnSpan, taken);
  SetSpan(old, kColumnSpan, columns - taken);
}

}  // namespace lumarch
