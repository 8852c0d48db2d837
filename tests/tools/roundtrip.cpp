// Opens a PDF file in the host, reads the content of every page and form, writes all of it back and saves.
//
//   roundtrip IN.pdf OUT.pdf [--retag] [--rebuild]
//   roundtrip IN.pdf
//
// Without OUT.pdf it only reads, and prints how many objects there are.
//
// --retag puts each text object of a page into a marked-content sequence of its own first; --rebuild writes every
// object by its own operators alone. OUT.pdf must look like IN.pdf and hold the same text.
#include <cstdio>
#include <cstring>
#include <string>
#include <unordered_set>

#include "platform/host/content/page_contents.h"
#include "tests/tools/open.h"

using namespace host;

namespace {

void Retag(QPD_PageObjectHolder* page) {
  constexpr int kFirstMcid = 100'000;
  int mcid = kFirstMcid;
  for (QPD_PageObject* object : page->Objects()) {
    if (object->Type() != kPageObjectText) continue;
    auto item = std::make_shared<QPD_ContentMarkItem>("P");
    QPD_Dictionary* properties = NewDictionary();
    properties->Set("MCID", NewInteger(mcid++));
    item->SetProperties(properties);
    Release(properties);
    auto marks = object->marks ? std::make_shared<MarkItems>(*object->marks) : std::make_shared<MarkItems>();
    marks->push_back(std::move(item));
    page->SetMarks(object, std::move(marks));
  }
}

}  // namespace

int main(int count, char** arguments) {
  bool retag = false;
  bool rebuild = false;
  for (int i = 3; i < count; ++i) {
    retag |= !std::strcmp(arguments[i], "--retag");
    rebuild |= !std::strcmp(arguments[i], "--rebuild");
  }
  if (count < 2) {
    std::fprintf(stderr, "roundtrip IN.pdf [OUT.pdf [--retag] [--rebuild]]\n");
    return 2;
  }
  const std::unique_ptr<QPD_Document> document = OpenOrExit(arguments[1]);
  const bool writes = count > 2;
  int64_t objects = 0;
  std::unordered_set<QPD_PageObjectHolder*> done;
  for (int i = 0; i < document->PageCount(); ++i) {
    QPD_PageObjectHolder* page = PageContent(document.get(), document->Page(i));
    if (!page) continue;
    if (retag) Retag(page);
    ForAllLists(page, [&](QPD_PageObjectHolder* list) {
      if (!done.insert(list).second) return;
      objects += list->Count();
      if (writes) list->Regenerate(rebuild);
    });
  }
  if (!writes) {
    std::printf("%lld objects on %d pages\n", static_cast<long long>(objects), document->PageCount());
    return 0;
  }
  std::string message;
  if (!document->Save(arguments[2], &message)) {
    std::printf("refused: %s\n", message.c_str());
    return kRefused;
  }
  return 0;
}
