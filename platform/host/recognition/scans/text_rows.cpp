#include "platform/host/recognition/scans/text_rows.h"

#include <algorithm>
#include <map>
#include <utility>

namespace host {

std::vector<std::vector<int>> TextRows(const std::vector<TextPiece>& texts, bool isScanned) {
  std::map<double, std::vector<int>> byBaseline;
  for (int i = 0; i < std::ssize(texts); ++i)
    if (texts[i].isScanned == isScanned && texts[i].IsRunning()) byBaseline[texts[i].baseline].push_back(i);
  std::vector<std::vector<int>> rows;
  for (auto& [baseline, row] : byBaseline) {
    std::ranges::stable_sort(row, {}, [&texts](int text) { return texts[text].box.left; });
    rows.push_back(std::move(row));
  }
  return rows;
}

}  // namespace host
