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

/// The region without what it holds.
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

class Sifter {
 public:
  Sifter(const Region& page, const TaggedContent& tagged, const PrintedTexts& printed, const QPD_StructTree& tree)
      : tags_(page, tagged, tree), printed_(page, tags_, printed), order_(tags_.FindAll(page)), cells_(tags_, order_) {}

  OpenRegions Sift(Region page) {
    open_.page = Emptied(page);
    open_.page.copies = std::move(page.copies);
    for (Region& kid : page.kids) Add(std::move(kid));
    PutPrinted();
    open_.isNewPage = order_.empty();
    return std::move(open_);
  }

 private:
  /// Programs that tag all text leave out the lines that they draw for the look alone, such as the icon of a button.
  bool IsForTheLook(const Region& figure) const {
    bool isForTheLook = tags_.IsPageMostlyTagged() && figure.type == Region::kFigure;
    ForAllContents(figure, [&](const Region& holder, const RegionContent& content) {
      isForTheLook &= IsBlank(content) || IsDrawing(content) || tags_.Find(holder, content).isTagged;
    });
    return isForTheLook;
  }

  /// What has tags is read here.
  void Pass(const std::vector<QPD_StructNode*>& tags) {
    if (tags.empty()) return;
    passed_ = tags.back();
    next_ += tags.size();
  }
  QPD_StructNode* Next() const { return next_ < order_.size() ? order_[next_] : nullptr; }

  void Put(Region region, const RegionPlace& place) {
    open_.page.kids.push_back(std::move(region));
    open_.places.push_back(place);
  }
  void PutBlock(Region region) {
    if (region.type == Region::kField && passed_ && PutIntoCells({region}, passed_)) return;
    if (printed_.Take(region)) return;
    RegionPlace place;
    if (passed_) {
      place.neighbour = BlockAround(passed_, Next());
    } else if (!hasBlock_ && Next()) {
      place = {BlockAround(Next(), nullptr), true};
    }
    passed_ = nullptr;
    hasBlock_ = true;
    Put(std::move(region), place);
  }

  void PutPrinted() {
    PrintedWords::Place last;
    for (auto& [place, text] : printed_.TakeTexts()) {
      const bool follows = place == std::exchange(last, place);
      if (place.isApart) {
        Put(std::move(text), {follows ? nullptr : place.neighbour});
        continue;
      }
      if (!place.isBefore && PutIntoCells(text.kids, place.neighbour)) continue;
      QPD_StructNode* around = TextAround(place.neighbour, place.other);
      Put(std::move(text),
          {around ? around : BlockAround(place.neighbour, nullptr), place.isBefore, around != nullptr});
    }
  }

  void Add(Region region) {
    const RegionTags::State state = tags_.StateOf(region);
    if (region.type == Region::kArtifact) {
      Pass(tags_.FindAll(region));
      TakeTagged(&region);
      // What returns on other pages may be an answer that is the same there.
      if (region.returns && printed_.Take(region)) return;
      return Put(std::move(region), {});
    }
    if (state == kTagged) return Pass(tags_.FindAll(region));
    if (IsForTheLook(region)) return Pass(tags_.FindAll(region));
    if (state == kOpen) return PutBlock(std::move(region));
    if (state == kNothing) return;
    if (IsText(region)) return AddText(region);
    if (region.type == Region::kFigure) return AddFigure(std::move(region));
    if (region.type != Region::kTable || tags_.FindPart("TR", region)) return AddParts(std::move(region));
    if (LacksCells(region)) return AddRest(std::move(region));
    // Somebody has tagged its words as something else, and what is left is read with these.
    for (Region& row : region.kids) Add(TextOf(std::move(row)));
  }

  /// Whole cells have no tags, so that they make a table.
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

  void TakeTagged(Region* region) const {
    std::vector<RegionContent> left;
    for (const RegionContent& content : region->content)
      if (!tags_.Find(*region, content).isTagged) left.push_back(content);
    region->content = std::move(left);
    for (Region& kid : region->kids) TakeTagged(&kid);
  }

  /// A table or a figure stays one, whatever is missing in it.
  void AddRest(Region region) {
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
    TakeTagged(&region);
    Pass(before);
    PutBlock(std::move(region));
    Pass(behind);
  }

  void AddFigure(Region region) {
    QPD_StructNode* part = tags_.FindPart("Figure", region);
    if (!part && !tags_.IsMostlyTagged(region)) return AddRest(std::move(region));
    Region text;
    text.kids = std::move(region.kids);
    region.kids.clear();
    Pass(tags_.FindAll(region));
    TakeTagged(&region);
    std::erase_if(region.content, IsDrawing);
    if (!region.content.empty()) part ? Put(std::move(region), {part, false, true}) : PutBlock(std::move(region));
    // Nobody would hear it in the figure.
    Add(std::move(text));
  }

  /// The parts of a list, of its items, or of a table that has tags: they join the others there, or stand by
  /// themselves.
  void AddParts(Region region) {
    if (region.type == Region::kTableRow) FillCells(&region);
    const std::string type = region.type == Region::kTable ? "TR" : ElementType(region);
    const auto partOf = [&](QPD_StructNode* node) {
      QPD_StructNode* part = PartOf(type, node);
      return part && region.type == Region::kTable ? part->Parent() : part;
    };
    if (region.type != Region::kTable && !tags_.FindPart(type, region)) JoinLabel(&region);

    Region open = Emptied(region);
    QPD_StructNode* before = nullptr;
    const auto put = [&] {
      Region parts = std::exchange(open, Emptied(region));
      if (parts.kids.empty()) return;
      if (QPD_StructNode* part = before ? partOf(before) : nullptr) return Put(std::move(parts), {part, false, true});
      if (QPD_StructNode* part = Next() ? partOf(Next()) : nullptr) return Put(std::move(parts), {part, true, true});
      if (region.type == Region::kList || region.type == Region::kTableOfContents) return PutBlock(std::move(parts));
      for (Region& part : parts.kids) Add(std::move(part));
    };
    for (Region& kid : region.kids) {
      const RegionTags::State state = tags_.StateOf(kid);
      if (state == kOpen) open.kids.push_back(std::move(kid));
      if (state == kOpen || state == kNothing) continue;
      put();
      Add(std::move(kid));
      if (passed_) before = passed_;
    }
    put();
  }

  /// What stands in a cell of its own, such as a field, goes into the element that this cell has already.
  void FillCells(Region* row) {
    for (size_t i = 0; i < row->kids.size(); ++i) {
      if (tags_.StateOf(row->kids[i]) != kOpen) continue;
      QPD_StructElement* cell = cells_.Take(*row, i);
      if (!cell) continue;
      Fill(cell, std::move(row->kids[i]));
      row->kids[i] = Emptied(row->kids[i]);
    }
  }

  /// The kids of the region go into the element.
  void Fill(QPD_StructElement* cell, Region region) { Put(std::move(region), {.joins = true, .holder = cell}); }

  /// The label of an item whose text somebody has tagged as something else is a part of that text.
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

  void AddText(const Region& region) {
    const std::vector<OpenWord> words = FindOpenWords(region, tags_);
    for (size_t i = 0, end; i < words.size(); i = end) {
      const OpenWord& first = words[i];
      end = i + 1;
      if (first.tag.isTagged) {
        if (first.tag.node) Pass({first.tag.node});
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
          // The rest of a link that has its own element.
          if (!word.content->annotation && word.holder->content.front().annotation)
            part.kids.back().type = Region::kSpan;
        }
        part.kids.back().content.push_back(*word.content);
      }
      const auto isField = [](const Region& holder) { return holder.type == Region::kField; };
      const bool areFields = first.neighbour && !first.isBefore && std::ranges::all_of(part.kids, isField);
      if (areFields && PutIntoCells(part.kids, first.neighbour)) continue;
      first.neighbour ? Put(std::move(part), {first.neighbour, first.isBefore, true}) : PutBlock(std::move(part));
    }
  }

  /// False where there are no empty cells behind the text.
  bool PutIntoCells(std::vector<Region> fields, QPD_StructNode* text) {
    const std::vector<QPD_StructElement*> cells = cells_.TakeForFields(text, fields.size());
    for (size_t i = 0; i < cells.size(); ++i) {
      Region holder;
      holder.kids.push_back(std::move(fields[i]));
      Fill(cells[i], std::move(holder));
    }
    return !cells.empty();
  }

  const RegionTags tags_;
  PrintedWords printed_;
  /// All tags of the page as they are read; those before `next_` have been passed.
  const std::vector<QPD_StructNode*> order_;
  size_t next_ = 0;
  EmptyCells cells_;
  /// The last of them, unless a block follows it already.
  QPD_StructNode* passed_ = nullptr;
  bool hasBlock_ = false;
  OpenRegions open_;
};

}  // namespace

OpenRegions FindOpenRegions(Region page, const TaggedContent& tagged, const PrintedTexts& printed,
                            const QPD_StructTree& tree) {
  return Sifter(page, tagged, printed, tree).Sift(std::move(page));
}

}  // namespace host
