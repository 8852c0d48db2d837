// What tagging has changed in a document, to be taken back and made again: the marks of page objects, the text objects
// that were cut, and entries such as "StructTreeRoot".
#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "platform/host/content/page_object_holder.h"
#include "platform/host/pdf/object.h"

namespace host {

/// The objects and marks of a list before and after it was marked.
struct MarkedList {
  QPD_PageObjectHolder* list;
  std::vector<ListedObject> before;
  std::vector<ListedObject> after;
};

/// Keeps the changes of tagging. It is cheaper than a `ChangeLog`, which has a copy of every page object made, since
/// tagging knows what it changes.
class DocumentChanges {
 public:
  /// Call it before the entry is changed; the first call counts.
  void Remember(QPD_Dictionary* dictionary, const char* key);
  /// Notes an entry that the dictionary did not have before.
  void RememberAsNew(QPD_Dictionary* dictionary, const std::string& key) {
    entries_.try_emplace({dictionary, key}, nullptr);
  }
  void Add(std::vector<MarkedList> lists);

  void Undo();
  void Redo();
  /// Call it when what was undone is never made again: the structure that tagging had made is given up.
  void Abandon();

 private:
  void ExchangeEntries();
  /// Writes the marked lists into their streams. Call it with the right structure in force, since this names the
  /// streams of forms.
  void WriteLists() const;

  /// The values that are not in force: those from before, and after undo the changed ones. Null for none.
  std::map<std::pair<QPD_Dictionary*, std::string>, QPD_Object*> entries_;
  std::vector<MarkedList> lists_;
};

}  // namespace host
