#include "platform/host/tagging/open_regions.h"

#include <algorithm>
#include <iterator>
#include <string>
#include <utility>

#include "platform/host/tagging/element_type.h"
#include "platform/host/tagging/empty_cells.h"
#include "platform/host/tagging/open_words.h"
#include "platform/host/tagging/printed_words.h"
#include "platform/host/tagging/text_places.h"

namespace host {

namespace {

bool IsText(const Region& region) {
  switch (region.type) {
    case Region::kParagraph:
    case Region::kHeading:
    case Region::kCaption:
    case Region::kNote:
    case Region::kLabel:
    case Region::kHeaderCell:
    case Region::kDataCell:
    case Region::kSpan:
    case Region::kLink:
      return true;
    default:
      return false;
  }
}

/// Copies the region without its content and its kids.
Region Emptied(const Region& region) {
  Region emptied;
  emptied.type = region.type;
  emptied.level = region.level;
  emptied.doubt = region.doubt;
  emptied.rowSpan = region.rowSpan;
  emptied.columnSpan = region.columnSpan;
  emptied.box = region.box;
  return emptied;
}

using enum RegionTags::State;

/// Goes through the tags of a page in reading order, and tells where new blocks belong between them.
class ReadingPosition {
 public:
  explicit ReadingPosition(std::vector<QPD_StructNode*> tags) : tags_(std::move(tags)) {}

  const std::vector<QPD_StructNode*>& AllTags() const { return tags_; }
  /// The tag right before this position; null at the start and behind a new block.
  QPD_StructNode* Last() const { return last_; }
  /// The tag that is read next; null at the end.
  QPD_StructNode* Next() const { return next_ < tags_.size() ? tags_[next_] : nullptr; }

  void MoveBehind(const std::vector<QPD_StructNode*>& tags) {
    if (tags.empty()) return;
    last_ = tags.back();
    next_ += tags.size();
  }

  /// Gives a new block its place here, and moves behind it.
  RegionPlace PlaceBlock() {
    RegionPlace place;
    if (last_) {
      place.neighbour = BlockAround(last_, Next());
    } else if (!hasBlock_ && Next()) {
      place = {BlockAround(Next(), nullptr), true};
    }
    last_ = nullptr;
    hasBlock_ = true;
    return place;
  }

 private:
  const std::vector<QPD_StructNode*> tags_;
  size_t next_ = 0;
  QPD_StructNode* last_ = nullptr;
  bool hasBlock_ = false;
};

/// Sifts the regions of a page: what has tags only moves the reading position, and what has none is added to the
/// result with its place.
class Sifter {
 public:
  Sifter(const Region& page, const TaggedContent& tagged, const PrintedTexts& printed, const QPD_StructTree& tree)
      : tags_(page, tagged, tree),
        printed_(page, tags_, printed),
        position_(tags_.FindAll(page)),
        cells_(tags_, position_.AllTags()) {}

  OpenRegions Sift(Region page) {
    open_.page = Emptied(page);
    open_.page.copies = std::move(page.copies);
    for (Region& kid : page.kids) SiftRegion(std::move(kid));
    AddPrintedWords();
    open_.isNewPage = position_.AllTags().empty();
    return std::move(open_);
  }

 private:
  void SiftRegion(Region region) {
    const RegionTags::State state = tags_.StateOf(region);
    if (region.type == Region::kArtifact) {
      position_.MoveBehind(tags_.FindAll(region));
      RemoveTagged(&region);
      // What returns on other pages may be an answer that is the same there.
      if (region.returns && printed_.Take(region)) return;
      return AddAt({}, std::move(region));
    }
    if (state == kTagged) return position_.MoveBehind(tags_.FindAll(region));
    if (state == kOpen) return AddBlock(std::move(region));
    if (state == kNothing) return;
    if (IsText(region)) return SiftText(region);
    if (region.type == Region::kFigure) return SiftFigure(std::move(region));
    if (region.type != Region::kTable || tags_.FindPart("TR", region)) return SiftKids(std::move(region));
    if (LacksCells(region)) return AddRestAsBlock(std::move(region));
    // Somebody has tagged the words of this table as something else, and the others are read with these.
    for (Region& row : region.kids) SiftRegion(TextOf(std::move(row)));
  }

  /// Sifts a text word by word. Words without tags join the text beside them, or become a block.
  void SiftText(const Region& region) {
    const std::vector<OpenWord> words = FindOpenWords(region, tags_);
    for (size_t i = 0, end; i < words.size(); i = end) {
      const OpenWord& first = words[i];
      end = i + 1;
      if (first.tag.isTagged) {
        if (first.tag.node) position_.MoveBehind({first.tag.node});
        continue;
      }
      while (end < words.size() && !words[end].tag.isTagged && words[end].neighbour == first.neighbour &&
             words[end].isBefore == first.isBefore)
        ++end;
      Region part = Emptied(region);
      for (size_t k = i; k < end; ++k) {
        const OpenWord& word = words[k];
        if (k == i || word.holder != words[k - 1].holder) {
          part.kids.push_back(Emptied(*word.holder));
          // The link has an element already, so that the rest of its words is plain text.
          if (!word.content->annotation && word.holder->content.front().annotation)
            part.kids.back().type = Region::kSpan;
        }
        part.kids.back().content.push_back(*word.content);
      }
      const auto isField = [](const Region& holder) { return holder.type == Region::kField; };
      const bool areFields = first.neighbour && !first.isBefore && std::ranges::all_of(part.kids, isField);
      if (areFields && PutFieldsIntoCells(part.kids, first.neighbour)) continue;
      first.neighbour ? AddAt({first.neighbour, first.isBefore, true}, std::move(part)) : AddBlock(std::move(part));
    }
  }

  /// Sifts a figure. Its pictures join the figure that has tags, and its text is sifted by itself.
  void SiftFigure(Region region) {
    QPD_StructNode* part = tags_.FindPart("Figure", region);
    if (!part && !tags_.IsMostlyTagged(region)) return AddRestAsBlock(std::move(region));
    Region text;
    text.kids = std::move(region.kids);
    region.kids.clear();
    position_.MoveBehind(tags_.FindAll(region));
    RemoveTagged(&region);
    std::erase_if(region.content, IsDrawing);
    if (!region.content.empty()) part ? AddAt({part, false, true}, std::move(region)) : AddBlock(std::move(region));
    // Nobody would hear the text in the figure.
    SiftRegion(std::move(text));
  }

  /// Sifts the kids of a list, of an item, of a row, or of a table whose rows have tags. Those without tags join the
  /// element of the others, or stand by themselves.
  void SiftKids(Region region) {
    if (region.type == Region::kTableRow) FillEmptyCells(&region);
    const std::string type = region.type == Region::kTable ? "TR" : ElementType(region);
    const auto partOf = [&](QPD_StructNode* node) {
      QPD_StructNode* part = PartOf(type, node);
      return part && region.type == Region::kTable ? part->Parent() : part;
    };
    if (region.type != Region::kTable && !tags_.FindPart(type, region)) JoinLabel(&region);

    Region open = Emptied(region);
    QPD_StructNode* before = nullptr;
    const auto addOpen = [&] {
      Region parts = std::exchange(open, Emptied(region));
      if (parts.kids.empty()) return;
      if (QPD_StructNode* part = before ? partOf(before) : nullptr) return AddAt({part, false, true}, std::move(parts));
      QPD_StructNode* next = position_.Next();
      if (QPD_StructNode* part = next ? partOf(next) : nullptr) return AddAt({part, true, true}, std::move(parts));
      if (region.type == Region::kList || region.type == Region::kTableOfContents) return AddBlock(std::move(parts));
      for (Region& part : parts.kids) SiftRegion(std::move(part));
    };
    for (Region& kid : region.kids) {
      const RegionTags::State state = tags_.StateOf(kid);
      if (state == kOpen && before && region.type == Region::kTable && FillEmptyRow(before, &kid)) continue;
      if (state == kOpen) open.kids.push_back(std::move(kid));
      if (state == kOpen || state == kNothing) continue;
      addOpen();
      SiftRegion(std::move(kid));
      if (position_.Last()) before = position_.Last();
    }
    addOpen();
  }

  /// True when whole cells have no tags, so that they make a table.
  bool LacksCells(const Region& table) const {
    int cells = 0;
    for (const Region& row : table.kids)
      cells += static_cast<int>(std::ranges::count_if(
          row.kids, [this](const Region& cell) { return tags_.StateOf(cell) == kOpen && tags_.LacksText(cell); }));
    return cells > 1;
  }

  static Region TextOf(Region row) {
    Region text;
    for (Region& cell : row.kids) std::ranges::move(cell.kids, std::back_inserter(text.kids));
    return text;
  }

  /// Makes the label of an item a part of the item's text, which somebody has tagged as something else.
  static void JoinLabel(Region* item) {
    if (item->kids.size() < 2 || item->kids.front().type != Region::kLabel) return;
    Region* text = &item->kids[1];
    while (!IsText(*text) && !text->kids.empty()) text = &text->kids.front();
    if (!IsText(*text)) return;
    std::vector<Region> kids = std::move(item->kids.front().kids);
    std::ranges::move(text->kids, std::back_inserter(kids));
    text->kids = std::move(kids);
    item->kids.erase(item->kids.begin());
  }

  void RemoveTagged(Region* region) const {
    std::vector<RegionContent> left;
    for (const RegionContent& content : region->content)
      if (!tags_.Find(*region, content).isTagged) left.push_back(content);
    region->content = std::move(left);
    for (Region& kid : region->kids) RemoveTagged(&kid);
  }

  /// Adds what has no tags in a table or a figure as one block, which stays a table or a figure whatever is missing in
  /// it.
  void AddRestAsBlock(Region region) {
    std::vector<QPD_StructNode*> before;
    std::vector<QPD_StructNode*> behind;
    bool hasBegun = false;
    ForAllContents(region, [&](const Region& holder, const RegionContent& content) {
      const RegionTags::Tag tag = tags_.Find(holder, content);
      hasBegun |= !tag.isTagged && !IsBlank(content);
      if (tag.node && !IsBlank(content)) (hasBegun ? behind : before).push_back(tag.node);
    });
    const auto isTagged = [this](const Region& row) { return tags_.StateOf(row) == kTagged; };
    if (region.type == Region::kTable) {
      region.kids.erase(region.kids.begin(), std::ranges::find_if_not(region.kids, isTagged));
      while (isTagged(region.kids.back())) region.kids.pop_back();
    }
    RemoveTagged(&region);
    position_.MoveBehind(before);
    AddBlock(std::move(region));
    position_.MoveBehind(behind);
  }

  /// Adds a region at the reading position. Fields go into empty cells there, and printed words wait until the end.
  void AddBlock(Region region) {
    if (region.type == Region::kField && position_.Last() && PutFieldsIntoCells({region}, position_.Last())) return;
    if (printed_.Take(region)) return;
    AddAt(position_.PlaceBlock(), std::move(region));
  }

  void AddPrintedWords() {
    PrintedWords::Place last;
    for (auto& [place, text] : printed_.TakeTexts()) {
      const bool follows = place == std::exchange(last, place);
      if (place.isApart) {
        AddAt({follows ? nullptr : place.neighbour}, std::move(text));
        continue;
      }
      if (!place.isBefore && PutFieldsIntoCells(text.kids, place.neighbour)) continue;
      QPD_StructNode* around = TextAround(place.neighbour, place.other);
      AddAt({around ? around : BlockAround(place.neighbour, nullptr), place.isBefore, around != nullptr},
            std::move(text));
    }
  }

  void AddAt(const RegionPlace& place, Region region) {
    open_.page.kids.push_back(std::move(region));
    open_.places.push_back(place);
  }

  /// Moves what stands in a cell of its own, such as a field, into the empty element that this cell has already.
  void FillEmptyCells(Region* row) {
    for (size_t i = 0; i < row->kids.size(); ++i) {
      if (tags_.StateOf(row->kids[i]) != kOpen) continue;
      QPD_StructElement* cell = cells_.Take(*row, i);
      if (!cell) continue;
      FillCell(cell, std::move(row->kids[i]));
      row->kids[i] = Emptied(row->kids[i]);
    }
  }

  /// Puts a row that holds only fields into the next empty row of the table. False when there is none.
  bool FillEmptyRow(QPD_StructNode* before, Region* row) {
    if (tags_.LacksText(*row)) return false;
    const std::vector<QPD_StructElement*> cells = cells_.TakeRowBelow(before, row->kids.size());
    for (size_t i = 0; i < cells.size(); ++i) FillCell(cells[i], std::move(row->kids[i]));
    return !cells.empty();
  }

  /// Puts each of the fields into an empty cell behind the text. False when there are no such cells.
  bool PutFieldsIntoCells(std::vector<Region> fields, QPD_StructNode* text) {
    const std::vector<QPD_StructElement*> cells = cells_.TakeForFields(text, fields.size());
    for (size_t i = 0; i < cells.size(); ++i) {
      Region holder;
      holder.kids.push_back(std::move(fields[i]));
      FillCell(cells[i], std::move(holder));
    }
    return !cells.empty();
  }

  /// Makes the kids of the region those of the cell.
  void FillCell(QPD_StructElement* cell, Region region) { AddAt({.joins = true, .holder = cell}, std::move(region)); }

  const RegionTags tags_;
  PrintedWords printed_;
  ReadingPosition position_;
  EmptyCells cells_;
  OpenRegions open_;
};

}  // namespace

OpenRegions FindOpenRegions(Region page, const TaggedContent& tagged, const PrintedTexts& printed,
                            const QPD_StructTree& tree) {
  return Sifter(page, tagged, printed, tree).Sift(std::move(page));
}

}  // namespace host
