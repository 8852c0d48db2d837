/*
 * Builds the region tree of one page from text blocks, tables, figures and annotations. Each
 * `AddBlock` first adds the tables and figures that are due before its text, then opens the list
 * item or paragraph that takes the text. `Finish` adds the rest and measures the regions, since
 * annotations find their places by the boxes. Artifacts wait in a list of their own and come last.
 * Found boxes are in the space of the pieces, and `back_` takes them to page space.
 */
#include "platform/host/recognition/region_maker.h"

#include <algorithm>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

// The pointer is good only until the parent gets another kid, as the vector may then move its
// elements.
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

/// The innermost table cell or list item that holds the box, or the region itself.
Region* HolderAt(Region* region, const FloatRect& box) {
  // The range relies on the order of `Region::Type`. Paragraphs and headings are not entered, so
  // an annotation over one becomes its neighbour, not its kid. Boxes must have been measured.
  for (Region& kid : region->kids)
    if (kid.type >= Region::kList && kid.type <= Region::kDataCell && kid.type != Region::kLabel &&
        HoldsCenter(kid.box, box))
      return HolderAt(&kid, box);
  return region;
}

/// Behind the region that is nearest above the box or beside it.
int PlaceFor(const FloatRect& box, const std::vector<Region>& regions) {
  // Distance upwards counts twice. A region 10 above the box has distance 20, so one that is 15 to
  // the side at the same height wins.
  const auto gap = [](float a, float b) { return std::max(0.f, a - b); };
  int place = 0;
  float nearest = 0;
  for (size_t i = 0; i < regions.size(); ++i) {
    const FloatRect& other = regions[i].box;
    // The region lies wholly below the box; if all do, the place stays 0, the front.
    if (other.top < box.bottom) continue;
    const float distance = gap(other.bottom, box.top) * 2 + gap(other.left, box.right) + gap(box.left, other.right);
    // An equal distance passes, so of two equally near regions the later one counts.
    if (place > 0 && distance > nearest) continue;
    nearest = distance;
    place = static_cast<int>(i) + 1;
  }
  return place;
}

// Compares the first and the last cell of the top row, whose cells have to come first in the
// table. False without cells or with a single one in that row.
bool BeginsAtLeft(const FoundTable& table) {
  const auto isBelow = [](const FoundCell& cell) { return cell.row > 0; };
  const auto end = std::find_if(table.cells.begin(), table.cells.end(), isBelow);
  return end != table.cells.begin() && table.cells.front().box.left < (end - 1)->box.left;
}

// The lowest text index in the table, or -1 if no cell has text; such a table comes before every
// text.
int FirstText(const FoundTable& table) {
  int first = -1;
  for (const FoundCell& cell : table.cells)
    for (int text : cell.texts)
      if (first < 0 || text < first) first = text;
  return first;
}

}  // namespace

// The page is kept by reference and `tables_` points into it, so it has to outlive this object.
RegionMaker::RegionMaker(const PageText& page, ListNesting lists)
    : page_(page), back_(page.pieces.turn.Inverse()), lists_(std::move(lists)) {
  document_.type = Region::kDocument;
  for (const FoundTable& table : page.tables) tables_.push_back({FirstText(table), &table});
  std::sort(tables_.begin(), tables_.end());
  FindLinks();
}

void RegionMaker::FindLinks() {
  const std::vector<TextPiece>& texts = page_.pieces.texts;
  const std::vector<AnnotationPiece>& annotations = page_.pieces.annotations;
  // Filled even without annotations, because `AddText` looks up each text here.
  linkOf_.assign(texts.size(), -1);
  isPlaced_.resize(annotations.size());
  if (annotations.empty()) return;
  std::vector<std::pair<float, int>> byHeight;
  for (size_t i = 0; i < texts.size(); ++i)
    byHeight.push_back({(texts[i].box.bottom + texts[i].box.top) / 2, static_cast<int>(i)});
  std::sort(byHeight.begin(), byHeight.end());
  for (size_t i = 0; i < annotations.size(); ++i) {
    const FloatRect& box = annotations[i].box;
    if (annotations[i].kind != AnnotationPiece::kLink) continue;
    // Only texts whose middle lies within the height of the link are tested: for a link from 100
    // to 112 and middles at 99, 106 and 120, just the second. Where links overlap, the later one
    // takes the text.
    for (auto text = std::lower_bound(byHeight.begin(), byHeight.end(), std::pair(box.bottom, 0));
         text != byHeight.end() && text->first <= box.top; ++text)
      if (HoldsCenter(box, texts[text->second].box)) linkOf_[text->second] = static_cast<int>(i);
  }
}

void RegionMaker::AddText(const std::vector<int>& texts, Region* region) {
  int link = -1;
  Region* span = region->kids.empty() ? nullptr : &region->kids.back();
  for (int index : texts) {
    const TextPiece& piece = page_.pieces.texts[index];
    const FloatRect box = back_.Box(piece.box);
    // A change of link begins a new region: texts with links -1, -1, 3, 3, -1 give a span, a link
    // and a span.
    if (!span || linkOf_[index] != link) {
      link = linkOf_[index];
      span = AddKid(region, link < 0 ? Region::kSpan : Region::kLink);
      // The annotation goes in front of the first text of its link. If the link goes on in another
      // region, it is not repeated there, and the mark keeps `AddAnnotations` from adding it
      // again.
      if (link >= 0 && !isPlaced_[link]) span->content.push_back(ContentOf(page_.pieces.annotations[link]));
      if (link >= 0) isPlaced_[link] = true;
    }
    RegionContent* last = span->content.empty() ? nullptr : &span->content.back();
    // Adjoining pieces of one text object become one content: first 0, count 5 and first 5, count
    // 3 give first 0, count 8.
    if (last && last->object == piece.object && last->first + last->count == piece.first) {
      last->count += piece.count;
      last->box = Union(last->box, box);
    } else {
      span->content.push_back({piece.object, piece.first, piece.count, nullptr, box});
    }
    const std::vector<BlankText>& blanks = page_.pieces.blanks;
    const auto isBefore = [](const BlankText& blank, int place) { return blank.behind < place; };
    // The search needs blanks sorted by `behind`. Those of this text follow it directly, without a
    // box.
    for (auto blank = std::lower_bound(blanks.begin(), blanks.end(), index, isBefore);
         blank != blanks.end() && blank->behind == index; ++blank)
      span->content.push_back({blank->object, 0, blank->count, nullptr, {}});
  }
}

RegionContent RegionMaker::ContentOf(const AnnotationPiece& annotation) const {
  return {nullptr, 0, 0, annotation.dictionary, back_.Box(annotation.box)};
}

void RegionMaker::AddAnnotations() {
  constexpr int kMost = 2000;  // to find places for: more are no form that somebody fills in
  const std::vector<AnnotationPiece>& annotations = page_.pieces.annotations;
  int placed = 0;
  for (size_t i = 0; i < annotations.size(); ++i) {
    if (isPlaced_[i]) continue;
    constexpr Region::Type kTypes[] = {Region::kLink, Region::kField, Region::kAnnotation};
    Region region;
    // The kinds of annotations index this array, so both have to keep the same order.
    region.type = kTypes[annotations[i].kind];
    region.content.push_back(ContentOf(annotations[i]));
    // Set here because later annotations compare their distance with this region before boxes are
    // measured again.
    region.box = region.content.back().box;
    if (++placed > kMost) {
      document_.kids.push_back(std::move(region));
      continue;
    }
    Region* holder = HolderAt(&document_, region.box);
    holder->kids.insert(holder->kids.begin() + PlaceFor(region.box, holder->kids), std::move(region));
  }
}

// Walks down the last list, item and body at each depth and adds what is missing. If a page starts
// with a new item at depth 2 of an open list, the outer list, item and body and the inner list go
// on, but the item does not. A new item is returned without a body, so that the caller can put the
// label first; depth 0 gives the document.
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
  // The block needs at least one piece. This comes before `lists_.Add`, since a table added here
  // closes the open lists.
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
    // The pieces of the first line lead `texts`, so with pieces 7, 8, 9 and one label piece, 7
    // goes to the label and 8 and 9 to the body.
    const auto behind = texts.begin() + lines[block.lines.front()].labelPieces;
    if (behind != texts.begin()) AddText({texts.begin(), behind}, AddKid(parent, Region::kLabel));
    texts.erase(texts.begin(), behind);
    parent = AddKid(parent, Region::kListBody);
  }
  Region* paragraph = AddKid(parent, Region::kParagraph);
  if (parent == &document_ && IsCaption(lines[block.lines.front()])) paragraph->type = Region::kCaption;
  paragraph->goesOn = goesOn;
  AddText(texts, paragraph);
}

void RegionMaker::AddArtifact(const LayoutLine& line) {
  Region& artifact = artifacts_.emplace_back();
  artifact.type = Region::kArtifact;
  AddText(line.pieces, &artifact);
}

void RegionMaker::AddOthers(int text) {
  // For text 5, a table whose first text is 4 is due, and so is a figure with 5 texts before it.
  // Both indices only move forward, so nothing is added twice; figures have to be sorted by
  // `textsBefore`.
  for (; nextTable_ < tables_.size() && tables_[nextTable_].first < text; ++nextTable_)
    AddTable(*tables_[nextTable_].second);
  const std::vector<FoundFigure>& figures = page_.figures;
  for (; nextFigure_ < figures.size() && figures[nextFigure_].textsBefore <= text; ++nextFigure_)
    AddFigure(figures[nextFigure_]);
}

void RegionMaker::AddTable(const FoundTable& found) {
  lists_.Close();
  Region* table = AddKid(&document_, Region::kTable);
  table->doubt = found.doubt;
  table->box = back_.Box(found.box);
  // All rows are made before any cell, so a row without cells stays, and `cell.row` has to be
  // below `found.rows`.
  table->kids.resize(found.rows);
  for (Region& row : table->kids) row.type = Region::kTableRow;
  for (const FoundCell& cell : found.cells) {
    Region* region = AddKid(&table->kids[cell.row], cell.isHeader ? Region::kHeaderCell : Region::kDataCell);
    region->rowSpan = cell.rowSpan;
    region->columnSpan = cell.columnSpan;
    region->box = back_.Box(cell.box);
    if (cell.texts.empty()) continue;
    AddText(page_.isRightToLeft ? OrderFromRight(page_.pieces, cell.texts) : cell.texts, region);
  }
  // Rows of a right-to-left page begin with the rightmost cell: left edges 50, 150, 250 become
  // 250, 150, 50. The top row decides for all.
  if (!page_.isRightToLeft || !BeginsAtLeft(found)) return;
  for (Region& row : table->kids) std::reverse(row.kids.begin(), row.kids.end());
}

void RegionMaker::AddFigure(const FoundFigure& found) {
  Region* figure = AddKid(&document_, Region::kFigure);
  for (const FoundFigure::Part& part : found.parts)
    figure->content.push_back({part.object, 0, 0, nullptr, back_.Box(part.box)});
  if (!found.texts.empty()) AddText(found.texts, figure);
}

void RegionMaker::DropLoneCaptions() {
  std::vector<Region>& regions = document_.kids;
  const auto hasCaption = [&](size_t i) {
    return i < regions.size() && (regions[i].type == Region::kFigure || regions[i].type == Region::kTable);
  };
  // At index 0, `i - 1` wraps to the largest `size_t`, which `hasCaption` rejects by its bounds
  // check.
  for (size_t i = 0; i < regions.size(); ++i)
    if (regions[i].type == Region::kCaption && !hasCaption(i - 1) && !hasCaption(i + 1))
      regions[i].type = Region::kParagraph;
}

// Call once, at the end, as the document is moved out.
Region RegionMaker::Finish() {
  AddOthers(static_cast<int>(page_.pieces.texts.size()));
  // Has to come before the annotations, which could get between a caption and its figure.
  DropLoneCaptions();
  Measure(&document_);
  AddAnnotations();
  for (Region& artifact : artifacts_) document_.kids.push_back(std::move(artifact));
  // Measured again so that the boxes also take in annotations and artifacts.
  Measure(&document_);
  return std::move(document_);
}

}  // namespace host
