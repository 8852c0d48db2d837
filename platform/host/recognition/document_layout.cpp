#include "platform/host/recognition/document_layout.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/layout_line.h"
#include "platform/host/recognition/page_pieces.h"
#include "platform/host/recognition/table_finder.h"

namespace host {

namespace {

constexpr double kLarger = 1.15;

bool GoesOn(const LayoutLine& last, const LayoutLine& next) {
  const double leading = last.baseline - next.baseline;
  return leading > 0 && leading < 1.75 * last.size && std::abs(last.size - next.size) < 0.12 * last.size &&
         last.isBold == next.isBold && last.box.left < next.box.right && next.box.left < last.box.right;
}

void AddPieces(const PagePieces& page, const std::vector<int>& pieces, Region* span) {
  const Matrix back = page.turn.Inverse();
  for (int index : pieces) {
    const TextPiece& piece = page.texts[index];
    const FloatRect box = back.Box(piece.box);
    span->box = Union(span->box, box);
    RegionContent* last = span->content.empty() ? nullptr : &span->content.back();
    if (last && last->object == piece.object && last->first + last->count == piece.first) {
      last->count += piece.count;
      last->box = Union(last->box, box);
    } else {
      span->content.push_back({piece.object, piece.first, piece.count, nullptr, box});
    }
  }
}

Region TableRegion(const PagePieces& page, const FoundTable& found) {
  const Matrix back = page.turn.Inverse();
  Region table;
  table.type = Region::kTable;
  table.doubt = found.doubt;
  table.box = back.Box(found.box);
  table.kids.resize(found.rows);
  for (Region& row : table.kids) row.type = Region::kTableRow;
  for (const FoundCell& found : found.cells) {
    Region& row = table.kids[found.row];
    Region& cell = row.kids.emplace_back();
    cell.type = found.isHeader ? Region::kHeaderCell : Region::kDataCell;
    cell.rowSpan = found.rowSpan;
    cell.columnSpan = found.columnSpan;
    cell.box = back.Box(found.box);
    row.box = Union(row.box, cell.box);
    if (found.texts.empty()) continue;
    Region& span = cell.kids.emplace_back();
    span.type = Region::kSpan;
    AddPieces(page, found.texts, &span);
  }
  return table;
}

}  // namespace

DocumentLayout::DocumentLayout(QPD_Document* document) : document_(document) {
  std::map<long, size_t> letters;  // by size in tenths
  for (int i = 0; i < document->PageCount(); ++i)
    for (const TextPiece& piece : PagePieces(document, document->Page(i)).texts)
      letters[std::lround(piece.size * 10)] += piece.text.size();
  if (letters.empty()) return;
  const auto fewer = [](const auto& a, const auto& b) { return a.second < b.second; };
  bodySize_ = std::max_element(letters.begin(), letters.end(), fewer)->first / 10.0;
  for (auto size = letters.rbegin(); size != letters.rend() && size->first / 10.0 >= kLarger * bodySize_; ++size)
    headingSizes_.push_back(size->first / 10.0);
}

Region DocumentLayout::Page(int index) const {
  const PagePieces page(document_, document_->Page(index));
  const std::vector<FoundTable> tables = FindTables(page);
  std::vector<int> tableOf(page.texts.size(), -1);
  for (size_t table = 0; table < tables.size(); ++table)
    for (const FoundCell& cell : tables[table].cells)
      for (int text : cell.texts) tableOf[text] = static_cast<int>(table);

  Region document;
  document.type = Region::kDocument;
  document.box = page.turn.Inverse().Box(page.visible);
  std::vector<int> running;
  std::vector<bool> isDone(tables.size());
  for (size_t text = 0; text < page.texts.size(); ++text) {
    const int table = tableOf[text];
    if (table < 0) running.push_back(static_cast<int>(text));
    if (table < 0 || isDone[table]) continue;
    AddBlocks(page, running, &document);
    running.clear();
    document.kids.push_back(TableRegion(page, tables[table]));
    isDone[table] = true;
  }
  AddBlocks(page, running, &document);
  for (const Drawing& drawing : page.drawings) {
    if (!drawing.isImage) continue;
    Region& figure = document.kids.emplace_back();
    figure.type = Region::kFigure;
    figure.box = page.turn.Inverse().Box(drawing.box);
    figure.content.push_back({drawing.object, 0, 0, nullptr, figure.box});
  }
  return document;
}

void DocumentLayout::AddBlocks(const PagePieces& page, const std::vector<int>& texts, Region* document) const {
  const LayoutLine* last = nullptr;
  const std::vector<LayoutLine> lines = MakeLines(page, texts);
  for (const LayoutLine& line : lines) {
    if (!last || !GoesOn(*last, line)) {
      Region& block = document->kids.emplace_back();
      const auto level = std::find_if(headingSizes_.begin(), headingSizes_.end(),
                                      [&](double size) { return size < line.size + 0.05; });
      if (level != headingSizes_.end()) {
        block.type = Region::kHeading;
        block.level = std::min<int>(level - headingSizes_.begin() + 1, 6);
      }
      block.kids.emplace_back().type = Region::kSpan;
    }
    Region& block = document->kids.back();
    AddPieces(page, line.pieces, &block.kids.back());
    block.box = block.kids.back().box;
    last = &line;
  }
}

}  // namespace host
