// The page tool that edits tagged tables.
#pragma once

#include <functional>
#include <memory>

#include "common/page_tools/page_tool.h"
#include "engine/table/table_editor.h"

namespace accessibility_plugin {

/// Where a click outside the table takes the user.
enum class AfterTableEditing { kStay, kReturnToReadingOrder };

/// The tool "AccessibilityTableEditor". A click or a drag selects cells, Shift adds to them, and a menu edits them. The
/// table editor of the document holds the table and its selection.
class CTableEditorToolHandler : public CPageTool {
 public:
  CTableEditorToolHandler() : CPageTool("AccessibilityTableEditor", ToolListing::kUnlisted) {}

  // These open the table and make the tool the active one. False when there is no such table on the page, or the
  // document may not be changed.
  /// `node` is the table's element or a reference in it.
  bool EditTableOfElement(QPD_Document* document, QPD_Page* page, const std::shared_ptr<lumarch::ITagTreeNode>& node,
                          AfterTableEditing after);
  bool EditTableAt(QPD_Document* document, QPD_Page* page, const FloatPoint& point);

  /// Ends the editing of the table. False while its cells are being written; nothing is done then.
  bool CloseTable();
  /// Called when the document has changed. Ends the editing when the table belongs to it, and makes the reading-order
  /// tool active again. The document's tables are always forgotten.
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

  // The edited table; null while there is none.
  std::shared_ptr<lumarch::IPDF_TableEditor> editor_;
  QPD_Document* document_ = nullptr;
  QPD_Dictionary* page_ = nullptr;

  AfterTableEditing after_ = AfterTableEditing::kReturnToReadingOrder;
  /// True when several cells are selected. A right click leaves that selection as it is.
  bool hasSeveralCells_ = false;
};

/// The element of the table at the point; empty when there is none.
std::shared_ptr<lumarch::ITagTreeNode> FindTableElementAt(QPD_Document* document, QPD_Page* page,
                                                          const FloatPoint& point);

}  // namespace accessibility_plugin
