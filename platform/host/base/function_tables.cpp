/*
 * Keeps procedures in a vector for each category, indexed by selector. `Provide` fills it through
 * `Set`, and plug-ins look procedures up through the manager, which leads back to `Find`. As each
 * look-up reads the table itself, operations provided later are found, too.
 */
#include "platform/host/base/function_tables.h"

#include <cstdio>
#include <cstdlib>

namespace host {

FunctionTables& FunctionTables::Get() {
  static FunctionTables tables;
  return tables;
}

void* FunctionTables::Find(int category, int selector) const {
  if (category < 0 || static_cast<size_t>(category) >= categories_.size()) return nullptr;
  const std::vector<void*>& selectors = categories_[category];
  if (selector < 0 || static_cast<size_t>(selector) >= selectors.size()) return nullptr;
  return selectors[selector];
}

QN_HFTManager* FunctionTables::Manager() {
  // The lambda captures nothing, since it must become a plain function pointer; it reaches the
  // table through `Get`.
  static QN_HFTManager manager{nullptr, [](int category, int selector, void*) -> void* {
                                 return FunctionTables::Get().Find(category, selector);
                               }};
  return &manager;
}

void FunctionTables::Set(int category, int selector, const char* name, void* procedure) {
  // Grows on demand: category 2 in an empty table makes three categories, the first two without
  // selectors.
  if (static_cast<size_t>(category) >= categories_.size()) categories_.resize(category + 1);
  std::vector<void*>& selectors = categories_[category];
  if (static_cast<size_t>(selector) >= selectors.size()) selectors.resize(selector + 1);
  if (selectors[selector]) {
    std::fprintf(stderr, "%s (%d, %d) is provided twice.\n", name, category, selector);
    std::abort();
  }
  selectors[selector] = procedure;
}

}  // namespace host
