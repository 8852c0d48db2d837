#include "platform/host/annotations/link_target.h"

#include <algorithm>

namespace host {

namespace {

/// A damaged file can have destinations and addresses without end, and each annotation can use them.
constexpr int kMostParts = 6;  // A page, a kind of view and four numbers.
constexpr size_t kLongestAddress = 2000;

/// A name, a number, or a page by its object number.
std::string SpellPart(QPD_Object* part) {
  if (!part) return "-";
  if (part->Dictionary()) return "object " + std::to_string(part->number);
  return std::string(part->Bytes().substr(0, kLongestAddress)) + " " + std::to_string(part->Number());
}

/// A destination, which may be an array, or an address.
std::string Spell(QPD_Object* value) {
  QPD_Array* array = value ? value->Array() : nullptr;
  if (!array) return SpellPart(value);
  std::string text;
  for (int i = 0; i < std::min(array->Count(), kMostParts); ++i) text += SpellPart(array->Value(i)) + ", ";
  return text;
}

}  // namespace

std::string LinkTarget(const QPD_Dictionary& link) {
  const QPD_Dictionary* action = link.GetDictionary("A");
  if (!action) return link.Value("Dest") ? Spell(link.Value("Dest")) : std::string();
  std::string target(action->GetBytes("S"));
  for (const char* key : {"URI", "F", "D", "N", "JS"}) target += "; " + Spell(action->Value(key));
  return target;
}

}  // namespace host
