// The context menu of the reading-order tool on a page.
#pragma once

#include <memory>
#include <vector>

#include "common/dialogs/command_menu.h"
#include "common/dialogs/modal_dialog.h"
#include "engine/order/order.h"

namespace accessibility_plugin {

class CReadingOrderToolHandler;

/// Made for one click. It looks for a figure, a form field and a table among the selected items, else in the framed
/// content, else under the pointer. Each command gets what was found for it, and nothing is kept.
class CReadingOrderMenu {
 public:
  /// The point is in device space.
  CReadingOrderMenu(CReadingOrderToolHandler& tool, QN_PageView* pageView, IntPoint point);

  /// Shows the menu and returns when the chosen command has run.
  void PopupMenu();

 private:
  using Node = lumarch::IPDF_Order::Node;
  using Page = lumarch::IPDF_OrderDataiterator;

  void AddEditEntries(MenuEntries& menu);
  /// Asks the page for something in the selected items or, without any, in the framed content.
  template <typename Found>
  Found Find(Found (Page::*inItems)(const std::vector<int>&),
             Found (Page::*inContent)(const lumarch::IPDF_Order::Selection&)) const;
  QPD_FormField* FindFormField() const;
  Node FindAltTextElement() const;
  bool IsSelectionOnPage() const;
  Node FindTableElement() const;

  void EditFormFieldText(QPD_FormField* field);
  void EditAlternateText(const Node& figure);
  void OpenTableEditor(const Node& table);
  void EditTableSummary(const Node& table);
  void ClearPageStructure();
  /// Runs the dialog while the floating one is hidden. True when the user has confirmed and the document is still
  /// there.
  bool RunAlone(CModalDialog& dialog);

  CReadingOrderToolHandler& tool_;
  QN_PageView* const pageView_;
  const IntPoint point_;
  const int pageIndex_;
  const lumarch::DocumentReference document_;
  const std::unique_ptr<Page> page_;
};

}  // namespace accessibility_plugin
