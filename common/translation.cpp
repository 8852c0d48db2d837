/*
 * Sets up the translator with the host's language and looks up texts by unit and key.
 */
#include "common/translation.h"

#include "platform/interface/application.h"
#include "platform/interface/string_helpers.h"
#include "platform/kivra/translator.h"
#include "platform/kivra/values/tr_string.h"

namespace accessibility_plugin {

void LoadTranslations() {
  // The language is set first, so it is in place when the strings load.
  Kivra::SetCurrentLanguage(HostText(AppGetUILanguage), true);
  Kivra::Translator::Instance().LoadStrings(u"Lumarch");
}

std::u16string Translate(const char16_t* key, const char16_t* unit) { return Kivra::TrString(unit, key, u""); }

}  // namespace accessibility_plugin
