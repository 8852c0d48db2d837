#include "platform/host/validation/structure_rules.h"

#include <algorithm>
#include <charconv>
#include <initializer_list>

#include "platform/host/validation/table_rules.h"

namespace host {

namespace {

bool IsOneOf(const std::string& type, std::initializer_list<const char*> types) {
  return std::ranges::find(types, type) != types.end();
}

bool HasVisibleText(const std::u16string& text) {
  return std::ranges::any_of(text, [](char16_t c) { return c > u' ' && c != 0xA0 && c != 0x3000; });
}

/// 1 for "H1" and so on; 0 for everything else.
int HeadingLevel(const std::string& type) {
  int level = 0;
  if (type.size() < 2 || type[0] != 'H') return 0;
  const auto [end, error] = std::from_chars(type.data() + 1, type.data() + type.size(), level);
  return error == std::errc() && end == type.data() + type.size() ? level : 0;
}

}  // namespace

void StructureRules::Examine(const QPD_StructTree& tree, const std::function<bool()>& goesOn) {
  for (QPD_StructNode* top : tree.Kids()) {
    Enter(top->Element());
    while (!path_.empty()) {
      Level& level = path_.back();
      if (level.nextKid == level.element->Kids().size()) {
        Leave();
        if (!goesOn()) return;
        continue;
      }
      QPD_StructNode* kid = level.element->Kids()[level.nextKid++];
      if (QPD_StructElement* element = kid->Element()) {
        Enter(element);
      } else if (const QPD_MarkedContentRef* content = kid->MarkedContent()) {
        level.hasContent = level.hasContent || pages_.IsPresent(*content);
      } else if (const QPD_ObjectRef* object = kid->ObjectReference(); object && object->Target()) {
        level.hasContent = true;
        level.hasAnnotation = level.hasAnnotation || object->TargetKind() == kStructAnnotation;
      }
    }
  }
}

void StructureRules::Enter(QPD_StructElement* element) {
  const bool isInsideAlternateText = !path_.empty() && path_.back().hasAlternateText;
  const std::string parent = path_.empty() ? std::string() : path_.back().type;
  Level level{.element = element, .type = StandardType(*element)};
  ExamineParent(level, parent);
  ExamineHeading(level);
  if (level.type == "Table") ExamineTable(*element, findings_);
  level.hasAlternateText = HasVisibleText(element->Text(kStructAlternateText));
  ExamineAlternateText(level, isInsideAlternateText);
  level.hasAlternateText = level.hasAlternateText || isInsideAlternateText;
  path_.push_back(std::move(level));
}

void StructureRules::Leave() {
  const Level level = std::move(path_.back());
  path_.pop_back();
  const QPD_ValidatorElementLocation place{level.element};
  if (HasVisibleText(level.element->Text(kStructAlternateText))) {
    if (!level.hasContent) findings_.Fail(Rule::kAlternateTextWithoutContent, place);
    // The text of an element that stands for the annotation itself describes it.
    if (level.hasAnnotation && !IsOneOf(level.type, {"Link", "Annot", "Form"}))
      findings_.Fail(Rule::kHiddenAnnotation, place);
  }
  if (path_.empty()) return;
  path_.back().hasContent = path_.back().hasContent || level.hasContent;
  path_.back().hasAnnotation = path_.back().hasAnnotation || level.hasAnnotation;
}

void StructureRules::ExamineParent(const Level& level, const std::string& parent) {
  const QPD_ValidatorElementLocation place{level.element};
  if (level.type == "TR" && !IsOneOf(parent, {"Table", "THead", "TBody", "TFoot"}))
    findings_.Fail(Rule::kTableRows, place);
  if (IsOneOf(level.type, {"TH", "TD"}) && parent != "TR") findings_.Fail(Rule::kTableCells, place);
  if (level.type == "LI" && parent != "L") findings_.Fail(Rule::kListItems, place);
  if (IsOneOf(level.type, {"Lbl", "LBody"}) && parent != "LI") findings_.Fail(Rule::kListItemParts, place);
}

void StructureRules::ExamineAlternateText(const Level& level, bool isInsideAlternateText) {
  const QPD_ValidatorElementLocation place{level.element};
  if (level.hasAlternateText) {
    if (isInsideAlternateText) findings_.Fail(Rule::kNestedAlternateText, place);
    return;
  }
  if (isInsideAlternateText || !IsOneOf(level.type, {"Figure", "Formula"}) ||
      HasVisibleText(level.element->Text(kStructActualText)))
    return;
  findings_.Fail(level.type == "Figure" ? Rule::kFigures : Rule::kOtherAlternateText, place);
}

void StructureRules::ExamineHeading(const Level& level) {
  const int heading = HeadingLevel(level.type);
  if (heading == 0) return;
  if (heading > lastHeading_ + 1) findings_.Fail(Rule::kHeadings, QPD_ValidatorElementLocation{level.element});
  lastHeading_ = heading;
}

}  // namespace host
