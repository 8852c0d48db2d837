#include "platform/host/pdfua/structure_conditions.h"

#include <algorithm>
#include <array>
#include <map>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "platform/host/pdfua/elements.h"
#include "platform/host/pdfua/nesting.h"
#include "platform/host/structure/header_scopes.h"
#include "platform/host/structure/role_map.h"
#include "platform/host/structure/table_layout.h"
#include "platform/host/tagging/heading_levels.h"
#include "platform/host/validation/element_rules.h"
#include "platform/host/validation/texts.h"

namespace host {

namespace {

QPD_Dictionary* RoleMap(const QPD_StructTree& tree) { return tree.Root()->GetDictionary("RoleMap"); }

/// The types whose mapping comes back to a type that was there before.
std::set<std::string_view> CircularTypes(const QPD_Dictionary& map) {
  // The types that were looked at. One counts as circular while the way from it is being followed.
  std::map<std::string_view, bool> isCircular;
  for (const auto& [key, target] : map.Entries()) {
    std::vector<std::string_view> way;
    std::string_view type = key;
    for (; !type.empty() && isCircular.try_emplace(type, true).second; type = map.GetBytes(type)) way.push_back(type);
    const bool comesBack = !type.empty() && isCircular.at(type);
    for (const std::string_view passed : way) isCircular[passed] = comesBack;
  }
  std::set<std::string_view> circular;
  for (const auto& [type, comesBack] : isCircular)
    if (comesBack) circular.insert(type);
  return circular;
}

void ExamineRoleMap(Examination& examination) {
  const QPD_Dictionary* map = RoleMap(*examination.Tree());
  if (!map) return;
  const std::set<std::string_view> circular = CircularTypes(*map);
  for (const auto& [key, target] : map->Entries()) {
    const std::string_view type = key;
    if (circular.contains(type)) {
      examination.Fail(Condition::kCircularMapping);
    } else if (IsStandardType(type)) {
      examination.Fail(Condition::kMappedStandardType);
    }
  }
}

/// True when the element has a text. An empty actual text is one, too: it says that there is nothing to read.
bool HasText(const QPD_StructElement& element) {
  return !IsBlank(element.Text(kStructAlternateText)) || element.Dict()->Has("ActualText");
}

/// The table of a cell, above its row, section and groups.
const QPD_StructElement* TableOf(const QPD_StructElement& cell) {
  const QPD_StructElement* above = cell.Parent();
  while (above && StandardType(*above) != "Table") above = above->Parent();
  return above;
}

bool IsHeader(QPD_StructTree& tree, std::string_view id) {
  const QPD_StructElement* element = tree.FindId(id);
  return element && StandardType(*element) == "TH";
}

bool NamesMissingHeader(QPD_StructTree& tree, const QPD_StructElement& cell) {
  return std::ranges::any_of(HeaderIds(cell), [&](std::string_view id) { return !IsHeader(tree, id); });
}

/// Repairs the headers that a cell names. A data cell that is named becomes a header cell. Names that lead to no cell
/// go.
void RepairHeaders(QPD_StructTree& tree, QPD_StructElement* cell) {
  std::vector<std::string_view> ids = HeaderIds(*cell);
  for (const std::string_view id : ids)
    if (QPD_StructElement* named = tree.FindId(id); named && named != cell && StandardType(*named) == "TD")
      named->SetType("TH");
  if (std::erase_if(ids, [&](std::string_view id) { return !IsHeader(tree, id); }) == 0) return;
  QPD_Array* headers = ids.empty() ? nullptr : NewArray();
  for (const std::string_view id : ids) headers->Add(NewString(id));
  cell->SetAttribute("Table", "Headers", headers);
}

/// True when each data cell of the table names header cells of it. Otherwise these need scopes.
bool NamesAllHeaders(const QPD_StructElement& table) {
  const TableLayout layout(table);
  std::set<std::string_view> known;
  for (const TableCell& cell : layout.Cells())
    if (cell.isHeader) known.insert(cell.element->Id());
  known.erase("");
  bool hasData = false;
  for (const TableCell& cell : layout.Cells()) {
    if (cell.isHeader) continue;
    hasData = true;
    const std::vector<std::string_view> ids = HeaderIds(*cell.element);
    if (ids.empty() || !std::ranges::all_of(ids, [&](auto id) { return known.contains(id); })) return false;
  }
  return hasData;
}

/// The unnumbered headings right below an element.
int CountPlainHeadings(const QPD_StructElement& parent) {
  return static_cast<int>(std::ranges::count_if(parent.Kids(), [](QPD_StructNode* kid) {
    const QPD_StructElement* element = kid->Element();
    return element && StandardType(*element) == "H";
  }));
}

class StructureWalk {
 public:
  explicit StructureWalk(Examination& examination) : examination_(examination) {}

  void Examine(QPD_StructElement* element) {
    const std::string type = StandardType(*element);
    // Only the role map counts, since PDF/UA-1 knows no namespaces.
    if (!IsStandardType(element->MappedType())) examination_.Fail(Condition::kUnmappedType, element);
    ExaminePlace(examination_, element);
    ExamineHeading(element, type);
    if (type == "Figure" && !HasText(*element)) examination_.Fail(Condition::kFigureWithoutText, element);
    if (type == "Formula" && !HasText(*element)) examination_.Fail(Condition::kFormulaWithoutText, element);
    if (type == "TD" && NamesMissingHeader(*examination_.Tree(), *element))
      examination_.Fail(Condition::kHeaderWithoutScope, element);
    if (type == "TH") ExamineHeader(element);
    if (type == "Note") ExamineNote(element);
  }

 private:
  void ExamineHeading(QPD_StructElement* element, const std::string& type) {
    if (CountPlainHeadings(*element) > 1) examination_.Fail(Condition::kSeveralHeadings, element);
    const int level = HeadingLevel(type);
    hasPlain_ = hasPlain_ || type == "H";
    if (level == 0 && type != "H") return;
    if (level > 0) {
      if (last_ == 0 && level > 1) examination_.Fail(Condition::kFirstHeading, element);
      if (last_ > 0 && level > last_ + 1) examination_.Fail(Condition::kSkippedHeading, element);
      last_ = level;
    }
    if (hasPlain_ && last_ > 0) examination_.Fail(Condition::kMixedHeadings, element);
  }

  void ExamineHeader(QPD_StructElement* cell) {
    if (HasScope(*cell)) return;
    const QPD_StructElement* table = TableOf(*cell);
    if (table != table_) {
      table_ = table;
      worksByIds_ = table && NamesAllHeaders(*table);
    }
    if (!worksByIds_) examination_.Fail(Condition::kHeaderWithoutScope, cell);
  }

  void ExamineNote(QPD_StructElement* note) {
    if (note->Id().empty()) {
      examination_.Fail(Condition::kNoteWithoutId, note);
    } else if (!ids_.insert(note->Id()).second) {
      examination_.Fail(Condition::kNoteIdTwice, note);
    }
  }

  Examination& examination_;
  int last_ = 0;
  bool hasPlain_ = false;
  const QPD_StructElement* table_ = nullptr;
  bool worksByIds_ = false;
  std::set<std::string_view> ids_;
};

/// The letters of a name, all of them small.
std::string LettersOf(std::string_view name) {
  std::string letters;
  for (const char c : name)
    if (std::isalpha(static_cast<unsigned char>(c))) letters += static_cast<char>(std::tolower(c));
  return letters;
}

/// The likely type of an element whose type is unknown, by its name or by what it holds.
std::string LikelyType(const QPD_StructElement& element) {
  const std::string meant = StandardType(element);
  if (IsStandardType(meant)) return meant;
  // The names of notes in PDF 2.0, and Word's names for notes and pictures.
  constexpr std::pair<std::string_view, const char*> kOtherNames[] = {
      {"fenote", "Note"}, {"footnote", "Note"}, {"endnote", "Note"}, {"inlineshape", "Figure"}};
  for (const std::string& name : {LettersOf(meant), LettersOf(element.Type())}) {
    for (const auto& [other, known] : kOtherNames)
      if (name == other) return known;
    for (const char* known :
         {"P", "Span", "Div", "Sect", "Part", "Art", "Figure", "Table", "Link", "Note", "Quote", "Code"})
      if (name == LettersOf(known)) return known;
  }
  return std::string(PlainType(element));
}

/// True when the name of the type means the thing itself and not a style, since some writers name both alike. Pictures
/// have a place on their page, tables and lists have parts.
bool IsNoStyle(const QPD_StructElement& element) {
  return element.Attribute("Layout", "BBox") || HasText(element) ||
         std::ranges::any_of(element.Kids(), [](QPD_StructNode* kid) {
           const std::string type = kid->Element() ? StandardType(*kid->Element()) : std::string();
           return std::ranges::count(std::to_array({"TR", "THead", "TBody", "TFoot", "LI", "TOCI"}), type) > 0;
         });
}

/// Removes the mapping of a standard type, which must keep its meaning. When an author has named a style like one and
/// mapped it to another type, its elements get that type.
void RemoveMapping(const QPD_StructTree& tree, const std::string& type) {
  QPD_Dictionary& map = *RoleMap(tree);
  const std::string meant = MapType(tree.Root(), map.GetBytes(type));
  map.Remove(type);
  if (meant == type || !IsStandardType(type) || !IsStandardType(meant)) return;
  ForAllElements(tree.Kids(), [&](QPD_StructElement* element) {
    if (element->Type() == type && !element->Dict()->Has("NS") && !IsNoStyle(*element)) element->SetType(meant);
  });
}

/// Maps the styles of headings to headings, since some writers map them to a plain paragraph.
void MapHeadingStyles(const QPD_StructTree& tree) {
  QPD_Dictionary* map = RoleMap(tree);
  if (!map) return;
  for (const char level : std::string("123456"))
    if (const std::string style = std::string("Heading ") + level; map->IsName(style, "P"))
      map->Set(style, NewName(std::string("H") + level));
}

/// The level of an unnumbered heading, by its depth.
int LevelOf(const QPD_StructElement& heading) {
  int level = HeadingLevel(StandardType(heading));
  if (level > 0) return level;
  for (const QPD_StructElement* above = heading.Parent(); above; above = above->Parent())
    level += CountPlainHeadings(*above) > 0;
  return level;
}

}  // namespace

void ExamineStructure(Examination& examination) {
  if (!examination.Tree()) return;
  ExamineRoleMap(examination);
  StructureWalk walk(examination);
  ForAllElements(examination.Tree()->Kids(), [&](QPD_StructElement* element) { walk.Examine(element); });
}

void RepairTypes(QPD_Document& document, const std::vector<Failure>& failures) {
  QPD_StructTree* tree = QPD_StructTree::Of(&document);
  if (QPD_Dictionary* map = RoleMap(*tree)) {
    const std::set<std::string_view> circular = CircularTypes(*map);
    std::vector<std::string> wrong;
    for (const auto& [key, target] : map->Entries())
      if (const std::string_view type = key; IsStandardType(type) || circular.contains(type)) wrong.emplace_back(type);
    for (const std::string& type : wrong) RemoveMapping(*tree, type);
  }
  for (const Failure& failure : failures) {
    if (failure.condition != Condition::kUnmappedType) continue;
    QPD_StructElement& element = *ElementOf(failure);
    // The type may be right by now, since an element before this one may have had the same.
    if (IsStandardType(element.MappedType())) continue;
    if (element.Type().empty()) {
      element.SetType(LikelyType(element));
      continue;
    }
    if (!RoleMap(*tree)) tree->Root()->Set("RoleMap", NewDictionary());
    RoleMap(*tree)->Set(element.Type(), NewName(LikelyType(element)));
  }
}

void RepairHeadings(QPD_Document& document, const std::vector<Failure>&) {
  MapHeadingStyles(*QPD_StructTree::Of(&document));
  // All levels are measured before the first heading changes.
  std::vector<std::pair<QPD_StructElement*, int>> headings;
  ForAllElements(QPD_StructTree::Of(&document)->Kids(), [&](QPD_StructElement* element) {
    if (const std::string type = StandardType(*element); type == "H" || HeadingLevel(type))
      headings.emplace_back(element, LevelOf(*element));
  });
  HeadingLevels levels;
  for (const auto& [heading, level] : headings) {
    const std::string type = "H" + std::to_string(levels.Next(level));
    if (StandardType(*heading) != type) heading->SetType(type);
  }
}

void RepairHeaderCells(QPD_Document& document, const std::vector<Failure>& failures) {
  QPD_StructTree& tree = *QPD_StructTree::Of(&document);
  for (const Failure& failure : failures) RepairHeaders(tree, ElementOf(failure));
  // The last table that got scopes. By these a cell finds a header that it has lost.
  const QPD_StructElement* scoped = nullptr;
  for (const Failure& failure : failures)
    if (const QPD_StructElement* table = TableOf(*ElementOf(failure)); table && std::exchange(scoped, table) != table)
      WriteScopes(*table);
}

void RepairNotes(QPD_Document& document, const std::vector<Failure>& failures) {
  QPD_StructTree* tree = QPD_StructTree::Of(&document);
  int number = 0;
  for (const Failure& failure : failures) {
    std::string id;
    do {
      id = "Note" + std::to_string(++number);
    } while (tree->FindId(id));
    ElementOf(failure)->SetId(id);
  }
}

void RepairFrames(QPD_Document&, const std::vector<Failure>& failures) {
  for (const Failure& failure : failures)
    if (QPD_StructElement& figure = *ElementOf(failure); IsPictureFrame(figure)) figure.SetType("Div");
}

}  // namespace host
