#include "platform/host/validation/actions.h"

#include <algorithm>
#include <set>
#include <vector>

namespace host {

namespace {

/// A damaged file can have actions, destinations and addresses without end, and each annotation can use them.
constexpr int kMostActions = 100;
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

bool RunsScript(const QPD_Dictionary* action) {
  std::vector<const QPD_Dictionary*> waiting{action};
  std::set<const QPD_Dictionary*> seen{nullptr};
  while (!waiting.empty() && static_cast<int>(seen.size()) <= kMostActions) {
    const QPD_Dictionary* next = waiting.back();
    waiting.pop_back();
    if (!seen.insert(next).second) continue;
    if (next->Has("JS")) return true;
    waiting.push_back(next->GetDictionary("Next"));
    if (const QPD_Array* several = next->GetArray("Next"))
      for (int i = 0; i < std::min(several->Count(), kMostActions); ++i)
        if (QPD_Object* one = several->Value(i)) waiting.push_back(one->Dictionary());
  }
  return false;
}

bool HasScript(const QPD_Dictionary& owner) {
  if (RunsScript(owner.GetDictionary("A"))) return true;
  const QPD_Dictionary* triggers = owner.GetDictionary("AA");
  if (!triggers) return false;
  for (const auto& [trigger, action] : triggers->Entries())
    if (RunsScript(action->Dictionary())) return true;
  return false;
}

std::string LinkTarget(const QPD_Dictionary& link) {
  const QPD_Dictionary* action = link.GetDictionary("A");
  if (!action) return link.Value("Dest") ? Spell(link.Value("Dest")) : std::string();
  std::string target(action->GetBytes("S"));
  for (const char* key : {"URI", "F", "D", "N", "JS"}) target += "; " + Spell(action->Value(key));
  return target;
}

}  // namespace host
