/*
 * Keeps one record per document in a static map and the parts of a record in a vector searched by
 * type. Of makes a missing record, while Find only looks. A part leaves the vector before it is
 * destroyed, so its destructor does not meet itself there.
 */
#include "engine/document/document_record.h"

#include <algorithm>
#include <unordered_map>
#include <utility>

namespace lumarch {

namespace {

std::unordered_map<QPD_Document*, DocumentRecord>& Records() {
  static std::unordered_map<QPD_Document*, DocumentRecord> records;
  return records;
}

}  // namespace

DocumentRecord& DocumentRecord::Of(QPD_Document* document) {
  // An unordered_map does not move its elements, so the returned reference stays valid while other
  // records come and go.
  return Records().try_emplace(document, document).first->second;
}

DocumentRecord* DocumentRecord::Find(QPD_Document* document) {
  const auto found = Records().find(document);
  return found == Records().end() ? nullptr : &found->second;
}

void DocumentRecord::Drop(QPD_Document* document) {
  // The record leaves the map before it is destroyed. Its parts may begin a new record meanwhile, which goes as well.
  while (const auto record = Records().extract(document)) {
  }
}

void DocumentRecord::DropAll() {
  while (!Records().empty()) Drop(Records().begin()->first);
}

DocumentRecord::~DocumentRecord() {
  // This goes first, so that a DocumentReference already answers null while the parts are
  // destroyed.
  isOpen_.reset();
  while (!parts_.empty()) {
    const Slot last = std::move(parts_.back());
    parts_.pop_back();
  }
}

void* DocumentRecord::Find(std::type_index type) const {
  const auto slot = std::ranges::find(parts_, type, &Slot::type);
  return slot == parts_.end() ? nullptr : slot->part.get();
}

void DocumentRecord::Remove(std::type_index type) {
  const auto slot = std::ranges::find(parts_, type, &Slot::type);
  if (slot == parts_.end()) return;
  // Keeps the part alive until the function returns, when the vector is whole again.
  const Slot removed = std::move(*slot);
  parts_.erase(slot);
}

DocumentReference::DocumentReference(QPD_Document* document) : document_(document) {
  if (document) isOpen_ = DocumentRecord::Of(document).isOpen_;
}

}  // namespace lumarch
