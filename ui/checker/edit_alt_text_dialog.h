// Edits one text that a screen reader says in place of something: a figure or a form field.
//
//   CDlgEditAltText dialog(CDlgEditAltText::Mode::kAlternateText, text, parent);
//   if (dialog.Run()) Write(dialog.GetText());
#pragma once

#include <string>

#include "common/dialogs/modal_dialog.h"

namespace accessibility_plugin {

/// Changes no document. Warns of an empty text, until the user wants to hear of that no more.
class CDlgEditAltText : public CModalDialog {
 public:
  enum class Mode { kAlternateText, kFormFieldText };

  CDlgEditAltText(Mode mode, std::u16string text, HWND parent);

  const std::u16string& GetText() const { return text_; }

 private:
  void Fill() override;
  bool Accept() override;

  Mode mode_;
  std::u16string text_;
};

}  // namespace accessibility_plugin
