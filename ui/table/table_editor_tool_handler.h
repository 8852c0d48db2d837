// The page tool that edits tagged tables.
#pragma once

#include <functional>
#include <memory>

#include "common/page_tools/page_tool.h"
#include "engine/table/table_editor.h"

namespace accessibility_plugin {

/// Where the user is taken by a click outside the table.
enum class AfterTableEditing { kStay, kReturnToReadingOrder };

/// The tool "AccessibilityTableEditor". A click or a drag selects cells, Shift adds to them, and a menu edits them. The
/// table and its selection are the document's table editor's; the tool knows only which document that is.
class CTableEditorToolHandler : public CPageTool {
 public:
  CTableEditorToolHandler() : CPageTool("AccessibilityTableEditor", ToolListing::kUnlisted) {}

  // Open the table and make the tool the active one. False when there is no such table on the page, or the document may
  // not be changed.
  /// The node is the table's element or a reference in it.
  bool EditTableOfElement(QPD_Document* document, QPD_Page* page, const std::shared_ptr<lumarch::ITagTreeNode>& node,
                          AfterTableEditing after);
  bool EditTableAt(QPD_Document* document, QPD_Page* page, const FloatPoint& point);

  /// Ends the editing of the table. False, and nothing done, while its cells are being written.
  bool CloseTable();
  /// Does so when the table belongs to the document, and makes the reading-order tool active again. The document's
  /// tables are forgotten in any case.
  void LeaveOnChange(QPD_Document* document);

 private:
  void OnActivate() override;
  void OnDeactivate() override { CloseTable(); }
  void OnDocumentClosing(QN_Document* document) override;
  void OnRegister(_qn_tool_callbacks_& record) override;
  bool OnButtonDown(QN_PageView* pageView, IntPoint point) override;
  bool OnMouseMove(QN_PageView* pageView, IntPoint point) override;
  bool OnButtonUp(QN_PageView* pageView, IntPoint point) override;
  bool OnContextMenu(QN_PageView* pageView, IntPoint point) override;
  void OnDraw(const ToolCanvas& canvas) override;

  bool Edit(QPD_Document* document, QPD_Page* page, AfterTableEditing after, const std::function<bool()>& open);
  bool IsEditing() const { return editor_ && editor_->IsEditing(); }
  lumarch::TableHit HitTest(QN_PageView* pageView, IntPoint point) const;
  void LeaveTable();
  void RepaintPage() const;

  void ShowContextMenu(QN_PageView* pageView, IntPoint point);
  void OnCellProperties();
  void OnTableEditorOptions();
  void OnAutoGenerateHeaderCellIds();

  // Of the edited table; none while there is none.
  std::shared_ptr<lumarch::IPDF_TableEditor> editor_;
  QPD_Document* document_ = nullptr;
  QPD_Dictionary* page_ = nullptr;

  AfterTableEditing after_ = AfterTableEditing::kReturnToReadingOrder;
  /// A right click leaves such a selection as it is.
  bool hasSeveralCells_ = false;
};

/// The element of the table at the point; empty when there is none.
std::shared_ptr<lumarch::ITagTreeNode> FindTableElementAt(QPD_Document* document, QPD_Page* page,
                                                          const FloatPoint& point);

}  // namespace accessibility_plugin
