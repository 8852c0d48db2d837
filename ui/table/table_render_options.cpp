#include "ui/table/table_render_options.h"

#include "platform/interface/preferences.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

namespace {

constexpr const char16_t* kSection = u"Accessibility\\Touchup\\TableEditor";

void ReadText(const char16_t* key, std::u16string& text) {
  WideStringHolder stored(WideStringNew());
  if (PreferencesGetString(kSection, key, stored.Address(), text.c_str())) text = TextOf(stored);
}

void ReadSwitch(const char16_t* key, bool& value) { value = PreferencesGetInt(kSection, key, value) > 0; }

}  // namespace

std::shared_ptr<CTableRenderOptions> LoadTableRenderOptions() {
  static const std::shared_ptr<CTableRenderOptions> options = [] {
    auto made = std::make_shared<CTableRenderOptions>();
    ReadText(u"BorderColor", made->BorderColor);
    ReadText(u"HeaderColor", made->HeaderColor);
    ReadText(u"DataColor", made->DataColor);
    ReadText(u"SelColor", made->SelColor);
    ReadSwitch(u"ShowMultipleSpan", made->ShowMultipleSpan);
    ReadText(u"MultipleColor", made->MultipleColor);
    ReadSwitch(u"ShowType", made->ShowType);
    ReadSwitch(u"ShowMissHeader", made->ShowMissHeader);
    ReadText(u"MissHeaderColor", made->MissHeaderColor);
    return made;
  }();
  return options;
}

}  // namespace accessibility_plugin
