/*
 * Walks the structure tree downwards with a stack of its own and upwards through the parents, to
 * find languages, fallback types and header ids.
 */
#include "platform/host/pdfua/elements.h"

#include <algorithm>

#include "platform/host/validation/element_rules.h"
#include "platform/host/validation/texts.h"

namespace host {

void ForAllElements(const std::vector<QPD_StructNode*>& top, const std::function<void(QPD_StructElement*)>& action) {
  // The last entry is visited next, so siblings go in backwards: kids A and B wait as B, A.
  std::vector<QPD_StructNode*> waiting(top.rbegin(), top.rend());
  while (!waiting.empty()) {
    QPD_StructElement* element = waiting.back()->Element();
    waiting.pop_back();
    if (!element) continue;
    action(element);
    // Kids are read after the action, so the element must still exist then.
    waiting.insert(waiting.end(), element->Kids().rbegin(), element->Kids().rend());
  }
}

std::u16string LanguageOf(const QPD_StructElement* element) {
  // A value that IsLanguage rejects does not end the search.
  for (; element; element = element->Parent())
    if (std::u16string language = element->Dict()->GetText("Lang"); IsLanguage(language)) return language;
  return {};
}

namespace {

bool LiesInFormula(const QPD_StructElement& element) {
  const QPD_StructElement* above = element.Parent();
  while (above && StandardType(*above) != "Formula") above = above->Parent();
  return above;
}

}  // namespace

std::string_view PlainType(const QPD_StructElement& element) {
  const bool holdsElements = std::ranges::any_of(element.Kids(), [](QPD_StructNode* kid) { return kid->Element(); });
  const std::string around = element.Parent() ? StandardType(*element.Parent()) : std::string();
  // Below a P or a heading the answer is Span; below a Sect it is Div for an element that holds
  // others, else P.
  const bool isInLine = around == "P" || around == "Span" || around == "Link" || around == "Lbl" ||
                        HeadingLevel(around) || LiesInFormula(element);
  return isInLine ? "Span" : holdsElements ? "Div" : "P";
}

std::vector<std::string_view> HeaderIds(const QPD_StructElement& cell) {
  QPD_Object* headers = cell.Attribute("Table", "Headers");
  std::vector<std::string_view> ids;
  if (headers && headers->Array())
    for (QPD_Object* id : headers->Array()->Elements()) ids.push_back(id->Bytes());
  return ids;
}

// Throws std::bad_variant_access for a failure that was recorded with another kind of place.
QPD_StructElement* ElementOf(const Failure& failure) {
  return std::get<QPD_ValidatorElementLocation>(failure.place).element;
}

}  // namespace host
