// The editor itself: documents, tools, panels, event records, folders and languages.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Name of the host application; two names give the help key tandrel, two reader, any other an empty key.
inline constexpr HostOperation<20, 0, void(QS_ByteString** name)> AppGetName{{"AppGetName"}};

/// Host version text such as 12.1.3.45; written into the settings file and cut to three numbers for the help
/// link.
inline constexpr HostOperation<20, 1, void(QS_WideString** version)> AppGetVersion{{"AppGetVersion"}};

/// Title of the host application, for message captions and balloon tips.
inline constexpr HostOperation<20, 2, void(QS_WideString** out)> AppGetTitle{{"AppGetTitle"}};

/// Lists a tool with the application; the table tool is not passed to it.
inline constexpr HostOperation<20, 10, void(QN_Tool* tool)> AppRegisterTool{{"AppRegisterTool"}};

/// The registered tool, borrowed, the same handle each time; 0 for an unknown name.
inline constexpr HostOperation<20, 11, QN_Tool*(const char* name)> AppGetToolByName{{"AppGetToolByName"}};

/// Makes the tool current: the old tool's deactivate entry runs, then the new one's activate entry.
inline constexpr HostOperation<20, 14, int(QN_Tool* tool, int one)> AppSetActiveTool{{"AppSetActiveTool"}};

/// Borrowed handle of the active tool; compared by identity with handles from ToolNew and AppGetToolByName.
inline constexpr HostOperation<20, 15, QN_Tool*()> AppGetActiveTool{{"AppGetActiveTool"}};

/// Registers the application-event record (456 bytes); one callback reports a window that goes away and so
/// releases the property sheet.
inline constexpr HostOperation<20, 21, void(const _qn_app_event_callbacks_* record)> AppRegisterAppEventCallbacks{
    {"AppRegisterAppEventCallbacks"}};

/// Number of documents open in the editor.
inline constexpr HostOperation<20, 22, int()> AppCountDocuments{{"AppCountDocuments"}};

/// Open document at the index (0-based); borrowed; null beyond the end.
inline constexpr HostOperation<20, 23, QN_Document*(int index)> AppGetDocument{{"AppGetDocument"}};

/// Document that commands work on; borrowed; null when none is open.
inline constexpr HostOperation<20, 24, QN_Document*()> AppGetActiveDocument{{"AppGetActiveDocument"}};

/// Makes the document active, so that AppGetActiveDocument answers it.
inline constexpr HostOperation<20, 25, void(QN_Document* document)> AppSetActiveDocument{{"AppSetActiveDocument"}};

/// 784-byte record on the plug-in's heap; non-zero: registered, 0: refused (the plug-in frees it); the plug-in
/// frees it again at unload, so copy it or drop it before the unload procedure runs.
inline constexpr HostOperation<20, 26, int(_qn_doc_event_callbacks_* record)> AppRegisterDocEventCallbacks{
    {"AppRegisterDocEventCallbacks"}};

/// The window of the main frame, parent of dialogs and progress bars; never 0.
inline constexpr HostOperation<20, 36, QN_Window*()> AppGetMainFrame{{"AppGetMainFrame"}};

/// Pushes one step on the document's undo stack; the record is copied, its item owned from now on: undo and redo
/// by turns, release exactly once.
inline constexpr HostOperation<20, 37, void(const char16_t* title, QN_Document* doc, int zero, HostUndoRecord* record)>
    AppAddUndoItem{{"AppAddUndoItem"}};

/// 104-byte page-view record, copied by the host.
inline constexpr HostOperation<20, 38, int(_qn_pageview_event_callbacks_* record)> AppRegisterNotifyCallbacks{
    {"AppRegisterNotifyCallbacks"}};

/// Stores a text in the user's settings, where PreferencesGetString finds it too.
inline constexpr HostOperation<20, 47, void(const char16_t* section, const char16_t* key, const char16_t* text)>
    AppSetProfileString{{"AppSetProfileString"}};

/// Writes the stored text; leaves the string empty when the key is absent.
inline constexpr HostOperation<20, 50, int(const char16_t* section, const char16_t* key, QS_WideString** text)>
    AppGetProfileString{{"AppGetProfileString"}};

/// 32-byte record; the host calls offset 16 (client data, message) before it handles a window message, non-zero
/// meaning handled.
inline constexpr HostOperation<20, 69, int(_qn_winmsg_callbacks_* record)> AppRegisterWinMsgCallbacks{
    {"AppRegisterWinMsgCallbacks"}};

/// Offers the types of the record in Save As; the record is copied.
inline constexpr HostOperation<20, 77, void(const SaveAsTypeHandlerRecord* record)> AppRegisterSaveAsTypeHandler{
    {"AppRegisterSaveAsTypeHandler"}};

/// Borrowed ribbon bar, 0 when the host has none (no user interface is then made).
inline constexpr HostOperation<20, 80, QN_RibbonBar*(int zero)> AppGetRibbonBar{{"AppGetRibbonBar"}};

/// Non-zero when the user interface runs right to left.
inline constexpr HostOperation<20, 121, int()> AppIsRightToLeftUI{{"AppIsRightToLeftUI"}};

/// 216-byte record, copied by the host.
inline constexpr HostOperation<20, 128, int(_qn_page_event_callbacks_* record)> AppRegisterPageEventCallbacks{
    {"AppRegisterPageEventCallbacks"}};

/// Removes a registered panel; the record's callbacks are not called afterwards.
inline constexpr HostOperation<20, 174, int(QN_Panel* panel)> AppUnregisterPanel{{"AppUnregisterPanel"}};

/// Gives a save dialog the look of the host's own; kind is 3.
inline constexpr HostOperation<20, 191, void(MFC_CFileDialog* dialog, int kind)> AppInitFileDialog{
    {"AppInitFileDialog"}};

/// Tells the host that a control of such a dialog was used; kind is 3.
inline constexpr HostOperation<20, 192,
                               void(const char16_t* path, MFC_CFileDialog* dialog, IFileDialog* platformDialog,
                                    uint32_t controlId, uint32_t itemId, int kind, int viewAfterSave)>
    AppFileDialogItemSelected{{"AppFileDialogItemSelected"}};

/// Font description of the user interface; character set and face name are used.
inline constexpr HostOperation<20, 211, const LOGFONTW*()> AppGetUIFont{{"AppGetUIFont"}};

/// Language name of the user interface, handed on to the translator.
inline constexpr HostOperation<20, 229, void(QS_WideString** out)> AppGetUILanguage{{"AppGetUILanguage"}};

/// Fills out with the producer text, read as UTF-8.
inline constexpr HostOperation<20, 255, void(QS_ByteString** out)> AppGetProducerText{{"AppGetProducerText"}};

/// Host data folder without trailing separator; \icc is appended to it.
inline constexpr HostOperation<20, 261, void(QS_WideString** out)> AppGetDataFolder{{"AppGetDataFolder"}};

/// Registers a left-side panel from a 296-byte record, which the host copies; answers the panel handle kept for
/// AppUnregisterPanel.
inline constexpr HostOperation<20, 263, QN_Panel*(_qn_panel_callbacks_* record)> AppRegisterPanel{{"AppRegisterPanel"}};

/// Makes the named tool current (Hand).
inline constexpr HostOperation<20, 273, void(const char* name, int zero)> AppSetActiveToolByName{
    {"AppSetActiveToolByName"}};

/// Opens the dialog of the document properties on a page.
inline constexpr HostOperation<20, 280, int(const char16_t* page, const char16_t* dialog)> AppShowPropertiesPage{
    {"AppShowPropertiesPage"}};

/// Per-user data folder without a separator at its end.
inline constexpr HostOperation<20, 900, void(QS_WideString** result)> AppGetUserDataFolder{{"AppGetUserDataFolder"}};

/// Writes the name of the user-interface language used in help links.
inline constexpr HostOperation<21, 8, void(QS_WideString** name)> LocaleGetLanguageName{{"LocaleGetLanguageName"}};

/// The progress text with page number and page count put in, owned, release with WideStringDestroy.
inline constexpr HostOperation<21, 11, QS_WideString*(const char16_t* format, int current, int total)>
    LocaleFormatCounts{{"LocaleFormatCounts"}};
