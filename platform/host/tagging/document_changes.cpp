/*
 * Holds the values that are not in force and exchanges them with those in the document, so that
 * one map serves both undo and redo. Object lists are arranged first, entries exchanged next, and
 * streams written last.
 */
#include "platform/host/tagging/document_changes.h"

#include <algorithm>
#include <iterator>

#include "platform/host/content/page_contents.h"
#include "platform/host/structure/struct_trees.h"

namespace host {

void DocumentChanges::Remember(QPD_Dictionary* dictionary, const char* key) {
  entries_.try_emplace({dictionary, key}, dictionary->Get(key));
}

void DocumentChanges::Add(std::vector<MarkedList> lists) { std::ranges::move(lists, std::back_inserter(lists_)); }

void DocumentChanges::Undo() {
  // Backwards, so that a list that was added twice ends in its oldest state.
  for (auto list = lists_.rbegin(); list != lists_.rend(); ++list) list->list->Arrange(list->before);
  ExchangeEntries();
  WriteLists();
}

void DocumentChanges::Redo() {
  for (const MarkedList& list : lists_) list.list->Arrange(list.after);
  ExchangeEntries();
  WriteLists();
}

void DocumentChanges::Abandon() {
  for (const auto& [entry, undone] : entries_)
    if (undone && entry.second == "StructTreeRoot")
      entry.first->Document()->Part<StructTrees>().Abandon(undone->Dictionary());
}

void DocumentChanges::WriteLists() const {
  if (lists_.empty()) return;
  const PageContents::Run run(lists_.front().list->Document());
  for (const MarkedList& list : lists_)
    if (list.list->IsPage()) WriteWithForms(list.list);
}

void DocumentChanges::ExchangeEntries() {
  for (auto& [entry, other] : entries_) {
    const auto& [dictionary, key] = entry;
    // An entry that was new is held as null: undo takes its value out and keeps it here, redo sets
    // it and holds null again.
    QPD_Object* present = dictionary->Has(key) ? dictionary->Remove(key) : nullptr;
    if (other) dictionary->Set(key, other);
    other = present;
  }
}

}  // namespace host
