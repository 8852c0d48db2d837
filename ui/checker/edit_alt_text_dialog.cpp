/*
 * Runs a modal dialog around one text: Fill puts the text into the edit field, and Accept reads it
 * back, so that the caller finds the edited text in GetText. The mode changes only the wording.
 */
#include "ui/checker/edit_alt_text_dialog.h"

#include <utility>

#include "common/dialogs/remembered_question.h"
#include "common/translation.h"
#include "platform/kivra/button.h"
#include "platform/kivra/label.h"
#include "platform/kivra/multi_line_edit.h"

namespace accessibility_plugin {

CDlgEditAltText::CDlgEditAltText(Mode mode, std::u16string text, HWND parent)
    : CModalDialog(u"dlg_orderedittext.ui.qx", parent), mode_(mode), text_(std::move(text)) {}

void CDlgEditAltText::Fill() {
  if (mode_ == Mode::kFormFieldText) {
    SetWindowTitle(Translate(u"IDS_STR_FORMFIELDTEXT"));
    Get<Kivra::Label>(u"label_textTitle").SetText(Translate(u"IDS_STR_FORMFIELDTEXT_LABEL"));
    Get<Kivra::Button>(u"pBt_cancel").SetText(Translate(u"IDS_STR_DONTFIELDTEXT"));
  }
  auto& field = Get<Kivra::MultiLineEdit>(u"plainTextEdit_text");
  field.SetText(text_);
  // Selects the whole text, so that typing replaces it.
  field.SetSel(0, -1);
}

bool CDlgEditAltText::Accept() {
  text_ = Get<Kivra::MultiLineEdit>(u"plainTextEdit_text").GetText();
  // A text with characters is accepted at once, an empty one only when Confirm returns true.
  // `text_` holds what was typed even when Accept refuses.
  return !text_.empty() ||
         Confirm({.message = {.text = Translate(u"IDS_STR_BLANK_ALT_TEXT_INFO"), .buttons = kButtonsOkCancel},
                  .checkBox = u"IDS_STR_AUTAGDOC_SHOWTIP",
                  .section = u"Accessibility\\ReadingOrder",
                  .key = u"bNotShowBalnkAltTextTip",
                  .meaning = RememberedQuestion::kAsksNoMore,
                  .stored = RememberedQuestion::kAlways});
}

}  // namespace accessibility_plugin
