/*
 * Lists the associated files of a structure element and lets the user add, edit, remove and save
 * them. Each row made by AddRow carries its file object, so a handler goes from the selected row
 * to the file and through FindEntryIndex to its place in files_, which sorting the rows does not
 * affect. A change goes to files_ first, then to the list, and then marks the document as changed.
 * When files_ is null, the list stays empty and UpdateButtons disables the buttons.
 */
#include "ui/properties/associated_files_dialog.h"

#include <algorithm>
#include <functional>
#include <vector>

#include "common/document_access.h"
#include "common/translation.h"
#include "platform/interface/document.h"
#include "platform/interface/holders.h"
#include "platform/interface/pdf_object.h"
#include "platform/kivra/button.h"
#include "platform/kivra/values/events.h"
#include "ui/properties/associated_file_edit_dialog.h"
#include "ui/properties/embedded_file.h"

namespace accessibility_plugin {

namespace {

// The titles stand in the order of the texts from GetTexts, so a new column needs an entry in
// both.
constexpr const char16_t* kColumnTitles[] = {u"IDS_STR_RELATIONSHIP_SOURCE", u"IDS_STR_PATH",
                                             u"IDS_STR_AFTABLE_MEDIATYPE", u"IDS_STR_AFTABLE_RELATIONSHIP",
                                             u"IDS_STR_DESCRIPTION"};
constexpr int kColumnWidth = 100;

std::vector<std::u16string> GetTexts(const lumarch::TagAFObject& file) {
  return {Translate(IsUrl(file) ? u"IDS_STR_SOURCE_URL" : u"IDS_STR_SOURCE_LOCALFILE"), GetShownPath(file),
          file.mediaType, file.relationship, file.description};
}

/// The file's name without its path, for the document must not decide where a file is written.
std::u16string GetFileName(const lumarch::TagAFObject& file) {
  const std::u16string& path = GetShownPath(file);
  // Cuts after the last separator or colon: "C:\docs\a.pdf" gives "a.pdf". Without one, npos + 1
  // wraps to 0 and the whole text stays.
  const std::u16string name = path.substr(path.find_last_of(u"\\/:") + 1);
  // A name made of nothing but dots and spaces, such as "..", counts as no name.
  return name.find_first_not_of(u". ") == name.npos ? std::u16string() : name;
}

}  // namespace

void CDlgAssociatedFilesTags::Fill() {
  Kivra::ListBox& list = List();
  list.SetColumnsCount(std::size(kColumnTitles));
  for (int i = 0; i < list.GetColumnsCount(); ++i) {
    list.SetColumnName(i, Translate(kColumnTitles[i]));
    list.SetColumnWidth(i, kColumnWidth);
  }
  for (int i = 0; files_ && i < files_->GetCount(); ++i) AddRow(files_->GetAt(i));
  list.EnableItemsAutoTooltip(true, 0);
  list.selectionChanged.Connect([this] { UpdateButtons(); });
  list.columnClicked.Connect([this](int column) { OnSortColumn(column); });
  // The Delete key does the same as the button. It must test readOnly_ itself, because disabling
  // the button does not stop the key.
  list.SetEventProcedure([this](Kivra::BaseGUIObject*, Kivra::Event* event) {
    const bool isDelete =
        !readOnly_ && event->type == Kivra::kKeyPress && static_cast<Kivra::KeyEvent*>(event)->key == Kivra::kKeyDelete;
    if (isDelete) OnDelete();
    return isDelete;
  });

  Get<Kivra::Button>(u"pushButtonNew").clicked.Connect([this] { OnNew(); });
  Get<Kivra::Button>(u"pushButtonEdit").clicked.Connect([this] { OnEdit(); });
  Get<Kivra::Button>(u"pushButtonDelete").clicked.Connect([this] { OnDelete(); });
  Get<Kivra::Button>(u"pushButtonSaveAs").clicked.Connect([this] { OnSaveAs(); });
  SetDefaultButton(nullptr);
  // Sets the buttons for the state before the first selection.
  UpdateButtons();
}

void CDlgAssociatedFilesTags::AddRow(const File& file) { List().SetData(List().AddRow(GetTexts(*file)), file); }

// Gives null when the row's data is not a file, as any_cast on a pointer does not throw.
CDlgAssociatedFilesTags::File CDlgAssociatedFilesTags::GetRowEntry(int row) {
  const Kivra::any data = List().GetData(row);
  const File* file = Kivra::any_cast<File>(&data);
  return file ? *file : nullptr;
}

CDlgAssociatedFilesTags::File CDlgAssociatedFilesTags::GetSelectedFile() {
  const std::vector<int> rows = List().GetSelectedRows();
  return rows.size() == 1 ? GetRowEntry(rows.front()) : nullptr;
}

// Compares pointers, so two entries with equal texts stay distinct. The search runs from the end
// and finds the last place of an object that is listed twice.
int CDlgAssociatedFilesTags::FindEntryIndex(const File& file) {
  int index = files_->GetCount() - 1;
  while (index >= 0 && files_->GetAt(index) != file) --index;
  return index;
}

void CDlgAssociatedFilesTags::UpdateButtons() {
  // Delete accepts several rows, while Edit and Save As need a single one. A URL has no embedded
  // content to save.
  const bool canChange = files_ && !readOnly_;
  const File file = GetSelectedFile();
  Get<Kivra::Button>(u"pushButtonNew").Enable(canChange, true);
  Get<Kivra::Button>(u"pushButtonEdit").Enable(canChange && file, true);
  Get<Kivra::Button>(u"pushButtonDelete").Enable(canChange && !List().GetSelectedRows().empty(), true);
  Get<Kivra::Button>(u"pushButtonSaveAs").Enable(canChange && file && !IsUrl(*file), true);
}

void CDlgAssociatedFilesTags::OnSortColumn(int column) {
  // Must be worked out before sortColumn_ is overwritten. Clicking column 2 three times sorts
  // ascending, descending, ascending; a click on another column starts with ascending again.
  sortsDescending_ = column == sortColumn_ && !sortsDescending_;
  sortColumn_ = column;
  List().SortColumn(column, sortsDescending_ ? Kivra::ListBox::kDescending : Kivra::ListBox::kAscending, true);
}

void CDlgAssociatedFilesTags::OnNew() {
  const auto file = std::make_shared<lumarch::TagAFObject>();
  if (!CDlgAssociatedFilesTagsEdit(file, true, GetHandle()).Run()) return;
  // A URL has no content to embed, so null means a failure only for a local file.
  QPD_Stream* content = IsUrl(*file) ? nullptr : EmbedAssociatedFile(file->fileName, file->mediaType);
  const bool isReadable = content || IsUrl(*file);
  if (!isReadable || !files_->Add(file)) {
    // The stream was made above and has not been handed to files_ yet, so it is released here.
    if (content) PDFObjectRelease(AsObject(content));
    ShowFailure();
    return;
  }
  if (content) {
    files_->EmbedFile(file, content);
  } else {
    files_->RemoveEmbeddedFile(file);
  }
  AddRow(file);
  DocumentSetChanged(FindShownDocument(GetSubjectDocument()));
}

void CDlgAssociatedFilesTags::OnEdit() {
  const File file = GetSelectedFile();
  // The place is looked up before the dialog opens, so a file that has left the element is not
  // offered for editing.
  const int index = file ? FindEntryIndex(file) : -1;
  if (index < 0 || !CDlgAssociatedFilesTagsEdit(file, false, GetHandle()).Run()) return;
  // The dialog has changed the shared object itself, so the index is enough here.
  files_->UpdateAt(index);
  // Shows all rows anew, since the element may list the file twice.
  for (int row = 0; row < List().GetCount(); ++row) List().SetTexts(row, GetTexts(*GetRowEntry(row)));
  DocumentSetChanged(FindShownDocument(GetSubjectDocument()));
}

void CDlgAssociatedFilesTags::OnDelete() {
  std::vector<int> rows = List().GetSelectedRows();
  if (rows.empty() || ShowMessage(Translate(u"IDS_STR_DEL_TAGAF"), kButtonsOkCancel, kIconQuestion) != kAnswerOk)
    return;
  bool changed = false;
  // Rows go from the bottom up, so a removal does not shift those still to come: of rows 1 and 3,
  // row 3 goes first and row 1 keeps its number.
  std::ranges::sort(rows, std::greater<>());
  for (const int row : rows) {
    // The index is searched anew for each row, since earlier removals shift the entries. A row
    // whose entry could not be removed stays in the list.
    if (!files_->RemoveAt(FindEntryIndex(GetRowEntry(row)))) continue;
    List().RemoveRow(row);
    changed = true;
  }
  if (!changed) return;
  UpdateButtons();
  Update();
  DocumentSetChanged(FindShownDocument(GetSubjectDocument()));
}

void CDlgAssociatedFilesTags::OnSaveAs() {
  const File file = GetSelectedFile();
  if (!file) return;
  QPD_Stream* content = files_->GetEmbeddedFile(file);
  if (!content) {
    ShowMessage(Translate(u"IDS_STR_WARNING_TAGAF_FILESTREAM"));
    return;
  }
  const std::u16string name = GetFileName(*file);
  const size_t dot = name.rfind(u'.');
  // Builds the filter from the extension: "report.pdf" gives "*.pdf", and a name without a dot
  // gives "*.".
  const std::u16string pattern = u"*." + (dot == name.npos ? std::u16string() : name.substr(dot + 1));
  const std::u16string path = AskForFile(Kivra::kSaveFile, name, u"(" + pattern + u")|" + pattern + u"||");
  if (!path.empty() && !WriteStreamToFile(content, path)) ShowFailure();
}

}  // namespace accessibility_plugin
