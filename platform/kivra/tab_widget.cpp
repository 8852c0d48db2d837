#include "platform/kivra/tab_widget.h"

#include <utility>

namespace Kivra {

TabWidget::~TabWidget() = default;

void TabWidget::SetCurrentIndex(int index) {
  if (!Has(index) || index == current_) return;
  const Lifeline lifeline(*this);
  // The new index is set first: hiding the page takes the focus from its control, which may write what was typed into
  // it.
  ShowWindow(tabs_[std::exchange(current_, index)].page, SW_HIDE);
  if (!lifeline.Holds()) return;
  ShowWindow(tabs_[current_].page, SW_SHOW);
  currentChanged.Emit(index);
}

std::u16string TabWidget::GetTabText(int index) const { return Has(index) ? tabs_[index].text : std::u16string(); }

void TabWidget::EnableTab(int index, bool enable, int) {
  if (Has(index)) tabs_[index].isEnabled = enable;
}

bool TabWidget::IsTabEnabled(int index) const { return Has(index) && tabs_[index].isEnabled; }

bool TabWidget::PickNext() {
  for (int step = 1; step < GetCount(); ++step) {
    const int next = (current_ + step) % GetCount();
    if (!tabs_[next].isEnabled) continue;
    SetCurrentIndex(next);
    return true;
  }
  return false;
}

}  // namespace Kivra
