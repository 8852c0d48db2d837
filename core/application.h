// The plug-in's application object: owner of everything that lives longer than one command.
#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "platform/interface/types.h"
#include "platform/windows/mfc.h"

namespace Kivra {
class Dialog;
}

namespace lumarch {
class IPDF_Order;
}  // namespace lumarch

namespace accessibility_plugin {

class CAccessibilityAutoTag;
class CAccessibilityCheck;
class CAccessibilityProvider;
class CAccessibility_AccessibleFix;
class CCheckPanelToolHandler;
class CCheckReportPanelToolHandler;
class CContentEventHandler;
class CContentPanelToolHandler;
class CDlgPropertySheet;
class CDlgReadingOrder;
class CDlg_ElementFinder;
class CElementFinderTool;
class CExport_SaveAsTypeHander;
class CReadingOrderAreaToolHandler;
class CReadingOrderPanelToolHandler;
class CReadingOrderToolHandler;
class CTableEditorToolHandler;
class CTagEventHandler;
class CTagPanelToolHandler;
class CTagPanelView;
class CTagReportPanelToolHandler;
struct PropertySheetRequest;

/// What is known of a document's form fields.
enum FormTagState : uint32_t {
  kFormFieldsUntagged = 0,
  kFormFieldsChanged = 1,
  kFormFieldsTagged = 2,
  kFormFieldsUnknown = 0xFFFFFFFF,
};

/// There is one, `theApp`, from the loading of the library to the end of the process. `Init` fills it and registers
/// the plug-in's events, commands, panels and tools; `Cleanup` withdraws and releases all of that, so that nothing
/// touches the host afterwards. Between the two the handlers below are there; outside they are null. Controllers and
/// dialogs appear on first use and may be null also then. Everything runs on the user-interface thread.
class CAccessibilityApp : public CWinApp {
 public:
  CAccessibilityApp();
  ~CAccessibilityApp() override;

  // Start and end. A second `Init` replaces what the first one made.
  void Init();
  void CreateUI();
  void Cleanup();
  bool IsInitialised() const { return initialised_; }

  // Controllers of the commands
  std::shared_ptr<CAccessibilityCheck> GetCheck();
  std::shared_ptr<CAccessibilityAutoTag> GetAutoTag();
  std::shared_ptr<CAccessibility_AccessibleFix> GetAccessibleFix();

  // Panels, tools and handlers
  const std::shared_ptr<CAccessibilityProvider>& GetProvider() const { return provider_; }
  CCheckPanelToolHandler* GetCheckPanel() const { return checkPanel_.get(); }
  CCheckReportPanelToolHandler* GetCheckReportPanel() const { return checkReportPanel_.get(); }
  CTagReportPanelToolHandler* GetTagReportPanel() const { return tagReportPanel_.get(); }
  CContentPanelToolHandler* GetContentPanel() const { return contentPanel_.get(); }
  CReadingOrderPanelToolHandler* GetOrderPanel() const { return orderPanel_.get(); }
  CTagPanelToolHandler* GetTagPanel() const { return tagPanel_.get(); }
  CReadingOrderToolHandler* GetReadingOrderTool() const { return readingOrderTool_.get(); }
  CReadingOrderAreaToolHandler* GetAreaTool() const { return areaTool_.get(); }
  CTableEditorToolHandler* GetTableEditorToolHandler() const { return tableEditorTool_.get(); }
  CTagEventHandler* GetTagEventHandler() const { return tagEventHandler_.get(); }
  /// Null until the user interface was created.
  CExport_SaveAsTypeHander* GetSaveAsTypeHandler() const { return saveAsTypeHandler_.get(); }

  /// Returns the document's view in the Tags panel, or for null that of the active document; empty when there is none.
  std::shared_ptr<CTagPanelView> GetTagPanelView(QN_Document* document);

  // Modeless dialogs
  /// Hands the request to the property sheet. Only a request to show makes the sheet.
  void ShowPropertySheet(const PropertySheetRequest& request);
  /// Empties both pages of the sheet.
  void RefreshPropertySheet();
  void DestroyPropertySheetOf(QN_Window* parent);
  std::shared_ptr<CDlgReadingOrder> GetReadingOrderDialog(bool create);
  void DestroyReadingOrderDialog();
  void ShowReadingOrderDialog();
  void ShowElementFinder();
  /// Returns the finder; empty when its window is gone.
  std::shared_ptr<CDlg_ElementFinder> GetElementFinder();
  /// Returns the dialogs that have to hide while a modal editor is open. Some may be empty.
  std::vector<std::shared_ptr<Kivra::Dialog>> GetFloatingDialogs();

  // What is remembered of each document until it closes
  void UpdateFormTagState(FormTagState state, QN_Document* document);
  FormTagState GetFormTagState(QN_Document* document) const;
  /// Notes that the engine changed objects of the page. `FlushModifiedPages` has the host write them into the page's
  /// content.
  void MarkPageModified(QPD_Document* document, int pageIndex);
  void FlushModifiedPages(QN_Document* document);
  void ForgetDocument(QN_Document* document);

  /// Whether changes of annotations are followed; on after `Init`. Other plug-ins turn it off for a while. Answers the
  /// former state.
  bool SetAnnotationTracking(bool track) { return std::exchange(trackAnnotations_, track); }
  bool IsTrackingAnnotations() const { return trackAnnotations_; }

 private:
  void ConnectEngine();
  void DisconnectEngine();
  void RegisterEvents();
  void CreatePanels();
  void CreateTools();
  /// Takes back what `Init` registered, as far as the host lets it, and drops what it made.
  void Withdraw();

  std::shared_ptr<CAccessibilityCheck> check_;
  std::shared_ptr<CAccessibilityAutoTag> autoTag_;
  std::shared_ptr<CAccessibility_AccessibleFix> accessibleFix_;
  std::shared_ptr<CAccessibilityProvider> provider_;
  std::shared_ptr<CTableEditorToolHandler> tableEditorTool_;
  std::shared_ptr<CReadingOrderToolHandler> readingOrderTool_;
  std::shared_ptr<CReadingOrderAreaToolHandler> areaTool_;
  std::shared_ptr<CElementFinderTool> finderTool_;
  std::shared_ptr<CCheckPanelToolHandler> checkPanel_;
  std::shared_ptr<CCheckReportPanelToolHandler> checkReportPanel_;
  std::shared_ptr<CContentPanelToolHandler> contentPanel_;
  std::shared_ptr<CReadingOrderPanelToolHandler> orderPanel_;
  std::shared_ptr<CTagPanelToolHandler> tagPanel_;
  std::shared_ptr<CTagReportPanelToolHandler> tagReportPanel_;
  std::shared_ptr<CDlgPropertySheet> propertySheet_;
  std::shared_ptr<CDlgReadingOrder> readingOrderDialog_;
  std::shared_ptr<CDlg_ElementFinder> elementFinder_;
  std::shared_ptr<CExport_SaveAsTypeHander> saveAsTypeHandler_;
  /// Handlers of earlier initialisations. The host offers no way to take them back, and may still ask them.
  std::vector<std::shared_ptr<CExport_SaveAsTypeHander>> retiredSaveAsTypes_;
  std::shared_ptr<CContentEventHandler> contentEventHandler_;
  std::shared_ptr<CTagEventHandler> tagEventHandler_;
  std::unique_ptr<_qn_doc_event_callbacks_> documentEvents_;
  std::vector<QN_ActionCommand*> actionCommands_;
  QN_CallbackObject* callbackObject_ = nullptr;
  bool initialised_ = false;
  // The host offers no way to take event records back, so they are registered once between handshake and unload.
  bool eventsRegistered_ = false;
  bool exportEntriesAdded_ = false;
  bool trackAnnotations_ = false;
};

extern CAccessibilityApp theApp;

/// Lets the engine draw to the device context as long as this lives. The overlays of the table editor need the render
/// device, too. Make one in each call that the host makes during a painting.
class DrawingTarget {
 public:
  explicit DrawingTarget(HDC deviceContext, QPD_RenderDevice* device = nullptr);
  ~DrawingTarget();
  DrawingTarget(const DrawingTarget&) = delete;
  DrawingTarget& operator=(const DrawingTarget&) = delete;
};

/// The document's reading order, made on first use; borrowed. Null for a document that may not be read.
lumarch::IPDF_Order* GetDocumentOrder(QPD_Document* document);

}  // namespace accessibility_plugin
