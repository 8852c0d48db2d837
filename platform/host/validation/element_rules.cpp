#include "platform/host/validation/element_rules.h"

#include <algorithm>
#include <charconv>
#include <initializer_list>

#include "platform/host/validation/table_rules.h"

namespace host {

namespace {

bool IsOneOf(const std::string& type, std::initializer_list<const char*> types) {
  return std::ranges::find(types, type) != types.end();
}

void ExamineParent(const ElementFacts& facts, std::vector<Rule>* broken) {
  const std::string& parent = facts.parentType;
  if (facts.type == "TR" && !IsOneOf(parent, {"Table", "THead", "TBody", "TFoot"})) broken->push_back(Rule::kTableRows);
  if (IsOneOf(facts.type, {"TH", "TD"}) && parent != "TR") broken->push_back(Rule::kTableCells);
  if (facts.type == "LI" && parent != "L") broken->push_back(Rule::kListItems);
  if ((facts.type == "LBody" || (facts.type == "Lbl" && !facts.holdsLabels)) && parent != "LI")
    broken->push_back(Rule::kListItemParts);
}

/// A formula that is spelled out can be read without another text.
bool IsMathMl(const QPD_StructElement& formula) {
  return std::ranges::any_of(formula.Kids(), [](QPD_StructNode* kid) {
    const QPD_StructElement* element = kid->Element();
    return element && StandardType(*element) == "math";
  });
}

void ExamineAlternateText(const ElementFacts& facts, std::vector<Rule>* broken) {
  if (facts.hasAlternateText) {
    if (facts.isReplaced) broken->push_back(Rule::kNestedAlternateText);
    if (!facts.hasContent) broken->push_back(Rule::kAlternateTextWithoutContent);
    // The text of an element that stands for the annotation itself describes it.
    if (facts.hasAnnotation && !IsOneOf(facts.type, {"Link", "Annot", "Form"}))
      broken->push_back(Rule::kHiddenAnnotation);
    return;
  }
  if (facts.hasActualText || facts.isReplaced) return;
  if (facts.type == "Figure") broken->push_back(Rule::kFigures);
  if (facts.type == "Formula" && !IsMathMl(*facts.element)) broken->push_back(Rule::kOtherAlternateText);
}

}  // namespace

std::string StandardType(const QPD_StructElement& element) { return element.MappedTypeInNamespaces(); }

bool TakesLabels(const std::string& type) {
  return IsOneOf(type, {"TOCI", "Note", "FENote", "BibEntry", "Caption", "Formula", "Form", "H"}) || HeadingLevel(type);
}

int HeadingLevel(const std::string& type) {
  int level = 0;
  if (type.size() < 2 || type[0] != 'H') return 0;
  const auto [end, error] = std::from_chars(type.data() + 1, type.data() + type.size(), level);
  return error == std::errc() && end == type.data() + type.size() ? level : 0;
}

void ExamineElement(const ElementFacts& facts, std::vector<Rule>* broken) {
  ExamineParent(facts, broken);
  ExamineAlternateText(facts, broken);
  if (facts.type == "Table") ExamineTable(*facts.element, broken);
}

}  // namespace host
