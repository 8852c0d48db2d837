/*
 * Passes the settings of one section to and from the host's store. Each `Read` hands over the
 * present value as the default, and so gets it back when nothing is stored.
 */
#include "common/preferences.h"

#include "platform/interface/preferences.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

// Only numbers above zero mean true: 1 gives true, 0 and -1 give false.
void Preferences::Read(const char16_t* key, bool& value) const { value = PreferencesGetInt(section_, key, value) > 0; }

void Preferences::Read(const char16_t* key, int& value) const { value = PreferencesGetInt(section_, key, value); }

void Preferences::Read(const char16_t* key, std::u16string& value) const {
  WideStringHolder stored(WideStringNew());
  // The text changes only when the call succeeds.
  if (PreferencesGetString(section_, key, stored.Address(), value.c_str())) value = TextOf(stored);
}

std::u16string Preferences::ReadText(const char16_t* key) const {
  std::u16string text;
  Read(key, text);
  return text;
}

void Preferences::Write(const char16_t* key, bool value) const { PreferencesSetInt(section_, key, value); }

void Preferences::Write(const char16_t* key, int value) const { PreferencesSetInt(section_, key, value); }

void Preferences::Write(const char16_t* key, const std::u16string& value) const {
  PreferencesSetString(section_, key, value.c_str());
}

}  // namespace accessibility_plugin
