#include "platform/host/content/list_resources.h"

#include "platform/host/content/content_syntax.h"
#include "platform/host/content/object_import.h"
#include "platform/host/pdf/document.h"

namespace host {
namespace {

QPD_Dictionary* GetOrMake(QPD_Dictionary* parent, std::string_view key) {
  if (QPD_Dictionary* present = parent->GetDictionary(key)) return present;
  parent->Set(key, NewDictionary());
  return parent->GetDictionary(key);
}

/// True when both are the same object. Direct values have no identity beyond their dictionary: they are the same when
/// they read the same.
bool IsSame(QPD_Object* entry, QPD_Object* value) {
  if (entry == value) return true;
  if (!entry || !value || entry->number || value->number || entry->type != value->type) return false;
  std::string spelling[2];
  AppendObject(&spelling[0], entry);
  AppendObject(&spelling[1], value);
  return spelling[0] == spelling[1];
}

/// A name that is still free. Numbers are given out in order, so the free ones lie behind those that are taken.
std::string FreeName(const QPD_Dictionary& entries, const std::string& name) {
  if (!name.empty() && !entries.Has(name)) return name;
  const auto numbered = [&](int number) { return name + "x" + std::to_string(number); };
  int free = 1;
  while (entries.Has(numbered(free))) free *= 2;
  int taken = free / 2;
  while (free - taken > 1) {
    const int middle = (taken + free) / 2;
    (entries.Has(numbered(middle)) ? taken : free) = middle;
  }
  return numbered(free);
}

}  // namespace

QPD_Dictionary* ListResources::Category(std::string_view category) {
  QPD_Dictionary* resources = list_->Resources();
  return GetOrMake(resources ? resources : GetOrMake(list_->Dict(), "Resources"), category);
}

std::string ListResources::NameOf(std::string_view category, const Resource& resource) {
  if (!resource.value) return resource.name;
  QPD_Dictionary* entries = Category(category);
  Resource own = resource;
  if (QPD_Document* source = resource.value->Document(); source && source != list_->Document())
    own.value = list_->Document()->Part<ObjectImport>().Copy(resource.value);
  if (!own.value || IsSame(entries->Value(own.name), own.value)) return own.name;
  for (const QPD_Dictionary::Entry& entry : entries->Entries())
    if (IsSame(entry.value->Resolve(), own.value)) return std::string(entry.key);
  return Add(entries, own);
}

std::string ListResources::Add(QPD_Dictionary* entries, const Resource& resource) {
  std::string name = FreeName(*entries, resource.name);
  entries->Set(name, resource.value->number ? resource.value : resource.value->Clone());
  return name;
}

}  // namespace host
