// The dialog that steps through content which still needs work.
#pragma once

#include <vector>

#include "common/dialogs/modeless_dialog.h"
#include "engine/document/document_record.h"
#include "engine/find/find.h"

namespace accessibility_plugin {

/// There is one, which is hidden rather than closed. A search belongs to the document in which it began and ends when
/// the places that it knows may have lost their sense; the editor's events tell of that. While the finder itself is at
/// work, searching or having a match tagged, nothing but the closing of the document ends it.
class CDlg_ElementFinder : public CModelessDialog {
 public:
  CDlg_ElementFinder() : CModelessDialog(u"dlg_elementfinder.ui.qx", nullptr) {}

  /// Comes up ready for a search for artifacts on the current page.
  void ShowAnew();
  /// What was found last; empty without a result. Clearing the highlights clears it too, so work on a copy.
  const std::vector<lumarch::FindInfo>& GetMatches() const { return matches_; }
  void DrawHighlight(QN_DocView* view, HDC deviceContext) const;

  /// Drops the matches; the next search begins on the current page.
  void ClearResult();
  /// The same, when the search is one in that document.
  void ClearResultOf(QN_Document* document);
  /// Drops the matches, and Find Next waits for another kind or scope.
  void ClearSearch();
  /// The match was tagged by a command of the Tags panel.
  void ClearSearchForTagging() { ClearSearch(); }

  // What happens in the editor
  void OnDocumentActivated(QN_Document* document);
  void OnDocumentClosing(QN_Document* document);
  void OnPageViewChanged();
  /// Floating windows go away for a while.
  void Suspend();
  void Resume();
  /// The pointer has moved over a page while the finder's own tool was the current one.
  void RestoreTool();

 private:
  enum class Scope { kPage, kDocument };

  /// Where the search goes on.
  struct Progress {
    /// Null before the first step: it begins on the current page.
    QN_Page* page = nullptr;
    lumarch::FindPosition next;
    int pagesSearched = 1;
  };

  void Fill() override;
  void OnDismissed() override;
  void SetScope(Scope scope);

  void FindNext();
  lumarch::FindResult Search();
  void ShowResult(lumarch::FindResult result);
  void ShowNotFound();
  void OnTagElement();

  /// Null without a search.
  QN_Document* GetSearchedDocument() const;
  /// Leaves the matches on the page, but offers no tag for them.
  void ResetSearch();
  void SetMatches(std::vector<lumarch::FindInfo> matches);
  void EnableFindNext(bool enable);

  lumarch::PDFFindType findType_ = lumarch::FindArtifacts;
  Scope scope_ = Scope::kPage;
  lumarch::DocumentReference document_{nullptr};
  Progress progress_;
  std::vector<lumarch::FindInfo> matches_;
  /// The tool that was the current one before the finder's own; null once it is again.
  QN_Tool* savedTool_ = nullptr;
  /// The user has gone back to the pages: turning one ends the search.
  bool restorePending_ = false;
  bool searching_ = false;
  bool tagging_ = false;
  bool wasVisible_ = false;
};

}  // namespace accessibility_plugin
