#include "ui/table/table_options_dialog.h"

#include "common/theme/themed_bitmap.h"
#include "platform/interface/string_helpers.h"
#include "platform/kivra/check_box.h"
#include "platform/kivra/values/kivra_utils.h"
#include "platform/windows/user.h"
#include "ui/properties/color_panel.h"

namespace accessibility_plugin {

namespace {

constexpr char16_t kMultiSpanColor[] = u"pushButton_MultiSpanColor";
constexpr char16_t kMissingHeaderColor[] = u"pushButton_MissingHeaderColor";

Kivra::Image LoadNoColorImage() {
  constexpr double kSize = 20;
  const int size = static_cast<int>(KivraUtils::GetScaleFactor() * kSize);
  uint32_t extra = 0;
  return Kivra::Image(LoadThemedBitmap(u"Dialog_nocolor_19", size, size, &extra, {}), size, size);
}

void PaintColorButton(Kivra::Button& button, std::optional<uint32_t> color) {
  const bool showsNone = !color && button.IsEnabled();
  const Kivra::RGBColor ground(showsNone ? Kivra::kNoColor : color.value_or(0));
  button.SetImage(showsNone ? LoadNoColorImage() : Kivra::Image());
  button.SetBackgroundColor(ground, ground, ground, Kivra::kNoColor, Kivra::kNoColor);
}

}  // namespace

void CKivDlgTableOptions::Fill() {
  BindColorButton(u"pushButton_BorderColor", options_.BorderColor);
  BindColorButton(u"pushButton_HeaderCellColor", options_.HeaderColor);
  BindColorButton(u"pushButton_DataCellColor", options_.DataColor);
  BindColorButton(u"pushButton_SelectionColor", options_.SelColor);
  BindColorButton(kMultiSpanColor, options_.MultipleColor);
  BindColorButton(kMissingHeaderColor, options_.MissHeaderColor);
  BindCheckBox(u"checkBox_ShowCellsMultiSpan", options_.ShowMultipleSpan);
  BindCheckBox(u"checkBox_ShowCellsMissingHeader", options_.ShowMissHeader);
  BindCheckBox(u"checkBox_ShowCellType", options_.ShowType);
  PaintColorButtons();
  SetFocusToCtrl(GetDefaultButton());
}

void CKivDlgTableOptions::BindColorButton(const char16_t* name, std::u16string& color) {
  colors_[name] = &color;
  auto& button = Get<Kivra::Button>(name);
  // The button shows only its colour; a screen reader goes on saying its text.
  button.SetText({});
  button.clicked.Connect([this, name, &color] { OnColorButton(name, color); });
}

void CKivDlgTableOptions::BindCheckBox(const char16_t* name, bool& isOn) {
  auto& box = Get<Kivra::CheckBox>(name);
  box.SetCheck(isOn);
  box.clicked.Connect([this, &box, &isOn] {
    isOn = box.GetCheck() == 1;
    PaintColorButtons();
  });
}

void CKivDlgTableOptions::OnColorButton(const char16_t* name, std::u16string& color) {
  RECT anchor = {};
  ::GetWindowRect(Get<Kivra::Button>(name).GetPlatformHandle(), &anchor);
  const std::optional<uint32_t> current = ParseTableColor(color);
  const auto choice = CGeneralUtils::ShowColorPanel(GetHandle(), anchor, {current.value_or(0), !current}, true);
  if (!choice) return;
  color = choice->isNone ? kNoTableColor : FormatWString(u"%u", choice->color);
  PaintColorButtons();
}

void CKivDlgTableOptions::PaintColorButtons() {
  Get<Kivra::Button>(kMultiSpanColor).Enable(options_.ShowMultipleSpan);
  Get<Kivra::Button>(kMissingHeaderColor).Enable(options_.ShowMissHeader);
  for (const auto& [name, color] : colors_) PaintColorButton(Get<Kivra::Button>(name.c_str()), ParseTableColor(*color));
}

bool CKivDlgTableOptions::Accept() {
  *LoadTableRenderOptions() = options_;
  SaveTableRenderOptions();
  return true;
}

}  // namespace accessibility_plugin
