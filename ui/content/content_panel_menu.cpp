// The context menu of the Content panel, and those of its commands that hand an item on to somebody else.
#include <algorithm>

#include "common/document_access.h"
#include "common/translation.h"
#include "platform/interface/application.h"
#include "platform/interface/application_extension.h"
#include "platform/interface/document.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/string_helpers.h"
#include "ui/content/content_panel_view.h"
#include "ui/content/content_sheet.h"
#include "ui/content/sibling_commands.h"
#include "ui/properties/edit_container_dictionary_dialog.h"
#include "ui/tags/tag_panel.h"

namespace accessibility_plugin {

namespace {

using DictionaryKind = CDlgEditContentDictionary::Kind;

bool IsOrLiesInArtifact(const ContentItem& item) { return item->IsArtifact() || item->IsInArtifact(); }

// Excludes exactly what IsOrLiesInArtifact accepts, so one selection can never allow both creating
// and removing an artifact.
bool CanBecomeArtifact(const ContentItem& item) { return IsPageContent(item) && !IsOrLiesInArtifact(item); }

bool CanHoldContainer(const ContentItem& item) {
  const uint32_t type = item->GetType();
  return type == lumarch::kContentPage || type == lumarch::kContentContainer || type == lumarch::kContentForm;
}

void ShowInTagsPanel(lumarch::IPDF_DocContent& content, const ContentItem& item) {
  // Without a Tags view nothing happens. Otherwise that view receives the tag node which the
  // content model finds for the item.
  const auto tags = theApp.GetTagPanel()->FindView(content.GetDocument(), true);
  if (tags) tags->ShowInTagsPanel(content.FindTagNodeOfItem(item));
}

/// Opens the dictionary of the item: the catalog for the document, else that of the page or the container.
void EditDictionary(QPD_Document* document, const ContentItem& item) {
  QN_Document* shown = FindShownDocument(document);
  // The dialogs open for a document that cannot be edited too, but then only for viewing.
  const bool viewOnly = !CGeneralUtils::CanEditPdfDocument(document);
  if (item->GetType() == lumarch::kContentContainer) {
    CDlgEditContainerDictionary(shown, item, viewOnly, AppGetMainFrame()).Run();
  } else if (item->GetType() == lumarch::kContentPage) {
    QPD_Dictionary* page = PDFDocumentGetPage(document, item->GetPageIndex());
    CDlgEditContentDictionary(shown, DictionaryKind::kPage, page, viewOnly, AppGetMainFrame()).Run();
  } else {
    QPD_Dictionary* catalog = PDFDocumentGetRoot(document);
    CDlgEditContentDictionary(shown, DictionaryKind::kCatalog, catalog, viewOnly, AppGetMainFrame()).Run();
  }
}

/// The proposed path: for report.pdf it is report_Selection.pdf, in the folder where the editor saves.
std::u16string ProposeSelectionPath(QN_Document* document) {
  std::u16string name = HostText(DocumentGetName, document);
  // In report.pdf the last dot is at index 6, so the suffix goes in there. For a name without a
  // dot rfind gives npos, which min turns into the length of the name, and the suffix lands at the
  // end.
  name.insert(std::min(name.rfind(u'.'), name.size()), Translate(u"IDS_STR_SELECTION_SAVEAS"));
  const std::u16string folder = HostText(AppGetSaveFolder);
  // Without a save folder the bare file name is proposed, with no backslash before it.
  return folder.empty() ? name : folder + u'\\' + name;
}

}  // namespace

// Some entries act on the clicked item and others on the whole selection, so the two are passed on
// separately. Entries for the clicked item hold a copy of its shared pointer, which keeps the item
// alive while the menu is open.
void CContentPanelView::ShowContextMenu(Kivra::TreeItem row) {
  const ContentItem clicked = GetContentItem(row);
  QN_Document* document = FindShownDocument(GetDocument());
  CommandMenu menu(GetDocument());
  AddEditEntries(menu, clicked);
  menu.AddSeparator();
  // The test looks at all selected items, while the command itself saves only the outermost of
  // them.
  menu.Add(
      u"IDS_STR_CONTENT_MENU_SAVE_AS", [this] { SaveSelectionAsDocument(); },
      CanSaveAsDocument(document, GetSelectedContentItems()));
  menu.AddSeparator();
  menu.Add(
      u"IDS_STR_CONTENT_MENU_FIND_SELECTION", [this] { FindSelection(); }, CanEdit());
  menu.Add(
      u"IDS_STR_MENU_FIND", [] { theApp.ShowElementFinder(); }, CanEdit());
  menu.AddSeparator();
  AddArtifactEntries(menu);
  menu.AddSeparator();
  AddShowEntries(menu, clicked);
  menu.AddSeparator();
  AddDictionaryEntries(menu, clicked);
  menu.AddSeparator();
  menu.Add(u"IDS_STR_CONTENT_MENU_AUDIT_SPACE_USAGE", [this, document] {
    if (!AuditSpaceUsage(document)) ShowFailure();
  });
  menu.AddSeparator();
  menu.Add(u"IDS_STR_CONTENT_MENU_PROPERTIES", OpenContentProperties);
  menu.Show(GetHandle());
}

void CContentPanelView::AddEditEntries(MenuEntries& menu, const ContentItem& clicked) {
  // A new container goes into one item, so a single row must be selected and its item must be a
  // page, a container or a form.
  const bool takesContainer = CanEdit() && !HasSeveralSelected() && CanHoldContainer(clicked);
  menu.Add(
      u"IDS_STR_CONTENT_MENU_NEW_CONTAINER", [this, clicked] { NewContainer(clicked); }, takesContainer);
  menu.AddSeparator();
  // Both the selection as a whole and the clicked item have to qualify. A click on a page, for
  // instance, does not offer the cut, though the X key can still cut pages.
  menu.Add(
      u"IDS_STR_MENU_CUT", [this] { CutSelection(); }, CanCutSelection() && IsPageContent(clicked));
  menu.Add(
      u"IDS_STR_MENU_PASTE", [this] { Paste(Placement::kBeside); }, CanPaste(Placement::kBeside));
  menu.Add(
      u"IDS_STR_MENU_PASTE_CHILD", [this] { Paste(Placement::kInto); }, CanPaste(Placement::kInto));
  menu.Add(
      u"IDS_STR_CONTENT_MENU_DELETE", [this] { DeleteSelection(); }, CanDeleteSelection());
}

void CContentPanelView::AddArtifactEntries(MenuEntries& menu) {
  const ContentItems selected = GetSelectedContentItems();
  // The check for an empty selection is needed because all_of holds for an empty list, which would
  // otherwise allow both commands.
  const bool canEdit = CanEdit() && !selected.empty();
  menu.Add(
      u"IDS_STR_CONTENT_MENU_CREATE_ARTIFACT", [this] { CreateArtifact(); },
      canEdit && std::ranges::all_of(selected, CanBecomeArtifact));
  menu.Add(
      u"IDS_STR_CONTENT_MENU_REMOVE_ARTIFACT", [this] { RemoveArtifact(); },
      canEdit && std::ranges::all_of(selected, IsOrLiesInArtifact));
}

void CContentPanelView::AddShowEntries(MenuEntries& menu, const ContentItem& clicked) {
  // An annotation is no page content but can have a tag as well, hence the second test by its
  // dictionary.
  const bool mayHaveTag = !HasSeveralSelected() && (IsPageContent(clicked) || clicked->GetAnnotDict());
  menu.Add(
      u"IDS_STR_CHECK_MENU_SHOWINTAGSPANEL", [this, clicked] { ShowInTagsPanel(*GetContent(), clicked); }, mayHaveTag);
  menu.AddCheck(
      u"IDS_STR_MENU_HIGHLIGHTCONTENT", showHighlight_, [this] { ToggleHighlight(); }, CanEdit());
  // The command shows the metadata of the clicked item only, yet it is offered only when every
  // selected item has some. The pointer is null when there is none, and that also rules the entry
  // out.
  QPD_Stream* metadata = GetImageMetadata(clicked);
  menu.Add(
      u"IDS_STR_CONTENT_MENU_SHOW_METADATA", [metadata] { ShowMetadata(metadata); },
      metadata && std::ranges::all_of(GetSelectedContentItems(), GetImageMetadata));
}

void CContentPanelView::AddDictionaryEntries(MenuEntries& menu, const ContentItem& clicked) {
  // The outer lambda runs at once, so it may capture by reference. The inner one runs from the
  // menu after this method has returned and therefore needs its own copy of the item.
  const auto add = [&](const char16_t* editKey, const char16_t* viewKey, bool applies) {
    menu.Add(
        CanEdit() ? editKey : viewKey, [this, clicked] { EditDictionary(GetDocument(), clicked); }, applies);
  };
  add(u"IDS_STR_CONTENT_MENU_EDIT_CATALOG", u"IDS_STR_VIEW_DOCDICT", clicked->GetType() == lumarch::kContentDocument);
  add(u"IDS_STR_CONTENT_MENU_EDIT_PAGE_DIC", u"IDS_STR_VIEW_PAGEDICT", clicked->GetType() == lumarch::kContentPage);
  add(u"IDS_STR_CONTENT_MENU_EDIT_CONTAINER_DIC", u"IDS_STR_CONTENT_MENU_VIEW_CONTAINER_DIC",
      !HasSeveralSelected() && clicked->GetMarkPropertyDict());
}

void CContentPanelView::SaveSelectionAsDocument() {
  const std::u16string path = AskForFile(Kivra::kSaveFile, ProposeSelectionPath(FindShownDocument(GetDocument())),
                                         Translate(u"IDS_STR_CONTENT_SAVEAS"));
  // The document may have closed while the file dialog was open, which leaves GetDocument null. An
  // empty path means that no file was chosen, and a path that ends in a backslash names a folder
  // without a file.
  if (!GetDocument() || path.empty() || path.ends_with(u'\\')) return;
  // If a page and a text on it are both selected, only the page is passed on, so the text is not
  // handed over twice.
  const ContentItems items = GetContentItems(GetRows().GetOutermost(GetTree().GetSelectedItems()));
  if (!GetContent()->SaveItemsAsDocument(items, path)) ShowFailure();
}

}  // namespace accessibility_plugin
