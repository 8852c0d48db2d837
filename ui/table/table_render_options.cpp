#include "ui/table/table_render_options.h"

#include "common/preferences.h"

namespace accessibility_plugin {

std::shared_ptr<CTableRenderOptions> LoadTableRenderOptions() {
  static const std::shared_ptr<CTableRenderOptions> options = [] {
    const Preferences preferences(kTableEditorPreferences);
    auto made = std::make_shared<CTableRenderOptions>();
    preferences.Read(u"BorderColor", made->BorderColor);
    preferences.Read(u"HeaderColor", made->HeaderColor);
    preferences.Read(u"DataColor", made->DataColor);
    preferences.Read(u"SelColor", made->SelColor);
    preferences.Read(u"ShowMultipleSpan", made->ShowMultipleSpan);
    preferences.Read(u"MultipleColor", made->MultipleColor);
    preferences.Read(u"ShowType", made->ShowType);
    preferences.Read(u"ShowMissHeader", made->ShowMissHeader);
    preferences.Read(u"MissHeaderColor", made->MissHeaderColor);
    return made;
  }();
  return options;
}

}  // namespace accessibility_plugin
