/*
 * Builds the context menu for one click on a page and runs the command that is chosen from it. The
 * constructor captures the page, its index and the document; PopupMenu then adds the display
 * entries and, where the document can be edited, the editing ones. The finders run while the menu
 * is being built, and the lambda of an entry carries the result into its command, so this object
 * must live until ShowAt returns. Commands that open a modal dialog go through RunAlone, because
 * the document can go away while such a dialog is open.
 */
#include "ui/order/reading_order_menu.h"

#include <string>

#include "common/document_access.h"
#include "common/drawing/page_views.h"
#include "core/application.h"
#include "engine/check/alternate_text.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/document_step.h"
#include "platform/interface/holders.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_form_field.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/view.h"
#include "platform/windows/user.h"
#include "ui/checker/edit_alt_text_dialog.h"
#include "ui/order/item_boxes.h"
#include "ui/order/order_menu_entries.h"
#include "ui/order/reading_order_dialog.h"
#include "ui/order/reading_order_tool_handler.h"
#include "ui/order/table_summary_dialog.h"
#include "ui/table/table_editor_tool_handler.h"

namespace accessibility_plugin {

namespace {

constexpr char16_t kClearPageKey[] = u"IDS_STR_ORDER_MENU_CLEAR_PAGE_STRUCTURE";

}  // namespace

// page_ may end up null. PopupMenu tests it before it adds the editing entries, and the finders
// dereference it without a test, so they may run only behind that check.
CReadingOrderMenu::CReadingOrderMenu(CReadingOrderToolHandler& tool, QN_PageView* pageView, IntPoint point)
    : tool_(tool),
      pageView_(pageView),
      point_(point),
      pageIndex_(PageViewGetPageIndex(pageView)),
      document_(DocumentGetPDFDocument(PageViewGetDocument(pageView))),
      page_(GetDisplayedPage(pageView)) {}

void CReadingOrderMenu::PopupMenu() {
  AFX_MAINTAIN_STATE2 state;
  CommandMenu menu(document_.Get());
  AddDialogEntry(menu, theApp.GetReadingOrderDialog(false) != nullptr);
  AddDisplayEntries(menu);
  if (page_ && CGeneralUtils::CanEditPdfDocument(document_.Get())) {
    AddEditEntries(menu);
  } else {
    // The entry stays in the menu but greyed, with an empty command, and no finder runs.
    menu.Add(kClearPageKey, {}, /*isEnabled=*/false);
  }
  HWND window = PageViewGetWindow(pageView_);
  // The click is in client coordinates of the page window, while the menu is placed in screen
  // coordinates.
  const IntPoint place = WindowClientToScreen(window, point_);
  const HCURSOR cursor = SetCursor(LoadCursorW(nullptr, IDC_ARROW));
  menu.ShowAt(window, place.x, place.y);
  // The arrow was set for the menu only. The old cursor comes back only while this tool is
  // current, since a command may have switched to another tool with a cursor of its own.
  if (cursor && tool_.IsCurrent()) SetCursor(cursor);
}

void CReadingOrderMenu::AddEditEntries(MenuEntries& menu) {
  if (QPD_FormField* field = FindFormField()) {
    menu.Add(u"IDS_STR_ORDER_MENU_EDIT_FORM_FIELD_TEXT", [this, field] { EditFormFieldText(field); });
  }
  menu.AddSeparator();
  // HasSelection also holds for a selection on another page, so this entry and the tag entries
  // below act on the tool's selection and not on the clicked page.
  if (tool_.HasSelection()) {
    menu.Add(u"IDS_STR_ORDER_MENU_DELETE_STRUCTURE", [this] { tool_.DeleteStructureOfSelection(); });
  }
  menu.Add(kClearPageKey, [this] { ClearPageStructure(); });
  menu.AddSeparator();
  if (const Node figure = FindAltTextElement()) {
    menu.Add(u"IDS_STR_ORDER_MENU_EDIT_ALTERNATE_TEXT", [this, figure] { EditAlternateText(figure); });
  }
  if (const Node table = FindTableElement()) {
    menu.AddSeparator();
    menu.Add(u"IDS_STR_TABLEEDITOR", [this, table] { OpenTableEditor(table); });
    menu.Add(u"IDS_STR_ORDER_MENU_EDIT_TABLE_SUMMARY", [this, table] { EditTableSummary(table); });
  }
  if (tool_.HasSelection()) AddTagEntries(menu, [this](lumarch::OrderTagType type) { tool_.TagSelectionAs(type); });
}

// Each caller passes two methods of the page, one that takes item numbers and one that takes
// framed content. The first source that exists decides, even if it yields null: the place under
// the pointer is tried only when no items are selected and this page has no framed content.
template <typename Found>
Found CReadingOrderMenu::Find(Found (Page::*inItems)(const std::vector<int>&),
                              Found (Page::*inContent)(const lumarch::IPDF_Order::Selection&)) const {
  Page& page = *page_;
  if (!tool_.GetSelectedItems().empty()) return (page.*inItems)(GroupByPage(tool_.GetSelectedItems())[pageIndex_]);
  if (const auto region = tool_.GetRegionItems(pageIndex_)) return (page.*inContent)(region);
  // Looks at all items at the point, since a field or a picture often lies in the box of a paragraph.
  for (const int item : PageBoxes::Of(pageView_).HitTestShapeBox(point_)) {
    // Items are asked one by one, so the first that yields something wins and the others cannot
    // spoil the answer.
    if (const Found found = (page.*inItems)({item})) return found;
  }
  return nullptr;
}

QPD_FormField* CReadingOrderMenu::FindFormField() const {
  return Find(&Page::GetItemsStructParent, &Page::GetContentStructParent);
}

// Goes from the raw structure element to its node in the tag tree, since EditAlternateText reads
// the text and the dictionary through the node.
CReadingOrderMenu::Node CReadingOrderMenu::FindAltTextElement() const {
  QPD_StructElement* figure = Find(&Page::GetItemsElementHandle, &Page::GetContentElementHandle);
  if (!figure) return nullptr;
  const auto tree = lumarch::GetInnerTagTree(document_.Get());
  return tree->GetNodeByHandle(StructNodeFromElement(figure));
}

// With several items the first one decides, as in FindSelectionElement. With items on pages 2 and
// 5, a click on page 5 gives false, and the table is then looked for under the pointer.
bool CReadingOrderMenu::IsSelectionOnPage() const {
  const SelectedItems& items = tool_.GetSelectedItems();
  return items.empty() ? tool_.GetRegionItems(pageIndex_) != nullptr : items.front().page == pageIndex_;
}

CReadingOrderMenu::Node CReadingOrderMenu::FindTableElement() const {
  if (!IsSelectionOnPage()) {
    return FindTableElementAt(document_.Get(), PageViewGetPDFPage(pageView_), ToPagePoint(pageView_, point_));
  }
  const auto region = tool_.GetRegionItems(pageIndex_);
  return region ? page_->GetContentElement(region) : tool_.FindSelectionElement();
}

// The document is tested after the dialog has returned. If it has gone by then, the floating
// dialog stays away and the caller gets false even though the user confirmed, so callers must not
// touch the document or the view after false.
bool CReadingOrderMenu::RunAlone(CModalDialog& dialog) {
  theApp.DestroyReadingOrderDialog();
  const bool isConfirmed = dialog.Run();
  if (document_) ShowReadingOrderDialog(true);
  return isConfirmed && document_;
}

void CReadingOrderMenu::EditFormFieldText(QPD_FormField* field) {
  const std::u16string value = HostText(PDFFormFieldGetValue, field);
  CDlgEditAltText dialog(CDlgEditAltText::Mode::kFormFieldText, value, AppGetMainFrame());
  // An unchanged value returns here, before a step is opened, so that undo gets no step without
  // effect.
  if (!RunAlone(dialog) || dialog.GetText() == value) return;
  QN_Document* document = PageViewGetDocument(pageView_);
  // This is a step of the editor, so that undo brings back the look that the field had. Painted anew, it would look
  // different.
  const HostHolder<DocumentStepEnd> step(DocumentStepBegin(document, u""));
  // The document counts as changed only when the field took the value. The step ends with the
  // scope in either case.
  if (PDFFormFieldSetValue(field, dialog.GetText().c_str())) DocumentSetChanged(document);
}

void CReadingOrderMenu::EditAlternateText(const Node& figure) {
  const std::u16string text = figure->GetText(kStructAlternateText);
  CDlgEditAltText dialog(CDlgEditAltText::Mode::kAlternateText, text, AppGetMainFrame());
  // The same text is still written when the figure has no Alt key. Confirming an empty text thus
  // gives the figure an empty Alt, which differs from having none.
  if (!RunAlone(dialog) || (dialog.GetText() == text && PDFDictionaryKeyExist(figure->GetNodeDict(), "Alt"))) return;
  lumarch::GiveText(document_.Get(), figure, kStructAlternateText, dialog.GetText());
  DocumentSetChanged(PageViewGetDocument(pageView_));
  RedrawPageView(pageView_);
}

void CReadingOrderMenu::OpenTableEditor(const Node& table) {
  CTableEditorToolHandler& editor = *theApp.GetTableEditorToolHandler();
  QPD_Page* page = PageViewGetPDFPage(pageView_);
  // Repeats the test of FindTableElement, so that the table is opened the way it was found: by its
  // element for a selection, by the point otherwise. The two tests must stay alike.
  if (IsSelectionOnPage()) {
    editor.EditTableOfElement(document_.Get(), page, table, AfterTableEditing::kReturnToReadingOrder);
  } else {
    editor.EditTableAt(document_.Get(), page, ToPagePoint(pageView_, point_));
  }
}

// Nothing is written here after the dialog, so the result of RunAlone is not needed.
void CReadingOrderMenu::EditTableSummary(const Node& table) {
  CKivDlgTableSummary dialog(PageViewGetPDFPage(pageView_), table, AppGetMainFrame());
  RunAlone(dialog);
}

// Acts on the whole clicked page whatever is selected. The tool also ends its selection, even one
// on another page.
void CReadingOrderMenu::ClearPageStructure() {
  if (ConfirmClearing(document_.Get())) tool_.ClearPageStructure({pageIndex_}, document_.Get());
}

}  // namespace accessibility_plugin
