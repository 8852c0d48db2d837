// The editor itself: its names and folders, the open documents, and what plug-ins register with it.
//
// The records of callbacks are described in event_records.h and service_records.h; they are copied unless a line says
// otherwise. Folders are written without a backslash at the end.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// The name that tells this editor from its sister products. People see AppGetTitle.
inline constexpr HostOperation<20, 0, void(QS_ByteString** out)> AppGetName{{"AppGetName"}};

/// The version of the editor, four numbers with points between them.
inline constexpr HostOperation<20, 1, void(QS_WideString** out)> AppGetVersion{{"AppGetVersion"}};

/// The title of the editor as people know it, for the captions of messages.
inline constexpr HostOperation<20, 2, void(QS_WideString** out)> AppGetTitle{{"AppGetTitle"}};

/// Lets AppGetToolByName find the tool.
inline constexpr HostOperation<20, 10, void(QN_Tool* tool)> AppRegisterTool{{"AppRegisterTool"}};

/// The registered tool with that name; null when there is none. The editor's own are "Hand", "Select Text" and
/// "PageEditor_SelectTool".
inline constexpr HostOperation<20, 11, QN_Tool*(const char* name)> AppGetToolByName{{"AppGetToolByName"}};

/// Makes the tool the active one: the old tool's `deactivate` is called, then the new one's `activate`. 0 when another
/// tool is active afterwards. The last argument is 1.
inline constexpr HostOperation<20, 14, int(QN_Tool* tool, int)> AppSetActiveTool{{"AppSetActiveTool"}};

/// The active tool. There always is one.
inline constexpr HostOperation<20, 15, QN_Tool*()> AppGetActiveTool{{"AppGetActiveTool"}};

/// Registers for events of the application.
inline constexpr HostOperation<20, 21, void(const _qn_app_event_callbacks_* record)> AppRegisterAppEventCallbacks{
    {"AppRegisterAppEventCallbacks"}};

/// The number of open documents.
inline constexpr HostOperation<20, 22, int()> AppCountDocuments{{"AppCountDocuments"}};

/// The open document at the index; null out of range.
inline constexpr HostOperation<20, 23, QN_Document*(int index)> AppGetDocument{{"AppGetDocument"}};

/// The document that commands work on; null when there is none.
inline constexpr HostOperation<20, 24, QN_Document*()> AppGetActiveDocument{{"AppGetActiveDocument"}};

/// Makes an open document the active one.
inline constexpr HostOperation<20, 25, void(QN_Document* document), kAlsoForNull> AppSetActiveDocument{
    {"AppSetActiveDocument"}};

/// Registers for events of all documents; 0 when the record was refused. This record stays the caller's, who frees it
/// when the plug-in is unloaded.
inline constexpr HostOperation<20, 26, int(_qn_doc_event_callbacks_* record)> AppRegisterDocEventCallbacks{
    {"AppRegisterDocEventCallbacks"}};

/// The main window, parent of dialogs and progress bars. Never null.
inline constexpr HostOperation<20, 36, QN_Window*()> AppGetMainFrame{{"AppGetMainFrame"}};

/// Adds a step to the document's undo stack and marks the document as changed. The record is copied, and its item
/// belongs to the editor: `release` is called once, right away when the step cannot be taken.
inline constexpr HostOperation<20, 37, void(const char16_t* title, QN_Document* document, int, HostUndoRecord* record)>
    AppAddUndoItem{{"AppAddUndoItem"}};

/// Registers for changes of page objects on shown pages; 0 when the record was refused.
inline constexpr HostOperation<20, 38, int(_qn_pageview_event_callbacks_* record)> AppRegisterNotifyCallbacks{
    {"AppRegisterNotifyCallbacks"}};

/// Stores a text in the user's settings, as PreferencesSetString does.
inline constexpr HostOperation<20, 47, void(const char16_t* section, const char16_t* key, const char16_t* text)>
    AppSetProfileString{{"AppSetProfileString"}};

/// The stored text; empty, and an answer of 0, when there is none.
inline constexpr HostOperation<20, 50, int(const char16_t* section, const char16_t* key, QS_WideString** out)>
    AppGetProfileString{{"AppGetProfileString"}};

/// Registers for a first look at each window message; 0 when the record was refused.
inline constexpr HostOperation<20, 69, int(_qn_winmsg_callbacks_* record)> AppRegisterWinMsgCallbacks{
    {"AppRegisterWinMsgCallbacks"}};

/// Adds the file types of the record to Save As, for as long as the editor runs.
inline constexpr HostOperation<20, 77, void(const SaveAsTypeHandlerRecord* record)> AppRegisterSaveAsTypeHandler{
    {"AppRegisterSaveAsTypeHandler"}};

/// The ribbon; null when the editor runs without a user interface.
inline constexpr HostOperation<20, 80, QN_RibbonBar*(int)> AppGetRibbonBar{{"AppGetRibbonBar"}};

/// Non-zero when the user interface runs from right to left.
inline constexpr HostOperation<20, 121, int()> AppIsRightToLeftUI{{"AppIsRightToLeftUI"}};

/// Registers for events of the pages of all documents; 0 when the record was refused.
inline constexpr HostOperation<20, 128, int(_qn_page_event_callbacks_* record)> AppRegisterPageEventCallbacks{
    {"AppRegisterPageEventCallbacks"}};

/// Takes a panel out of the editor. Its views are destroyed first; afterwards none of its procedures is called.
inline constexpr HostOperation<20, 174, int(QN_Panel* panel)> AppUnregisterPanel{{"AppUnregisterPanel"}};

/// Gives the dialog the look of the editor's own. The last argument is 3.
inline constexpr HostOperation<20, 191, void(MFC_CFileDialog* dialog, int)> AppInitFileDialog{{"AppInitFileDialog"}};

/// Tells the editor that the user changed one of the controls that it added to the dialog. The argument without a name
/// is 3.
inline constexpr HostOperation<20, 192,
                               void(const char16_t* path, MFC_CFileDialog* dialog, IFileDialog* platformDialog,
                                    uint32_t controlId, uint32_t itemId, int, int viewAfterSave)>
    AppFileDialogItemSelected{{"AppFileDialogItemSelected"}};

/// The font of the user interface.
inline constexpr HostOperation<20, 211, const LOGFONTW*()> AppGetUIFont{{"AppGetUIFont"}};

/// The language of the user interface, by the name that its translation files have.
inline constexpr HostOperation<20, 229, void(QS_WideString** out)> AppGetUILanguage{{"AppGetUILanguage"}};

/// What documents written by the editor have as "Producer", in UTF-8.
inline constexpr HostOperation<20, 255, void(QS_ByteString** out)> AppGetProducerText{{"AppGetProducerText"}};

/// The folder with the editor's data. Colour profiles are in "icc" below it.
inline constexpr HostOperation<20, 261, void(QS_WideString** out)> AppGetDataFolder{{"AppGetDataFolder"}};

/// Adds a side panel to every document's window. The answer is for AppUnregisterPanel.
inline constexpr HostOperation<20, 263, QN_Panel*(_qn_panel_callbacks_* record)> AppRegisterPanel{{"AppRegisterPanel"}};

/// Makes the registered tool with that name the active one, in the same way as AppSetActiveTool.
inline constexpr HostOperation<20, 273, void(const char* name, int)> AppSetActiveToolByName{{"AppSetActiveToolByName"}};

/// Opens the dialog on that page, such as "Security" of "Properties". It returns when the user has closed the dialog.
inline constexpr HostOperation<20, 280, int(const char16_t* page, const char16_t* dialog)> AppShowPropertiesPage{
    {"AppShowPropertiesPage"}};

/// The folder where the user's own data are kept.
inline constexpr HostOperation<20, 900, void(QS_WideString** out)> AppGetUserDataFolder{{"AppGetUserDataFolder"}};

/// The language of the user interface, by the name that links to the help use.
inline constexpr HostOperation<21, 8, void(QS_WideString** out)> LocaleGetLanguageName{{"LocaleGetLanguageName"}};

/// The format with both numbers put in, such as "Page 3 of 10"; release with WideStringDestroy.
inline constexpr HostOperation<21, 11, QS_WideString*(const char16_t* format, int current, int total)>
    LocaleFormatCounts{{"LocaleFormatCounts"}};
