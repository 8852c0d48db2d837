/*
 * Edits the tree by single elements, or matches it to a whole list by writing only the
 * differences.
 */
#include "platform/host/structure/id_tree.h"

#include <unordered_map>

namespace host {

void IdTree::Add(const QPD_StructElement& element) {
  const std::string_view id = element.Id();
  if (!id.empty() && !tree_.Find(id)) tree_.Set(id, element.Dict());
}

void IdTree::Remove(const QPD_StructElement& element) {
  const std::string_view id = element.Id();
  if (!id.empty() && tree_.Find(id) == element.Dict()) tree_.Remove(id);
}

void IdTree::Write(const std::vector<const QPD_StructElement*>& elements) {
  std::unordered_map<std::string_view, QPD_Dictionary*> wanted;
  // Of elements with the same id, emplace keeps the first.
  for (const QPD_StructElement* element : elements)
    if (!element->Id().empty()) wanted.emplace(element->Id(), element->Dict());

  // Copied and removed after the loop, so that the entries don't change while they are walked.
  std::vector<std::string> strangers;
  for (const auto& [id, value] : tree_.Entries()) {
    const auto found = wanted.find(id);
    if (found == wanted.end()) {
      strangers.emplace_back(id);
    } else if (value->Resolve() == found->second) {
      wanted.erase(found);
    }
  }
  for (const std::string& id : strangers) tree_.Remove(id);
  // With a:X and b:Y stored and a:X, b:Z and c:W wanted, only b and c are left to set.
  for (const auto& [id, dictionary] : wanted) tree_.Set(id, dictionary);
}

}  // namespace host
