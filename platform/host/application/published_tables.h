// The tables of functions that plug-ins publish for each other.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "platform/interface/types.h"

struct QN_HFT {
  std::vector<void*> entries;
  /// The name of the table; empty until it is published.
  std::string name;
  int version = 0;
};

namespace host {

class PublishedTables {
 public:
  /// Makes a table; null for a size that no table has.
  QN_HFT* New(int size);
  /// Publishes the table; false when the name and version are taken.
  bool Publish(QN_HFT* table, std::string_view name, int version);
  /// The table of that name and version; null when nobody has published it.
  QN_HFT* Find(std::string_view name, int version) const;

  /// The plug-ins that can be loaded, by internal name. Each publishes its tables when it is.
  std::map<std::u16string, std::function<void()>, std::less<>> siblings;
  /// Loads another plug-in once; does nothing when it is missing.
  void Load(std::u16string_view sibling);

  void Reset();

 private:
  std::vector<std::unique_ptr<QN_HFT>> tables_;
  std::set<std::u16string, std::less<>> loaded_;
};

}  // namespace host
