/*
 * Runs the dialog that steps through the figures of a CAlternateText, which holds the position and
 * the pending texts while the controls show one figure at a time. Whatever leaves a figure, be it
 * an arrow or saving, first stores the controls into it and only then moves on or commits. Showing
 * a figure refills the text, the check box, the arrows and the highlight on the page.
 */
#include "ui/checker/set_alternate_text_dialog.h"

#include <algorithm>
#include <utility>

#include "common/dialogs/damaged_page.h"
#include "common/document_access.h"
#include "common/theme/themed_bitmap.h"
#include "common/translation.h"
#include "platform/interface/document.h"
#include "platform/interface/string_helpers.h"
#include "platform/kivra/check_box.h"
#include "platform/kivra/label.h"
#include "platform/kivra/multi_line_edit.h"
#include "ui/checker/place_highlight.h"

namespace accessibility_plugin {

CKivDlgSetAlternateText::CKivDlgSetAlternateText(lumarch::CAlternateText& figures,
                                                 std::optional<std::u16string> startText, HWND parent)
    : CModalDialog(u"dlg_setalternatetext.ui.qx", parent), figures_(figures), startText_(std::move(startText)) {}

void CKivDlgSetAlternateText::Fill() {
  auto& buttons = Get<Kivra::ButtonBox>(u"buttonBox");
  if (const auto save = buttons.GetButton(Kivra::kOKButton)) save->SetText(Translate(u"IDS_SAVE_AND_CLOSE"));
  Get<Kivra::Button>(u"pushButton_Pre").clicked.Connect([this] {
    // Must come before the move: SetAltText takes no index, so after Previous() the text would go
    // to the wrong figure.
    StoreCurrentFigure();
    ShowFigure(figures_.Previous());
  });
  Get<Kivra::Button>(u"pushButton_Next").clicked.Connect([this] {
    StoreCurrentFigure();
    ShowFigure(figures_.Next());
  });
  Get<Kivra::CheckBox>(u"checkBox_Decorate").clicked.Connect([this] { EnableText(); });
  ShowFigure(figures_.Next());
  SetFocusToCtrl(&buttons);
}

bool CKivDlgSetAlternateText::Accept() {
  // The figure on show has not been left by an arrow, so its text is still only in the controls.
  StoreCurrentFigure();
  if (figures_.CommitChanges()) DocumentSetChanged(FindShownDocument(GetSubjectDocument()));
  TellOfRefusedEdit(GetSubjectDocument(), figures_.GetRefusedPages());
  return true;
}

void CKivDlgSetAlternateText::StoreCurrentFigure() {
  figures_.SetAltText(Get<Kivra::CheckBox>(u"checkBox_Decorate").GetCheck(),
                      Get<Kivra::MultiLineEdit>(u"textEdit_Atext").GetText());
}

void CKivDlgSetAlternateText::ShowFigure(const lumarch::FigureRecord* figure) {
  // With no figure to go to, the controls keep what they show.
  if (!figure) return;
  // An index beyond the highest one shown so far counts as new. Going from 0 to 1 and back to 0
  // gives 0 > 1, which is false, so the stored text appears and what the user typed is not
  // replaced by the start text.
  const bool isNew = figures_.GetCurrentIndex() > farthestIndex_;
  farthestIndex_ = std::max(farthestIndex_, figures_.GetCurrentIndex());
  Get<Kivra::MultiLineEdit>(u"textEdit_Atext").SetText(isNew && startText_ ? *startText_ : figure->pendingText);
  auto& decoration = Get<Kivra::CheckBox>(u"checkBox_Decorate");
  decoration.SetCheck(figure->decorative);
  decoration.Enable(!figure->isAnnotation);
  decoration.SetText(Translate(figure->isAnnotation ? u"IDS_ATEXT_ANNOTATION" : u"IDS_ATEXT_DECORATE"));
  // Reads the check box, so it has to follow SetCheck.
  EnableText();
  UpdateNavigation();
  HighlightPlace(figure->place);
}

void CKivDlgSetAlternateText::EnableText() {
  Get<Kivra::MultiLineEdit>(u"textEdit_Atext").Enable(!Get<Kivra::CheckBox>(u"checkBox_Decorate").GetCheck());
}

void CKivDlgSetAlternateText::UpdateNavigation() {
  // Counts from 1 for the user: index 0 of 3 figures is number 1, with the back arrow off and the
  // forward arrow on. A single figure turns both off.
  const int number = figures_.GetCurrentIndex() + 1;
  const int count = figures_.GetCount();
  ShowArrow(u"pushButton_Pre", u"Dialog_accessibilitypre_16", u"Dialog_accessibility_pre_p_16", number > 1);
  ShowArrow(u"pushButton_Next", u"Dialog_accessibility_next_16", u"Dialog_accessibility_next_p_16", number < count);
  Get<Kivra::Label>(u"labelImage_Range")
      .SetText(FormatWString(Translate(u"IDS_ATEXT_IMAGE_RANGE").c_str(), number, count));
}

void CKivDlgSetAlternateText::ShowArrow(const char16_t* button, const char16_t* icon, const char16_t* disabledIcon,
                                        bool isEnabled) {
  auto& arrow = Get<Kivra::Button>(button);
  arrow.SetText({});
  arrow.SetImage(LoadLargeThemedIcon(isEnabled ? icon : disabledIcon));
  arrow.Enable(isEnabled);
}

}  // namespace accessibility_plugin
