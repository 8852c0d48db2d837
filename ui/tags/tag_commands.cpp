/*
 * Carries out the menu's commands on the selected tags, on the row of the menu or on the whole
 * document. Commands that take tags or marks away choose the next row first, then let the engine
 * change the tree under an UpdateLock. The document is marked as changed only after the engine
 * reports success. Other commands hand over to the table editor, the Content panel, the finder or
 * a dialog.
 */
#include "ui/tags/tag_commands.h"

#include <set>

#include "common/dialogs/damaged_page.h"
#include "common/dialogs/hidden_dialogs.h"
#include "common/dialogs/messages.h"
#include "common/document_access.h"
#include "common/drawing/highlights.h"
#include "common/panels/tree_items.h"
#include "common/translation.h"
#include "engine/tagtree/structure_root.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/page.h"
#include "ui/checker/accessibility_auto_tag.h"
#include "ui/content/content_panel.h"
#include "ui/properties/create_artifact_dialog.h"
#include "ui/properties/edit_class_map_dialog.h"
#include "ui/properties/edit_role_map_dialog.h"
#include "ui/table/table_editor_tool_handler.h"
#include "ui/tags/boxed_text.h"
#include "ui/tags/tag_sheet.h"

namespace accessibility_plugin {

QN_Document* TagCommands::GetShownDocument() const { return FindShownDocument(view_.GetDocument()); }

Kivra::TreeItem TagCommands::GetItemAfterSelection() const {
  const Kivra::TreeView& tree = view_.GetTree();
  // Call this before the edit, as it reads the selection that the edit is about to end.
  return CGeneralUtils::GetNextItemAfterDel(tree, tree.GetSelectedItems(), tree.GetCurrentItem());
}

void TagCommands::OnDeleteEmptyTags() {
  view_.ClearCut();
  const CTagPanelView::UpdateLock lock(view_);
  const Kivra::TreeItem next = GetItemAfterSelection();
  if (!view_.GetTagTree()->DeleteNodesInTreeOrder(view_.GetSelectedTagNodes())) return;
  view_.SetDocumentChanged();
  // Selected tags that were not deleted keep their selection. The next row steps in when none is
  // left.
  if (view_.GetTree().GetSelectedCount() == 0) view_.SelectOrRoot(next);
}

void TagCommands::OnChangeToArtifact() {
  CDlg_CreateArtifact dialog(AppGetMainFrame());
  // The dialog may stay open for long, so the right to edit and the tree are checked after it. A
  // cancelled dialog also leaves a pending cut alone.
  if (!dialog.Run() || !view_.CanEdit() || !view_.GetTagTree()) return;
  view_.ClearCut();
  if (ChangeNodesToArtifacts(dialog.GetType(), dialog.GetEdges())) return;
  std::set<int> pages;
  // After a refusal the references are still selected, so their pages can be read for the message.
  // The set names a page once, however many references lie on it.
  for (const TagNode& node : view_.GetSelectedTagNodes()) pages.insert(node->GetPageIndex());
  TellOfRefusedEdit(view_.GetDocument(), pages);
}

bool TagCommands::ChangeNodesToArtifacts(uint32_t type, uint32_t edges) {
  const CTagPanelView::UpdateLock lock(view_);
  const Kivra::TreeItem next = GetItemAfterSelection();
  if (!view_.GetTagTree()->RemoveContentMarks(view_.GetSelectedTagNodes(), type, edges)) return false;
  view_.SetDocumentChanged();
  CGeneralUtils::ClearHighlightsAndSearch();
  view_.SelectOrRoot(next);
  return true;
}

void TagCommands::OnCopyContents() {
  view_.ClearCut();
  const PageBoxes& highlights = GetHighlights(GetShownDocument());
  // GetPageIndexes gives boxes by page, not bare numbers, and so can stand in for the highlights.
  CopyTextInBoxes(GetShownDocument(), highlights.empty() ? node_->GetPageIndexes() : highlights);
}

void TagCommands::OnTableEditor() {
  const PageBoxes boxes = node_->GetPageIndexes();
  // A table that spans several pages opens on the page of its first entry. One without boxes has
  // no page, and the command does nothing.
  QPD_Page* page = boxes.empty() ? nullptr : PageGetPDFPage(DocumentGetPage(GetShownDocument(), boxes.begin()->first));
  if (!page) return;
  theApp.GetTableEditorToolHandler()->EditTableOfElement(view_.GetDocument(), page, node_, AfterTableEditing::kStay);
}

void TagCommands::OnShowInContentPanel() {
  view_.ClearCut();
  const auto items = node_->GetContentItems();
  const auto content = theApp.GetContentPanel()->FindView(view_.GetDocument(), true);
  if (content && !items.empty()) {
    theApp.GetContentPanel()->Show(GetShownDocument());
    // The message below covers three cases: there is no view, the row has no content items, or the
    // view cannot select them. In the last case the panel has already been shown.
    if (content->SelectContentItems(items)) return content->TakeFocus();
  }
  ShowMessage({Translate(u"IDS_STR_CANNOT_FIND_IN_CONTENT_PANEL")});
}

// An Editor must be constructible from the document, a flag that is true when editing is barred,
// and the parent window, and must have Run.
template <typename Editor>
void TagCommands::RunMapEditor() {
  const HiddenDialogs hidden(theApp.GetFloatingDialogs(), view_.GetDocument());
  Editor(GetShownDocument(), !view_.CanEdit(), AppGetMainFrame()).Run();
}

void TagCommands::OnClassMap() { RunMapEditor<CDlgEditClassMap>(); }

void TagCommands::OnRoleMap() { RunMapEditor<CDlgEditRoleMap>(); }

void TagCommands::OnDocumentIsTagged() {
  lumarch::SetMarkedAsTagged(view_.GetDocument(), !lumarch::IsMarkedAsTagged(view_.GetDocument()));
  view_.SetDocumentChanged();
}

void TagCommands::OnCreateTagsRoot() {
  const auto tree = lumarch::GetOrCreateTagTree(view_.GetDocument());
  if (tree && tree->CreateRootElement()) view_.SetDocumentChanged();
}

void TagCommands::OnAddTagsToDocument() {
  const bool isTagged = theApp.GetAutoTag()->AutoTagWithProgress(view_.GetDocument());
  // The document may close while the progress is shown, so it is asked for again. The rows are
  // rebuilt even when nothing was tagged.
  if (!view_.GetDocument()) return;
  view_.RebuildTree();
  if (isTagged) view_.SetDocumentChanged();
}

void TagCommands::OnFind() {
  view_.ClearCut();
  theApp.ShowElementFinder();
}

void TagCommands::OnHighlightContent() {
  SetTagContentHighlighted(!IsTagContentHighlighted());
  // Old highlights go first, so that turning the setting off leaves none behind.
  // HighlightSelection then works by the new setting.
  CGeneralUtils::ClearHighlightsAndSearch();
  view_.HighlightSelection(SelectionCause::kCommand);
}

void TagCommands::OnProperties() {
  // The order matters: the update is meant for the sheet that the request before it has shown.
  for (const auto kind : {PropertySheetRequest::kDrop, PropertySheetRequest::kShow, PropertySheetRequest::kUpdate}) {
    theApp.ShowPropertySheet({.kind = kind, .source = PropertySheetRequest::kTagsPanel, .setFocus = true});
  }
}

}  // namespace accessibility_plugin
