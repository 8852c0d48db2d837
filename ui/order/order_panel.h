// The Order panel, which shows the reading order of a document.
#pragma once

#include "common/panels/panel_tool_handler.h"

namespace accessibility_plugin {

/// One document's reading order as the panel shows it.
class COrderPanelView {
 public:
  virtual ~COrderPanelView() = default;

  virtual bool IsShown() = 0;
  /// Takes all pages out of the structure, under a progress bar.
  virtual void ClearDocumentStructure() = 0;
  /// While set, page refreshes are noted and done later.
  virtual void SetDeferRefresh(bool defer) = 0;
  /// While set, the view ignores its own refresh requests.
  virtual void SetUpdating(bool updating) = 0;

  /// Pages were moved in front of the destination.
  virtual void InsertPageItems(int destination, QS_WordArray* pageIndexes) = 0;
  virtual void MovePageItem(int from, int to) = 0;
};

class CReadingOrderPanelToolHandler : public IPanelToolHandler {
 public:
  bool Register() override;
  uint32_t RefreshDocument(QN_Document* document) override;

  void RefreshView(QN_Document* document, int pageIndex);
  /// Null when there is none and `create` is false.
  COrderPanelView* FindOrderPanelView(QPD_Document* document, bool create);
};

/// Draws the reading order and the highlighted rectangles on the visible pages, at the end of a painting.
bool DrawReadingOrderOverlay(QN_DocView* view, HDC deviceContext);

}  // namespace accessibility_plugin
