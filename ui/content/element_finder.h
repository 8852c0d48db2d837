// The dialog that steps through content which still needs work.
#pragma once

#include <memory>

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// Modeless; there is one at a time.
class CDlg_ElementFinder {
 public:
  virtual ~CDlg_ElementFinder() = default;

  /// False once the user has closed the dialog: it is of no use any more.
  virtual bool HasWindow() = 0;
  virtual bool IsVisible() = 0;
  virtual void Show(bool show) = 0;

  /// Whether it was visible when it was hidden for a while.
  bool wasVisible = false;

  /// Takes up the active document.
  virtual void Reset() = 0;
  /// Begins with the first kind of element and without a hit.
  virtual void ResetSearch() = 0;
  virtual bool IsSearching() = 0;

  /// The document of the current result; null without one.
  virtual QN_Document* GetResultDocument() = 0;
  /// Drops the found element.
  virtual void ClearResult() = 0;
  /// Drops the found element with its highlight and empties the display, but not in the middle of a search.
  virtual void ClearSearch() = 0;
  /// Empties the display of results.
  virtual void ClearResultFields() = 0;

  virtual void UpdateButtons() = 0;
  virtual void OnPageViewChanged() = 0;
  virtual void DrawHighlight(QN_DocView* view, HDC deviceContext) = 0;
  /// The pointer moved while the finder's own tool was active.
  virtual void RestoreTool() = 0;
};

/// Shows a new finder; null while this build has none.
std::shared_ptr<CDlg_ElementFinder> CreateElementFinder();

}  // namespace accessibility_plugin
