#include "platform/host/recognition/region_maker.h"

#include <algorithm>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

Region* AddKid(Region* parent, Region::Type type) {
  Region& kid = parent->kids.emplace_back();
  kid.type = type;
  return &kid;
}

/// The boxes of all regions from those of their contents; cells and tables keep theirs.
void Measure(Region* region) {
  for (Region& kid : region->kids) {
    Measure(&kid);
    region->box = Union(region->box, kid.box);
  }
  for (const RegionContent& content : region->content) region->box = Union(region->box, content.box);
}

int FirstText(const FoundTable& table) {
  int first = -1;
  for (const FoundCell& cell : table.cells)
    for (int text : cell.texts)
      if (first < 0 || text < first) first = text;
  return first;
}

}  // namespace

RegionMaker::RegionMaker(const PageText& page, ListNesting lists)
    : page_(page), back_(page.pieces.turn.Inverse()), lists_(std::move(lists)) {
  document_.type = Region::kDocument;
  for (const FoundTable& table : page.tables) tables_.push_back({FirstText(table), &table});
  std::sort(tables_.begin(), tables_.end());
}

void RegionMaker::AddText(const std::vector<int>& texts, Region* region) const {
  Region* span = region->kids.empty() ? AddKid(region, Region::kSpan) : &region->kids.back();
  for (int index : texts) {
    const TextPiece& piece = page_.pieces.texts[index];
    const FloatRect box = back_.Box(piece.box);
    RegionContent* last = span->content.empty() ? nullptr : &span->content.back();
    if (last && last->object == piece.object && last->first + last->count == piece.first) {
      last->count += piece.count;
      last->box = Union(last->box, box);
    } else {
      span->content.push_back({piece.object, piece.first, piece.count, nullptr, box});
    }
  }
}

Region* RegionMaker::OpenBody(const ListNesting::Step& step) {
  Region* region = &document_;
  for (int depth = 1; depth <= step.depth; ++depth) {
    const bool isInnermost = depth == step.depth;
    // Lists and items that the page before began go on here.
    if (region->kids.empty() || region->kids.back().type != Region::kList || (isInnermost && step.beginsList))
      AddKid(region, Region::kList)->goesOn = !(isInnermost && step.beginsList);
    Region* list = &region->kids.back();
    const bool beginsItem = isInnermost && step.beginsItem;
    if (list->kids.empty() || beginsItem) AddKid(list, Region::kListItem)->goesOn = !beginsItem;
    Region* item = &list->kids.back();
    if (isInnermost && beginsItem) return item;
    if (item->kids.empty() || item->kids.back().type != Region::kListBody)
      AddKid(item, Region::kListBody)->goesOn = item->goesOn;
    region = &item->kids.back();
  }
  return region;
}

void RegionMaker::AddBlock(const TextBlock& block, const std::vector<LayoutLine>& lines, int level, bool isItem,
                           bool goesOn) {
  std::vector<int> texts;
  for (int line : block.lines) texts.insert(texts.end(), lines[line].pieces.begin(), lines[line].pieces.end());
  AddOthers(*std::min_element(texts.begin(), texts.end()));
  if (level > 0) {
    lists_.Close();
    Region* heading = AddKid(&document_, Region::kHeading);
    heading->level = level;
    AddText(texts, heading);
    return;
  }
  Region* parent = OpenBody(lists_.Add(block, isItem));
  if (parent->type == Region::kListItem) {
    const auto behind = texts.begin() + lines[block.lines.front()].labelPieces;
    if (behind != texts.begin()) AddText({texts.begin(), behind}, AddKid(parent, Region::kLabel));
    texts.erase(texts.begin(), behind);
    parent = AddKid(parent, Region::kListBody);
  }
  Region* paragraph = AddKid(parent, Region::kParagraph);
  paragraph->goesOn = goesOn;
  AddText(texts, paragraph);
}

void RegionMaker::AddArtifact(const LayoutLine& line) {
  Region& artifact = artifacts_.emplace_back();
  artifact.type = Region::kArtifact;
  AddText(line.pieces, &artifact);
}

void RegionMaker::AddOthers(int text) {
  for (; nextTable_ < tables_.size() && tables_[nextTable_].first < text; ++nextTable_)
    AddTable(*tables_[nextTable_].second);
  const std::vector<Drawing>& drawings = page_.pieces.drawings;
  for (; nextDrawing_ < drawings.size() && drawings[nextDrawing_].textsBefore <= text; ++nextDrawing_)
    if (drawings[nextDrawing_].isImage) AddFigure(drawings[nextDrawing_]);
}

void RegionMaker::AddTable(const FoundTable& found) {
  lists_.Close();
  Region* table = AddKid(&document_, Region::kTable);
  table->doubt = found.doubt;
  table->box = back_.Box(found.box);
  table->kids.resize(found.rows);
  for (Region& row : table->kids) row.type = Region::kTableRow;
  for (const FoundCell& cell : found.cells) {
    Region* region = AddKid(&table->kids[cell.row], cell.isHeader ? Region::kHeaderCell : Region::kDataCell);
    region->rowSpan = cell.rowSpan;
    region->columnSpan = cell.columnSpan;
    region->box = back_.Box(cell.box);
    if (!cell.texts.empty()) AddText(cell.texts, region);
  }
}

void RegionMaker::AddFigure(const Drawing& drawing) {
  Region* figure = AddKid(&document_, Region::kFigure);
  figure->content.push_back({drawing.object, 0, 0, nullptr, back_.Box(drawing.box)});
}

Region RegionMaker::Finish() {
  AddOthers(static_cast<int>(page_.pieces.texts.size()));
  for (Region& artifact : artifacts_) document_.kids.push_back(std::move(artifact));
  Measure(&document_);
  return std::move(document_);
}

}  // namespace host
