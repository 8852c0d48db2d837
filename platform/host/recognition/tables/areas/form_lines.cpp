#include "platform/host/recognition/tables/areas/form_lines.h"

#include <algorithm>
#include <iterator>
#include <limits>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

std::vector<FloatRect> FieldsOf(const ChunkLine& line, const std::vector<FloatRect>& fields) {
  std::vector<FloatRect> own;
  std::ranges::copy_if(fields, std::back_inserter(own), [&line](const FloatRect& field) {
    return field.bottom < line.top && field.top > line.baseline;
  });
  return own;
}

/// Whether each text of the line has a field right behind it.
bool AreLabels(const ChunkLine& line, const std::vector<FloatRect>& fields) {
  for (auto chunk = line.chunks.begin(); chunk != line.chunks.end(); ++chunk) {
    const float left = (chunk->box.left + chunk->box.right) / 2;
    const float right = chunk + 1 == line.chunks.end() ? std::numeric_limits<float>::max() : chunk[1].box.left;
    const auto isBehind = [&](const FloatRect& field) {
      return field.left > left && (field.left + field.right) / 2 < right;
    };
    if (std::ranges::none_of(fields, isBehind)) return false;
  }
  return true;
}

/// Whether one of several texts stands over a field.
bool AreHeads(const ChunkLine& line, const std::vector<FloatRect>& fields) {
  const auto isOverField = [&](const TextChunk& chunk) {
    return std::ranges::any_of(fields, [&](const FloatRect& field) { return AreStacked(chunk.box, field); });
  };
  return line.chunks.size() > 1 && std::ranges::any_of(line.chunks, isOverField);
}

}  // namespace

void MarkFormLines(const std::vector<FloatRect>& fields, std::vector<ChunkLine>* lines) {
  if (fields.empty()) return;
  const ChunkLine* before = nullptr;
  for (ChunkLine& line : *lines) {
    const std::vector<FloatRect> own = FieldsOf(line, fields);
    line.isForm = AreLabels(line, own) && (!before || before->isForm || !AreHeads(*before, own));
    before = &line;
  }
}

}  // namespace host
