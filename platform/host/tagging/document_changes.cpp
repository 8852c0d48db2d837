#include "platform/host/tagging/document_changes.h"

#include <algorithm>
#include <iterator>

namespace host {

void DocumentChanges::Remember(QPD_Dictionary* dictionary, const char* key) {
  entries_.try_emplace({dictionary, key}, dictionary->Get(key));
}

void DocumentChanges::Add(std::vector<MarkedList> lists) { std::ranges::move(lists, std::back_inserter(lists_)); }

void DocumentChanges::Undo() {
  for (auto list = lists_.rbegin(); list != lists_.rend(); ++list) list->list->Arrange(list->before);
  ExchangeEntries();
}

void DocumentChanges::Redo() {
  for (const MarkedList& list : lists_) list.list->Arrange(list.after);
  ExchangeEntries();
}

void DocumentChanges::ExchangeEntries() {
  for (auto& [entry, other] : entries_) {
    const auto& [dictionary, key] = entry;
    QPD_Object* present = dictionary->Has(key) ? dictionary->Remove(key) : nullptr;
    if (other) dictionary->Set(key, other);
    other = present;
  }
}

}  // namespace host
