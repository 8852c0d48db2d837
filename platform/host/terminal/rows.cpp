/*
 * Numbers the rows of a tree and finds them again by number, words or way. Both functions walk the
 * shown rows in the same order, so a printed number holds until rows are opened, closed or moved.
 */
#include "platform/host/terminal/rows.h"

#include <vector>

#include "platform/host/terminal/lines.h"
#include "platform/kivra/tree_text.h"
#include "platform/text/text.h"

namespace host::terminal {

void PrintRows(const Kivra::TreeView& tree, Kivra::TreeItem below) {
  int number = 0;
  bool isInside = !below;
  int outerDepth = -1;
  Kivra::VisitShownRows(tree, [&](Kivra::TreeItem row, int depth) {
    // Skipped rows count too, so that the numbers fit the whole tree.
    ++number;
    if (row == below) outerDepth = depth;
    // With rows at depths 0, 1, 1, 0 and the first as `below`, outerDepth becomes 0, both rows at
    // depth 1 stay inside, and the last one ends it.
    if (depth <= outerDepth) isInside = row == below;
    if (!isInside) return;
    const char16_t* state = !tree.HasChildren(row) ? u"" : tree.IsExpanded(row) ? u"open" : u"closed";
    Say(text::Format(u"%d. ", number) +
            Join({Trimmed(tree.GetItemText(row)), state, tree.IsSelected(row) ? u"selected" : u""}),
        depth + 1);
  });
}

Kivra::TreeItem FindNamedRow(Kivra::TreeView& tree, const std::u16string& name) {
  if (name.find(u'|') != name.npos) {
    if (const Kivra::TreeItem row = Kivra::FindRow(tree, Split(name, u'|'))) return row;
  }
  std::vector<Kivra::TreeItem> rows;
  std::vector<std::u16string> labels;
  Kivra::VisitShownRows(tree, [&](Kivra::TreeItem row, int) {
    rows.push_back(row);
    labels.push_back(tree.GetItemText(row));
  });
  const size_t number = ReadOrdinal(name);
  if (number > rows.size()) throw Refusal(u"there is no row " + name);
  // A number of 0 leads to a search by words.
  return rows[number ? number - 1 : FindLabel(labels, name, u"row", /*areTexts=*/true)];
}

}  // namespace host::terminal
