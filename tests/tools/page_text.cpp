// Prints the text of each page as the host's text pages give it, a form feed behind each: page_text IN.pdf
#include <cstdio>
#include <string>

#include "platform/host/content/page_contents.h"
#include "platform/host/text_page/text_page.h"
#include "platform/text/text.h"
#include "tests/tools/open.h"

int main(int count, char** arguments) {
  if (count != 2) {
    std::fprintf(stderr, "page_text IN.pdf\n");
    return 2;
  }
  const std::unique_ptr<QPD_Document> document = OpenOrExit(arguments[1]);
  for (int i = 0; i < document->PageCount(); ++i) {
    if (host::PageContent(document.get(), document->Page(i))) {
      QPD_TextPage page(host::PageOf(document.get(), document->Page(i)), nullptr);
      page.Parse();
      const std::string text = text::ToUtf8(page.Text(0, -1));
      std::fwrite(text.data(), 1, text.size(), stdout);
    }
    std::fputs("\r\n\f", stdout);
  }
}
