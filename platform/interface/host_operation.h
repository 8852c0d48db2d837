// How the plug-in calls its host.
//
// Every service of the host is an operation with a category, a selector and a type. The headers of this folder
// name each one once, as a callable constant; the plug-in calls the constant, the host provides a procedure for it.
//
// The lines above an operation are its contract. What they don't say otherwise:
//
// - A handle in an answer is borrowed: it lives as long as the one that it was asked from. Where a line says "release
//   with", the caller owns it; the holders of holders.h release by themselves.
// - An operation that is asked of a null handle, its first argument, does nothing and answers as if there were nothing:
//   0, null, an empty text, all zero in `out`. That is decided here; the host is not called. Another number that it
//   answers then, -1 for an index, stands behind the type. `kAlsoForNull` in this place means that the host is called
//   all the same, because a null has a sense there. A null string is an empty one.
// - A text is written into a string that the caller has made, `out`. `HostText` and `HostBytes` make one, call the
//   operation and answer the text, see string_helpers.h.
// - Indexes count from 0.
// - Arguments without a name are reserved and 0.
#pragma once

#include <type_traits>

#include "platform/interface/types.h"

/// The host's look-up of operations, handed over once by the handshake.
struct QN_HFTManager {
  void* reserved;
  void* (*find)(int category, int selector, void* pluginId);
};

/// Keeps the look-up and the plug-in's id for the life of the process. Operations found through an earlier manager
/// are looked up again.
void SetHostManager(QN_HFTManager* manager, void* pluginId);

/// The manager that the handshake gave; null before it.
QN_HFTManager* GetHostManager();

/// The procedure of the operation. Stops the program with the operation's name when the host has none: an operation
/// must never answer 0 by accident.
void* FindHostProcedure(int category, int selector, const char* name);

/// Counts the managers seen so far, so that a kept procedure can tell whether it is still the host's.
extern unsigned hostManagerGeneration;

/// Stands in the place of the answer for a null handle. The host is called then, and decides.
inline constexpr int kAlsoForNull = -1000;

namespace host_operation {

/// True for the types whose null the host is not asked about: pointers to host objects and to records, but not strings.
template <typename Argument>
inline constexpr bool isHandle = std::is_pointer_v<Argument>&& std::is_class_v<std::remove_pointer_t<Argument>> &&
                                 !std::is_same_v<Argument, QS_WideString*> && !std::is_same_v<Argument, QS_ByteString*>;

// These empty what an operation writes into, when there is nothing to write.
void Clear(QS_WideString** out);
void Clear(QS_ByteString** out);
inline void Clear(FloatPoint* out) {
  if (out) *out = {};
}
inline void Clear(FloatRect* out) {
  if (out) *out = {};
}
template <typename Argument>
void Clear(Argument) {}

}  // namespace host_operation

/// `OfNull` is the answer for a null handle.
template <int Category, int Selector, typename Signature, int OfNull = 0>
struct HostOperation;

/// Finds the procedure on the first call and keeps it for as long as the manager stays the same.
template <int Category, int Selector, typename ProcedureType>
struct HostOperationBase {
  using Procedure = ProcedureType;
  static constexpr int category = Category;
  static constexpr int selector = Selector;

  const char* name;

 protected:
  Procedure Find() const {
    if (generation != hostManagerGeneration) [[unlikely]] {
      procedure = reinterpret_cast<Procedure>(FindHostProcedure(Category, Selector, name));
      generation = hostManagerGeneration;
    }
    return procedure;
  }

 private:
  static inline Procedure procedure = nullptr;
  static inline unsigned generation = 0;
};

template <int Category, int Selector, typename Result, int OfNull>
struct HostOperation<Category, Selector, Result(), OfNull> : HostOperationBase<Category, Selector, Result (*)()> {
  Result operator()() const { return this->Find()(); }
};

template <int Category, int Selector, typename Result, typename Asked, typename... Arguments, int OfNull>
struct HostOperation<Category, Selector, Result(Asked, Arguments...), OfNull>
    : HostOperationBase<Category, Selector, Result (*)(Asked, Arguments...)> {
  Result operator()(Asked asked, Arguments... arguments) const {
    if constexpr (host_operation::isHandle<Asked> && OfNull != kAlsoForNull)
      if (!asked) [[unlikely]]
        return AnswerNothing(arguments...);
    return this->Find()(asked, arguments...);
  }

 private:
  static Result AnswerNothing(Arguments... arguments) {
    (host_operation::Clear(arguments), ...);
    if constexpr (OfNull != 0)
      return static_cast<Result>(OfNull);
    else
      return Result();
  }
};
