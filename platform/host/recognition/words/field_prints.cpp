#include "platform/host/recognition/words/field_prints.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <span>
#include <vector>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

/// Whether the text begins on the field, or right behind a check box.
bool IsPrintOf(const FloatRect& field, const TextPiece& text) {
  const bool isBeside = text.Middle() > field.bottom && text.Middle() < field.top;
  const float gap = text.box.left - field.right;
  return HoldsCenter(field, text.box) || (isBeside && IsCheckBox(field, text.size) && gap > 0 && gap < text.size);
}

/// Returns how many of the texts are read before the field: up to the last line above it, or to what stands in front of
/// it on its own line.
std::ptrdiff_t CountBefore(const FloatRect& field, std::span<const TextPiece> texts) {
  const auto isBefore = [&field](const TextPiece& text) {
    return text.IsRunning() && text.Middle() > field.bottom && text.box.left < field.right;
  };
  auto end = std::find_if(texts.rbegin(), texts.rend(), isBefore).base();
  while (end != texts.begin() && end != texts.end() && end[-1].Middle() > field.top &&
         std::abs(end->baseline - end[-1].baseline) < end->size / 2)
    ++end;
  return end - texts.begin();
}

}  // namespace

void PutFieldPrintsInPlace(PagePieces* page) {
  const std::vector<FloatRect> fields = page->Fields();
  const std::span<const TextPiece> texts = page->texts;
  const auto fieldOf = [&](size_t text) {
    while (text > 0 && texts[text - 1].object == texts[text].object) --text;
    return std::ranges::find_if(fields, [&](const FloatRect& field) { return IsPrintOf(field, texts[text]); });
  };
  size_t first = texts.size();
  while (first > 0 && fieldOf(first - 1) != fields.end()) --first;
  std::vector<int> order(texts.size());
  std::iota(order.begin(), order.end(), 0);
  // For each text the one that it is read behind.
  std::vector<std::ptrdiff_t> places(order.begin(), order.end());
  for (size_t print = first; print < texts.size(); ++print)
    places[print] = CountBefore(*fieldOf(print), texts.first(first)) - 1;
  std::ranges::stable_sort(order, {}, [&places](int text) { return places[text]; });
  if (!std::ranges::is_sorted(order)) page->Arrange(order);
}

}  // namespace host
