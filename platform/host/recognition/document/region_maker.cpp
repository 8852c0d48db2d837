/*
 * Builds the tree of regions of one page. The calls that add blocks, tables, figures and contents
 * hang regions behind those added before, so they have to come in reading order. Text pieces go
 * through `AddText`, which groups them into spans and links and takes the annotations that lie on
 * them; `placings_` remembers which annotations are taken, so that later steps leave these alone.
 * Artifacts, the blanks of spaced out words and the links on artifacts wait in lists of their own.
 * `Finish` has to come last: it measures the tree, finds places for the annotations left over,
 * appends what waited and gives the tree away.
 */
#include "platform/host/recognition/document/region_maker.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <span>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/forms/annotation_place.h"
#include "platform/host/recognition/forms/link_place.h"
#include "platform/host/recognition/lines/line_order.h"
#include "platform/host/recognition/words/word_gaps.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

// The pointer holds until the next kid is added to the same parent, which may move the kids
// elsewhere in memory.
Region* AddKid(Region* parent, Region::Type type) {
  Region& kid = parent->kids.emplace_back();
  kid.type = type;
  return &kid;
}

/// Sets the boxes of all regions to hold those of their contents. The boxes of cells and tables only grow.
void Measure(Region* region) {
  // Kids come first, since the box of a region is built from theirs. A box that is set already is
  // kept and widened, so measuring again after adding regions is fine.
  for (Region& kid : region->kids) {
    Measure(&kid);
    region->box = Union(region->box, kid.box);
  }
  for (const RegionContent& content : region->content) region->box = Union(region->box, content.box);
}

bool IsField(const Region& region) { return region.type == Region::kField; }

// Compares the first and the last cell of the top row, which relies on the cells being sorted by
// row. With left edges at 50 and 300 the answer is yes; a top row with one cell is compared with
// itself and gives no.
bool BeginsAtLeft(const FoundTable& table) {
  const auto isBelow = [](const FoundCell& cell) { return cell.row > 0; };
  const auto end = std::find_if(table.cells.begin(), table.cells.end(), isBelow);
  return end != table.cells.begin() && table.cells.front().box.left < (end - 1)->box.left;
}

/// Returns the boxes of the cells. An empty cell of a table without lines, where a field may stand, is as wide as its
/// column and as high as its row.
std::vector<FloatRect> BoxesOfCells(const FoundTable& table) {
  std::vector<FloatRect> columns(table.columns);
  std::vector<FloatRect> rows(table.rows);
  for (const FoundCell& cell : table.cells) {
    // A cell across several columns would make each of them as wide as itself, so it tells nothing
    // about one column. The same goes for rows.
    if (cell.columnSpan == 1) columns[cell.column] = Union(columns[cell.column], cell.box);
    if (cell.rowSpan == 1) rows[cell.row] = Union(rows[cell.row], cell.box);
  }
  std::vector<FloatRect> boxes;
  for (const FoundCell& cell : table.cells) {
    const FloatRect& column = columns[cell.column];
    const FloatRect& row = rows[cell.row];
    // If a column from 100 to 180 crosses a row from 400 to 420, an empty cell there gets just
    // that box. Where the whole column or row is empty there is nothing to go by, and the cell
    // keeps its empty box.
    const bool hasRoom = IsEmpty(cell.box) && !IsEmpty(column) && !IsEmpty(row);
    boxes.push_back(hasRoom ? FloatRect{column.left, row.bottom, column.right, row.top} : cell.box);
  }
  return boxes;
}

}  // namespace

RegionMaker::RegionMaker(const PageText& page, ListNesting lists)
    : page_(page),
      back_(page.pieces.turn.Inverse()),
      lists_(std::move(lists)),
      links_(page.pieces),
      fields_(FindFieldLabels(page)) {
  document_.type = Region::kDocument;
  document_.copies = page.pieces.copies;
  // An annotation is open until it is taken, which makes it done. One on an artifact is marked as
  // such in between, so that the search for places passes over it and its text can still take it
  // later.
  placings_.assign(page.pieces.annotations.size(), Placing::kOpen);
}

// Goes through the pieces word by word. A new kid begins where the link changes or a field comes
// between; otherwise pieces join the current span. `isContinued` says that other text may follow
// the last piece, so that a missing blank there matters too.
void RegionMaker::AddText(const std::vector<int>& texts, Region* region, bool isContinued) {
  int link = -1;
  Region* span = nullptr;
  // A field may lie on the letters of its label, but is read before or behind the whole word.
  const auto addFields = [&](std::span<const int> word, bool areBehind) {
    for (const int text : word)
      for (auto [field, end] = fields_.equal_range({text, areBehind}); field != end; ++field) {
        region->kids.push_back(TakeAnnotation(field->second.annotation));
        region->kids.back().content.front().precedesLabel = !areBehind;
        // What follows must not join the span in front of the field, or it would be read before
        // the field. Adding the field may also have moved the kids, and the pointer to the span
        // would dangle.
        span = nullptr;
      }
  };
  std::span<const int> word;
  for (size_t i = 0; i < texts.size(); ++i) {
    const int text = texts[i];
    if (word.empty()) {
      word = FirstWord(page_.pieces, std::span(texts).subspan(i));
      addFields(word, false);
    }
    const int next = links_.Of(text);
    // A link over two lines can have an annotation for each. The second one then joins the region
    // of the first instead of becoming a link of its own. `span` is set only after a first piece,
    // so there is a piece at `i - 1`.
    if (span && next >= 0 && placings_[next] != Placing::kDone && links_.GoesOn(texts[i - 1], text)) {
      link = next;
      span->content.push_back(TakeAnnotation(link).content.front());
    } else if (!span || next != link) {
      link = next;
      // If the annotation was taken before, for instance because a field interrupted the link, the
      // rest of the text still becomes a link region, but without the annotation, which would
      // otherwise be in the tree twice.
      const bool beginsLink = link >= 0 && placings_[link] != Placing::kDone;
      span = beginsLink ? &region->kids.emplace_back(TakeAnnotation(link))
                        : AddKid(region, link < 0 ? Region::kSpan : Region::kLink);
    }
    // Between two pieces the next one decides. Behind the last there is none to look at, so the
    // end of the page is asked about, and only if the text goes on.
    const bool lacksBlank = i + 1 < texts.size() ? LacksBlankBetween(page_.pieces, text, texts[i + 1])
                                                 : isContinued && LacksBlankAtPageEnd(page_.pieces, text);
    AddPiece(text, lacksBlank, span);
    if (text != word.back()) continue;
    addFields(word, true);
    word = {};
  }
}

// Adds the letters of a piece to the span and keeps the blanks of spaced out words apart. A spaced
// out piece with first 10, count 5 and one blank behind gives the span 10 to 13, puts 14 into
// `spacing_`, and has its word end at 15 if no blank follows.
void RegionMaker::AddPiece(int text, bool lacksBlank, Region* span) {
  const TextPiece& piece = page_.pieces.texts[text];
  const FloatRect box = back_.Box(piece.box);
  const int spacing = piece.isSpacedOut ? piece.blanksBehind : 0;
  const int count = piece.count - spacing;
  const auto addBlanks = [&](bool areReadBefore) {
    std::vector<RegionContent>& content = piece.isSpacedOut ? spacing_ : span->content;
    // The search by halves needs `blanks` to be sorted by the piece they stand behind.
    for (const BlankText& blank : std::ranges::equal_range(page_.pieces.blanks, text, {}, &BlankText::behind))
      if (blank.isReadBefore == areReadBefore) content.push_back({blank.object, blank.first, blank.count, nullptr, {}});
  };
  addBlanks(true);
  // Looked up after the blanks were added, because adding them may move the contents, and because
  // a blank right before the piece in the same object can then be joined with it.
  RegionContent* last = span->content.empty() ? nullptr : &span->content.back();
  if (last && last->object == piece.object && last->first + last->count == piece.first &&
      !(last->isReversed || piece.isReversed)) {
    // Runs that follow each other in one object become one: first 10 with count 4 and a piece from
    // 14 with count 3 give count 7. Reversed pieces stay apart, as a joined run could not tell
    // which part is reversed.
    last->count += count;
    last->box = Union(last->box, box);
  } else {
    span->content.push_back({piece.object, piece.first, count, nullptr, box, {}, piece.isReversed});
  }
  if (spacing > 0) spacing_.push_back({piece.object, piece.first + count, spacing, nullptr, {}});
  if (lacksBlank) span->content.back().wordEnds.push_back(piece.first + piece.count);
  addBlanks(false);
}

// Marks the annotation as done, so callers have to check before that it isn't taken yet. `kTypes`
// is indexed by the kind and has to keep the order of the kinds.
Region RegionMaker::TakeAnnotation(int annotation) {
  constexpr Region::Type kTypes[] = {Region::kLink, Region::kField, Region::kAnnotation};
  const AnnotationPiece& piece = page_.pieces.annotations[annotation];
  placings_[annotation] = Placing::kDone;
  Region region;
  region.type = kTypes[piece.kind];
  region.box = back_.Box(piece.box);
  region.content.push_back({nullptr, 0, 0, piece.dictionary, region.box});
  return region;
}

// Finds places for the annotations that no text has taken. Needs measured boxes, as the places are
// found by position.
void RegionMaker::AddAnnotations() {
  constexpr int kMost = 2000;  // to find places for: more are no form that somebody fills in
  const int count = static_cast<int>(placings_.size());
  const auto isPut = [this](const Region& region) {
    return region.type == Region::kLink && PutOnContent(region, &document_);
  };
  // Browsers write the link below a picture before the one around it, which it can only join then.
  std::vector<Region> others;
  // Only open annotations count towards the limit. Those beyond it stay open, and `Finish` appends
  // them at the end of the page.
  for (int i = 0, placed = 0; i < count && placed < kMost; ++i) {
    if (placings_[i] != Placing::kOpen) continue;
    Region region = TakeAnnotation(i);
    if (!isPut(region)) others.push_back(std::move(region));
    ++placed;
  }
  // Links get a second try, as the content they belong on may have been put in since. What fits
  // nowhere goes beside its nearest neighbour.
  for (Region& region : others)
    if (!isPut(region)) InsertBesideNearest(std::move(region), &document_, page_.isRightToLeft);
  AddSigns(&document_);
}

// Gives a link without text the drawings below it, such as an icon, so that it has some content
// besides its annotation.
void RegionMaker::AddSigns(Region* region) const {
  for (Region& kid : region->kids) AddSigns(&kid);
  const auto isAnnotation = [](const RegionContent& content) { return content.annotation != nullptr; };
  if (region->type != Region::kLink || !region->kids.empty() || !std::ranges::all_of(region->content, isAnnotation))
    return;
  constexpr float kOverhang = 2;
  FloatRect around;
  for (const RegionContent& annotation : region->content) around = Union(around, annotation.box);
  const auto isAround = [&](const Region& other) {
    return other.type == Region::kFigure && HoldsCenter(other.box, around);
  };
  // The drawing is then part of that figure already and must not be in the tree twice.
  if (std::ranges::any_of(document_.kids, isAround)) return;
  for (const Drawing& drawing : page_.pieces.drawings) {
    const FloatRect box = back_.Box(drawing.box);
    // A drawing that sticks out of the link by 1 is still its sign; one that sticks out by 5 is
    // more likely a background or a frame.
    if (Overhang(box, around) <= kOverhang) region->content.push_back({drawing.object, 0, 0, nullptr, box});
  }
}

// Puts links without text that follow each other at the top of the tree into one paragraph. A
// single one stays as it is.
void RegionMaker::JoinLinks() {
  const auto lacksText = [](const Region& region) { return region.type == Region::kLink && region.kids.empty(); };
  std::vector<Region>& kids = document_.kids;
  for (auto first = std::ranges::find_if(kids, lacksText); first != kids.end();
       first = std::find_if(first + 1, kids.end(), lacksText)) {
    const auto end = std::find_if_not(first, kids.end(), lacksText);
    if (end - first == 1) continue;
    Region paragraph;
    paragraph.kids.assign(std::make_move_iterator(first), std::make_move_iterator(end));
    *first = std::move(paragraph);
    // Erasing begins behind `first`, which therefore stays valid for the search to go on from.
    kids.erase(first + 1, end);
  }
}

// Moves what was added since the last list into the body of its last item, if the block that comes
// next still belongs to a list. `depth` is how many lists stay open around that block and must be
// above 0; `next` is its baseline. Either everything behind the list moves or nothing does, so the
// reading order is kept.
void RegionMaker::TakeIntoItem(int depth, double next) {
  std::vector<Region>& kids = document_.kids;
  const auto isList = [](const Region& region) { return region.type == Region::kList; };
  const auto list = std::find_if(kids.rbegin(), kids.rend(), isList);
  const auto first = list.base();
  if (first == kids.end()) return;
  constexpr float kOverlap = 3;
  // The regions have no complete boxes before `Finish`, so they are measured here, and turned the
  // way the page is read, as `next` is.
  const auto measure = [this](Region& region) {
    Measure(&region);
    return page_.pieces.turn.Box(region.box);
  };
  const auto isPicture = [](const Region& region) { return region.type == Region::kFigure; };
  if (list == kids.rend()) {
    // The item began on the page before, where its picture had no room.
    const auto isAbove = [&](Region& region) {
      return (isPicture(region) || region.type == Region::kCaption) && measure(region).bottom > next;
    };
    if (!std::ranges::all_of(kids, isAbove)) return;
    // The kids are taken out first, so that `OpenBody` puts the list in their place and not behind
    // them.
    std::vector<Region> pictures = std::exchange(kids, {});
    OpenBody({depth})->kids = std::move(pictures);
    return;
  }
  const FloatRect before = measure(list->kids.back());
  // Without a picture between them, paragraphs between two items belong to the list wherever they stand.
  const bool holdsPicture = std::any_of(first, kids.end(), isPicture);
  const auto isBetween = [&](Region& region) {
    if (!isPicture(region) && region.type != Region::kCaption && region.type != Region::kParagraph) return false;
    const FloatRect box = measure(region);
    // If the last item ends at 500 and the next baseline is at 400, a picture from 410 to 490 lies
    // between them. One from 300 to 390 does not, and then everything stays outside of the list.
    return !holdsPicture || (box.top < before.bottom + kOverlap && box.bottom > next);
  };
  if (!std::all_of(first, kids.end(), isBetween)) return;
  Region* body = nullptr;
  // Goes down through the last item of each list, as deep as asked for or as lists go. It stops at
  // an empty body, which has no last kid to go on with.
  for (Region* inner = &*list; depth-- > 0 && inner->type == Region::kList; inner = &body->kids.back()) {
    Region* item = &inner->kids.back();
    if (item->kids.empty() || item->kids.back().type != Region::kListBody) AddKid(item, Region::kListBody);
    body = &item->kids.back();
    if (body->kids.empty()) break;
  }
  body->kids.insert(body->kids.end(), std::make_move_iterator(first), std::make_move_iterator(kids.end()));
  kids.erase(first, kids.end());
}

// Goes down from the document to where the next block belongs, and creates the lists, items and
// bodies that lack on the way. For depth 0 that is the document itself. A step that begins an item
// gets the item, which still needs its label and body; other steps get the body of the last item.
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

// Heading, note and caption are decided before lists. A heading closes the open lists; notes and
// captions leave them open, so that items can go on behind them.
void RegionMaker::AddBlock(const TextBlock& block, const BlockRole& role) {
  std::vector<int> texts;
  for (const int line : block.lines) {
    const std::vector<int>& pieces = block.pageLines[line].pieces;
    texts.insert(texts.end(), pieces.begin(), pieces.end());
  }
  if (role.level > 0) {
    lists_.Close();
    Region heading;
    heading.type = Region::kHeading;
    heading.level = role.level;
    AddText(texts, &heading);
    // A field that the heading labels is read beside it, and is no part of its name.
    const auto text = std::ranges::find_if_not(heading.kids, IsField);
    std::move(heading.kids.begin(), text, std::back_inserter(document_.kids));
    heading.kids.erase(heading.kids.begin(), text);
    const auto fields = std::ranges::stable_partition(heading.kids, std::not_fn(IsField));
    std::vector<Region> below(std::make_move_iterator(fields.begin()), std::make_move_iterator(fields.end()));
    heading.kids.erase(fields.begin(), fields.end());
    document_.kids.push_back(std::move(heading));
    std::ranges::move(below, std::back_inserter(document_.kids));
    return;
  }
  if (block.isNote) return AddText(texts, AddKid(&document_, Region::kNote));
  if (role.isCaption) return AddText(texts, AddKid(&document_, Region::kCaption), role.partedAs > 0);
  const ListNesting::Step step = lists_.Add(block, role.isItem);
  // Has to be done before `OpenBody`, which goes on with a list only if it is the last kid. A
  // block that begins a list of depth 2 stands inside an item of depth 1, so 1 is passed; one that
  // begins a list of depth 1 stands in none, and nothing is moved.
  if (const int depth = step.depth - step.beginsList; depth > 0) TakeIntoItem(depth, block.Baseline());
  Region* parent = OpenBody(step);
  if (parent->type == Region::kListItem) {
    // The first pieces of the first line are the label. They are cut off the text, or they would
    // be read twice.
    const auto behind = texts.begin() + block.FirstLine().labelPieces;
    if (behind != texts.begin()) AddText({texts.begin(), behind}, AddKid(parent, Region::kLabel));
    texts.erase(texts.begin(), behind);
    parent = AddKid(parent, Region::kListBody);
  }
  Region* paragraph = AddKid(parent, Region::kParagraph);
  paragraph->goesOn = role.restOf > 0;
  paragraph->restOf = role.restOf;
  paragraph->partedAs = role.partedAs;
  AddText(texts, paragraph, role.partedAs > 0);
}

void RegionMaker::AddFoot(const std::vector<int>& texts) { AddText(texts, AddKid(&document_, Region::kParagraph)); }

// Text without an open link becomes an artifact, which waits for `Finish`. If nothing is left for
// it, no artifact is made.
void RegionMaker::AddArtifact(const std::vector<int>& texts, bool returns) {
  Region artifact;
  artifact.type = Region::kArtifact;
  artifact.returns = returns;
  Region* span = AddKid(&artifact, Region::kSpan);
  for (const int text : texts) {
    const int link = links_.Of(text);
    if (link < 0 || placings_[link] == Placing::kDone) {
      AddPiece(text, false, span);
      continue;
    }
    // A link has to be reached, and needs a name.
    linked_.push_back(text);
    placings_[link] = Placing::kOnArtifact;
  }
  if (!span->content.empty()) artifacts_.push_back(std::move(artifact));
}

void RegionMaker::AddRunningTitle(const std::vector<int>& texts, bool returns) {
  std::u16string links;
  for (const int text : texts)
    if (links_.Of(text) >= 0) links += page_.pieces.texts[text].text;
  // A link named by a word can do without the rest of the title. If it has just a number such as
  // 12, the whole title is kept as text, so that the number is read with the words around it.
  if (links.empty() || HasLetter(links)) return AddArtifact(texts, returns);
  for (const int text : texts) {
    linked_.push_back(text);
    if (const int link = links_.Of(text); link >= 0) placings_[link] = Placing::kOnArtifact;
  }
}

// Contents right behind other contents are taken for their next column and go on in the same
// region.
void RegionMaker::AddContents(const FoundContents& found, bool goesOn) {
  lists_.Close();
  const bool isNextColumn = !document_.kids.empty() && document_.kids.back().type == Region::kTableOfContents;
  Region* contents = isNextColumn ? &document_.kids.back() : AddKid(&document_, Region::kTableOfContents);
  contents->goesOn |= goesOn;
  for (const FoundContents::Entry& entry : found.entries) {
    Region* item = AddKid(contents, Region::kContentsEntry);
    if (!entry.label.empty()) AddText(entry.label, AddKid(item, Region::kLabel));
    Region* text = AddKid(item, Region::kParagraph);
    AddText(entry.texts, text);
    // The region is a link only if the entry ends in linked text. The links on the dots in the
    // same line then lead on from it instead of becoming links without a name.
    if (text->kids.back().type == Region::kLink) TakeLinksOf(found.leaders, entry.texts.back(), &text->kids.back());
  }
  // Comes after the entries, which have taken the links on their leaders by now. Before them,
  // those links would still be open and the leaders would be kept as text.
  AddArtifact(found.leaders);
}

void RegionMaker::TakeLinksOf(const std::vector<int>& leaders, int page, Region* link) {
  const std::vector<TextPiece>& texts = page_.pieces.texts;
  for (const int leader : leaders) {
    const int other = links_.Of(leader);
    // Leaders belong to the entry whose last piece has nearly the same baseline: 300.4 and 300
    // match, 288 is another line.
    if (other >= 0 && placings_[other] == Placing::kOpen && std::abs(texts[leader].baseline - texts[page].baseline) < 1)
      link->content.push_back(TakeAnnotation(other).content.front());
  }
}

void RegionMaker::AddTable(const FoundTable& found, const TableOutline* before, const QPD_Dictionary* pageBeside) {
  lists_.Close();
  Region* table = AddKid(&document_, Region::kTable);
  table->goesOn = before != nullptr;
  table->pageBeside = pageBeside;
  if (before) table->tablesBehind = before->tablesBehind;
  table->doubt = found.doubt;
  // Cells and the table get their boxes from what was found, not from their text alone, so that
  // figures and fields can be put into empty cells by place.
  table->box = back_.Box(found.box);
  table->kids.resize(found.rows);
  for (Region& row : table->kids) row.type = Region::kTableRow;
  const std::vector<FloatRect> boxes = BoxesOfCells(found);
  for (size_t i = 0; i < boxes.size(); ++i) {
    const FoundCell& cell = found.cells[i];
    Region* region = AddKid(&table->kids[cell.row], cell.isHeader ? Region::kHeaderCell : Region::kDataCell);
    region->rowSpan = cell.rowSpan;
    region->columnSpan = cell.columnSpan;
    region->box = back_.Box(boxes[i]);
    if (!cell.symbols.parts.empty()) AddFigure(cell.symbols, region);
    if (cell.texts.empty()) continue;
    AddText(page_.isRightToLeft ? OrderFromRight(page_.pieces, cell.texts) : OrderByLines(page_.pieces, cell.texts),
            region);
  }
  // Cells are read from the right here. If they were found from left to right, each row is turned
  // round; if they come from the right already, they stay.
  if (!page_.isRightToLeft || !BeginsAtLeft(found)) return;
  for (Region& row : table->kids) std::reverse(row.kids.begin(), row.kids.end());
}

void RegionMaker::AddFigure(const FoundFigure& found, Region* parent) {
  Region* figure = AddKid(parent, Region::kFigure);
  for (const FoundFigure::Part& part : found.parts)
    figure->content.push_back({part.object, 0, 0, nullptr, back_.Box(part.box)});
  // Other words may be read right behind the last label.
  if (!found.texts.empty()) AddText(found.texts, figure, true);
}

// Works in two passes, since erasing a kid moves those behind it, and a pointer to a cell in a
// later table would no longer hold. That is why the cell is looked up again in the second pass,
// when the kids stay in place.
void RegionMaker::PutFiguresIntoCells() {
  std::vector<Region> figures;
  std::vector<Region>& kids = document_.kids;
  for (size_t i = 0; i < kids.size();) {
    if (kids[i].type != Region::kFigure || !CellAround(kids[i].box, &document_)) {
      ++i;
      continue;
    }
    figures.push_back(std::move(kids[i]));
    // The next kid moves up to `i`, which is therefore not raised.
    kids.erase(kids.begin() + static_cast<std::ptrdiff_t>(i));
  }
  for (Region& figure : figures) {
    Region* cell = CellAround(figure.box, &document_);
    cell->kids.push_back(std::move(figure));
  }
}

Region RegionMaker::Finish() {
  // The places of figures and annotations are found by boxes, so these have to be there first.
  // Figures go into their cells before annotations are placed.
  Measure(&document_);
  PutFiguresIntoCells();
  AddAnnotations();
  // Comes after `AddAnnotations`, which has passed over these links. `AddText` takes them now,
  // together with their text.
  if (!linked_.empty()) AddText(linked_, AddKid(&document_, Region::kParagraph));
  // What is still not taken goes to the end, so that no annotation is lost. `JoinLinks` comes
  // after this to join such links too.
  for (int i = 0; i < std::ssize(placings_); ++i)
    if (placings_[i] != Placing::kDone) document_.kids.push_back(TakeAnnotation(i));
  JoinLinks();
  // The blanks within spaced out words become an artifact, so that they are not read as gaps
  // between words.
  if (!spacing_.empty()) {
    Region& artifact = artifacts_.emplace_back();
    artifact.type = Region::kArtifact;
    AddKid(&artifact, Region::kSpan)->content = std::move(spacing_);
  }
  for (Region& artifact : artifacts_) document_.kids.push_back(std::move(artifact));
  // Measures again for the regions added since. The tree is moved out afterwards, so the maker
  // can't be used any more.
  Measure(&document_);
  return std::move(document_);
}

}  // namespace host
