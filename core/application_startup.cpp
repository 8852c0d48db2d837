// How the application object registers the plug-in with the host, and how it takes everything back.
#include "common/drawing/highlights.h"
#include "common/page_tools/cursors.h"
#include "common/translation.h"
#include "core/action_commands.h"
#include "core/application.h"
#include "core/application_events.h"
#include "core/content_event_handler.h"
#include "core/document_events.h"
#include "core/event_procedure.h"
#include "core/page_events.h"
#include "core/provider.h"
#include "core/undo_event.h"
#include "engine/content/content_mgr.h"
#include "engine/content/provider_proxy.h"
#include "engine/document/document_record.h"
#include "engine/document/undo_manager.h"
#include "extension/extensions.h"
#include "extension/extensions_tag_handler.h"
#include "platform/interface/action.h"
#include "platform/interface/annotation.h"
#include "platform/interface/application.h"
#include "platform/interface/application_extension.h"
#include "platform/interface/document.h"
#include "platform/interface/records.h"
#include "ui/checker/accessibility_check.h"
#include "ui/checker/check_panel.h"
#include "ui/checker/report_panel.h"
#include "ui/content/content_panel.h"
#include "ui/content/element_finder.h"
#include "ui/content/element_finder_tool.h"
#include "ui/export/save_as_type_handler.h"
#include "ui/order/order_panel.h"
#include "ui/order/reading_order_area_tool_handler.h"
#include "ui/order/reading_order_tool_handler.h"
#include "ui/table/table_editor_tool_handler.h"
#include "ui/tags/tag_event_handler.h"
#include "ui/tags/tag_panel.h"

namespace accessibility_plugin {

namespace {

// A new form field sets the state back to `kFormFieldsUntagged`, whatever it was before, since the
// fields as a whole are no longer all tagged.
void SetFormTagStateProc(QN_Annot* annotation) {
  if (annotation) theApp.UpdateFormTagState(kFormFieldsUntagged, AnnotGetDocument(annotation));
}

QN_CallbackObject* MakeCallbackObject() {
  _qn_hostobj_callbacks_ record;
  record.formFieldAdded = kOnEvent<SetFormTagStateProc>;
  QN_CallbackObject* object = CallbackObjectNew(&record);
  DocumentRegisterCallbackObject(object);
  return object;
}

/// Makes a handler and registers what it stands for.
template <typename Handler>
std::shared_ptr<Handler> MakeRegistered() {
  // The handler reaches its member only after `Register` returns. Code that runs during the
  // registration still gets null from the getter of that panel or tool.
  auto handler = std::make_shared<Handler>();
  handler->Register();
  return handler;
}

/// Unregisters all handlers before it drops the first: views and tools ask each other while they go.
template <typename... Handlers>
void UnregisterAndDrop(std::shared_ptr<Handlers>&... handlers) {
  (handlers->Unregister(), ...);
  // What is remembered of each document, such as form state and modified pages, goes at a point
  // where all handlers are unregistered but none is destroyed yet.
  lumarch::DocumentRecord::DropAll();
  (handlers.reset(), ...);
}

}  // namespace

// On a first call `Withdraw` returns at once; on a repeated one it clears the former set. The
// engine is connected before panels and tools register. `initialised_` is set last because
// `Withdraw` uses the handlers without testing them, and so may only act on a complete set.
void CAccessibilityApp::Init() {
  Withdraw();
  UseOwnResources();
  LoadTranslations();
  ConnectEngine();
  RegisterEvents();
  finderTool_ = MakeRegistered<CElementFinderTool>();
  callbackObject_ = MakeCallbackObject();
  actionCommands_ = RegisterActionCommands();
  CreatePanels();
  CreateTools();
  trackAnnotations_ = true;
  initialised_ = true;
}

// Goes further than `Withdraw`: it also drops what outlives a repeated `Init`, namely the
// controllers, the document events and the flags of what was registered once. An `Init` after this
// registers all events anew.
void CAccessibilityApp::Cleanup() {
  Withdraw();
  ReleaseExtensions();
  if (saveAsTypeHandler_) {
    // The retired list keeps the object alive while the member becomes null, so
    // `GetSaveAsTypeHandler` answers null again.
    saveAsTypeHandler_->Retire();
    retiredSaveAsTypes_.push_back(std::exchange(saveAsTypeHandler_, nullptr));
  }
  accessibleFix_.reset();
  autoTag_.reset();
  check_.reset();
  documentEvents_.reset();
  eventsRegistered_ = false;
  exportEntriesAdded_ = false;
}

// The provider, the content handler and the tag handler are also kept in members. The undo sink is
// not, so `DisconnectEngine` takes it back by setting null.
void CAccessibilityApp::ConnectEngine() {
  provider_ = std::make_shared<CAccessibilityProvider>();
  lumarch::SetProvider(provider_);
  lumarch::GetUndoManager().SetUndoEventSink(std::make_shared<CUndoEvent>());
  contentEventHandler_ = std::make_shared<CContentEventHandler>();
  lumarch::GetContentMgr().SetEventHandler(contentEventHandler_);
  tagEventHandler_ = std::make_shared<CTagEventHandler>();
  lumarch::GetTagEventHandlerMgr().AddHandler(tagEventHandler_);
  lumarch::GetTagEventHandlerMgr().AddHandler(GetExtensionsTagHandler());
  // The finder is looked up at each call and not captured, because it comes and goes while this
  // function stays. The function captures `this`, so `DisconnectEngine` clears it before anything
  // else.
  clearFinderSearch = [this] {
    if (const auto finder = GetElementFinder()) finder->ClearSearch();
  };
}

// The provider was connected first and goes last, so it is still set while the handlers and the
// undo sink are taken away. The member `tagEventHandler_` is already null when `RemoveHandler`
// runs.
void CAccessibilityApp::DisconnectEngine() {
  clearFinderSearch = nullptr;
  lumarch::GetTagEventHandlerMgr().RemoveHandler(std::exchange(tagEventHandler_, nullptr));
  lumarch::GetTagEventHandlerMgr().RemoveHandler(GetExtensionsTagHandler());
  lumarch::GetContentMgr().SetEventHandler(nullptr);
  contentEventHandler_.reset();
  lumarch::GetUndoManager().SetUndoEventSink(nullptr);
  lumarch::SetProvider(nullptr);
  provider_.reset();
}

void CAccessibilityApp::RegisterEvents() {
  // The host may refuse the events of documents. A later initialisation tries again.
  if (!documentEvents_) documentEvents_ = RegisterDocumentEvents();
  // On a repeated `Init` without `Cleanup` the flag stops a second registration. The document
  // events have a test of their own, because their registration can fail and is then tried again,
  // while these two report no result.
  if (eventsRegistered_) return;
  RegisterApplicationEvents();
  RegisterPageEvents();
  eventsRegistered_ = true;
}

void CAccessibilityApp::CreatePanels() {
  checkPanel_ = MakeRegistered<CCheckPanelToolHandler>();
  checkReportPanel_ = MakeRegistered<CCheckReportPanelToolHandler>();
  contentPanel_ = MakeRegistered<CContentPanelToolHandler>();
  orderPanel_ = MakeRegistered<CReadingOrderPanelToolHandler>();
  tagPanel_ = MakeRegistered<CTagPanelToolHandler>();
  tagReportPanel_ = MakeRegistered<CTagReportPanelToolHandler>();
}

void CAccessibilityApp::CreateTools() {
  readingOrderTool_ = MakeRegistered<CReadingOrderToolHandler>();
  areaTool_ = MakeRegistered<CReadingOrderAreaToolHandler>();
  tableEditorTool_ = MakeRegistered<CTableEditorToolHandler>();
}

// Shared by `Init` and `Cleanup`. It does nothing before the first `Init`, on a second call in a
// row, or when an event raised during the teardown leads back here.
void CAccessibilityApp::Withdraw() {
  // The flag is cleared first, since what goes here may raise events.
  if (!std::exchange(initialised_, false)) return;
  // The dialog closes before the settings are saved, since its place is one of them.
  DestroyReadingOrderDialog();
  readingOrderTool_->SaveChangedSettings();
  {
    // The block limits the switched module state to the destruction of the two dialogs. They go
    // while the panels and tools still exist.
    AFX_MAINTAIN_STATE2 state;
    elementFinder_.reset();
    propertySheet_.reset();
  }
  UnregisterAndDrop(checkPanel_, checkReportPanel_, contentPanel_, orderPanel_, tagPanel_, tagReportPanel_,
                    tableEditorTool_, readingOrderTool_, areaTool_, finderTool_);
  DestroyCachedCursors();
  // The members are emptied before the host objects are released, so no pointer to a released
  // command or callback object stays behind.
  CallbackObjectDestroy(std::exchange(callbackObject_, nullptr));
  for (QN_ActionCommand* command : std::exchange(actionCommands_, {})) AppExtReleaseActionCommand(command);
  // The engine is disconnected after the panels and tools are gone, so that a view on its way out
  // still finds the provider.
  DisconnectEngine();
}

}  // namespace accessibility_plugin
