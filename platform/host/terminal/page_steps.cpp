/*
 * Carries out the steps that work on the pages of the active document. The words become numbers, a
 * search text or a path, and then either a mouse move on the current page or a change to the view
 * or the text selection. What cannot be done leaves as a Refusal, which the session catches and
 * reports.
 */
#include <algorithm>

#include "platform/host/terminal/step_functions.h"
#include "platform/host/text_page/text_page.h"
#include "platform/text/text.h"

namespace host::terminal {
namespace {

QN_PageView& CurrentPage() {
  QN_PageView* page = ActiveDocument().View().Current();
  if (!page) throw Refusal(u"the document has no page");
  return *page;
}

/// The index of the character that stands for that letter of the text. A ligature stands for several.
int CharacterAt(const QPD_TextPage& text, size_t letter) {
  // With the characters "a", "fi" and "n", letter 2 is the "i": the first character gives 1
  // letter, the first two give 3, so the index is 1. The letter must lie within the text, since
  // nothing else ends the loop.
  int index = 0;
  while (text.Text(0, index + 1).size() <= letter) ++index;
  return index;
}

}  // namespace

void TurnToPage(Session&, const std::u16string& words) {
  const int number = ReadOrdinal(words);
  // People count pages from 1 and the document from 0, so "1" asks for page 0.
  if (!ActiveDocument().Page(number - 1)) throw Refusal(u"there is no page " + Quoted(words));
  ActiveDocument().View().TurnTo(number - 1);
}

void ClickPoint(Session&, const std::u16string& words) {
  const std::vector<float> point = ReadNumbers(words, 2);
  Moves::Click(CurrentPage(), point[0], point[1]);
}

void ShowPointMenu(Session&, const std::u16string& words) {
  const std::vector<float> point = ReadNumbers(words, 2);
  Moves::RightClick(CurrentPage(), point[0], point[1]);
}

void DrawFrame(Session&, const std::u16string& words) {
  const std::vector<float> corners = ReadNumbers(words, 4);
  Moves::Drag(CurrentPage(), {corners[0], corners[1]}, {corners[2], corners[3]});
}

void SelectText(Session&, const std::u16string& words) {
  QN_Page& page = *CurrentPage().page;
  const QPD_TextPage* text = page.Text();
  const size_t first = text ? text->Text(0, -1).find(words) : words.npos;
  if (first == words.npos) throw Refusal(u"no line of the page has " + Quoted(words));
  QN_TextSelection& selection = ActiveDocument().TextSelection();
  selection.Clear();
  // The range ends with the character of the last letter, hence the - 1, which would wrap around
  // for empty words. Those only clear the selection.
  if (!words.empty())
    selection.ranges[page.Index()] = {{CharacterAt(*text, first), CharacterAt(*text, first + words.size() - 1)}};
}

void Picture(Session&, const std::u16string& path) {
  if (!path.ends_with(u".png")) throw Refusal(u"the name of a picture ends with \".png\"");
  QN_DocView& view = ActiveDocument().View();
  const QN_PageView& page = CurrentPage();
  const int index = page.page->Index();
  const IntRect rect = page.Rect();
  // The longest side of the window. It shows the whole page if that is of a size that a screen could have.
  constexpr int kLargestSide = 4000;
  // A page of 5000 by 3000 gets 4000 by 3000.
  view.Resize(std::min(rect.right - rect.left, kLargestSide), std::min(rect.bottom - rect.top, kLargestSide));
  view.GotoPage(index);
  if (!view.SavePicture(text::ToUtf8(path))) throw Refusal(path + u" cannot be written");
}

}  // namespace host::terminal
