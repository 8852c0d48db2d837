/*
 * Runs a search one step at a time: each press of Find Next goes on from a saved page and
 * position, and the result is scrolled to, outlined and named. The document, the progress, the
 * matches and two busy flags are shared by the buttons, the editor's events and the tagging of a
 * match. ClearResult and ClearSearch return early while a busy flag is set, so a step keeps its
 * state when an event arrives in the middle of it. Showing a result swaps in the finder's tool,
 * and the tool that it displaced is kept until RestoreTool gives it back.
 */
#include "ui/content/element_finder.h"

#include <utility>

#include "common/document_access.h"
#include "common/drawing/highlights.h"
#include "common/translation.h"
#include "core/application.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/page.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/view.h"
#include "platform/kivra/combo_box.h"
#include "platform/kivra/label.h"
#include "platform/kivra/radio_button.h"
#include "ui/content/element_finder_tool.h"
#include "ui/content/match_names.h"
#include "ui/content/match_outlines.h"
#include "ui/tags/tag_panel.h"

namespace accessibility_plugin {

namespace {

constexpr char16_t kKinds[] = u"comboBoxFind";
constexpr char16_t kSearchPage[] = u"radioButtonSearchPage";
constexpr char16_t kTagElement[] = u"pushButtonTagElement";
constexpr char16_t kFindNext[] = u"pushButtonFindNext";

/// The names of what can be found, by `PDFFindType`.
constexpr const char16_t* kKindNames[] = {u"IDS_STR_ARTIFACTS",         u"IDS_STR_FILTER_UM_COMMENT",
                                          u"IDS_STR_FILTER_UM_LINK",    u"IDS_STR_FILTER_UM_ANNOT",
                                          u"IDS_STR_FILTER_UM_CONTENT", u"IDS_STR_FILTER_OCR"};

// The tests run from left to right, so a null document ends the check before the other two calls
// would get it.
bool CanTag(QPD_Document* document) {
  return document && CGeneralUtils::CanEditPdfDocument(document) && lumarch::GetExistingTagTree(document);
}

}  // namespace

void CDlg_ElementFinder::Fill() {
  auto& kinds = Get<Kivra::ComboBox>(kKinds);
  // The handler below casts the index of an item to the type, so the names have to stand in the
  // order of the enum values.
  for (const char16_t* name : kKindNames) kinds.AddItem(Translate(name));
  kinds.selectionChanged.Connect([this](int index) {
    const auto type = static_cast<lumarch::PDFFindType>(index);
    // The exchange returns the old kind, so picking the same kind again keeps the place that the
    // search has reached.
    if (std::exchange(findType_, type) != type) ResetSearch();
  });
  Get<Kivra::Button>(kSearchPage).clicked.Connect([this] { SetScope(Scope::kPage); });
  Get<Kivra::Button>(u"radioButtonSearchDocument").clicked.Connect([this] { SetScope(Scope::kDocument); });
  Get<Kivra::Button>(kFindNext).clicked.Connect([this] { FindNext(); });
  Get<Kivra::Button>(kTagElement).clicked.Connect([this] { OnTagElement(); });
  Get<Kivra::Button>(u"pushButton_1").Show(false);
}

void CDlg_ElementFinder::ShowAnew() {
  Get<Kivra::ComboBox>(kKinds).SetCurrentIndex(lumarch::FindArtifacts);
  Get<Kivra::Button>(kSearchPage).SetCheck(1);
  scope_ = Scope::kPage;
  ClearResult();
  Show(true);
}

void CDlg_ElementFinder::OnDismissed() {
  ClearResult();
  Show(false);
}

void CDlg_ElementFinder::SetScope(Scope scope) {
  if (std::exchange(scope_, scope) == scope) return;
  // A search of the document goes on from the place that the search of the page has reached.
  if (scope == Scope::kDocument) return EnableFindNext(true);
  // Narrowing to the page drops the progress. The next step then begins on the page in view, not
  // on the one where the search of the document had stopped.
  ResetSearch();
}

void CDlg_ElementFinder::FindNext() {
  // The active document is taken only when none is held. Later steps stay with it until
  // ClearResult lets it go.
  if (!document_) document_ = lumarch::DocumentReference(GetActivePdfDocument());
  if (!document_) return;
  // Raised before anything is cleared: a call of ClearSearch or ClearResult from within this step
  // would otherwise drop the document and the progress that Search is about to read.
  searching_ = true;
  CGeneralUtils::ClearHighlightsAndSearch();
  SetMatches({});
  lumarch::FindResult result = Search();
  // Both branches run with the flag still up, which covers the change of tool and the message as
  // well.
  result.matches.empty() ? ShowNotFound() : ShowResult(std::move(result));
  searching_ = false;
}

lumarch::FindResult CDlg_ElementFinder::Search() {
  // Only the first step after a reset has no page and asks the view for one. Later steps use the
  // stored page, wherever the user has scrolled.
  if (!progress_.page) {
    progress_.page = PageViewGetPage(DocViewGetCurrentPageView(DocumentGetCurrentView(GetSearchedDocument())));
  }
  const int pageIndex = PageGetIndex(progress_.page);
  if (scope_ == Scope::kPage) return lumarch::FindInPage(document_.Get(), pageIndex, findType_, progress_.next);
  return lumarch::FindNext(document_.Get(), pageIndex, findType_, progress_.next, progress_.pagesSearched);
}

void CDlg_ElementFinder::ShowResult(lumarch::FindResult result) {
  QN_Tool* finderTool = AppGetToolByName(CElementFinderTool::kName);
  // Two steps without a move of the pointer between them find the finder's tool already active.
  // Without this test the second step would save that tool over the user's own, and RestoreTool
  // could not go back.
  if (AppGetActiveTool() != finderTool) {
    savedTool_ = AppGetActiveTool();
    AppSetActiveTool(finderTool, 1);
  }
  // A search of the document may have found something on another page, so the stored page moves
  // along with the position.
  progress_.page = DocumentGetPage(GetSearchedDocument(), result.matches.front().pageIndex);
  progress_.next = std::move(result.next);
  // The matches are scrolled to before SetMatches takes them over, since the move leaves this
  // vector without them.
  ScrollToMatches(GetSearchedDocument(), result.matches);
  SetMatches(std::move(result.matches));
}

void CDlg_ElementFinder::ShowNotFound() {
  // Closing the document resets document_, so a copy is made before the message and tested after
  // it. The name is read early for the same reason.
  const lumarch::DocumentReference document = document_;
  const std::u16string name = HostText(DocumentGetDisplayName, GetSearchedDocument());
  Show(false);
  ShowMessage(FormatWString(Translate(u"IDS_STR_FIND_COMPLETED").c_str(), name.c_str()));
  if (!document) return;
  Show(true);
  ResetSearch();
  // This has to follow ResetSearch, which enables the button.
  EnableFindNext(false);
}

void CDlg_ElementFinder::OnTagElement() {
  const auto tags = CanTag(document_.Get()) ? theApp.GetTagPanel()->FindView(document_.Get(), true) : nullptr;
  if (!tags) return;
  // GetMatches leaves out what an edit has changed. When nothing is left to tag, the press moves
  // on to the next result instead.
  if (GetMatches().empty()) return FindNext();
  // With the flag up, ClearSearchForTagging has no effect. The search keeps its place, and
  // FindNext below goes on from there.
  tagging_ = true;
  const bool isTagged = tags->TagSelectedContent();
  tagging_ = false;
  // The closing of the document clears document_ even during the tagging, so it is tested again.
  if (!isTagged || !document_) return;
  DocumentSetChanged(GetSearchedDocument());
  FindNext();
}

std::vector<lumarch::FindInfo> CDlg_ElementFinder::GetMatches() const {
  std::vector<lumarch::FindInfo> matches = matches_;
  // The filter works on a copy. matches_ keeps the outdated entries, so that their outlines can
  // still be found and painted over.
  std::erase_if(matches, [this](const auto& match) { return !IsStillMatch(document_.Get(), match); });
  return matches;
}

void CDlg_ElementFinder::DrawHighlight(QN_DocView* view, HDC deviceContext) const {
  if (DocViewGetDocument(view) == GetSearchedDocument()) DrawMatches(view, deviceContext, matches_);
}

void CDlg_ElementFinder::ClearResult() {
  if (searching_ || tagging_) return;
  // SetMatches finds the views to repaint through document_, so the document is let go last. In
  // the other order the old outlines would stay on the page.
  SetMatches({});
  ResetSearch();
  document_ = lumarch::DocumentReference(nullptr);
}

void CDlg_ElementFinder::ClearResultOf(QN_Document* document) {
  if (document == GetSearchedDocument()) ClearResult();
}

void CDlg_ElementFinder::ClearSearch() {
  if (searching_ || tagging_) return;
  ClearResult();
  EnableFindNext(false);
}

void CDlg_ElementFinder::OnDocumentActivated(QN_Document* document) {
  CGeneralUtils::CanEditDocument(document) ? ResetSearch() : OnDismissed();
}

void CDlg_ElementFinder::OnDocumentClosing(QN_Document* document) {
  // With a flag still up, ClearResult would return early and keep hold of a document that is
  // closing.
  if (document == GetSearchedDocument()) searching_ = tagging_ = false;
  wasVisible_ = false;
  OnDismissed();
}

void CDlg_ElementFinder::OnPageViewChanged() {
  // The exchange makes this happen once: the first turn of a page after Hand or Select Text came
  // back ends the search in either scope. Other turns end only a search of the page, since a
  // search of the document moves between pages itself.
  if (std::exchange(restorePending_, false)) return ClearSearch();
  if (scope_ == Scope::kPage) ClearResult();
}

void CDlg_ElementFinder::Suspend() {
  wasVisible_ = IsVisible();
  Show(false);
}

void CDlg_ElementFinder::Resume() {
  if (wasVisible_) ShowAnew();
}

void CDlg_ElementFinder::RestoreTool() {
  // The finder's tool calls this on each move of the pointer. Taking the saved tool out makes
  // later calls return at once, until ShowResult saves one again.
  QN_Tool* tool = std::exchange(savedTool_, nullptr);
  if (!tool) return;
  // The search ends for all other tools, since these may change the page under the match.
  restorePending_ = tool == AppGetToolByName("Hand") || tool == AppGetToolByName("Select Text");
  if (!restorePending_) ClearSearch();
  AppSetActiveTool(tool, 1);
}

QN_Document* CDlg_ElementFinder::GetSearchedDocument() const { return FindShownDocument(document_.Get()); }

void CDlg_ElementFinder::ResetSearch() {
  // The empty progress has a null page, which makes Search begin on the current one. Unlike
  // ClearResult, this keeps document_.
  progress_ = {};
  EnableFindNext(true);
  Get<Kivra::Button>(kTagElement).Enable(false);
}

void CDlg_ElementFinder::SetMatches(std::vector<lumarch::FindInfo> matches) {
  // Two areas need painting: the one that the old outlines leave and the one where the new ones
  // go. Each call therefore uses what matches_ holds at that moment.
  InvalidateMatches(GetSearchedDocument(), matches_);
  matches_ = std::move(matches);
  InvalidateMatches(GetSearchedDocument(), matches_);
  Get<Kivra::Label>(u"labelElementType").SetText(GetMatchName(matches_, findType_));
  Get<Kivra::Button>(kTagElement).Enable(!matches_.empty() && CanTag(document_.Get()));
}

void CDlg_ElementFinder::EnableFindNext(bool enable) { Get<Kivra::Button>(kFindNext).Enable(enable); }

}  // namespace accessibility_plugin
