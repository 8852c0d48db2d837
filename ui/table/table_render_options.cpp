#include "ui/table/table_render_options.h"

#include "common/preferences.h"

namespace accessibility_plugin {

namespace {

/// Calls the action with the key and the value of each option.
template <typename Action>
void ForEachOption(CTableRenderOptions& options, Action action) {
  action(u"BorderColor", options.BorderColor);
  action(u"HeaderColor", options.HeaderColor);
  action(u"DataColor", options.DataColor);
  action(u"SelColor", options.SelColor);
  action(u"ShowMultipleSpan", options.ShowMultipleSpan);
  action(u"MultipleColor", options.MultipleColor);
  action(u"ShowType", options.ShowType);
  action(u"ShowMissHeader", options.ShowMissHeader);
  action(u"MissHeaderColor", options.MissHeaderColor);
}

}  // namespace

std::shared_ptr<CTableRenderOptions> LoadTableRenderOptions() {
  static const std::shared_ptr<CTableRenderOptions> options = [] {
    auto made = std::make_shared<CTableRenderOptions>();
    ForEachOption(*made,
                  [](const char16_t* key, auto& value) { Preferences(kTableEditorPreferences).Read(key, value); });
    return made;
  }();
  return options;
}

void SaveTableRenderOptions() {
  ForEachOption(*LoadTableRenderOptions(),
                [](const char16_t* key, const auto& value) { Preferences(kTableEditorPreferences).Write(key, value); });
}

std::optional<uint32_t> ParseTableColor(const std::u16string& text) {
  uint32_t color = 0;
  for (const char16_t digit : text) {
    if (digit < u'0' || digit > u'9') return std::nullopt;
    color = color * 10 + (digit - u'0');
  }
  return color;
}

}  // namespace accessibility_plugin
