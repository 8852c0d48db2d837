/*
 * Translates between page objects and paths of indices through nested forms. FindEnclosingForms
 * searches for the forms around a list, GetPageObjectIndexPath turns them and an object into
 * indices, and ResolveIndexPathContainer walks such a path back to a list.
 */
#include "engine/content/object_path.h"

#include <set>

#include "engine/content/object_container.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

/// Adds the forms that lead from `from` to the list to the chain. A form that is painted often is searched once.
bool FindForms(QPD_PageObjectHolder* from, QPD_PageObjectHolder* list, std::vector<QPD_PageObject*>& chain,
               std::set<QPD_PageObjectHolder*>& searched) {
  if (from == list) return true;
  // Entered before the descent, so forms that contain each other cannot recurse forever.
  if (!searched.insert(from).second) return false;
  for (const ListedObject& listed : ListObjects(from)) {
    QPD_PageObjectHolder* inner = GetFormObjects(listed.object);
    if (!inner) continue;
    // The chain holds just the forms on the current way down; a dead end takes its form off again.
    chain.push_back(listed.object);
    if (FindForms(inner, list, chain, searched)) return true;
    chain.pop_back();
  }
  return false;
}

}  // namespace

std::optional<std::vector<QPD_PageObject*>> FindEnclosingForms(QPD_Page* page, QPD_PageObjectHolder* list) {
  std::vector<QPD_PageObject*> chain;
  std::set<QPD_PageObjectHolder*> searched;
  if (!list || !FindForms(PDFPageGetObjectHolder(page), list, chain, searched)) return std::nullopt;
  return chain;
}

ObjectPath GetPageObjectIndexPath(QPD_Page* page, const std::vector<QPD_PageObject*>& enclosingForms,
                                  QPD_PageObject* object) {
  ObjectPath path;
  QPD_PageObjectHolder* list = PDFPageGetObjectHolder(page);
  const auto append = [&](QPD_PageObject* next) {
    const int index = ObjectContainerIndexOf(list, next);
    // An index of -1 is stored as a huge number here, but the false result makes the caller drop
    // the whole path.
    path.push_back(static_cast<uint32_t>(index));
    list = GetFormObjects(next);
    return index >= 0;
  };
  for (QPD_PageObject* form : enclosingForms) {
    if (!append(form)) return {};
  }
  return append(object) ? path : ObjectPath();
}

QPD_PageObjectHolder* ResolveIndexPathContainer(QPD_Page* page, const ObjectPath& path) {
  QPD_PageObjectHolder* list = PDFPageGetObjectHolder(page);
  // The last index is not looked up: {4, 2, 7} opens object 4 of the page and object 2 in it, and
  // returns the list where 7 counts.
  for (size_t i = 0; i + 1 < path.size(); ++i) {
    list = GetFormObjects(ObjectContainerGetByIndex(list, static_cast<int>(path[i])));
  }
  return path.empty() ? nullptr : list;
}

}  // namespace lumarch
