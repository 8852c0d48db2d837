/*
 * Adds the Order panel's commands and the reading-order tool to the shared random steps, and
 * compares the panel's rows with the order read from the document. The tool's step draws a frame
 * on the current page and presses one of the buttons in its dialog.
 */
#include "tests/random/random_order_series.h"

#include "core/application.h"
#include "platform/text/text.h"
#include "ui/order/order_menu_entries.h"
#include "ui/order/order_panel.h"

namespace test {

using namespace accessibility_plugin;

RandomOrderSeries::RandomOrderSeries(Editor& editor, unsigned seed) : RandomPanelSeries(editor, "ShowHideOrder", seed) {
  AddStep("delete", 3, [this] { TryCommand(u"Delete Selected Item Structure"); });
  AddStep("heading", 3, [this] { TryCommand(u"Tag as Heading 2"); });
  AddStep("table", 2, [this] { TryCommand(u"Tag as Table"); });
  AddStep("grouping", 1, [this] { TryCommand(u"Display Like Elements in a Single Block"); });
  AddStep("frame", 6, [this] { FrameAndTag(); });
  // Run() compares what is heard before and after only for the steps named here, by the same names
  // as above. Grouping is left out, as it only changes the display.
  purposes_ = {
      {"delete", TagStep::kClear}, {"heading", TagStep::kTag}, {"table", TagStep::kTag}, {"frame", TagStep::kTag}};
}

void RandomOrderSeries::FrameAndTag() {
  if (!editor_.Press("Accessibility_Setup_ReadOrder")) return;
  QN_PageView& page = *document_->View().Current();
  const IntRect paper = page.Rect();
  const auto pickPoint = [&] {
    // Picked within the page's rectangle in the view and then turned into page coordinates, which
    // Drag() is given.
    return page.ToPage(paper.left + Pick(paper.right - paper.left), paper.top + Pick(paper.bottom - paper.top));
  };
  const FloatPoint from = pickPoint();
  editor_.Drag(page, from, pickPoint());
  Kivra::Person person = editor_.At(u"dlg_readingorder");
  const char16_t* button = kTagCommands[Pick(std::size(kTagCommands))].button;
  // Which buttons can be used depends on what the frame caught; a disabled one ends the step
  // without a tag.
  if (person.GetDialog().GetElementByName(button)->IsEnabled()) person.Click(button);
}

std::string RandomOrderSeries::FindFaults(QN_Document& document) { return FindStaleOrderRows(document); }

std::string FindStaleOrderRows(QN_Document& document) {
  const auto view = theApp.GetOrderPanel()->FindView(document.Pdf());
  const Kivra::TreeItem root = view ? view->GetTree().GetRootItem() : nullptr;
  // Without a view or filled rows there is nothing that could be stale.
  if (!root || !view->GetRows().IsFilled(root)) return {};
  const TreeItems pages = view->GetRows().GetChildren(root);
  // Checked first, because below a row's index is taken as the page's index.
  if (std::ssize(pages) != document.Pdf()->PageCount()) return "the number of pages";
  for (int index = 0; index < std::ssize(pages); ++index) {
    // A page whose rows are not filled yet is skipped, but one without children is compared, so
    // rows that are missing altogether are noticed.
    if (view->GetTree().HasChildren(pages[index]) && !view->GetRows().IsFilled(pages[index])) continue;
    std::u16string shown, read;
    // The bar makes the borders count: "ab|c|" differs from "a|bc|".
    for (const auto row : view->GetRows().GetChildren(pages[index])) shown += view->GetTree().GetItemText(row) + u'|';
    const auto page = GetDisplayedPage(document.Pdf(), index);
    for (int i = 0; i < page->GetCount(); ++i) read += page->GetItemText(i) + u'|';
    if (shown != read) return "page " + std::to_string(index) + text::ToUtf8(u": " + shown + u" for " + read);
  }
  return {};
}

}  // namespace test
