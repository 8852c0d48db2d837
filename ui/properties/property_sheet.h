// The window that shows the properties of the selected tags and content.
#pragma once

#include "common/dialogs/modal_dialog.h"
#include "common/dialogs/modeless_dialog.h"
#include "platform/kivra/tab_widget.h"
#include "ui/properties/color_page.h"
#include "ui/properties/content_page.h"
#include "ui/properties/property_sheet_request.h"
#include "ui/properties/tag_page.h"

namespace accessibility_plugin {

/// The application has one sheet, which the user can only hide. Its pages write each change at once. While it is hidden
/// they hold nothing of a document.
class CDlgPropertySheet : public CModelessDialog {
 public:
  explicit CDlgPropertySheet(HWND parent) : CModelessDialog(u"dlg_property_sheet.ui.qx", parent) {}
  ~CDlgPropertySheet() override;

  void UpdateFromSelection(const PropertySheetRequest& request);

  // The pages use these.
  using CModelessDialog::Get;
  using CModelessDialog::ShowMessage;

  enum Tab : int { kContentTab, kTagTab, kColorTab };
  void EnableTab(Tab tab, bool enable) { GetTabs().EnableTab(tab, enable); }
  /// Runs the dialog while the plug-in's floating dialogs, this one too, are hidden.
  void RunEditor(CModalDialog&& editor);

  /// Stops the updates from the panels for a scope, since they report the sheet's own edits too. The pages keep what
  /// they hold and show.
  class Busy {
   public:
    explicit Busy(CDlgPropertySheet& sheet) : sheet_(sheet) { ++sheet_.busyScopes_; }
    ~Busy() { --sheet_.busyScopes_; }
    Busy(const Busy&) = delete;
    Busy& operator=(const Busy&) = delete;

   private:
    CDlgPropertySheet& sheet_;
  };

 private:
  void Fill() override;
  void OnDismissed() override { Show(false); }

  Kivra::TabWidget& GetTabs() { return Get<Kivra::TabWidget>(u"tabWidget"); }
  void OnTabChanged(int tab);
  void Load();
  void LoadContentPage();
  void Reset(PropertySheetRequest::Source source);
  void Drop();

  CDlgPropertyContent content_{*this};
  CDlgPropertyTag tag_{*this};
  CDlgPropertyColor color_{*this};
  PropertySheetRequest::Source source_ = PropertySheetRequest::kContentPanel;
  int busyScopes_ = 0;
};

}  // namespace accessibility_plugin
