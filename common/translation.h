// The texts of the user interface in the user's language.
#pragma once

#include <string>

namespace accessibility_plugin {

/// Takes up the language of the host's user interface and loads the plug-in's texts.
void LoadTranslations();

/// The text of a key, in the plug-in's own unit of translations or in another one, which is loaded when it is needed.
std::u16string Translate(const char16_t* key, const char16_t* unit = u"Lumarch");

}  // namespace accessibility_plugin
