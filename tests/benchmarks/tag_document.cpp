// How long tagging takes, from the opened document to its structure, and how that grows with the pages.
#include <benchmark/benchmark.h>

#include <memory>
#include <string>
#include <vector>

#include "platform/host/tagging/document_tagger.h"
#include "tests/support/files.h"

namespace {

// The text goes into a PDF string as it is, so parentheses in it must balance and a backslash
// begins an escape.
void AddLine(std::string* content, int x, int y, int size, const std::string& text) {
  *content += "BT /F " + std::to_string(size) + " Tf " + std::to_string(x) + " " + std::to_string(y) + " Td (" + text +
              ") Tj ET ";
}

/// A page of a report: running title, heading, paragraphs, list, ruled table, page number.
std::string Page(int number) {
  std::string content;
  AddLine(&content, 50, 810, 8, "Report on the water of the valley");
  AddLine(&content, 50, 770, 16, std::to_string(number) + " The gauges in spring");
  int y = 745;
  for (int line = 0; line < 24; ++line, y -= line % 6 ? 13 : 20)
    AddLine(&content, 50, y, 11, "The river rises with the snow that melts above the village, and falls in June.");
  for (int item = 0; item < 4; ++item, y -= 15) {
    // The PDF escape for octal 225, a bullet in the WinAnsiEncoding that Report gives the font.
    AddLine(&content, 60, y, 11, "\\225");
    AddLine(&content, 75, y, 11, "Gauge " + std::to_string(item) + " stands behind the bridge");
  }
  // Nine rules enclose eight rows of text, so the last pass draws only the bottom rule.
  for (int row = 0; row < 9; ++row, y -= 16) {
    content += "50 " + std::to_string(y + 11) + " m 450 " + std::to_string(y + 11) + " l S ";
    for (int column = 0; column < 4 && row < 8; ++column)
      AddLine(&content, 55 + 100 * column, y, 10, std::to_string(row * 37 + column) + " cm");
  }
  // Here y is 201, so the columns run from 228 to 356, exactly from the bottom rule to the top
  // one.
  for (int column = 0; column < 5; ++column) {
    const std::string x = std::to_string(50 + 100 * column);
    content += x + " " + std::to_string(y + 27) + " m " + x + " " + std::to_string(y + 155) + " l S ";
  }
  AddLine(&content, 290, 30, 8, std::to_string(number));
  return content;
}

std::string Report(int pages) {
  std::vector<std::string> objects{"<< /Type /Catalog /Pages 2 0 R >>", "",
                                   "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>"};
  std::string list;
  for (int page = 1; page <= pages; ++page) {
    // A page and its content take two objects in turn: 4 and 5 for the first page, 6 and 7 for the
    // second. The content must therefore be added right after its page.
    const size_t number = objects.size() + 1;
    list += std::to_string(number) + " 0 R ";
    objects.push_back(
        "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Resources << /Font << /F 3 0 R >> >> /Contents " +
        std::to_string(number + 1) + " 0 R >>");
    objects.push_back(test::Stream(Page(page)));
  }
  objects[1] = "<< /Type /Pages /Count " + std::to_string(pages) + " /Kids [" + list + "] >>";
  return test::Pdf(objects);
}

void TagDocument(benchmark::State& state) {
  const int pages = static_cast<int>(state.range(0));
  const test::TemporaryFolder folder;
  const std::string path = folder.Write("report.pdf", Report(pages));
  for (auto _ : state) {
    state.PauseTiming();
    // Each round needs an untagged document, and opening it is not timed.
    std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
    state.ResumeTiming();
    {
      // The block ends the tagger before the document is saved, and its destruction is part of the
      // time.
      host::DocumentTagger tagger(document.get());
      for (int page = 0; page < pages; ++page) tagger.TagPage(page);
      tagger.Finish();
    }
    document->SaveCopy(folder.Path("tagged.pdf"));
    state.PauseTiming();
    // Freed by hand while the clock stands, as the end of the scope would come after timing
    // resumes.
    document.reset();
    state.ResumeTiming();
  }
  state.SetComplexityN(pages);
  // The flags turn pages per second into seconds per page: 500 pages in 10 seconds a round show as
  // 0.02.
  state.counters["s/page"] =
      benchmark::Counter(pages, benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert);
}

// Complexity fits a growth curve to the three sizes, using the page count set above as N.
BENCHMARK(TagDocument)->Arg(500)->Arg(1000)->Arg(2000)->Unit(benchmark::kMillisecond)->Complexity();

}  // namespace
