#include "platform/host/recognition/tables/areas/form_lines.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <limits>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

std::vector<FloatRect> FieldsOf(const ChunkLine& line, const std::vector<FloatRect>& fields) {
  std::vector<FloatRect> own;
  std::ranges::copy_if(fields, std::back_inserter(own), [&line](const FloatRect& field) {
    return field.bottom < line.top + line.size / 2 && field.top > line.baseline;
  });
  return own;
}

/// Whether each text of the line has a field right behind it, or is the unit or the answer right behind one.
bool AreLabels(const ChunkLine& line, const std::vector<FloatRect>& fields) {
  for (auto chunk = line.chunks.begin(); chunk != line.chunks.end(); ++chunk) {
    const float left = (chunk->box.left + chunk->box.right) / 2;
    const float right = chunk + 1 == line.chunks.end() ? std::numeric_limits<float>::max() : chunk[1].box.left;
    const auto belongsTo = [&](const FloatRect& field) {
      const bool isBehind = field.left > left && (field.left + field.right) / 2 < right;
      return isBehind || (chunk != line.chunks.begin() && std::abs(chunk->box.left - field.right) < line.size);
    };
    if (std::ranges::none_of(fields, belongsTo)) return false;
  }
  return true;
}

/// Whether each text of the line names the one field between it and the text below. The heads of a table have several.
bool AreAboveFields(const ChunkLine& line, double bottom, const std::vector<FloatRect>& fields) {
  return std::ranges::all_of(line.chunks, [&](const TextChunk& chunk) {
    const auto isBelow = [&](const FloatRect& field) {
      return field.top < line.top && (field.bottom + field.top) / 2 > bottom &&
             std::abs(field.left - chunk.box.left) < line.size;
    };
    return !chunk.IsNumber() && std::ranges::count_if(fields, isBelow) == 1;
  });
}

/// Whether one of several texts stands over a field of the line below, and over no label in front of it.
bool AreHeads(const ChunkLine& heads, const ChunkLine& line, const std::vector<FloatRect>& fields) {
  const auto isOverField = [&](const TextChunk& head) {
    const auto field = std::ranges::find_if(fields, [&](const FloatRect& box) { return AreStacked(head.box, box); });
    return field != fields.end() && std::ranges::none_of(line.chunks, [&](const TextChunk& label) {
             return AreStacked(head.box, label.box) && label.box.left < field->left;
           });
  };
  return heads.chunks.size() > 1 && std::ranges::any_of(heads.chunks, isOverField);
}

}  // namespace

void MarkFormLines(const std::vector<FloatRect>& fields, std::vector<ChunkLine>* lines) {
  if (fields.empty()) return;
  const ChunkLine* heads = nullptr;  // the last line that is none of labels
  for (auto line = lines->begin(); line != lines->end(); ++line) {
    const std::vector<FloatRect> own = FieldsOf(*line, fields);
    const double bottom = line + 1 == lines->end() ? std::numeric_limits<double>::lowest() : line[1].top;
    const bool areLabels = AreLabels(*line, own);
    const bool areAboveFields = !areLabels && AreAboveFields(*line, bottom, fields);
    line->isForm = (areLabels || areAboveFields) && (!heads || !AreHeads(*heads, *line, own));
    if (areAboveFields)
      heads = nullptr;
    else if (!areLabels)
      heads = &*line;
  }
}

}  // namespace host
