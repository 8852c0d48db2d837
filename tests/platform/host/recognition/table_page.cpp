/*
 * Turns page operators gathered by a test into a one-page PDF on disk, opens it, looks for tables
 * and renders what it finds as text that a test can compare. The cells must come in row order,
 * since a change of row is what starts a new line. The row helper adds content and answers the
 * expected text for it in the same notation, so the two have to change together.
 */
#include "tests/platform/host/recognition/table_page.h"

#include <algorithm>

#include "platform/host/pdf/document.h"
#include "platform/host/recognition/tables/table_finder.h"
#include "platform/text/text.h"
#include "tests/support/files.h"

namespace test {

namespace {

std::string Write(const host::PagePieces& page, const host::FoundTable& table) {
  std::string out;
  int row = 0;
  for (const host::FoundCell& cell : table.cells) {
    if (!out.empty()) out += cell.row == row ? " | " : "\n";
    row = cell.row;
    if (cell.isHeader) out += "*";
    std::vector<int> texts = cell.texts;
    std::sort(texts.begin(), texts.end());  // as they were written
    for (size_t i = 0; i < texts.size(); ++i) out += (i > 0 ? " " : "") + text::ToUtf8(page.texts[texts[i]].text);
    if (cell.rowSpan > 1 || cell.columnSpan > 1)
      out += " [" + std::to_string(cell.rowSpan) + "x" + std::to_string(cell.columnSpan) + "]";
  }
  return out;
}

}  // namespace

std::vector<std::string> PageContent::Tables(const FloatRect* selection) const {
  std::string widths;
  // Gives 28 widths, for codes 97 to 124, to match /FirstChar and /LastChar of F4 below.
  for (char letter = 'a'; letter <= '|'; ++letter) widths += "556 ";
  // The references count the entries from 1: the contents are 4, the resources 5, the map of F4 is
  // 10. An entry put in between shifts those behind it.
  const std::string file = test::Pdf(
      {"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
       "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 600 800] /Contents 4 0 R /Resources 5 0 R >>", Stream(content_),
       "<< /Font << /F1 6 0 R /F2 7 0 R /F3 8 0 R /F4 9 0 R /F5 11 0 R >> /ExtGState << /M << /SMask << >> >> >> >>",
       "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>",
       "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica-Bold /Encoding /WinAnsiEncoding >>",
       "<< /Type /Font /Subtype /Type1 /BaseFont /Courier /Encoding /WinAnsiEncoding >>",
       "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /ToUnicode 10 0 R /FirstChar 97 /LastChar 124 /Widths [" +
           widths + "] >>",
       Stream("1 begincodespacerange <00> <FF> endcodespacerange 2 beginbfrange <61> <7A> <05D0> <7C> <7C> <2223> "
              "endbfrange"),
       "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica-Oblique /Encoding /WinAnsiEncoding >>"});
  // Declared before the document, so that it goes after the document that was opened from it.
  const test::TemporaryFolder folder;
  const std::unique_ptr<QPD_Document> document = QPD_Document::Open(folder.Write("page.pdf", file), "");
  const host::PagePieces page(document.get(), document->Page(0), selection);
  std::vector<std::string> tables;
  for (const host::FoundTable& table : host::FindTables(page, host::FindContents(page, false), host::FindCharts(page)))
    tables.push_back(Write(page, table));
  return tables;
}

std::string AddRows(PageContent* page, const std::array<double, 3>& x, const std::vector<NamedRow>& rows) {
  std::string said;
  double y = 700;
  for (const auto& [name, first, second] : rows) {
    // Lowers y before use, so the first row stands at 685, below the head at 700.
    page->Row(y -= 15, {{x[0], name}, {x[1], first}, {x[2], second}});
    said += "\n*" + name + " | " + first + " | " + second;
  }
  return said;
}

}  // namespace test
