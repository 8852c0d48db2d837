/*
 * Keeps what objects held before their first change, and swaps it with what they hold now. Each
 * undo or redo leaves the opposite state in the log, so the two have to alternate.
 */
#include "platform/host/pdf/change_log.h"

#include <ranges>
#include <utility>

#include "platform/host/pdf/document.h"

namespace host {

ChangeLog::ChangeLog(QPD_Document* document) : lastNumber_(document->LastNumber()) {}

ChangeLog* ChangeLog::Of(QPD_Document* document) {
  ChangeLog* log = document ? document->changeLog : nullptr;
  return log && !log->isPaused_ ? log : nullptr;
}

// Inside another pause `Of` gives null, so the inner one does nothing at its end and the outer one
// stays in force.
ChangeLog::Pause::Pause(QPD_Document* document) : log_(Of(document)) {
  if (log_) log_->isPaused_ = true;
}

ChangeLog::Pause::~Pause() {
  if (log_) log_->isPaused_ = false;
}

void ChangeLog::NoteEntry(QPD_Dictionary* dictionary, std::string_view key) {
  entries_.try_emplace({dictionary, std::string(key)}, dictionary->Get(key));
}

void ChangeLog::NoteElements(QPD_Array* array) {
  elements_.try_emplace(array, array->Elements().begin(), array->Elements().end());
}

void ChangeLog::NoteValue(QPD_Object* object) {
  // Asked first, because reading copies all the data of a stream.
  if (values_.contains(object)) return;
  values_.emplace(object, Read(object));
  // The filter is noted together with the data, since saving compresses new data and changes it then.
  if (QPD_Stream* stream = object->Stream())
    for (const char* key : {"Filter", "DecodeParms"}) NoteEntry(stream->Dict(), key);
}

ChangeLog::Value ChangeLog::Read(QPD_Object* object) {
  return {object->Number(), object->Stream() ? object->Stream()->Raw() : std::string(object->Bytes())};
}

// When the last number was 12 at the start, object 13 is new and object 12 is not.
bool ChangeLog::IsNew(const QPD_Object& object) const { return object.number > lastNumber_; }

bool ChangeLog::IsEmpty() const {
  return entries_.empty() && elements_.empty() && values_.empty() && exchanges_.empty();
}

void ChangeLog::Undo() {
  // The latest exchange is taken back first and the objects come last. Redo runs in exactly the
  // opposite order.
  for (const Exchange& exchange : exchanges_ | std::views::reverse) exchange();
  ExchangeObjects();
}

void ChangeLog::Redo() {
  ExchangeObjects();
  for (const Exchange& exchange : exchanges_) exchange();
}

// Takes all objects out before any is put in, since a value may have gone from one container to another.
void ChangeLog::ExchangeObjects() {
  // The copies hold what is to be put in, while the loops below overwrite the members with what
  // they take out.
  const auto entries = entries_;
  const auto elements = elements_;
  for (auto& [entry, kept] : entries_) kept = entry.first->Remove(entry.second);
  for (auto& [array, kept] : elements_) {
    kept.assign(array->Elements().begin(), array->Elements().end());
    while (array->Count() > 0) array->RemoveAt(array->Count() - 1);
  }
  for (const auto& [entry, value] : entries) entry.first->Set(entry.second, value);
  for (const auto& [array, values] : elements)
    for (QPD_Object* value : values) array->Add(value);

  for (auto& [object, kept] : values_) {
    // When 5 was kept and 7 is in force, the object gets 5 and the log keeps 7 for the next call.
    Value value = std::exchange(kept, Read(object));
    object->SetNumber(value.number);
    object->SetBytes(value.bytes);
    // The bytes are moved only here, after `SetBytes` has read them.
    if (QPD_Stream* stream = object->Stream()) stream->SetRaw(std::move(value.bytes));
  }
}

}  // namespace host
