#include "platform/host/validation/actions.h"

#include <set>
#include <vector>

namespace host {

namespace {

/// A destination: a name, or an array whose first element is a page.
std::string Spell(QPD_Object* destination) {
  if (!destination) return {};
  QPD_Array* array = destination->Array();
  if (!array) return "name " + std::string(destination->Bytes());
  QPD_Object* page = array->Value(0);
  std::string text = "page " + std::to_string(page ? page->number : 0);
  for (int i = 1; i < array->Count(); ++i)
    if (QPD_Object* part = array->Value(i)) text += " " + std::string(part->Bytes()) + std::to_string(part->Number());
  return text;
}

}  // namespace

bool RunsScript(const QPD_Dictionary* action) {
  std::vector<const QPD_Dictionary*> waiting{action};
  std::set<const QPD_Dictionary*> seen{nullptr};
  while (!waiting.empty()) {
    const QPD_Dictionary* next = waiting.back();
    waiting.pop_back();
    if (!seen.insert(next).second) continue;
    if (next->IsName("S", "JavaScript")) return true;
    waiting.push_back(next->GetDictionary("Next"));
    if (const QPD_Array* several = next->GetArray("Next"))
      for (int i = 0; i < several->Count(); ++i)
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
  if (!action) return Spell(link.Value("Dest"));
  if (action->Has("URI")) return "URI " + std::string(action->GetBytes("URI"));
  return Spell(action->Value("D"));
}

}  // namespace host
