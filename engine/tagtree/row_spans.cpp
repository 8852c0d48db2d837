#include "engine/tagtree/row_spans.h"

#include <algorithm>
#include <numeric>
#include <string>
#include <vector>

#include "engine/content/marked_content.h"
#include "engine/tagtree/host_kids.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

/// Returns how many rows or columns each cell of the row spans, at least 1.
std::vector<int> GetSpans(QPD_StructNode* row, const char* key) {
  QPD_StructElement* element = StructNodeGetElement(row);
  std::vector<int> spans(StructElementCountKids(element));
  for (int i = 0; i < std::ssize(spans); ++i) {
    QPD_StructElement* cell = StructNodeGetElement(StructElementGetKid(element, i));
    spans[i] = std::max(1, PDFObjectGetInteger(StructElementGetAttribute(cell, "Table", key, 0, 0)));
  }
  return spans;
}

int64_t MeasureWidth(QPD_StructNode* row) {
  const std::vector<int> spans = GetSpans(row, "ColSpan");
  return std::accumulate(spans.begin(), spans.end(), int64_t{0});
}

}  // namespace

bool IsTableRow(QPD_StructNode* node) { return GetMappedType(StructNodeGetElement(node)) == "TR"; }

bool IsTableCell(QPD_StructNode* node) {
  const std::string type = GetMappedType(StructNodeGetElement(node));
  return type == "TD" || type == "TH";
}

bool RowSpans::Enter(QPD_StructNode* kid) {
  if (!IsTableRow(kid)) return false;
  const bool isSpanned = row_ < end_;
  for (const int height : GetSpans(kid, "RowSpan")) end_ = std::max(end_, row_ + height);
  ++row_;
  return isSpanned;
}

bool IsSpannedFromAbove(QPD_StructNode* row) {
  if (!IsTableRow(row)) return false;
  const HostKids siblings = HostKids::Around(row);
  int first = 0;
  while (siblings.At(first) != row && !IsTableRow(siblings.At(first)))
    if (++first >= siblings.Count()) return false;
  // Nothing reaches into the first row, nor into a row that is as wide. This saves looking at all rows of a long table.
  if (MeasureWidth(row) >= MeasureWidth(siblings.At(first))) return false;
  RowSpans spans;
  for (int i = 0; QPD_StructNode* sibling = siblings.At(i); ++i)
    if (const bool isSpanned = spans.Enter(sibling); sibling == row) return isSpanned;
  return false;
}

}  // namespace lumarch
