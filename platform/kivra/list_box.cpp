#include "platform/kivra/list_box.h"

#include <algorithm>

namespace Kivra {

ListBox::ListBox(KIVObject* parent) : BaseGUIObject(GUIType::kListBox, parent) {}
ListBox::~ListBox() = default;

void ListBox::ItemDeleter::operator()(ListBoxTreeItem* item) const { delete item; }

void ListBox::SetColumnsCount(int count) { columnsCount_ = std::max(count, 1); }

int ListBox::InsertRow(int row, const std::vector<std::u16string>& texts) {
  if (row == -1) row = GetCount();
  if (row < 0 || row > GetCount()) return -1;
  Row made{std::unique_ptr<ListBoxTreeItem, ItemDeleter>(new ListBoxTreeItem), {}};
  made.item->texts_ = texts;
  rows_.insert(rows_.begin() + row, std::move(made));
  if (current_ >= row) ++current_;
  return row;
}

void ListBox::RemoveRow(int row) {
  if (!Has(row)) return;
  const bool wasSelected = rows_[row].isSelected;
  rows_.erase(rows_.begin() + row);
  if (current_ >= row) --current_;
  if (wasSelected) selectionChanged.Emit();
}

std::u16string ListBox::GetText(int row, int column) const {
  if (!Has(row) || column < 0) return {};
  const std::vector<std::u16string>& texts = rows_[row].item->texts_;
  return static_cast<size_t>(column) < texts.size() ? texts[column] : std::u16string();
}

void ListBox::SetTexts(int row, const std::vector<std::u16string>& texts) {
  if (Has(row)) rows_[row].item->texts_ = texts;
}

any ListBox::GetData(int row) const { return Has(row) ? rows_[row].data : any(); }

void ListBox::SetData(int row, any data) {
  if (Has(row)) rows_[row].data = std::move(data);
}

bool ListBox::IsSelected(int row) const { return Has(row) && rows_[row].isSelected; }

void ListBox::SelectRow(int row, bool select) {
  if (!Has(row)) return;
  if (select) current_ = row;
  if (std::exchange(rows_[row].isSelected, select) != select) selectionChanged.Emit();
}

void ListBox::ClearSelection() {
  const bool hadSelection = !GetSelectedRows().empty();
  for (Row& row : rows_) row.isSelected = false;
  if (hadSelection) selectionChanged.Emit();
}

std::vector<int> ListBox::GetSelectedRows() const {
  std::vector<int> selected;
  for (int row = 0; row < GetCount(); ++row)
    if (rows_[row].isSelected) selected.push_back(row);
  return selected;
}

void ListBox::SortColumn(int column, int mode, bool redraw) {
  if (!HasColumn(column)) return;
  std::vector<std::pair<std::u16string, Row>> sorted;
  for (int row = 0; row < GetCount(); ++row) sorted.emplace_back(GetText(row, column), std::move(rows_[row]));
  std::stable_sort(sorted.begin(), sorted.end(), [&](const auto& first, const auto& second) {
    return mode == kDescending ? second.first < first.first : first.first < second.first;
  });
  std::transform(sorted.begin(), sorted.end(), rows_.begin(), [](auto& row) { return std::move(row.second); });
  // The first selected row becomes the current one, since the former number stands for another text now.
  const std::vector<int> selected = GetSelectedRows();
  current_ = selected.empty() ? -1 : selected.front();
  if (redraw) Repaint();
}

void ListBox::PickRow(int row, uint32_t modifiers) {
  if (!Has(row)) return;
  if (modifiers & kModifierControl) return SelectRow(row, !IsSelected(row));
  for (Row& other : rows_) other.isSelected = false;
  rows_[row].isSelected = true;
  current_ = row;
  selectionChanged.Emit();
}

bool ListBox::OnEvent(Event& event) {
  if (event.type == kMousePress) SetFocus(GetPlatformHandle());
  if (event.type != kKeyPress) return false;
  const Key key = static_cast<const KeyEvent&>(event).key;
  if (key != kKeyUp && key != kKeyDown) return false;
  PickRow(std::clamp(current_ + (key == kKeyDown ? 1 : -1), 0, std::max(GetCount() - 1, 0)), 0);
  return true;
}

}  // namespace Kivra
