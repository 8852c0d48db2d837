#include "platform/host/annotations/action_chain.h"

#include <algorithm>
#include <set>
#include <vector>

namespace host {

namespace {

/// The most actions that are followed. A damaged file can have actions without end, and each annotation can use them.
constexpr int kMostActions = 100;

}  // namespace

void ForEachAction(QPD_Dictionary* action, const ActionVisitor& visit) {
  std::vector<QPD_Dictionary*> waiting{action};
  std::set<const QPD_Dictionary*> seen{nullptr};
  while (!waiting.empty() && static_cast<int>(seen.size()) <= kMostActions) {
    QPD_Dictionary* next = waiting.back();
    waiting.pop_back();
    if (!seen.insert(next).second) continue;
    visit(*next);
    waiting.push_back(next->GetDictionary("Next"));
    if (const QPD_Array* several = next->GetArray("Next"))
      for (int i = 0; i < std::min(several->Count(), kMostActions); ++i)
        if (QPD_Object* one = several->Value(i)) waiting.push_back(one->Dictionary());
  }
}

void ForEachActionOf(const QPD_Dictionary& owner, const ActionVisitor& visit) {
  ForEachAction(owner.GetDictionary("A"), visit);
  const QPD_Dictionary* triggers = owner.GetDictionary("AA");
  if (!triggers) return;
  for (const auto& [trigger, action] : triggers->Entries()) ForEachAction(action->Dictionary(), visit);
}

}  // namespace host
