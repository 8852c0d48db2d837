// Further services of the editor: action commands, attachments, help links, the message service.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Command from a 104-byte record that the host copies, owned, release with AppExtReleaseActionCommand.
inline constexpr HostOperation<149, 437, QN_ActionCommand*(_qn_action_callbacks_* record)> AppExtNewActionCommand{
    {"AppExtNewActionCommand"}};

/// Withdraws and frees the command.
inline constexpr HostOperation<149, 438, void(QN_ActionCommand* cmd)> AppExtReleaseActionCommand{
    {"AppExtReleaseActionCommand"}};

/// Makes it available to action sequences by name and alias.
inline constexpr HostOperation<149, 439, void(QN_ActionCommand* cmd)> AppExtRegisterActionCommand{
    {"AppExtRegisterActionCommand"}};

/// Number text with a point as decimal separator; empty out = refused.
inline constexpr HostOperation<149, 463, void(const char16_t* text, int one, int zero, QS_WideString** out)>
    AppExtNormalizeNumber{{"AppExtNormalizeNumber"}};

/// Export mode of the running export: 0 normal, 1 or 2 plain texts; also used as file mode for image files, so 0
/// is the safe default.
inline constexpr HostOperation<149, 484, int()> AppExtGetExportMode{{"AppExtGetExportMode"}};

/// Non-zero: export page content instead of the structure tree.
inline constexpr HostOperation<149, 485, int()> AppExtGetIgnoreStructure{{"AppExtGetIgnoreStructure"}};

/// Non-zero when the system runs in high-contrast mode.
inline constexpr HostOperation<149, 494, int()> AppExtIsHighContrast{{"AppExtIsHighContrast"}};

/// The default folder for saving; may be empty.
inline constexpr HostOperation<149, 503, void(QS_WideString** out)> AppGetSaveFolder{{"AppGetSaveFolder"}};

/// Object of the host's message service; owned, release with AppExtDestroyMessageDialog; null when the host
/// offers none.
inline constexpr HostOperation<149, 519, QN_MessageDialog*()> AppExtNewMessageDialog{{"AppExtNewMessageDialog"}};

/// Releases the object; null tolerated.
inline constexpr HostOperation<149, 524, void(QN_MessageDialog* dialog)> AppExtDestroyMessageDialog{
    {"AppExtDestroyMessageDialog"}};

/// Hands a message text to the service; part 1 or 2; no answer comes back.
inline constexpr HostOperation<149, 525, void(QN_MessageDialog* dialog, int part, QS_WideString* text)>
    AppExtSetMessageDialogText{{"AppExtSetMessageDialogText"}};

/// Non-zero when the service takes the message, so that nothing is asked of the user; 0: show a message box.
inline constexpr HostOperation<149, 526, int(QN_MessageDialog* dialog)> AppExtShowMessageDialog{
    {"AppExtShowMessageDialog"}};

/// Announces that the document changes; sent before the edit by the tag buttons and around every engine edit by
/// the undo sink.
inline constexpr HostOperation<149, 553, void(QN_Document* doc)> AppExtNotifyDocumentChanged{
    {"AppExtNotifyDocumentChanged"}};

/// Non-zero = a click replaces the content highlight even with Ctrl or Shift; 0 is the plain answer.
inline constexpr HostOperation<149, 580, int(QN_Document* document)> AppExtTestDocument{{"AppExtTestDocument"}};

/// Opens one host edit group around several property writes; title empty.
inline constexpr HostOperation<149, 581, void(QN_Document* document, QS_WideString* title, int one)>
    AppExtBeginEditGroup{{"AppExtBeginEditGroup"}};

/// Closes the group: the undo items made inside form one step.
inline constexpr HostOperation<149, 582, void(QN_Document* document, int zero)> AppExtEndEditGroup{
    {"AppExtEndEditGroup"}};

/// Host post-processing of an exported file; non-zero = good.
inline constexpr HostOperation<149, 628, int(const char16_t* path)> AppExtProcessExportedFile{
    {"AppExtProcessExportedFile"}};

/// Non-zero when the ACTIVE document has an embedded file of that name.
inline constexpr HostOperation<149, 699, int(const char* name)> AppExtHasAttachment{{"AppExtHasAttachment"}};

/// Embeds the file in the active document under its file name, replacing an attachment of that name; non-zero on
/// success.
inline constexpr HostOperation<149, 700, int(const char16_t* path, const char16_t* description, int flag)>
    AppExtAttachFile{{"AppExtAttachFile"}};

/// Base address of the on-line help for the key csh; may be empty.
inline constexpr HostOperation<149, 771, void(const char16_t* key, QS_WideString** out)> AppExtGetLinkBase{
    {"AppExtGetLinkBase"}};

/// Registers a finished help link; must NOT open anything: it is called for every rule whenever the result tree
/// or a report is built.
inline constexpr HostOperation<149, 772, int(const char16_t* link, const char16_t* caller)> AppExtOpenLink{
    {"AppExtOpenLink"}};

/// Non-zero disables the help button and the help command.
inline constexpr HostOperation<149, 900, int(int reserved)> AppExtIsHelpDisabled{{"AppExtIsHelpDisabled"}};

/// Makes the tool current like AppSetActiveTool.
inline constexpr HostOperation<149, 901, void(QN_Tool* tool, int flag)> AppExtSelectTool{{"AppExtSelectTool"}};
