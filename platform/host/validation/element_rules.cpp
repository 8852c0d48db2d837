/*
 * Judges one structure element by the facts that a walk through the tree has gathered, and appends
 * each broken rule to the caller's list without clearing it. ExamineElement looks at the parent
 * first, then at the alternate text, and for a table at its rows and cells. Figures and formulas
 * can do without a text when IsPictureFrame or IsSpelledOut finds that their content speaks for
 * itself. The counts in the facts must be complete, so an element can be examined only after
 * everything below it was seen.
 */
#include "platform/host/validation/element_rules.h"

#include <algorithm>
#include <initializer_list>

#include "platform/host/validation/annotations.h"
#include "platform/host/validation/shown_content.h"
#include "platform/host/validation/table_rules.h"
#include "platform/host/validation/texts.h"
#include "platform/interface/figure_parts.h"

namespace host {

namespace {

bool IsOneOf(const std::string& type, std::initializer_list<const char*> types) {
  return std::ranges::find(types, type) != types.end();
}

// The parent type is empty at the top level, so a row, a cell or a list item that stands there
// breaks its rule as well.
void ExamineParent(const ElementFacts& facts, std::vector<AccessibilityRule>* broken) {
  const std::string& parent = facts.parentType;
  if (facts.type == "TR" && !IsOneOf(parent, {"Table", "THead", "TBody", "TFoot"})) broken->push_back(kTableRowsRule);
  if (IsOneOf(facts.type, {"TH", "TD"}) && parent != "TR") broken->push_back(kTableCellsRule);
  if (facts.type == "LI" && parent != "L") broken->push_back(kListItemsRule);
  // Only a label is excused by holdsLabels. An LBody outside an LI breaks the rule even within a
  // note or a heading.
  if ((facts.type == "LBody" || (facts.type == "Lbl" && !facts.holdsLabels)) && parent != "LI")
    broken->push_back(kListItemPartsRule);
}

// Follows the file specification to its embedded stream and goes by the stream's Subtype, not by a
// file name. A missing step on the way, or a null file, gives false.
bool IsMathMlFile(QPD_Object* file) {
  const QPD_Dictionary* specification = file ? file->Dictionary() : nullptr;
  const QPD_Dictionary* streams = specification ? specification->GetDictionary("EF") : nullptr;
  const QPD_Dictionary* stream = streams ? streams->GetDictionary("F") : nullptr;
  return stream && stream->IsName("Subtype", "application/mathml+xml");
}

/// True when the element holds an annotation that only shows something. Form fields have a rule of their own, and a
/// link is read by its text.
bool HoldsMuteAnnotation(const ElementFacts& facts) {
  // Looks at direct kids only. Annotations deeper down are judged with the element that holds
  // them.
  return std::ranges::any_of(facts.element->Kids(), [&](QPD_StructNode* kid) {
    const QPD_ObjectRef* reference = kid->ObjectReference();
    if (!reference || !reference->Target() || reference->TargetKind() != kStructAnnotation) return false;
    const QPD_Dictionary& annotation = *reference->Target();
    if (!IsVisible(annotation, kid->Page()) || !IsBlank(annotation.GetText("Contents"))) return false;
    // Content beyond the annotations is what a link is read by. With one piece of text and one
    // annotation, 2 > 1 holds and the link has text; with the annotation alone, 1 > 1 fails and it
    // is mute.
    const bool hasText = annotation.IsName("Subtype", "Link") && facts.contents > facts.annotations;
    return !hasText && !annotation.IsName("Subtype", "Widget");
  });
}

FigureKid<QPD_StructNode*> MakeKid(QPD_StructElement* element) {
  const std::string type = StandardType(*element);
  const FigureKidKind kind = type == "Figure"    ? FigureKidKind::kFigure
                             : type == "Caption" ? FigureKidKind::kCaption
                                                 : FigureKidKind::kOtherElement;
  // The last value tells whether the kid brings a text of its own. One of blanks does not count.
  return {element, kind, !IsBlank(element->Text(kStructAlternateText)) || !IsBlank(element->Text(kStructActualText))};
}

// The node must be an element, since its kids are read without a test. Kids that are neither
// elements nor marked content, such as annotations, are dropped.
std::vector<FigureKid<QPD_StructNode*>> FigureKidsOf(QPD_StructNode* element) {
  std::vector<FigureKid<QPD_StructNode*>> kids;
  for (QPD_StructNode* kid : element->Element()->Kids()) {
    if (QPD_StructElement* inner = kid->Element())
      kids.push_back(MakeKid(inner));
    else if (kid->MarkedContent())
      kids.push_back({kid});
  }
  return kids;
}

// An element with an alternate text is examined only for what that text may spoil, and one without
// only for whether it needs one.
void ExamineAlternateText(const ElementFacts& facts, std::vector<AccessibilityRule>* broken) {
  if (facts.hasAlternateText) {
    if (facts.isReplaced) broken->push_back(kNestedAlternateTextRule);
    // Can come on top of the rule before: a nested text without content breaks both.
    if (facts.contents == 0) broken->push_back(kAlternateTextWithoutContentRule);
    // The text of an element that stands for the annotation itself, or holds nothing else, describes the annotation
    // and hides nothing.
    if (facts.showsAnnotation && facts.contents > 1 && !IsOneOf(facts.type, {"Link", "Annot", "Form"}))
      broken->push_back(kHiddenAnnotationRule);
    return;
  }
  // A text of its own or one further up is read in place of the content, so none of the rules
  // about a missing text applies.
  if (facts.hasActualText || facts.isReplaced) return;
  if (facts.type == "Figure" && !IsPictureFrame(*facts.element)) broken->push_back(kFigureTextRule);
  // Both reasons share one test, so that a formula with a mute annotation adds the rule once.
  if ((facts.type == "Formula" && !IsSpelledOut(*facts.element)) || HoldsMuteAnnotation(facts))
    broken->push_back(kOtherAlternateTextRule);
}

}  // namespace

bool IsSpelledOut(const QPD_StructElement& formula) {
  // "AF" may hold one file or an array of them. For a single file the loop does not run, and the
  // file is tested after it.
  QPD_Object* files = formula.Dict()->Value("AF");
  const QPD_Array* several = files ? files->Array() : nullptr;
  for (int i = 0; several && i < several->Count(); ++i)
    if (IsMathMlFile(several->Value(i))) return true;
  return IsMathMlFile(files) || std::ranges::any_of(formula.Kids(), [](QPD_StructNode* kid) {
           const QPD_StructElement* element = kid->Element();
           return element && StandardType(*element) == "math";
         });
}

bool IsPictureFrame(QPD_StructElement& figure) {
  const FigureParts<QPD_StructNode*> parts(&figure, FigureKidsOf);
  std::vector<const QPD_MarkedContentRef*> pictures;
  // All pictures are gathered before the test below, since a piece of content is compared with the
  // whole list to see whether it goes around them.
  for (QPD_StructNode* content : parts.pictures) pictures.push_back(content->MarkedContent());
  return parts.IsPictureFrame([&](QPD_StructNode* content) {
    return ShowsNothing(*content->MarkedContent()) || GoesAround(*content->MarkedContent(), pictures);
  });
}

std::string StandardType(const QPD_StructElement& element) { return element.MappedTypeInNamespaces(); }

bool TakesLabels(const std::string& type) {
  return IsOneOf(type, {"TOCI", "Note", "FENote", "BibEntry", "Caption", "Formula", "Form", "H"}) || HeadingLevel(type);
}

// Headings never add a rule here. The order of the calls is the order in which the rules reach the
// list.
void ExamineElement(const ElementFacts& facts, std::vector<AccessibilityRule>* broken) {
  ExamineParent(facts, broken);
  ExamineAlternateText(facts, broken);
  if (facts.type == "Table") ExamineTable(*facts.element, broken);
}

}  // namespace host
