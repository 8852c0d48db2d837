// How the plug-in calls its host.
//
// Every service of the host is an operation with a category, a selector and a type. The headers of this folder
// name each one once, as a callable constant; the plug-in calls the constant, the host provides a procedure for it.
//
// The lines above an operation are its contract. What they don't say otherwise:
//
// - A handle in an answer is borrowed: it lives as long as the one that it was asked from. Where a line says "release
//   with", the caller owns it; the holders of holders.h release by themselves.
// - A handle may be null. The operation then does nothing and answers as if there were nothing: 0, null, -1 for an
//   index, an empty text.
// - A text is written into a string that the caller has made, `out`. `HostText` and `HostBytes` make one, call the
//   operation and answer the text, see string_helpers.h.
// - Indexes count from 0.
// - Arguments without a name are reserved and 0.
#pragma once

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

template <int Category, int Selector, typename Signature>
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

template <int Category, int Selector, typename Result, typename... Arguments>
struct HostOperation<Category, Selector, Result(Arguments...)>
    : HostOperationBase<Category, Selector, Result (*)(Arguments...)> {
  Result operator()(Arguments... arguments) const { return this->Find()(arguments...); }
};

/// An operation in the manner of printf.
template <int Category, int Selector, typename Result, typename... Arguments>
struct HostOperation<Category, Selector, Result(Arguments..., ...)>
    : HostOperationBase<Category, Selector, Result (*)(Arguments..., ...)> {
  template <typename... Values>
  Result operator()(Arguments... arguments, Values... values) const {
    return this->Find()(arguments..., values...);
  }
};
