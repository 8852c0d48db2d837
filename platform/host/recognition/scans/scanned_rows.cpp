/*
 * Groups running scanned texts by exactly equal baselines, so a hair's difference makes a separate
 * row.
 */
#include "platform/host/recognition/scans/scanned_rows.h"

#include <algorithm>
#include <map>
#include <utility>

namespace host {

std::vector<std::vector<size_t>> ScannedRows(const std::vector<TextPiece>& texts) {
  std::map<double, std::vector<size_t>> byBaseline;
  for (size_t i = 0; i < texts.size(); ++i)
    if (texts[i].isScanned && texts[i].IsRunning()) byBaseline[texts[i].baseline].push_back(i);
  std::vector<std::vector<size_t>> rows;
  for (auto& [baseline, row] : byBaseline) {
    // The map already yields the lowest baseline first; a stable sort keeps page order where left
    // edges are equal.
    std::ranges::stable_sort(row, {}, [&texts](size_t text) { return texts[text].box.left; });
    rows.push_back(std::move(row));
  }
  return rows;
}

}  // namespace host
