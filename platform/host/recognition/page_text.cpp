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
  for (size_t i = 0; i < isTaken.size(); ++i)
    if (!isTaken[i]) running.push_back(static_cast<int>(i));
  lines = MakeLines(pieces, running, IsReadFromRight(pieces));
  PutInReadingOrder(&lines);
}

}  // namespace host
