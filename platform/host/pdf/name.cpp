/*
 * Stores each spelling once, so a name is just a pointer; elements of an unordered_set keep their
 * address when the table grows.
 */
#include "platform/host/pdf/name.h"

namespace host {

Name::Name() {
  static const std::string empty;
  bytes_ = &empty;
}

NameTable& NameTable::Shared() {
  static NameTable table;
  return table;
}

Name NameTable::Intern(std::string_view bytes) {
  auto place = names_.find(bytes);
  if (place == names_.end()) place = names_.emplace(bytes).first;
  return Name(&*place);
}

}  // namespace host
