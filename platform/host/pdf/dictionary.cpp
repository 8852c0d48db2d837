/*
 * Looks up and edits the entries of a PDF dictionary, which lie in one vector sorted by key. The
 * getters go through Get, which searches with Find, and leave the conversion to the value that
 * they meet. Set and Remove tell the change log, if somebody records changes, before they alter
 * the vector, and finish with Touch.
 */
#include <algorithm>
#include <utility>

#include "platform/host/pdf/change_log.h"
#include "platform/host/pdf/number_array.h"
#include "platform/host/pdf/object.h"

// The search is binary, so it holds only while the entries stay in ascending order of their keys.
// For a key that is absent it answers the place where the key belongs, which Set uses for the
// insertion.
std::pmr::vector<QPD_Dictionary::Entry>::const_iterator QPD_Dictionary::Find(std::string_view key) const {
  return std::lower_bound(entries_.begin(), entries_.end(), key,
                          [](const Entry& entry, std::string_view key) { return std::string_view(entry.key) < key; });
}

QPD_Object* QPD_Dictionary::Get(std::string_view key) const {
  const auto place = Find(key);
  return place != entries_.end() && place->key == key ? place->value : nullptr;
}

QPD_Object* QPD_Dictionary::Value(std::string_view key) const {
  QPD_Object* value = Get(key);
  return value ? value->Resolve() : nullptr;
}

QPD_Dictionary* QPD_Dictionary::GetDictionary(std::string_view key) const {
  QPD_Object* value = Get(key);
  return value ? value->Dictionary() : nullptr;
}

QPD_Array* QPD_Dictionary::GetArray(std::string_view key) const {
  QPD_Object* value = Get(key);
  return value ? value->Array() : nullptr;
}

QPD_Stream* QPD_Dictionary::GetStream(std::string_view key) const {
  QPD_Object* value = Get(key);
  return value ? value->Stream() : nullptr;
}

// The fallback serves twice: here for an absent key, and inside the value for one that is there
// but does not fit.
int QPD_Dictionary::GetInteger(std::string_view key, int otherwise) const {
  QPD_Object* value = Get(key);
  return value ? value->Integer(otherwise) : otherwise;
}

double QPD_Dictionary::GetNumber(std::string_view key, double otherwise) const {
  QPD_Object* value = Get(key);
  return value ? value->Number(otherwise) : otherwise;
}

bool QPD_Dictionary::GetBoolean(std::string_view key, bool otherwise) const {
  QPD_Object* value = Get(key);
  return value ? value->Boolean(otherwise) : otherwise;
}

std::string_view QPD_Dictionary::GetBytes(std::string_view key) const {
  QPD_Object* value = Get(key);
  return value ? value->Bytes() : std::string_view();
}

std::u16string QPD_Dictionary::GetText(std::string_view key) const {
  QPD_Object* value = Get(key);
  return value ? value->Text() : std::u16string();
}

bool QPD_Dictionary::IsName(std::string_view key, std::string_view name) const {
  QPD_Object* value = Get(key);
  return value && value->IsName(name);
}

FloatRect QPD_Dictionary::GetRect(std::string_view key) const {
  const QPD_Array* array = GetArray(key);
  return array ? host::ReadBox(*array) : FloatRect();
}

// A null value changes nothing: an entry that is already there stays. Use Remove to delete one.
void QPD_Dictionary::Set(std::string_view key, QPD_Object* value) {
  if (!value) return;
  // Noted before the edit, while the old entry can still be read.
  if (host::ChangeLog* log = host::ChangeLog::Of(Document())) log->NoteEntry(this, key);
  const auto place = entries_.begin() + (Find(key) - entries_.begin());
  if (place == entries_.end() || !(place->key == key)) {
    entries_.insert(place, {Names().Intern(key), Take(value)});
  } else if (place->value != value) {
    QPD_Object* old = std::exchange(place->value, Take(value));
    // The old value is detached before its release, so it no longer points to this dictionary as
    // its holder.
    old->container = nullptr;
    host::Release(old);
  }
  Touch();
}

// The value is not released but handed to the caller, without a container. An absent key gives
// null, with no note in the log and no Touch.
QPD_Object* QPD_Dictionary::Remove(std::string_view key) {
  const auto place = Find(key);
  if (place == entries_.end() || !(place->key == key)) return nullptr;
  if (host::ChangeLog* log = host::ChangeLog::Of(Document())) log->NoteEntry(this, key);
  QPD_Object* value = place->value;
  entries_.erase(place);
  value->container = nullptr;
  Touch();
  return value;
}
