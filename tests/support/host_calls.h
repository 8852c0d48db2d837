// Sees which host operations the plug-in calls.
#pragma once

#include <map>
#include <utility>

#include "platform/host/base/function_tables.h"
#include "platform/interface/host_operation.h"

namespace test {

/// While it lives, the procedures given to it answer in the host's place.
class HostCalls {
 public:
  HostCalls() { SetHostManager(&manager_, nullptr); }
  ~HostCalls() {
    procedures_.clear();
    SetHostManager(host::FunctionTables::Get().Manager(), nullptr);
  }
  HostCalls(const HostCalls&) = delete;
  HostCalls& operator=(const HostCalls&) = delete;

  template <typename Operation>
  void Answer(const Operation&, typename Operation::Procedure procedure) {
    procedures_[{Operation::category, Operation::selector}] = reinterpret_cast<void*>(procedure);
    SetHostManager(&manager_, nullptr);
  }

 private:
  static void* Find(int category, int selector, void*) {
    const auto found = procedures_.find({category, selector});
    return found != procedures_.end() ? found->second : host::FunctionTables::Get().Find(category, selector);
  }

  static inline std::map<std::pair<int, int>, void*> procedures_;
  static inline QN_HFTManager manager_ = {nullptr, Find};
};

}  // namespace test
