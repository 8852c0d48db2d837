/*
 * Registers five commands with the host's action sequences, each as a record of callbacks. A
 * settings callback edits the parameters stored with a step, and the execute callback reads them
 * later, when the sequence reaches that step. Executing works on the active document and reports
 * twice: by the return value and by a status. Registration adds the names and fills in defaults
 * for callbacks that a command leaves out.
 */
#include "core/action_commands.h"

#include "common/action_parameters.h"
#include "common/document_access.h"
#include "common/preferences.h"
#include "common/translation.h"
#include "core/application.h"
#include "platform/interface/application.h"
#include "platform/interface/application_extension.h"
#include "platform/interface/byte_string.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/wide_string.h"
#include "ui/checker/accessibility_auto_tag.h"
#include "ui/checker/accessibility_check.h"
#include "ui/checker/accessible_fix.h"
#include "ui/checker/alternate_text.h"
#include "ui/checker/check_options_dialog.h"
#include "ui/checker/edit_alt_text_dialog.h"
#include "ui/order/reading_order_dialog.h"

namespace accessibility_plugin {

namespace {

// The kind of a command, which the sequences are told besides its procedures.
enum ActionKind { kPlainAction = 0, kActionWithSettings = 3, kConversionAction = 4 };

/// The settings procedure of commands without settings: there is nothing to refuse.
int AcceptSettings(void*, void*, QN_Window*) { return 1; }

/// These commands can be put into a sequence at any time. They look at the document only when they run.
int AlwaysEnabled(void*) { return 1; }

namespace EditAltTextAction {

// The fallbacks are the values of a fresh structure, so a step that lacks a key behaves as one
// that was never configured.
AltTextActionParams ReadAltTextActionParams(const ActionParameters& stored) {
  AltTextActionParams parameters;
  parameters.includeAll = stored.GetBool("AltTextIncludeAll", parameters.includeAll);
  parameters.defaultText = stored.GetText("DefaultAltText");
  parameters.figureIndex = stored.GetInt("FigureIndex", parameters.figureIndex);
  parameters.showAlert = stored.GetBool("ShowAlert", parameters.showAlert);
  return parameters;
}

// The keys must match those of the reading function, or a setting falls back to its default at the
// next read.
void WriteAltTextActionParams(ActionParameters& stored, const AltTextActionParams& parameters) {
  stored.SetBool("AltTextIncludeAll", parameters.includeAll);
  stored.SetText("DefaultAltText", parameters.defaultText);
  stored.SetInt("FigureIndex", parameters.figureIndex);
  stored.SetBool("ShowAlert", parameters.showAlert);
  stored.Save();
}

// Returns 0 only when there are no parameters to edit. Cancelling is no refusal here, unlike in
// the settings of the full check.
int Settings(void*, void* actionData, QN_Window* parent) {
  ActionParameters stored(actionData);
  if (!stored) return 0;
  AltTextActionParams parameters = ReadAltTextActionParams(stored);
  CDlgEditAltText dialog(CDlgEditAltText::Mode::kFormFieldText, parameters.defaultText, parent);
  // A cancelled dialog and an unchanged text both leave the stored parameters as they were.
  if (!dialog.Run() || dialog.GetText() == parameters.defaultText) return 1;
  parameters.defaultText = dialog.GetText();
  // The dialog may have stored whether to ask the user. Without that, the step keeps its own setting.
  Preferences(kAlternateTextPreferences).Read(u"bShowAgainDetectAllFigures", parameters.showAlert);
  WriteAltTextActionParams(stored, parameters);
  return 1;
}

int Execute(void*, void* actionData, int interactive, uint32_t* status) {
  const ActionParameters stored(actionData);
  QPD_Document* document = GetActivePdfDocument();
  // Without parameters or a document the step is refused before any status is set.
  if (!stored || !document) return 0;
  // The run works on a local structure, and nothing is saved afterwards, so the stored step stays
  // the same for its next run.
  AltTextActionParams parameters = ReadAltTextActionParams(stored);
  parameters.interactive = interactive != 0;
  const AltTextResult result = RunSetAlternateText(document, &parameters);
  *status = result == AltTextResult::kDone        ? kActionDone
            : result == AltTextResult::kCancelled ? kActionCancelled
                                                  : kActionFailed;
  // Cancelled and failed runs still return 1, and only the status tells them apart. A refusal
  // returns 0 and has the status of a failure.
  return result != AltTextResult::kRefused;
}

int GetTitle(void*, void*, QS_WideString* out) {
  // The title consists of two translated texts joined by a comma.
  const std::u16string title = Translate(u"IDS_STR_RIBBON_CATEGROY") + u"," + Translate(u"IDS_STR_ATEXT_RIBBON_TITTLE");
  WideStringSetText(out, title.c_str());
  return 1;
}

int IsEnabled(void*) { return IsActiveDocumentEditable(); }

}  // namespace EditAltTextAction

namespace FullCheckAction {

int Settings(void*, void* actionData, QN_Window*) {
  ActionParameters stored(actionData);
  if (!stored) return 0;
  // A step without this key shows the dialog. With false stored, the step is accepted as it is.
  if (!stored.GetBool("ShowOptionsDialog", true)) return 1;
  // The dialog gets the stored parameters themselves, and Save is reached only after it was
  // confirmed. Cancelling returns 0.
  if (!CKivDlgCheckOption(AppGetMainFrame(), &stored).Run()) return 0;
  stored.Save();
  return 1;
}

int Execute(void*, void* actionData, int interactive, uint32_t* status) {
  ActionParameters stored(actionData);
  // This command has no enabling callback of its own, so whether the document can be checked is
  // decided here.
  if (!stored || !IsActiveDocumentCheckable()) return 0;
  const CheckResult result = theApp.GetCheck()->Check(interactive != 0, &stored);
  *status = result == kCheckDone ? kActionDone : result == kCheckCancelled ? kActionCancelled : kActionFailed;
  // Only a completed check returns 1. A cancelled one returns 0, but its status still differs from
  // that of a failure.
  return result == kCheckDone;
}

}  // namespace FullCheckAction

namespace AutoDocAction {

int Execute(void*, void*, int, uint32_t* status) {
  QN_Document* document = AppGetActiveDocument();
  if (!document) return 0;
  // The mode tells the tagging that a sequence asks for it; the parameters of the step are not
  // used.
  const bool done = theApp.GetAutoTag()->AutotagDoc(document, AutoTagMode::kAction);
  *status = done ? kActionDone : kActionFailed;
  return done;
}

}  // namespace AutoDocAction

namespace ReadOrderAction {

int Execute(void*, void*, int, uint32_t* status) {
  // The command can be put into a sequence at any time, so the document is tested here, before the
  // dialog opens.
  if (!IsActiveDocumentEditable()) return 0;
  theApp.ShowReadingOrderDialog();
  *status = kActionOpened;
  // Success means only that the dialog was asked to show, which is why the status says opened and
  // not done.
  return 1;
}

void AfterRun(void*) {
  // Looks the dialog up anew, since it may have been closed since Execute showed it; then there is
  // nothing to hide.
  if (const auto dialog = GetVisibleReadingOrderDialog()) dialog->ShowDialog(false);
}

}  // namespace ReadOrderAction

namespace MakePdfUaAction {

int Execute(void*, void*, int, uint32_t* status) {
  // Anything but the finished result counts as a failure, in the status and in the return value
  // alike.
  const bool done = theApp.GetAccessibleFix()->MakePdfUa() == kPdfUaFinished;
  *status = done ? kActionDone : kActionFailed;
  return done;
}

int GetTitle(void*, void*, QS_WideString* out) {
  WideStringSetText(out, Translate(u"IDS_STR_MAKE_PDFUA_TITLE").c_str());
  return 1;
}

int IsEnabled(void*) {
  QPD_Document* document = GetActivePdfDocument();
  // A document without pages leaves the command disabled.
  return document && PDFDocumentGetPageCount(document) != 0;
}

}  // namespace MakePdfUaAction

/// The name by which sequences know the command, and the one by which older sequences do.
struct ActionNames {
  const char* name;
  const char* alias;
};

// These constants need static storage, because Register takes them by reference as template
// arguments.
constexpr ActionNames kEditAltText = {"Edit_Alt_Text", "SetAlternateText"};
constexpr ActionNames kFullCheck = {"Accessibility_Check_FullCheck", "AccCheck:DoCheck"};
constexpr ActionNames kAutoTagDocument = {"Accessibility_AutoTag_AutoDoc", "Adobe:MakeAccessible"};
constexpr ActionNames kReadingOrder = {"Accessibility_Setup_ReadOrder", "TouchUpLayoutTool"};
constexpr ActionNames kMakePdfUa = {"Accessibility_Check_MakePDFUA", "Convert to PDF/UA-1"};

template <const ActionNames& Names>
QN_ActionCommand* Register(_qn_action_callbacks_ record) {
  // The lambdas capture nothing, so the names cannot be passed to them at run time. Each
  // instantiation of the template has its own pair with the names built in.
  record.name = [](void*, QS_ByteString* out) { ByteStringSetText(out, Names.name); };
  record.alias = [](void*, QS_ByteString* out) { ByteStringSetText(out, Names.alias); };
  // The defaults must be in place before the record goes to the host. A missing title or afterRun
  // gets no default and stays unset.
  if (!record.settings) record.settings = AcceptSettings;
  if (!record.isEnabled) record.isEnabled = AlwaysEnabled;
  QN_ActionCommand* command = AppExtNewActionCommand(&record);
  AppExtRegisterActionCommand(command);
  return command;
}

}  // namespace

std::vector<QN_ActionCommand*> RegisterActionCommands() {
  // A braced list is evaluated from left to right, so the commands are registered in the order
  // written here.
  return {
      Register<kEditAltText>({.kind = kActionWithSettings,
                              .settings = EditAltTextAction::Settings,
                              .execute = EditAltTextAction::Execute,
                              .title = EditAltTextAction::GetTitle,
                              .isEnabled = EditAltTextAction::IsEnabled}),
      Register<kFullCheck>(
          {.kind = kActionWithSettings, .settings = FullCheckAction::Settings, .execute = FullCheckAction::Execute}),
      Register<kAutoTagDocument>({.kind = kPlainAction, .execute = AutoDocAction::Execute}),
      Register<kReadingOrder>(
          {.kind = kPlainAction, .execute = ReadOrderAction::Execute, .afterRun = ReadOrderAction::AfterRun}),
      Register<kMakePdfUa>({.kind = kConversionAction,
                            .execute = MakePdfUaAction::Execute,
                            .title = MakePdfUaAction::GetTitle,
                            .isEnabled = MakePdfUaAction::IsEnabled}),
  };
}

}  // namespace accessibility_plugin
