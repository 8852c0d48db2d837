// The stored parameters of one step of an action sequence.
#pragma once

#include <string>

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// Reads the step's parameters when it is made; changes stay in memory until `Save`.
class ActionParameters {
 public:
  explicit ActionParameters(void* actionData);
  /// False when the host gives no store: nothing can be read or written then.
  explicit operator bool() const { return dictionary_; }

  bool GetBool(const char* key, bool byDefault) const;
  int GetInt(const char* key, int byDefault) const;
  std::u16string GetText(const char* key) const;
  void SetBool(const char* key, bool value);
  void SetInt(const char* key, int value);
  void SetText(const char* key, const std::u16string& value);
  void Save();

  // The folder that the user chose for the step, a Windows path; empty for none.
  std::u16string GetChosenFolder() const;
  /// Writes the folder into the step at once, without waiting for `Save`.
  void SaveChosenFolder(const std::u16string& folder);

 private:
  QN_ActionData* store_;
  QN_ActionDict* dictionary_ = nullptr;
};

}  // namespace accessibility_plugin
