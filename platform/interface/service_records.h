// What a plug-in adds to the editor: tools, side panels, action commands, save-as types, undo steps, HTML views.
//
// Texts are written into the string that the callback gets: `WideStringSetText(out, ...)`.
#pragma once

#include <cstddef>

#include "platform/interface/idle_procedure.h"
#include "platform/interface/types.h"

/// What a tool gets to draw with.
struct ToolPaintRecord {
  void* reserved = nullptr;
  HDC deviceContext = nullptr;
};
static_assert(offsetof(ToolPaintRecord, deviceContext) == 8);

/// A page tool, `ToolNew`. Its procedures are called while it is the active tool. Points are in device pixels of the
/// page view's window; the flags are those of the mouse message. Mouse procedures answer non-zero when the tool has
/// handled the event.
struct _qn_tool_callbacks_ {
  using MouseProcedure = int (*)(void* clientData, QN_PageView* pageView, uint64_t flags, IntPoint point);

  uint64_t size = sizeof(_qn_tool_callbacks_);
  void* clientData = nullptr;
  int (*reserved16)(void* clientData) = kIdle;
  int (*reserved24)(void* clientData) = kIdle;
  /// Called after the tool became the active one, which may be changed again from here.
  void (*activate)(void* clientData) = kIdle;
  /// Called when another tool has become the active one; its `activate` follows.
  void (*deactivate)(void* clientData) = kIdle;
  /// A key went down over the pages; the virtual key code, 46 is Delete.
  int (*keyDown)(void* clientData, uint32_t key) = nullptr;
  int (*reserved56)(void* clientData) = kIdle;
  int (*reserved64)(void* clientData) = kIdle;
  void (*reserved72)(void* clientData) = kIdle;
  /// Called before the user may pick the tool from the editor's own list. Operations that make it active do not ask.
  int (*isAvailable)(void* clientData) = nullptr;
  MouseProcedure buttonDown = kIdle;
  MouseProcedure buttonUp = kIdle;
  /// Called when the button is released where it went down, with neither Shift nor Control held.
  MouseProcedure click = kIdle;
  /// The pointer moved, with or without a button held.
  MouseProcedure mouseMove = kIdle;
  int (*reserved120)(void* clientData) = kIdle;
  /// The right button was pressed.
  MouseProcedure contextMenu = kIdle;
  int (*reserved136)(void* clientData) = kIdle;
  int (*reserved144)(void* clientData) = kIdle;
  int (*reserved152)(void* clientData) = kIdle;
  int (*reserved160)(void* clientData) = kIdle;
  int (*reserved168)(void* clientData) = kIdle;
  int (*reserved176)(void* clientData) = kIdle;
  /// Called at the end of each painting of a document view, after `viewPainted` of the document events.
  void (*draw)(void* clientData, QN_DocView* view, ToolPaintRecord* paint, QPD_RenderDevice* device) = nullptr;
  void* reserved192[8] = {};
};
static_assert(sizeof(_qn_tool_callbacks_) == 256);
static_assert(offsetof(_qn_tool_callbacks_, activate) == 32);
static_assert(offsetof(_qn_tool_callbacks_, keyDown) == 48);
static_assert(offsetof(_qn_tool_callbacks_, isAvailable) == 80);
static_assert(offsetof(_qn_tool_callbacks_, buttonDown) == 88);
static_assert(offsetof(_qn_tool_callbacks_, click) == 104);
static_assert(offsetof(_qn_tool_callbacks_, mouseMove) == 112);
static_assert(offsetof(_qn_tool_callbacks_, contextMenu) == 128);
static_assert(offsetof(_qn_tool_callbacks_, draw) == 184);

/// A side panel, `AppRegisterPanel`. It has one view for each open document. For each document the host calls
/// `createView`, then, whenever the panel is shown, `viewWindow` and `showView`, then `hideView`, and `destroyView`
/// when the document closes. Icon sizes: 0 is 16, 1 is 24, 2 is 32 pixels.
struct _qn_panel_callbacks_ {
  uint64_t size = sizeof(_qn_panel_callbacks_);
  void* clientData = nullptr;
  /// The command name, by which the panel is shown; text that stays valid. Null: `writeName` gives it.
  const char* (*name)(void* clientData) = nullptr;
  void* reserved24 = nullptr;
  int (*reserved32)(void* clientData) = kIdle;
  /// A document was opened; the window will be the parent of the view.
  void (*createView)(void* clientData, QPD_Document* document, QN_Window* parent) = nullptr;
  void* reserved48 = nullptr;
  void (*reserved56)(void* clientData) = kIdle;
  void* reserved64 = nullptr;
  /// The document closes, or the panel is withdrawn.
  void (*destroyView)(void* clientData, void* reserved, QPD_Document* document) = nullptr;
  int (*reserved80)(void* clientData) = kIdle;
  void (*description)(void* clientData, QS_WideString* out) = nullptr;
  void* reserved96[7] = {};
  /// The window of the document's view, made hidden when there is none yet; null when there is none to show.
  QN_Window* (*viewWindow)(void* clientData, QPD_Document* document) = nullptr;
  /// Called after the view's window was placed in the panel.
  void (*updateView)(void* clientData, QPD_Document* document) = nullptr;
  void (*reserved168)(void* clientData) = kIdle;
  void (*reserved176)(void* clientData) = kIdle;
  int (*reserved184)(void* clientData) = kIdle;
  void* reserved192 = nullptr;
  /// Shows the document's view and answers its window; null: nothing to show, the panel stays hidden.
  QN_Window* (*showView)(void* clientData, QPD_Document* document) = nullptr;
  void (*reserved208)(void* clientData) = kIdle;
  /// The skin name of the icon; text that stays valid. Null: `writeIcon` gives it.
  const char16_t* (*icon)(void* clientData, void* reserved1, void* reserved2, int size) = nullptr;
  void* reserved224 = nullptr;
  void (*hideView)(void* clientData, QPD_Document* document) = nullptr;
  void (*writeName)(void* clientData, QS_ByteString* out) = nullptr;
  void (*title)(void* clientData, QS_WideString* out) = nullptr;
  void (*writeIcon)(void* clientData, void* reserved1, void* reserved2, int size, QS_WideString* out) = nullptr;
  void* reserved264 = nullptr;
  /// Called when Tab was pressed in the panel, with Shift when `backward` is set. 0 lets the focus leave the panel.
  int (*tabKey)(void* clientData, int backward) = nullptr;
  void* reserved280 = nullptr;
  void (*menuText)(void* clientData, QS_WideString* out) = nullptr;
};
static_assert(sizeof(_qn_panel_callbacks_) == 296);
static_assert(offsetof(_qn_panel_callbacks_, createView) == 40);
static_assert(offsetof(_qn_panel_callbacks_, destroyView) == 72);
static_assert(offsetof(_qn_panel_callbacks_, description) == 88);
static_assert(offsetof(_qn_panel_callbacks_, viewWindow) == 152);
static_assert(offsetof(_qn_panel_callbacks_, reserved184) == 184);
static_assert(offsetof(_qn_panel_callbacks_, showView) == 200);
static_assert(offsetof(_qn_panel_callbacks_, icon) == 216);
static_assert(offsetof(_qn_panel_callbacks_, hideView) == 232);
static_assert(offsetof(_qn_panel_callbacks_, writeIcon) == 256);
static_assert(offsetof(_qn_panel_callbacks_, tabKey) == 272);
static_assert(offsetof(_qn_panel_callbacks_, menuText) == 288);

/// What an action command writes into its status.
enum ActionStatus : uint32_t {
  kActionFailed = 1,
  kActionDone = 2,
  kActionCancelled = 3,
  /// The command has opened something for the user to work with, and `afterRun` will close it.
  kActionOpened = 4,
};

/// A command that action sequences can run, `AppExtNewActionCommand`. `actionData` names the stored parameters of the
/// step: `ActionDataLoad`.
struct _qn_action_callbacks_ {
  uint64_t size = sizeof(_qn_action_callbacks_);
  void* clientData = nullptr;
  void (*name)(void* clientData, QS_ByteString* out) = nullptr;
  /// A second name, under which older sequences know the command.
  void (*alias)(void* clientData, QS_ByteString* out) = nullptr;
  int64_t kind = 0;
  /// Lets the user edit the parameters of the step; 0: cancelled.
  int (*settings)(void* clientData, void* actionData, QN_Window* parent) = nullptr;
  /// Runs on the active document; `status` takes an `ActionStatus`. Non-zero: done.
  int (*execute)(void* clientData, void* actionData, int interactive, uint32_t* status) = nullptr;
  /// Non-zero when a title was written; otherwise the name is shown.
  int (*title)(void* clientData, void* reserved, QS_WideString* out) = kIdle;
  int (*reserved64)(void* clientData) = kIdle;
  int (*reserved72)(void* clientData) = kIdle;
  int (*isEnabled)(void* clientData) = nullptr;
  /// Called after the step, whatever its outcome. When it has opened something for the user, it is called once the user
  /// is done with it.
  void (*afterRun)(void* clientData) = kIdle;
  void* reserved96 = nullptr;
};
static_assert(sizeof(_qn_action_callbacks_) == 104);
static_assert(offsetof(_qn_action_callbacks_, kind) == 32);
static_assert(offsetof(_qn_action_callbacks_, execute) == 48);
static_assert(offsetof(_qn_action_callbacks_, isEnabled) == 80);
static_assert(offsetof(_qn_action_callbacks_, afterRun) == 88);

/// Types that Save As offers, `AppRegisterSaveAsTypeHandler`. A type is named by its key, a UTF-8 text.
struct SaveAsTypeHandlerRecord {
  uint64_t size = sizeof(SaveAsTypeHandlerRecord);
  void* clientData = nullptr;
  void* reserved16[5] = {};
  int64_t (*typeCount)(void* clientData) = nullptr;
  /// Writes the key of the type at the index; 0 for an index out of range.
  int (*typeKey)(void* clientData, int index, QS_ByteString* out) = nullptr;
  /// The entry in the list of types; an empty text hides the type.
  int (*displayText)(void* clientData, const char* typeKey, QS_WideString* out) = nullptr;
  /// The file extension without dot, for a type key or display text; 0 when it is no type of this record.
  int (*extension)(void* clientData, const char* typeKey, QS_WideString* out) = nullptr;
  /// 0 for a type of this record, non-zero for any other.
  int (*isForeignType)(void* clientData, const char* typeKey) = nullptr;
  int (*isAvailable)(void* clientData, const char* typeKey) = nullptr;
  void* reserved104 = nullptr;
  /// Called before a type is offered for the document.
  int (*canExport)(void* clientData, void* reserved, QN_Document* document) = nullptr;
  void* reserved120[6] = {};
  /// The user changed "open the file afterwards".
  bool (*setViewAfterSave)(void* clientData, const char* typeKey, uint32_t value) = nullptr;
  bool (*viewAfterSave)(void* clientData, const char* typeKey) = nullptr;
  bool (*reserved184)(void* clientData) = kIdle;
  const char16_t* (*settingsSuffix)(void* clientData) = nullptr;
  /// True while an export runs that saves the document by itself.
  bool (*isExporting)(void* clientData) = nullptr;
  /// Exports the active document; `quiet`: nobody is there to be asked. Non-zero when the file was written.
  int (*exportToFile)(void* clientData, const char* typeKey, const char16_t* path, uint32_t postProcess,
                      uint32_t quiet) = nullptr;
  int (*exportToFileWithMessages)(void* clientData, const char* typeKey, const char16_t* path,
                                  uint32_t postProcess) = nullptr;
  void* reserved224[4] = {};
};
static_assert(sizeof(SaveAsTypeHandlerRecord) == 256);
static_assert(offsetof(SaveAsTypeHandlerRecord, typeCount) == 56);
static_assert(offsetof(SaveAsTypeHandlerRecord, isAvailable) == 96);
static_assert(offsetof(SaveAsTypeHandlerRecord, canExport) == 112);
static_assert(offsetof(SaveAsTypeHandlerRecord, setViewAfterSave) == 168);
static_assert(offsetof(SaveAsTypeHandlerRecord, settingsSuffix) == 192);
static_assert(offsetof(SaveAsTypeHandlerRecord, exportToFile) == 208);
static_assert(offsetof(SaveAsTypeHandlerRecord, exportToFileWithMessages) == 216);

/// One step on a document's undo stack, `AppAddUndoItem`. `undo` and `redo` are called by turns, `release` once, as the
/// last: when the step is dropped, or the document closes (its handles still answer then).
struct HostUndoRecord {
  uint64_t size = sizeof(HostUndoRecord);
  void* item = nullptr;
  void (*undo)(void* item) = nullptr;
  void (*redo)(void* item) = nullptr;
  void (*release)(void* item) = nullptr;
};
static_assert(sizeof(HostUndoRecord) == 40);
static_assert(offsetof(HostUndoRecord, release) == 32);

/// What an HTML view asks, `HtmlViewNew`.
struct QN_HtmlViewCallbacks {
  uint64_t size = sizeof(QN_HtmlViewCallbacks);
  void* clientData = nullptr;
  void* reserved16[2] = {};
  /// Called before a link is followed. Setting `cancel` keeps the view where it is. "<" and ">" in the address are
  /// written %3C and %3E.
  void (*navigate)(void* clientData, void* reserved, const char16_t* address, bool* cancel) = nullptr;
  void* reserved40[23] = {};
};
static_assert(sizeof(QN_HtmlViewCallbacks) == 224);
static_assert(offsetof(QN_HtmlViewCallbacks, navigate) == 32);
