// The function tables for operations that answer with objects of a document. Each one that goes out is marked: a caller
// may keep it for as long as the document is open.
#pragma once

#include "platform/host/base/function_tables.h"

namespace host {

class HandleTables {
 public:
  explicit HandleTables(FunctionTables& tables) : tables_(tables) {}

  template <typename Operation>
  void Provide(const Operation& operation, typename Operation::Procedure procedure) {
    using Marked = Marking<Operation, typename Operation::Procedure>;
    Marked::procedure = procedure;
    tables_.Provide(operation, Marked::Call);
  }

 private:
  template <typename Operation, typename Procedure>
  struct Marking;
  template <typename Operation, typename Result, typename... Arguments>
  struct Marking<Operation, Result (*)(Arguments...)> {
    static inline Result (*procedure)(Arguments...) = nullptr;
    static Result Call(Arguments... arguments) {
      if constexpr (requires(Result object) { object->Give(); }) {
        Result object = procedure(arguments...);
        if (object) object->Give();
        return object;
      } else {
        return procedure(arguments...);
      }
    }
  };

  FunctionTables& tables_;
};

}  // namespace host
