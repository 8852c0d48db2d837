/*
 * Shows and changes the type, scope, spans, ID and associated header IDs of the selected table
 * cells. `Fill` prepares the controls and loads what the cells have in common; where they differ,
 * the control stays blank or unselected. `rowSpan_`, `colSpan_` and `headersApply_` remember what
 * was loaded, and `Accept` needs them to tell a blank that stands for differing values from one
 * that the user made. Changes reach the table through `editor_` when the dialog is accepted,
 * except for header IDs generated while a header is added, which are applied at once.
 */
#include "ui/table/table_cell_properties_dialog.h"

#include <algorithm>
#include <array>

#include "common/dialogs/remembered_question.h"
#include "common/document_access.h"
#include "common/preferences.h"
#include "common/text_pieces.h"
#include "common/theme/themed_bitmap.h"
#include "common/translation.h"
#include "platform/interface/document.h"
#include "platform/interface/string_helpers.h"
#include "platform/kivra/button.h"
#include "platform/kivra/combo_box.h"
#include "platform/kivra/edit.h"
#include "platform/kivra/group_box.h"
#include "platform/kivra/label.h"
#include "platform/kivra/list_box.h"
#include "platform/windows/user.h"
#include "ui/table/table_header_id_dialog.h"

namespace accessibility_plugin {

namespace {

using Cell = lumarch::CPDF_CellAttribute;

constexpr char16_t kHeaderCell[] = u"radioButton_HeaderCell";
constexpr char16_t kDataCell[] = u"radioButton_DataCell";
constexpr char16_t kScope[] = u"comboBox_Scope";
constexpr char16_t kRowSpan[] = u"lineEdit_RowSpan";
constexpr char16_t kColumnSpan[] = u"lineEdit_ColumnSpan";
constexpr char16_t kId[] = u"lineEdit_ID";
constexpr char16_t kHeaders[] = u"tableWidget_AssociatedHeadIDs";
constexpr char16_t kAddHeader[] = u"pushButton_AddID";
constexpr char16_t kRemoveHeader[] = u"pushButton_RemoveID";
constexpr char16_t kWarningSign[] = u"label_WarnIcon_Warning";

/// The scopes, in the order of the combo box.
constexpr std::array<std::string_view, 4> kScopes = {lumarch::kScopeRow, lumarch::kScopeColumn, lumarch::kScopeBoth,
                                                     lumarch::kScopeNone};
// Nine digits always fit an int: 999999999 is below 2147483647, while ten digits could overflow in
// `std::stoi`.
constexpr size_t kLongestSpan = 9;

// An empty scope counts as `kScopeNone` and gives 3. A scope that is not in the list gives -1,
// which selects nothing in the combo box.
int ScopeIndexFromText(const std::string& scope) {
  const auto found = std::ranges::find(kScopes, scope.empty() ? lumarch::kScopeNone : scope);
  return found == kScopes.end() ? -1 : static_cast<int>(found - kScopes.begin());
}

// The index -1, for no selection, gives an empty text, which differs from the `kScopeNone` of
// index 3.
std::string ScopeTextFromIndex(int index) {
  return std::string(index >= 0 && index < std::ssize(kScopes) ? kScopes[index] : "");
}

/// The value that all cells share; empty when they differ.
template <typename Value>
std::optional<Value> FindCommon(const std::vector<Cell>& cells, Value Cell::*field) {
  // Without cells the default of a new `Cell` is returned, since `all_of` holds for an empty list.
  // An empty result therefore always means that cells differ.
  const Value first = cells.empty() ? Cell().*field : cells[0].*field;
  const bool agree = std::ranges::all_of(cells, [&](const Cell& cell) { return cell.*field == first; });
  return agree ? std::optional(first) : std::nullopt;
}

/// Asks whether header IDs are to be generated. The user may have the answer remembered.
bool AskAutoGenerateHeaderIds() {
  // `bAutoHeaders` says whether to ask at all, and `AutoHeaders` holds the answer to use when not
  // asking.
  const Preferences preferences(kTableEditorPreferences);
  bool asks = true;
  bool generates = false;
  preferences.Read(u"bAutoHeaders", asks);
  preferences.Read(u"AutoHeaders", generates);
  if (!asks) return generates;
  const std::u16string label = Translate(u"IDS_STR_TABLE_CHOICE");
  MessageBoxCheckBox remember{.label = label.c_str()};
  generates = ShowMessage({.text = Translate(u"IDS_STR_TABLE_AUTOHEADERS"),
                           .buttons = kButtonsOkCancel,
                           .checkBox = &remember}) == kAnswerOk;
  // A remembered Cancel counts too: from then on the function returns false without asking.
  if (remember.checked) {
    preferences.Write(u"bAutoHeaders", false);
    preferences.Write(u"AutoHeaders", generates);
  }
  return generates;
}

}  // namespace

void CKivDlgTableCellProperties::Fill() {
  // The separator is a backslash followed by an n, not a line break. The translated names must
  // come in the order of `kScopes`, because the code works with the index alone.
  for (const std::u16string& name : CGeneralUtils::SplitAtEach(Translate(u"IDS_STR_TABLE_SCOPE"), u"\\n"))
    Get<Kivra::ComboBox>(kScope).AddItem(name);
  for (const char16_t* name : {kRowSpan, kColumnSpan}) {
    auto& field = Get<Kivra::Edit>(name);
    HWND window = field.GetPlatformHandle();
    // The style keeps the user from typing anything but digits, but pasted text can still hold
    // other characters, so `ReadSpan` checks again. The old style bits are kept by the OR.
    SetWindowLongW(window, GWL_STYLE, GetWindowLongW(window, GWL_STYLE) | Kivra::ES_NUMBER);
    field.SetMaxLength(kLongestSpan);
  }
  for (const char16_t* name : {kWarningSign, u"label_WarnIcon_Scope", u"label_WarnIcon_Row", u"label_WarnIcon_Column",
                               u"label_WarnIcon_ID", u"label_WarnIcon_IDS"}) {
    Get<Kivra::Label>(name).SetImage(LoadThemedIcon(u"Dialog_accessibility_warning_16"));
    Get<Kivra::Label>(name).Show(false);
  }
  // Must come after the combo box has its entries and the signs are hidden, since it selects a
  // scope and shows the signs that are needed.
  LoadSelection();
  // Only a header cell has a scope to choose. `LoadType` sets the same state for the selection as
  // loaded.
  Get<Kivra::Button>(kHeaderCell).clicked.Connect([this] { Get<Kivra::ComboBox>(kScope).Enable(true); });
  Get<Kivra::Button>(kDataCell).clicked.Connect([this] { Get<Kivra::ComboBox>(kScope).Enable(false); });
  Get<Kivra::Button>(kAddHeader).clicked.Connect([this] { OnAddHeaderId(); });
  Get<Kivra::Button>(kRemoveHeader).clicked.Connect([this] { OnRemoveHeaderId(); });
  SetFocusToCtrl(GetDefaultButton());
}

void CKivDlgTableCellProperties::LoadSelection() {
  const Cells cells = editor_->GetSelectedCellAttributes();
  LoadType(cells);
  rowSpan_ = FindCommon(cells, &Cell::rowSpan);
  colSpan_ = FindCommon(cells, &Cell::colSpan);
  LoadSpan(kRowSpan, u"label_WarnIcon_Row", rowSpan_);
  LoadSpan(kColumnSpan, u"label_WarnIcon_Column", colSpan_);
  // With several cells the ID field stays blank and disabled, since one ID cannot serve them all.
  if (cells.size() == 1) Get<Kivra::Edit>(kId).SetText(cells[0].id);
  Get<Kivra::Edit>(kId).Enable(cells.size() == 1);
  LoadHeaders(cells);
  // The warning stays if the cells differ in any property, the ID included. It is removed only
  // after all fields are loaded, because `LoadHeaders` sets `headersApply_`.
  const bool agree = FindCommon(cells, &Cell::type) && rowSpan_ && colSpan_ && headersApply_ &&
                     FindCommon(cells, &Cell::scope) && FindCommon(cells, &Cell::id);
  if (agree) return RemoveWarning();
  ShowSign(kWarningSign);
}

// With header and data cells mixed, neither button is checked, and `Accept` reads that as "keep
// the type". The scope can still be chosen then, since at least one header cell is selected.
void CKivDlgTableCellProperties::LoadType(const Cells& cells) {
  const bool hasHeader = std::ranges::count(cells, lumarch::kHeaderCell, &Cell::type) > 0;
  const bool hasData = std::ranges::count(cells, lumarch::kDataCell, &Cell::type) > 0;
  Get<Kivra::Button>(kHeaderCell).SetCheck(hasHeader && !hasData);
  Get<Kivra::Button>(kDataCell).SetCheck(!hasHeader);
  const std::optional<std::string> scope = FindCommon(cells, &Cell::scope);
  Get<Kivra::ComboBox>(kScope).SetCurrentIndex(scope ? ScopeIndexFromText(*scope) : -1);
  Get<Kivra::ComboBox>(kScope).Enable(hasHeader);
  if (!scope) ShowSign(u"label_WarnIcon_Scope");
}

// A missing span means that the cells differ: the field is left blank and its sign appears.
void CKivDlgTableCellProperties::LoadSpan(const char16_t* field, const char16_t* sign, std::optional<int> span) {
  Get<Kivra::Edit>(field).SetText(span ? FormatWString(u"%d", *span) : std::u16string());
  if (!span) ShowSign(sign);
}

void CKivDlgTableCellProperties::LoadHeaders(const Cells& cells) {
  const auto headers = FindCommon(cells, &Cell::headers);
  // While this is false the list is empty and nothing can be added, and `Accept` tells the editor
  // to leave the headers of the cells alone.
  headersApply_ = headers.has_value();
  auto& list = Get<Kivra::ListBox>(kHeaders);
  for (const std::u16string& id : headers.value_or(std::vector<std::u16string>())) list.AddRow({id});
  SelectFirstHeaderId();
  Get<Kivra::Button>(kAddHeader).Enable(headersApply_);
  if (!headersApply_) ShowSign(u"label_WarnIcon_IDS");
}

void CKivDlgTableCellProperties::ShowSign(const char16_t* name) { Get<Kivra::Label>(name).Show(true); }

// Takes the warning away and shrinks the dialog by the height of its group: with a group of 80
// pixels, a dialog 500 high becomes 420. Both rectangles are measured before anything is hidden.
void CKivDlgTableCellProperties::RemoveWarning() {
  auto& group = Get<Kivra::GroupBox>(u"groupBox_Warning");
  RECT warning = {}, dialog = {};
  ::GetWindowRect(group.GetPlatformHandle(), &warning);
  ::GetWindowRect(GetHandle(), &dialog);
  group.Show(false);
  Get<Kivra::Label>(u"label_Warning").Show(false);
  // Lifts the minimum size first, or it could keep the dialog from shrinking.
  SetMinimumSize({0, 0});
  ::MoveWindow(GetHandle(), dialog.left, dialog.top, dialog.right - dialog.left,
               dialog.bottom - dialog.top - (warning.bottom - warning.top), true);
}

// Has to run after each change of the list, since it also decides whether the list and the remove
// button are enabled.
void CKivDlgTableCellProperties::SelectFirstHeaderId() {
  auto& list = Get<Kivra::ListBox>(kHeaders);
  const bool hasIds = list.GetCount() > 0;
  list.ClearSelection();
  if (hasIds) list.SelectRow(0);
  list.FitColumnWidth(0);
  list.Enable(hasIds);
  Get<Kivra::Button>(kRemoveHeader).Enable(hasIds);
}

std::vector<std::u16string> CKivDlgTableCellProperties::GetHeaderIds() {
  const auto& list = Get<Kivra::ListBox>(kHeaders);
  std::vector<std::u16string> ids;
  for (int i = 0; i < list.GetCount(); ++i) ids.push_back(list.GetText(i));
  return ids;
}

void CKivDlgTableCellProperties::OnAddHeaderId() {
  // The order matters: the user is asked only if the header cells have no IDs yet, and IDs are
  // generated only after consent. That change stays even if the dialog is cancelled later, so the
  // document is marked at once.
  const bool isGenerated = !editor_->HeaderCellsHaveIds() && AskAutoGenerateHeaderIds() && editor_->ApplyChanges();
  if (isGenerated) MarkChanged();
  // Read after the generation, so that the new IDs are seen.
  const Cells cells = editor_->GetSelectedCellAttributes();
  if (cells.empty()) return;
  // Shows the generated ID, or OK would take it away again.
  if (auto& id = Get<Kivra::Edit>(kId); isGenerated && id.GetText().empty()) id.SetText(cells[0].id);

  // IDs that are in the list already are not offered again, and neither is the first cell's own,
  // so that it does not become its own header.
  std::vector<std::u16string> excluded = GetHeaderIds();
  excluded.push_back(cells[0].id);
  CKivDlgTableHeaderID dialog(GetHandle(), editor_->GetCellIds(), std::move(excluded));
  if (!dialog.Run()) return;
  // The new ID goes to the top, where `SelectFirstHeaderId` then selects it.
  Get<Kivra::ListBox>(kHeaders).InsertRow(0, {dialog.GetChosenId()});
  SelectFirstHeaderId();
}

void CKivDlgTableCellProperties::OnRemoveHeaderId() {
  auto& list = Get<Kivra::ListBox>(kHeaders);
  if (const std::vector<int> selected = list.GetSelectedRows(); !selected.empty()) list.RemoveRow(selected[0]);
  SelectFirstHeaderId();
}

// An empty result means invalid input, while `kKeepSpan` means that the field was blank from the
// start and still is. So "3" gives 3 and "0" is invalid; a blank field is invalid if a span was
// shown, but keeps the spans if the cells differed.
std::optional<int> CKivDlgTableCellProperties::ReadSpan(const char16_t* field, std::optional<int> shown) {
  const std::u16string& text = Get<Kivra::Edit>(field).GetText();
  if (text.empty()) return shown ? std::nullopt : std::optional(Cell::kKeepSpan);
  // These checks come before `std::stoi`, which would throw on text without digits or on a number
  // too large.
  if (text.size() > kLongestSpan || text.find_first_not_of(u"0123456789") != text.npos) return std::nullopt;
  const int span = std::stoi(WideToUtf8(text));
  return span > 0 ? std::optional(span) : std::nullopt;
}

// Asks for consent only if a span really changes: with 2 shown, entering 2 passes silently and 3
// asks. Where the cells differed, `kKeepSpan` and 1 pass without a question.
bool CKivDlgTableCellProperties::ConfirmSpans(int rowSpan, int colSpan) {
  const auto isKept = [](int span, std::optional<int> shown) {
    return span == Cell::kKeepSpan || span == shown.value_or(1);
  };
  if (isKept(rowSpan, rowSpan_) && isKept(colSpan, colSpan_)) return true;
  return Confirm({.message = {.text = Translate(u"IDS_STR_ID_CHANGE"), .buttons = kButtonsOkCancel},
                  .checkBox = u"IDS_STR_DONTSHOW",
                  .section = kTableEditorPreferences,
                  .key = u"notShowWarning",
                  .meaning = RememberedQuestion::kAsksNoMore,
                  .stored = RememberedQuestion::kWithConsent});
}

// Checks everything before it writes: a return of false leaves the table untouched. Invalid spans
// are reported first, so the user is not asked to confirm a change that would then be refused.
bool CKivDlgTableCellProperties::Accept() {
  const std::optional<int> rowSpan = ReadSpan(kRowSpan, rowSpan_);
  const std::optional<int> colSpan = ReadSpan(kColumnSpan, colSpan_);
  if (!rowSpan || !colSpan) {
    ShowMessage(Translate(u"IDS_STR_SPAN_WARN1"), kButtonOk, kIconWarning);
    return false;
  }
  if (!ConfirmSpans(*rowSpan, *colSpan)) return false;
  // Read again instead of kept from `LoadSelection`, because `OnAddHeaderId` may have generated
  // IDs since.
  const Cells cells = editor_->GetSelectedCellAttributes();
  if (cells.empty()) return false;

  Cell wanted;
  wanted.id = Get<Kivra::Edit>(kId).GetText();
  // An unchanged ID is in use by the cell itself, so only a changed one is looked up.
  if (wanted.id != cells[0].id && editor_->IsIdUsed(wanted.id)) {
    ShowMessage(Translate(u"IDS_STR_ID_EXIST"), kButtonOk, kIconWarning);
    return false;
  }
  wanted.type = Get<Kivra::Button>(kHeaderCell).GetCheck() ? lumarch::kHeaderCell
                : Get<Kivra::Button>(kDataCell).GetCheck() ? lumarch::kDataCell
                                                           : lumarch::kKeepType;
  wanted.scope = ScopeTextFromIndex(Get<Kivra::ComboBox>(kScope).GetCurrentIndex());
  wanted.rowSpan = *rowSpan;
  wanted.colSpan = *colSpan;
  wanted.headers = GetHeaderIds();
  // The flags name the parts that apply: the ID for a single cell only, and the headers only if
  // the cells agreed on them. Without them the blank controls would overwrite values that merely
  // differ. The document is marked only when the editor reports a change, but the dialog is
  // accepted either way.
  if (editor_->SetCellProperties(wanted, {.id = cells.size() == 1, .headers = headersApply_})) MarkChanged();
  return true;
}

void CKivDlgTableCellProperties::MarkChanged() { DocumentSetChanged(FindShownDocument(GetSubjectDocument())); }

}  // namespace accessibility_plugin
