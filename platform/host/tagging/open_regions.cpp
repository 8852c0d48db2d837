#include "platform/host/tagging/open_regions.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <set>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/content/text_object.h"
#include "platform/host/tagging/element_type.h"
#include "platform/host/tagging/text_places.h"

namespace host {

namespace {

/// Blanks between words have no place of their own.
bool IsBlank(const RegionContent& content) { return !content.annotation && IsEmpty(content.box); }

bool IsDrawing(const RegionContent& content) {
  return content.object && (content.object->Type() == kPageObjectPath || content.object->Type() == kPageObjectShading);
}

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

bool StandInOneLine(const RegionContent& a, const RegionContent& b) {
  constexpr float kEnough = 0.4;  // of the lower one
  const auto* text = dynamic_cast<const TextObject*>(a.object);
  const bool runsAcross = !text || std::abs(text->PreciseMatrix().a) >= std::abs(text->PreciseMatrix().b);
  const FloatRect both = Common(a.box, b.box);
  return runsAcross ? both.top - both.bottom > kEnough * std::min(a.box.top - a.box.bottom, b.box.top - b.box.bottom)
                    : both.right - both.left > kEnough * std::min(a.box.right - a.box.left, b.box.right - b.box.left);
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

class Sifter {
 public:
  Sifter(const TaggedContent& tagged, const QPD_StructTree& tree) : tagged_(tagged), tree_(tree) {}

  OpenRegions Sift(Region page) {
    ForAllContents(page, [this](const Region& holder, const RegionContent& content) {
      const auto known = tagged_.find(content.object);
      if (known == tagged_.end() || !known->second) return;
      hasTaggedContent_ = true;
      if (holder.type == Region::kFigure) pictures_.push_back(content.box);
    });
    isMostlyTagged_ = IsMostlyTagged(page);
    tags_ = TagsOf(page);
    open_.page = Emptied(page);
    open_.page.copies = std::move(page.copies);
    for (Region& kid : page.kids) Add(std::move(kid));
    open_.last = passed_;
    return std::move(open_);
  }

 private:
  struct Tag {
    bool isTagged = false;
    /// Null for an artifact, and for what tells nothing of the order of reading.
    QPD_StructNode* node = nullptr;
  };
  /// A content of a text, with the region that holds it there.
  struct Word {
    const Region* holder;
    const RegionContent* content;
    Tag tag;
    /// What a word without tags stands beside.
    QPD_StructNode* neighbour = nullptr;
    bool isBefore = false;

    bool GoesAlongWith(const Word& other) const {
      return content->annotation || IsBlank(*content) || IsBlank(*other.content) ||
             StandInOneLine(*content, *other.content);
    }
  };
  enum State { kNothing = 0, kOpen = 1, kTagged = 2, kMixed = 3 };

  using Visit = std::function<void(const Region& holder, const RegionContent& content)>;
  static void ForAllContents(const Region& region, const Visit& visit) {
    for (const RegionContent& content : region.content) visit(region, content);
    for (const Region& kid : region.kids) ForAllContents(kid, visit);
  }

  Tag TagOf(const Region& holder, const RegionContent& content) const {
    if (!content.annotation) {
      const auto known = tagged_.find(content.object);
      return known == tagged_.end() ? Tag() : Tag{true, known->second};
    }
    // The link of a text or a picture that has tags goes around these.
    const auto isTagged = [this](const RegionContent& text) { return tagged_.contains(text.object); };
    const auto isOnLink = [&](const FloatRect& picture) { return HoldsCenter(content.box, picture); };
    if (std::ranges::any_of(holder.content, isTagged) ||
        (holder.type == Region::kLink && std::ranges::any_of(pictures_, isOnLink)))
      return {true, nullptr};
    const QPD_ObjectRef* reference = tree_.FindObject(content.annotation);
    // Where nothing else has tags, the element of the annotation moves to its place.
    const auto isContent = [](QPD_StructNode* kid) { return kid->MarkedContent(); };
    const bool isAlone = reference && std::ranges::count_if(reference->Parent()->Kids(), std::not_fn(isContent)) == 1;
    return {reference && (hasTaggedContent_ || !isAlone), nullptr};
  }

  bool IsMostlyTagged(const Region& page) const {
    int tagged = 0;
    int all = 0;
    ForAllContents(page, [&](const Region&, const RegionContent& content) {
      if (!content.object || content.object->Type() != kPageObjectText) return;
      ++all;
      tagged += tagged_.contains(content.object);
    });
    return 2 * tagged > all;
  }

  /// Programs that tag all text leave out the lines that they draw for the look alone, such as the icon of a button.
  bool IsForTheLook(const Region& figure) const {
    bool isForTheLook = isMostlyTagged_ && figure.type == Region::kFigure;
    ForAllContents(figure, [&](const Region& holder, const RegionContent& content) {
      isForTheLook &= IsBlank(content) || IsDrawing(content) || TagOf(holder, content).isTagged;
    });
    return isForTheLook;
  }

  State StateOf(const Region& region) const {
    int state = kNothing;
    ForAllContents(region, [&](const Region& holder, const RegionContent& content) {
      if (!IsBlank(content)) state |= TagOf(holder, content).isTagged ? kTagged : kOpen;
    });
    return static_cast<State>(state);
  }

  std::vector<QPD_StructNode*> TagsOf(const Region& region) const {
    std::vector<QPD_StructNode*> tags;
    ForAllContents(region, [&](const Region& holder, const RegionContent& content) {
      if (QPD_StructNode* node = IsBlank(content) ? nullptr : TagOf(holder, content).node) tags.push_back(node);
    });
    return tags;
  }

  /// What has tags is read here.
  void Pass(const std::vector<QPD_StructNode*>& tags) {
    if (tags.empty()) return;
    passed_ = tags.back();
    next_ += tags.size();
  }
  QPD_StructNode* Next() const { return next_ < tags_.size() ? tags_[next_] : nullptr; }

  void Put(Region region, const RegionPlace& place) {
    open_.page.kids.push_back(std::move(region));
    open_.places.push_back(place);
  }
  void PutBlock(Region region) {
    if (region.type == Region::kField && passed_ && PutIntoCells({region}, passed_)) return;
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

  void Add(Region region) {
    const State state = StateOf(region);
    if (region.type == Region::kArtifact) {
      Pass(TagsOf(region));
      TakeTagged(&region);
      return Put(std::move(region), {});
    }
    if (state == kTagged) return Pass(TagsOf(region));
    if (IsForTheLook(region)) return Pass(TagsOf(region));
    if (state == kOpen) return PutBlock(std::move(region));
    if (state == kNothing) return;
    if (IsText(region)) return AddText(region);
    if (region.type == Region::kFigure) return AddFigure(std::move(region));
    if (region.type != Region::kTable || PartOf("TR", TagsOf(region))) return AddParts(std::move(region));
    if (LacksCells(region)) return AddRest(std::move(region));
    // Somebody has tagged its words as something else, and what is left is read with these.
    for (Region& row : region.kids) Add(TextOf(std::move(row)));
  }

  /// Some text has no tags, or a picture.
  bool LacksText(const Region& region) const {
    bool lacksText = false;
    ForAllContents(region, [&](const Region& holder, const RegionContent& content) {
      lacksText |= content.object && !IsBlank(content) && !TagOf(holder, content).isTagged;
    });
    return lacksText;
  }

  /// Whole cells have no tags, so that they make a table.
  bool LacksCells(const Region& table) const {
    int cells = 0;
    for (const Region& row : table.kids)
      cells += static_cast<int>(std::ranges::count_if(
          row.kids, [this](const Region& cell) { return StateOf(cell) == kOpen && LacksText(cell); }));
    return cells > 1;
  }

  static Region TextOf(Region row) {
    Region text;
    for (Region& cell : row.kids) std::ranges::move(cell.kids, std::back_inserter(text.kids));
    return text;
  }

  static QPD_StructNode* PartOf(std::string_view type, const std::vector<QPD_StructNode*>& tags) {
    return tags.empty() ? nullptr : host::PartOf(type, tags.front());
  }

  void TakeTagged(Region* region) const {
    std::vector<RegionContent> left;
    for (const RegionContent& content : region->content)
      if (!TagOf(*region, content).isTagged) left.push_back(content);
    region->content = std::move(left);
    for (Region& kid : region->kids) TakeTagged(&kid);
  }

  /// A table or a figure stays one, whatever is missing in it.
  void AddRest(Region region) {
    std::vector<QPD_StructNode*> before;
    std::vector<QPD_StructNode*> behind;
    bool hasBegun = false;
    ForAllContents(region, [&](const Region& holder, const RegionContent& content) {
      const Tag tag = TagOf(holder, content);
      hasBegun |= !tag.isTagged && !IsBlank(content);
      if (tag.node && !IsBlank(content)) (hasBegun ? behind : before).push_back(tag.node);
    });
    const auto isTagged = [this](const Region& row) { return StateOf(row) == kTagged; };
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
    QPD_StructNode* part = PartOf("Figure", TagsOf(region));
    if (!part && !IsMostlyTagged(region)) return AddRest(std::move(region));
    Region text;
    text.kids = std::move(region.kids);
    region.kids.clear();
    Pass(TagsOf(region));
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
      QPD_StructNode* part = host::PartOf(type, node);
      return part && region.type == Region::kTable ? part->Parent() : part;
    };
    const std::vector<QPD_StructNode*> tags = TagsOf(region);
    if (region.type != Region::kTable && !PartOf(type, tags)) JoinLabel(&region);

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
      const State state = StateOf(kid);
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
      if (StateOf(row->kids[i]) != kOpen) continue;
      QPD_StructElement* cell = FindEmptyCell(*row, i);
      if (!cell) continue;
      Fill(cell, std::move(row->kids[i]));
      row->kids[i] = Emptied(row->kids[i]);
    }
  }

  /// Found from the cell beside it that has tags; null when that place is not empty.
  QPD_StructElement* FindEmptyCell(const Region& row, size_t index) {
    const auto find = [&](size_t other) -> QPD_StructElement* {
      QPD_StructNode* tagged = PartOf("TR", TagsOf(row.kids[other]));
      if (!tagged) return nullptr;
      const std::vector<QPD_StructNode*>& cells = tagged->Parent()->Kids();
      const size_t place = (std::ranges::find(cells, tagged) - cells.begin()) + index - other;
      return place < cells.size() ? InnermostEmpty(cells[place]->Element()) : nullptr;
    };
    for (size_t before = index; before-- > 0;)
      if (StateOf(row.kids[before]) == kTagged) return find(before);
    for (size_t behind = index + 1; behind < row.kids.size(); ++behind)
      if (StateOf(row.kids[behind]) == kTagged) return find(behind);
    return nullptr;
  }

  /// The innermost element of the cell; null when something is in it, or will be.
  QPD_StructElement* InnermostEmpty(QPD_StructElement* cell) {
    const auto holdsSomething = [this](const auto& self, QPD_StructNode* node) -> bool {
      if (!node->Element()) return node->ObjectReference() || std::ranges::count(tags_, node) > 0;
      return std::ranges::any_of(node->Element()->Kids(), [&](QPD_StructNode* kid) { return self(self, kid); });
    };
    if (!cell || holdsSomething(holdsSomething, cell)) return nullptr;
    while (cell->Kids().size() == 1 && cell->Kids().front()->Element()) cell = cell->Kids().front()->Element();
    return filled_.contains(cell) ? nullptr : cell;
  }

  /// The kids of the region go into the element.
  void Fill(QPD_StructElement* cell, Region region) {
    filled_.insert(cell);
    Put(std::move(region), {.joins = true, .holder = cell});
  }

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
    std::vector<Word> words = WordsOf(region);
    FindNeighbours(region, &words);
    for (size_t i = 0, end; i < words.size(); i = end) {
      const Word& first = words[i];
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
        const Word& word = words[k];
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

  /// Fields behind the text of a cell stand in the next ones, if these are empty: one in each, or else all in the
  /// first. False where there are none.
  bool PutIntoCells(std::vector<Region> fields, QPD_StructNode* text) {
    QPD_StructNode* cell = host::PartOf("TR", text);
    if (!cell) return false;
    const std::vector<QPD_StructNode*>& row = cell->Parent()->Kids();
    std::vector<QPD_StructElement*> empty;
    for (auto next = std::ranges::find(row, cell) + 1; next != row.end(); ++next) {
      QPD_StructElement* one = InnermostEmpty((*next)->Element());
      if (!one) break;
      empty.push_back(one);
    }
    if (empty.empty()) return false;
    for (size_t i = 0; i < fields.size(); ++i) {
      Region holder;
      holder.kids.push_back(std::move(fields[i]));
      Fill(empty[empty.size() == fields.size() ? i : 0], std::move(holder));
    }
    return true;
  }

  std::vector<Word> WordsOf(const Region& region) const {
    std::vector<Word> words;
    ForAllContents(region, [&](const Region& holder, const RegionContent& content) {
      // A blank goes along with the text before it.
      if (IsBlank(content) && (words.empty() || words.back().tag.isTagged || tagged_.contains(content.object))) return;
      if (isMostlyTagged_ && holder.type == Region::kFigure && IsDrawing(content) && !tagged_.contains(content.object))
        return;
      words.push_back({&holder, &content, TagOf(holder, content)});
      if (!words.back().tag.isTagged && holder.type == Region::kLink) words.back().neighbour = LinkOf(holder);
    });
    return words;
  }

  /// The reference to the annotation in an element that lacks the text of the link; null when there is none.
  QPD_StructNode* LinkOf(const Region& link) const {
    QPD_ObjectRef* reference = tree_.FindObject(link.content.front().annotation);
    return reference && reference->Parent()->MappedTypeInNamespaces() == "Link" ? reference : nullptr;
  }

  /// A word joins the text that stands in its line. So does a line between two others of one paragraph.
  void FindNeighbours(const Region& region, std::vector<Word>* words) const {
    const bool isCell = region.type == Region::kHeaderCell || region.type == Region::kDataCell;
    const auto find = [&](size_t i, size_t step, bool isBefore) {
      Word& word = (*words)[i];
      const Word& other = (*words)[i + step];
      if (word.tag.isTagged || word.neighbour || !(isCell || word.GoesAlongWith(other))) return;
      word.neighbour = other.tag.node ? TextAround(other.tag.node, TagBeyond(*words, i, -step)) : other.neighbour;
      // Office programs tag the label of a check box as a form, without the box.
      if (!word.neighbour && word.holder->type == Region::kField)
        if (QPD_StructNode* label = host::PartOf("Form", other.tag.node)) word.neighbour = label->Parent();
      word.isBefore = other.tag.node ? isBefore : other.isBefore;
    };
    const auto joinBefore = [&](bool withChoices) {
      for (size_t i = 1; i < words->size(); ++i)
        if (withChoices || !(*words)[i].content->precedesLabel) find(i, -1, false);
    };
    joinBefore(false);
    for (size_t i = words->size() - 1; i-- > 0;) find(i, 1, true);
    joinBefore(true);
    for (size_t i = 0; i < words->size(); ++i) {
      Word& word = (*words)[i];
      if (word.tag.isTagged || word.neighbour) continue;
      QPD_StructNode* before = TagBeyond(*words, i, -1);
      QPD_StructNode* behind = TagBeyond(*words, i, 1);
      before = before ? TextAround(before, behind) : nullptr;
      behind = behind ? TextAround(behind, before) : nullptr;
      if (before && behind && before->Parent() == behind->Parent()) word.neighbour = before;
    }
  }

  /// The next tag on that side; null when there is none.
  static QPD_StructNode* TagBeyond(const std::vector<Word>& words, size_t i, size_t step) {
    while ((i += step) < words.size())
      if (words[i].tag.node) return words[i].tag.node;
    return nullptr;
  }

  const TaggedContent& tagged_;
  const QPD_StructTree& tree_;
  bool hasTaggedContent_ = false;
  bool isMostlyTagged_ = false;
  /// Those that have tags.
  std::vector<FloatRect> pictures_;
  /// As they are read; those before `next_` have been passed.
  std::vector<QPD_StructNode*> tags_;
  size_t next_ = 0;
  /// Cells that were empty.
  std::set<const QPD_StructElement*> filled_;
  /// The last of them, unless a block follows it already.
  QPD_StructNode* passed_ = nullptr;
  bool hasBlock_ = false;
  OpenRegions open_;
};

}  // namespace

OpenRegions FindOpenRegions(Region page, const TaggedContent& tagged, const QPD_StructTree& tree) {
  return Sifter(tagged, tree).Sift(std::move(page));
}

}  // namespace host
