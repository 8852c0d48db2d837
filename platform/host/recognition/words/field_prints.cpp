#include "platform/host/recognition/words/field_prints.h"

#include <algorithm>
#include <numeric>
#include <span>
#include <vector>

#include "platform/interface/field_prints.h"

namespace host {

namespace {

/// Returns how many of the texts are read before the field: up to what stands in front of it on its own line, or to the
/// last one above it. What is painted behind that and stands above it, too, may begin further right.
std::ptrdiff_t CountBefore(const FloatRect& field, std::span<const TextPiece> texts) {
  const auto isBefore = [&field](const TextPiece& text) {
    return text.IsRunning() && text.Middle() > field.bottom && text.box.left < field.right;
  };
  const auto isAbove = [&field](const TextPiece& text) { return text.Middle() > field.top; };
  const auto end = std::find_if(texts.rbegin(), texts.rend(), isBefore).base();
  const bool isInLine = end != texts.begin() && !isAbove(end[-1]);
  return (isInLine ? end : std::find_if_not(end, texts.end(), isAbove)) - texts.begin();
}

}  // namespace

void PutFieldPrintsInPlace(PagePieces* page) {
  const std::vector<FloatRect> fields = page->Fields();
  const std::span<const TextPiece> texts = page->texts;
  const auto fieldOf = [&](size_t text) {
    while (text > 0 && texts[text - 1].object == texts[text].object) --text;
    return FindFieldOf(fields, texts[text].box);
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
