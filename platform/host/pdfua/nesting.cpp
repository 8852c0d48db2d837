#include "platform/host/pdfua/nesting.h"

#include <algorithm>
#include <string_view>

#include "platform/host/pdfua/elements.h"
#include "platform/host/pdfua/table_filler.h"
#include "platform/host/structure/table_layout.h"
#include "platform/host/validation/element_rules.h"
#include "platform/interface/nested_types.h"

namespace host {

namespace {

bool Allows(const std::vector<std::string_view>& types, std::string_view type) {
  return types.empty() || std::ranges::find(types, type) != types.end();
}

int CountKids(const QPD_StructElement& parent, std::string_view type) {
  return static_cast<int>(std::ranges::count_if(parent.Kids(), [&](QPD_StructNode* kid) {
    const QPD_StructElement* element = kid->Element();
    return element && StandardType(*element) == type;
  }));
}

std::string TypeOf(const QPD_StructElement* element) { return element ? StandardType(*element) : std::string(); }

/// The element that holds this one, without groups that stand for nothing. Null at the top level.
QPD_StructElement* HolderOf(const QPD_StructElement& element) {
  QPD_StructElement* holder = element.Parent();
  while (holder && StandardType(*holder) == "NonStruct") holder = holder->Parent();
  return holder;
}

/// The type that has to stand between the two; empty when nothing helps.
std::string_view MissingBetween(const std::string& parent, const std::string& type) {
  if (type == "NonStruct") return {};
  const NestedType* outer = FindNestedType(parent);
  if (outer && !Allows(outer->kids, type)) return outer->kids.front();
  const NestedType* inner = FindNestedType(type);
  return inner && !Allows(inner->parents, parent) ? inner->parents.front() : std::string_view();
}

/// True for a caption at a wrong place. It must be the first or the last thing in a table, and the first one in a list.
/// Elsewhere it stands beside what it is about, such as a picture in a cell.
bool IsMisplacedCaption(const QPD_StructElement& element, const std::string& parent) {
  const QPD_StructElement* holder = element.Parent();
  const NestedType* rule = FindNestedType(parent);
  if (!holder || !rule || std::ranges::count(rule->kids, "Caption") == 0) return false;
  const bool isFirst = holder->Kids().front() == &element;
  const bool isLast = holder->Kids().back() == &element;
  return !(isFirst || (parent == "Table" && isLast));
}

}  // namespace

void ExaminePlace(Examination& examination, QPD_StructElement* element) {
  const std::string type = StandardType(*element);
  const std::string parent = TypeOf(HolderOf(*element));
  if (!MissingBetween(parent, type).empty()) {
    const NestedType* rule = FindNestedType(type);
    const bool isOwn = rule && !Allows(rule->parents, parent);
    return examination.Fail((isOwn ? rule : FindNestedType(parent))->condition, element);
  }
  if (type == "Caption" && IsMisplacedCaption(*element, parent))
    return examination.Fail(FindNestedType(parent)->condition, element);
  if (type != "Table") return;
  const int heads = CountKids(*element, "THead");
  const int feet = CountKids(*element, "TFoot");
  const bool isWhole = heads + feet == 0 || CountKids(*element, "TBody") > 0;
  if (heads > 1 || feet > 1 || !isWhole || CountKids(*element, "Caption") > 1 || !TableLayout(*element).IsRegular())
    examination.Fail(Condition::kTableParts, element);
}

namespace {

const std::vector<QPD_StructNode*>& SiblingsOf(const QPD_StructTree& tree, const QPD_StructNode& node) {
  return node.Parent() ? node.Parent()->Kids() : tree.Kids();
}

/// Puts an element of that type around the kids of the parent, from `first` up to `end`.
QPD_StructElement* Wrap(QPD_StructTree& tree, QPD_StructElement* parent, int first, int end, std::string_view type) {
  const std::vector<QPD_StructNode*>& siblings = parent ? parent->Kids() : tree.Kids();
  const std::vector<QPD_StructNode*> inside(siblings.begin() + first, siblings.begin() + end);
  QPD_StructElement* wrapper = tree.NewElement(type, inside.front()->Page());
  tree.Insert(wrapper, parent, first);
  for (QPD_StructNode* node : inside) tree.Insert(node, wrapper, static_cast<int>(wrapper->Kids().size()));
  return wrapper;
}

/// Puts an element around this one and its neighbours that lack the same.
void WrapWithNeighbours(QPD_StructTree& tree, QPD_StructElement* element, std::string_view missing) {
  QPD_StructElement* parent = element->Parent();
  const std::string around = TypeOf(HolderOf(*element));
  const std::vector<QPD_StructNode*>& siblings = SiblingsOf(tree, *element);
  const int first = static_cast<int>(std::ranges::find(siblings, element) - siblings.begin());
  int end = first + 1;
  const auto lacksTheSame = [&](QPD_StructNode* node) {
    return node->Element() && MissingBetween(around, StandardType(*node->Element())) == missing;
  };
  // Pieces of a row are not joined, since each is a cell of its own; nor are things in a list.
  const NestedType* outer = FindNestedType(around);
  const bool isAlone = outer && !outer->kids.empty() && !Allows(outer->kids, StandardType(*element)) &&
                       !FindNestedType(StandardType(*element));
  while (!isAlone && end < static_cast<int>(siblings.size()) && lacksTheSame(siblings[end])) ++end;
  Wrap(tree, parent, first, end, missing);
}

/// True for the label or the body of a list item, and for a group that holds such.
bool IsItemPart(QPD_StructNode* node) {
  const std::string type = TypeOf(node->Element());
  return Allows(FindNestedType(std::string_view("LI"))->kids, type) ||
         (type == "NonStruct" && std::ranges::any_of(node->Element()->Kids(), IsItemPart));
}

/// Puts what stands behind the body of an item into it. Without a body, all but the label becomes one.
void FillItem(QPD_StructTree& tree, QPD_StructElement* item) {
  const bool hasBody = CountKids(*item, "LBody") > 0;
  QPD_StructElement* body = nullptr;
  for (QPD_StructNode* kid : std::vector(item->Kids())) {
    if (IsItemPart(kid)) {
      body = TypeOf(kid->Element()) == "LBody" ? kid->Element() : nullptr;
    } else if (body) {
      tree.Insert(kid, body, static_cast<int>(body->Kids().size()));
    } else if (!hasBody || (kid->Element() && !MissingBetween("LI", TypeOf(kid->Element())).empty())) {
      const int place = static_cast<int>(std::ranges::find(item->Kids(), kid) - item->Kids().begin());
      body = Wrap(tree, item, place, place + 1, "LBody");
    }
  }
}

/// Joins all captions of a table, a list or a table of contents.
void JoinCaptions(QPD_StructTree& tree, const QPD_StructElement& holder) {
  QPD_StructElement* caption = nullptr;
  for (QPD_StructNode* kid : std::vector(holder.Kids())) {
    if (TypeOf(kid->Element()) != "Caption") continue;
    if (!caption) {
      caption = kid->Element();
      continue;
    }
    for (QPD_StructNode* part : std::vector(kid->Element()->Kids()))
      tree.Insert(part, caption, static_cast<int>(caption->Kids().size()));
    tree.Remove(kid);
  }
}

/// Puts the parts of a table in order: one head, one foot, neither of them without a body, and no loose rows beside
/// sections.
void ArrangeTable(QPD_StructTree& tree, QPD_StructElement* table) {
  QPD_StructElement* head = nullptr;
  QPD_StructElement* foot = nullptr;
  bool hasBody = false;
  // Turns a further head or foot into a body, since its rows are like any other.
  const auto makeBody = [&](QPD_StructElement* part) {
    part->SetType("TBody");
    hasBody = true;
  };
  for (QPD_StructNode* kid : std::vector(table->Kids())) {
    QPD_StructElement* part = kid->Element();
    const std::string type = TypeOf(part);
    hasBody = hasBody || type == "TBody";
    if (type == "THead" && head) {
      makeBody(part);
    } else if (type == "THead") {
      head = part;
    } else if (type == "TFoot") {
      // Only the last foot stays, as it is that of the whole table.
      if (foot) makeBody(foot);
      foot = part;
    }
  }
  if (hasBody || (!head && !foot)) return;
  const auto rows = [](QPD_StructNode* kid) { return TypeOf(kid->Element()) == "TR"; };
  const auto first = std::ranges::find_if(table->Kids(), rows);
  if (first == table->Kids().end()) return makeBody(foot ? foot : head);
  const auto end = std::find_if_not(first, table->Kids().end(), rows);
  Wrap(tree, table, static_cast<int>(first - table->Kids().begin()), static_cast<int>(end - table->Kids().begin()),
       "TBody");
}

}  // namespace

void RepairNesting(QPD_Document& document, const std::vector<Failure>& failures) {
  QPD_StructTree* tree = QPD_StructTree::Of(&document);
  ContentBoxes boxes(document);
  MergedCells merged(document, boxes);
  std::vector<QPD_StructElement*> tables;
  for (const Failure& failure : failures) {
    QPD_StructElement* element = ElementOf(failure);
    const std::string type = StandardType(*element);
    // Looked up again each time, since an element around a neighbour may have mended it already.
    const auto findMissing = [&] { return MissingBetween(TypeOf(HolderOf(*element)), type); };
    if (findMissing() == "LBody") {
      // All items of the list are filled, so that they look alike, also those that the standard allows as they are.
      for (QPD_StructNode* item : std::vector(SiblingsOf(*tree, *HolderOf(*element))))
        if (TypeOf(item->Element()) == "LI") FillItem(*tree, item->Element());
    }
    if (const std::string_view missing = findMissing(); !missing.empty()) {
      WrapWithNeighbours(*tree, element, missing);
    } else if (type == "Table") {
      JoinCaptions(*tree, *element);
      ArrangeTable(*tree, element);
      tables.push_back(element);
    } else if (type == "Caption" && IsMisplacedCaption(*element, TypeOf(HolderOf(*element)))) {
      JoinCaptions(*tree, *element->Parent());
      if (tree->Contains(element)) tree->Insert(element, element->Parent(), 0);
    }
  }
  // The tables are filled last, when everything in their rows is a cell.
  for (const QPD_StructElement* table : tables) FillTable(*tree, *table, boxes, merged);
}

}  // namespace host
