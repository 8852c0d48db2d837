// Further services of the editor: action commands, exports, attachments, help and the message service.
//
// The message service takes texts while nobody is there to read a message box. Make an object of it and ask
// AppExtShowMessageDialog whether it takes the message; if so, hand over the texts, otherwise show a message box.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// A new command with a copy of the record; release with AppExtReleaseActionCommand.
inline constexpr HostOperation<149, 437, QN_ActionCommand*(_qn_action_callbacks_* record)> AppExtNewActionCommand{
    {"AppExtNewActionCommand"}};

/// Takes the command out of the editor and frees it.
inline constexpr HostOperation<149, 438, void(QN_ActionCommand* command)> AppExtReleaseActionCommand{
    {"AppExtReleaseActionCommand"}};

/// Lets action sequences find the command by its name and alias.
inline constexpr HostOperation<149, 439, void(QN_ActionCommand* command)> AppExtRegisterActionCommand{
    {"AppExtRegisterActionCommand"}};

/// A number as the user typed it, with a point as decimal sign; empty when the editor refuses it. The arguments without
/// a name are 1 and 0.
inline constexpr HostOperation<149, 463, void(const char16_t* text, int, int, QS_WideString** out)>
    AppExtNormalizeNumber{{"AppExtNormalizeNumber"}};

/// How an export to accessible text writes: 0 says with each text what it is, 1 and 2 give the bare texts.
inline constexpr HostOperation<149, 484, int()> AppExtGetExportMode{{"AppExtGetExportMode"}};

/// Non-zero when page content is exported in place of the structure tree.
inline constexpr HostOperation<149, 485, int()> AppExtGetIgnoreStructure{{"AppExtGetIgnoreStructure"}};

/// Non-zero when the system shows everything in high contrast.
inline constexpr HostOperation<149, 494, int()> AppExtIsHighContrast{{"AppExtIsHighContrast"}};

/// The folder where files are saved unless the user says otherwise; may be empty.
inline constexpr HostOperation<149, 503, void(QS_WideString** out)> AppGetSaveFolder{{"AppGetSaveFolder"}};

/// An object of the message service; release with AppExtDestroyMessageDialog. Null when the editor has no such service.
inline constexpr HostOperation<149, 519, QN_MessageDialog*()> AppExtNewMessageDialog{{"AppExtNewMessageDialog"}};

/// Frees an object of the message service.
inline constexpr HostOperation<149, 524, void(QN_MessageDialog* service)> AppExtDestroyMessageDialog{
    {"AppExtDestroyMessageDialog"}};

/// Hands a part of the message, 1 or 2, to the service.
inline constexpr HostOperation<149, 525, void(QN_MessageDialog* service, int part, QS_WideString* text)>
    AppExtSetMessageDialogText{{"AppExtSetMessageDialogText"}};

/// Non-zero when the service takes the message; 0 when the user is there to be asked.
inline constexpr HostOperation<149, 526, int(QN_MessageDialog* service)> AppExtShowMessageDialog{
    {"AppExtShowMessageDialog"}};

/// Tells the editor that the document is changed.
inline constexpr HostOperation<149, 553, void(QN_Document* document)> AppExtNotifyDocumentChanged{
    {"AppExtNotifyDocumentChanged"}};

/// Non-zero when a click always replaces what is highlighted, even with Control or Shift held.
inline constexpr HostOperation<149, 580, int(QN_Document* document)> AppExtTestDocument{{"AppExtTestDocument"}};

/// Lets the editor finish a file that was exported; 0 on failure.
inline constexpr HostOperation<149, 628, int(const char16_t* path)> AppExtProcessExportedFile{
    {"AppExtProcessExportedFile"}};

/// Non-zero when the active document has an embedded file of that name, given in UTF-8.
inline constexpr HostOperation<149, 699, int(const char* name)> AppExtHasAttachment{{"AppExtHasAttachment"}};

/// Embeds a file in the active document under its file name, in place of an embedded one of that name. 0 when it cannot
/// be read.
inline constexpr HostOperation<149, 700, int(const char16_t* path, const char16_t* description, int)> AppExtAttachFile{
    {"AppExtAttachFile"}};

/// The address that links to the on-line help begin with; the key is "csh". It is stored under that key in the section
/// "LinkBases" of the user's settings. Without it there is no such help, and the answer is empty.
inline constexpr HostOperation<149, 771, void(const char16_t* key, QS_WideString** out)> AppExtGetLinkBase{
    {"AppExtGetLinkBase"}};

/// Tells the editor of a link to the help that is about to be shown. Nothing is opened.
inline constexpr HostOperation<149, 772, int(const char16_t* link, const char16_t* caller)> AppExtOpenLink{
    {"AppExtOpenLink"}};

/// Non-zero when there shall be no help buttons and commands.
inline constexpr HostOperation<149, 900, int(int)> AppExtIsHelpDisabled{{"AppExtIsHelpDisabled"}};

/// Makes the tool the active one, in the same way as AppSetActiveTool. The last argument is 1.
inline constexpr HostOperation<149, 901, void(QN_Tool* tool, int)> AppExtSelectTool{{"AppExtSelectTool"}};
