// The host's table of operations: which procedure answers a category and a selector.
//
// Each folder of the host provides its own operations through one function (`ProvidePdf(FunctionTables&)` and
// so on). A procedure of the wrong type does not compile; providing one operation twice stops the program.
#pragma once

#include <cstddef>
#include <vector>

#include "platform/interface/host_operation.h"

namespace host {

class FunctionTables {
 public:
  /// The one table of the process.
  static FunctionTables& Get();

  template <typename Operation>
  void Provide(const Operation& operation, typename Operation::Procedure procedure) {
    Set(Operation::category, Operation::selector, operation.name, reinterpret_cast<void*>(procedure));
  }

  /// The procedure of the operation; null when nobody provides it.
  void* Find(int category, int selector) const;

  /// The look-up as plug-ins get it.
  QN_HFTManager* Manager();

 private:
  void Set(int category, int selector, const char* name, void* procedure);

  std::vector<std::vector<void*>> categories_;
};

}  // namespace host
