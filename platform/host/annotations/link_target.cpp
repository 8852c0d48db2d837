#include "platform/host/annotations/link_target.h"

#include <algorithm>

#include "platform/host/pdf/key_tree.h"
#include "platform/text/text.h"

namespace host {

namespace {

/// Limits for destinations and addresses. A damaged file can have ones without end, and each annotation can use them.
constexpr int kMostParts = 6;  // A page, a kind of view and four numbers.
constexpr size_t kLongestAddress = 2000;

/// One part of a destination as text: a name, a number, or a page by its object number.
std::string SpellPart(QPD_Object* part) {
  if (!part) return "-";
  if (part->Dictionary()) return "object " + std::to_string(part->number);
  return std::string(part->Bytes().substr(0, kLongestAddress)) + " " + std::to_string(part->Number());
}

/// The destination, which may be an array, or the address as text.
std::string Spell(QPD_Object* value) {
  QPD_Array* array = value ? value->Array() : nullptr;
  if (!array) return SpellPart(value);
  std::string text;
  for (int i = 0; i < std::min(array->Count(), kMostParts); ++i) text += SpellPart(array->Value(i)) + ", ";
  return text;
}

/// The destination that the document keeps under the name.
QPD_Array* FindNamed(QPD_Document& document, std::string_view name) {
  const QPD_Dictionary& catalog = *document.Catalog();
  QPD_Object* named = NameTree(catalog.GetDictionary("Names"), "Dests").Find(name);
  // The first versions of the format keep names in "Dests".
  if (const QPD_Dictionary* old = catalog.GetDictionary("Dests"); !named && old) named = old->Value(name);
  if (!named) return nullptr;
  return named->Dictionary() ? named->Dictionary()->GetArray("D") : named->Array();
}

/// The place in the document that the link leads to. It may be written in the link or in an action. Null for a link
/// that does something else.
QPD_Object* DestinationOf(const QPD_Dictionary& link) {
  const QPD_Dictionary* action = link.GetDictionary("A");
  if (!action) return link.Value("Dest");
  return action->IsName("S", "GoTo") ? action->Value("D") : nullptr;
}

}  // namespace

std::string LinkTarget(const QPD_Dictionary& link) {
  if (QPD_Object* destination = DestinationOf(link)) return Spell(destination);
  const QPD_Dictionary* action = link.GetDictionary("A");
  if (!action) return {};
  std::string target(action->GetBytes("S"));
  for (const char* key : {"URI", "F", "D", "N", "JS"}) target += "; " + Spell(action->Value(key));
  return target;
}

std::u16string TargetInDocument(QPD_Document& document, const QPD_Dictionary& link) {
  const QPD_Dictionary* action = link.GetDictionary("A");
  if (action && action->IsName("S", "Named")) return action->GetText("N");
  QPD_Object* target = DestinationOf(link);
  if (!target) return {};
  const QPD_Array* destination = target->Array() ? target->Array() : FindNamed(document, target->Bytes());
  const QPD_Object* page = destination ? destination->Value(0) : nullptr;
  const int index = page ? document.PageIndex(page->number) : -1;
  return index < 0 ? target->Text() : text::FromUtf8(std::to_string(index + 1));
}

}  // namespace host
