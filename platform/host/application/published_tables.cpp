#include "platform/host/application/published_tables.h"

namespace host {
namespace {

constexpr int kLargestTable = 100000;

}  // namespace

QN_HFT* PublishedTables::New(int size) {
  if (size < 0 || size > kLargestTable) return nullptr;
  QN_HFT* table = tables_.emplace_back(std::make_unique<QN_HFT>()).get();
  table->entries.resize(size);
  return table;
}

bool PublishedTables::Publish(QN_HFT* table, std::string_view name, int version) {
  if (!table || name.empty() || Find(name, version)) return false;
  table->name = name;
  table->version = version;
  return true;
}

QN_HFT* PublishedTables::Find(std::string_view name, int version) const {
  if (name.empty()) return nullptr;
  for (const auto& table : tables_)
    if (table->name == name && table->version == version) return table.get();
  return nullptr;
}

void PublishedTables::Load(std::u16string_view sibling) {
  const auto found = siblings.find(sibling);
  if (found != siblings.end() && loaded_.emplace(sibling).second) found->second();
}

void PublishedTables::Reset() {
  tables_.clear();
  loaded_.clear();
}

}  // namespace host
