// The colours and labels of the table editor's overlay.
#pragma once

#include "common/dialogs/modal_dialog.h"
#include "ui/table/table_render_options.h"

namespace accessibility_plugin {

/// Works on a copy of the options, which OK takes over and saves.
class CKivDlgTableOptions : public CModalDialog {
 public:
  explicit CKivDlgTableOptions(HWND parent)
      : CModalDialog(u"dlg_tableoptions.ui.qx", parent), options_(*LoadTableRenderOptions()) {}

 private:
  void Fill() override;
  bool Accept() override;

  void BindColorButton(const char16_t* name, std::u16string& color);
  void BindCheckBox(const char16_t* name, bool& isOn);
  void OnColorButton(const char16_t* name, std::u16string& color);
  void PaintColorButtons();

  CTableRenderOptions options_;
  /// The colours among the options, by the names of their buttons.
  std::map<std::u16string, const std::u16string*> colors_;
};

}  // namespace accessibility_plugin
