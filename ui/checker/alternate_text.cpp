/*
 * Gives figures their alternate texts in one of two ways: by asking in a dialog, or by filling in
 * a default text without asking, where missing tags lead only to a log line. The entry function
 * first checks that the document may be edited, then picks the way from the parameters. Both ways
 * need an existing tag tree, since neither builds one, and both load the list of figures before
 * they change a text.
 */
#include "ui/checker/alternate_text.h"

#include "common/dialogs/remembered_question.h"
#include "common/document_access.h"
#include "common/preferences.h"
#include "common/titles.h"
#include "common/translation.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/interface/application.h"
#include "platform/interface/string_helpers.h"
#include "ui/checker/set_alternate_text_dialog.h"

namespace accessibility_plugin {

namespace {

std::u16string TranslateWithApplicationTitle(const char16_t* key) {
  return FormatWString(Translate(key).c_str(), CGeneralUtils::GetApplicationTitle().c_str());
}

/// Shows the tip, unless the user wants to see it no more. False when the user declines.
bool ShowAltTextTip(const char16_t* textKey, const char16_t* preference) {
  return Confirm({.message = {.text = TranslateWithApplicationTitle(textKey), .buttons = kButtonsOkCancel},
                  .checkBox = u"IDS_STR_AUTAGDOC_SHOWTIP",
                  .section = kAlternateTextPreferences,
                  .key = preference,
                  .meaning = RememberedQuestion::kAsks,
                  .stored = RememberedQuestion::kAlways});
}

AltTextResult ApplyDefaultText(QPD_Document* document, const std::u16string& text) {
  if (!lumarch::GetExistingTagTree(document)) {
    LogMessage(GetNoTagsText());
    return AltTextResult::kRefused;
  }
  lumarch::CAlternateText figures(document);
  // Loads only the figures without a text, so existing texts stay. Having none to fill still
  // counts as done.
  if (figures.Load(true)) figures.ApplyAltTexts(text);
  return AltTextResult::kDone;
}

AltTextResult AskForTexts(QPD_Document* document, const std::optional<std::u16string>& defaultText) {
  const lumarch::DocumentReference open(document);
  // The document can close while the tip is open, so the reference is tested after the answer and
  // before the tag tree is sought.
  if (!ShowAltTextTip(u"IDS_STR_ATEXT_DETECT_FIGURES", u"bShowAgainDetectAllFigures") || !open)
    return AltTextResult::kCancelled;
  if (!lumarch::GetExistingTagTree(document)) {
    ShowMessage({.text = GetNoTagsText()});
    return AltTextResult::kRefused;
  }
  lumarch::CAlternateText figures(document);
  // A default text, even an empty one, marks a step, which loads only figures without a text. The
  // user's own command loads them all.
  if (!figures.Load(defaultText.has_value())) {
    // The answer is ignored, as nothing is left to cancel.
    ShowAltTextTip(u"IDS_STR_ATTEXT_NO_FIGURE", u"bShowAgainNoFigure");
    return AltTextResult::kDone;
  }
  CKivDlgSetAlternateText dialog(figures, defaultText, AppGetMainFrame());
  return dialog.Run() ? AltTextResult::kDone : AltTextResult::kCancelled;
}

}  // namespace

AltTextResult RunSetAlternateText(QPD_Document* document, const AltTextActionParams* parameters) {
  if (!CGeneralUtils::CanEditPdfDocument(document)) return AltTextResult::kRefused;
  if (!parameters) return AskForTexts(document, std::nullopt);
  return parameters->interactive ? AskForTexts(document, parameters->defaultText)
                                 : ApplyDefaultText(document, parameters->defaultText);
}

std::u16string GetNoTagsText() { return TranslateWithApplicationTitle(u"IDS_STR_ATEXT_NO_TAGGEDPDF"); }

}  // namespace accessibility_plugin
