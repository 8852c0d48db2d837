#include "platform/host/recognition/page_text.h"

#include "platform/host/recognition/reading_order.h"
#include "platform/host/text_page/reading_direction.h"

namespace host {

namespace {

/// Pages in right-to-left scripts often hold much text in other ones, and still run from the right.
bool IsReadFromRight(const PagePieces& page) {
  constexpr double kEnough = 0.2;
  size_t letters = 0;
  size_t rightToLeft = 0;
  for (const TextPiece& piece : page.texts) {
    letters += piece.text.size();
    if (IsRightToLeft(piece.text)) rightToLeft += piece.text.size();
  }
  return rightToLeft > kEnough * letters;
}

}  // namespace

PageText::PageText(QPD_Document* document, QPD_Dictionary* page, const FloatRect* selection)
    : pieces(document, page, selection), tables(FindTables(pieces)) {
  figures = FindFigures(pieces, tables);

  std::vector<bool> isTaken(pieces.texts.size());
  for (FoundFigure& figure : figures)
    for (int text : figure.texts) isTaken[text] = true;
  for (const FoundTable& table : tables)
    for (const FoundCell& cell : table.cells)
      for (int text : cell.texts) isTaken[text] = true;
  std::vector<int> running;
  std::vector<int> others;
  for (size_t i = 0; i < isTaken.size(); ++i)
    if (!isTaken[i]) (pieces.texts[i].turn == 0 ? running : others).push_back(static_cast<int>(i));
  lines = MakeLines(pieces, running, IsReadFromRight(pieces));
  PutInReadingOrder(&lines);
  if (!others.empty()) ReadTurned(others);
}

void PageText::ReadTurned(const std::vector<int>& texts) {
  for (int turn = 1; turn < 4; ++turn) {
    std::vector<int> running;
    for (int text : texts)
      if (pieces.texts[text].turn == turn) running.push_back(text);
    if (running.empty()) continue;
    const Matrix matrix = TurnBack(turn);
    PagePieces upright = pieces;
    for (int text : running) upright.texts[text].box = matrix.Box(pieces.texts[text].box);
    upright.drawings.clear();
    upright.boxes.clear();
    turned.push_back({matrix.Box(pieces.visible), MakeLines(upright, running, false)});
  }
}

}  // namespace host
