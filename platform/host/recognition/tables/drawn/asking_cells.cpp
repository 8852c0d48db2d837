#include "platform/host/recognition/tables/drawn/asking_cells.h"

#include <algorithm>

#include "platform/host/base/boxes.h"

namespace host {

std::vector<const FoundCell*> FindAskingCells(const PagePieces& page, const FoundTable& table) {
  const std::vector<FloatRect> fields = page.Fields();
  std::vector<const FoundCell*> asking;
  for (const FoundCell& cell : table.cells)
    if (!cell.texts.empty() &&
        std::ranges::any_of(fields, [&](const auto& field) { return HoldsCenter(cell.box, field); }))
      asking.push_back(&cell);
  return asking;
}

}  // namespace host
