// The dialog that steps through content which still needs work.
#pragma once

#include <vector>

#include "common/dialogs/modeless_dialog.h"
#include "engine/document/document_record.h"
#include "engine/find/find.h"

namespace accessibility_plugin {

/// The application has one finder, which is hidden rather than closed. A search belongs to the document in which it
/// began. It ends when the places of its matches may have changed, of which the editor's events tell. While the finder
/// searches or has a match tagged, only the closing of the document ends it.
class CDlg_ElementFinder : public CModelessDialog {
 public:
  CDlg_ElementFinder() : CModelessDialog(u"dlg_elementfinder.ui.qx", nullptr) {}

  /// Shows the dialog, ready for a search for artifacts on the current page.
  void ShowAnew();
  /// Returns the last matches, without those that an edit has taken away or made something else.
  std::vector<lumarch::FindInfo> GetMatches() const;
  void DrawHighlight(QN_DocView* view, HDC deviceContext) const;

  /// Drops the matches; the next search begins on the current page.
  void ClearResult();
  /// Drops the matches when the search is one in that document.
  void ClearResultOf(QN_Document* document);
  /// Drops the matches. Find Next is disabled until the user picks another kind or scope.
  void ClearSearch();
  /// Called when a command of the Tags panel has tagged the match.
  void ClearSearchForTagging() { ClearSearch(); }

  // These are called when something happens in the editor.
  void OnDocumentActivated(QN_Document* document);
  void OnDocumentClosing(QN_Document* document);
  void OnPageViewChanged();
  /// Hides the dialog while floating windows are to be away.
  void Suspend();
  void Resume();
  /// Makes the user's own tool current again. Called when the pointer moves over a page while the finder's tool is the
  /// current one.
  void RestoreTool();

 private:
  enum class Scope { kPage, kDocument };

  /// The place from which the search goes on.
  struct Progress {
    /// The page; null before the first step, which begins on the current page.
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

  /// The document of the search; null without a search.
  QN_Document* GetSearchedDocument() const;
  /// Ends the search. The matches stay on the page, but cannot be tagged from here any more.
  void ResetSearch();
  void SetMatches(std::vector<lumarch::FindInfo> matches);
  void EnableFindNext(bool enable);

  lumarch::PDFFindType findType_ = lumarch::FindArtifacts;
  Scope scope_ = Scope::kPage;
  lumarch::DocumentReference document_{nullptr};
  Progress progress_;
  std::vector<lumarch::FindInfo> matches_;
  /// The tool that was current before the finder's own. Null when it is current again.
  QN_Tool* savedTool_ = nullptr;
  /// True when the user has gone back to the pages. Turning a page ends the search then.
  bool restorePending_ = false;
  bool searching_ = false;
  bool tagging_ = false;
  bool wasVisible_ = false;
};

}  // namespace accessibility_plugin
