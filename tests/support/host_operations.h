// The host's operations for programs that call them without an editor around them.
#pragma once

#include <initializer_list>

#include "platform/host/base/function_tables.h"

namespace test {

/// Provides the operations of these parts of the host (`host::ProvideBase`, ...) and lets the program call them. Once
/// for a program: a test keeps the answer in a constant, which is made before the first test runs.
inline bool ConnectHost(std::initializer_list<void (*)(host::FunctionTables&)> parts) {
  host::FunctionTables& tables = host::FunctionTables::Get();
  for (const auto provide : parts) provide(tables);
  SetHostManager(tables.Manager(), nullptr);
  return true;
}

}  // namespace test
