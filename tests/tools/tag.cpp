// Tags a PDF file by its layout, as the editor's conversion does, and saves it.
//
//   tag IN.pdf OUT.pdf [--check]
//
// --check also looks whether each marked-content sequence of OUT.pdf leads to its element, and whether undo gives the
// content of IN.pdf back.
//
// Exit codes: 1 something is wrong, 3 the file cannot be opened.
#include <cstdio>
#include <cstring>
#include <map>
#include <string>

#include "platform/host/content/form.h"
#include "platform/host/content/form_object.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/pdf/key_tree.h"
#include "platform/host/tagging/document_tagger.h"
#include "tests/support/files.h"
#include "tests/tools/open.h"

using namespace host;

namespace {

/// What stands in the content of each page and form, by object number.
std::map<uint32_t, std::string> ContentsOf(QPD_Document* document) {
  std::map<uint32_t, std::string> contents;
  for (int i = 0; i < document->PageCount(); ++i) {
    QPD_Object* content = document->Page(i)->Value("Contents");
    std::string& text = contents[document->Page(i)->number];
    if (content && content->Stream()) text = content->Stream()->Decoded();
    for (int part = 0; content && content->Array() && part < content->Array()->Count(); ++part)
      if (QPD_Object* stream = content->Array()->Value(part); stream && stream->Stream())
        text += stream->Stream()->Decoded() + '\n';
  }
  for (uint32_t number = 1; number <= document->LastNumber(); ++number)
    if (QPD_Object* object = document->Object(number); object && object->Stream())
      if (object->Stream()->Dict()->IsName("Subtype", "Form")) contents[number] = object->Stream()->Decoded();
  return contents;
}

/// Looks from the content into the parent tree, the way that a reader goes.
class WaysBack {
 public:
  explicit WaysBack(QPD_Document* document)
      : parents_(document->Catalog()->GetDictionary("StructTreeRoot"), "ParentTree") {
    for (int i = 0; i < document->PageCount(); ++i) Follow(*PageContent(document, document->Page(i)), false);
  }

  int Lost() const { return lost_; }

 private:
  void Follow(const QPD_PageObjectHolder& list, bool isMarked) {
    QPD_Object* elements = parents_.Find(list.Dict()->GetInteger("StructParents", -1));
    for (const QPD_PageObject* object : list.Objects()) {
      const int mcid = McidOf(object->marks);
      const bool leadsBack = mcid >= 0 && elements && elements->Array() && elements->Array()->Value(mcid);
      // Marked content must not stand in marked content of another element.
      lost_ += mcid >= 0 && (!leadsBack || isMarked);
      if (const auto* form = dynamic_cast<const FormObject*>(object); form && form->Form())
        Follow(*form->Form(), isMarked || mcid >= 0);
    }
  }

  NumberTree parents_;
  int lost_ = 0;
};

}  // namespace

int main(int count, char** arguments) {
  const bool checks = count == 4 && std::strcmp(arguments[3], "--check") == 0;
  if (count != 3 && !checks) {
    std::fputs("Usage: tag IN.pdf OUT.pdf [--check]\n", stderr);
    return 2;
  }
  const std::unique_ptr<QPD_Document> document = OpenOrExit(arguments[1]);
  if (document->PageCount() == 0) {
    std::fputs("there is no page to tag\n", stderr);
    return 1;
  }
  std::map<uint32_t, std::string> before;
  if (checks) before = ContentsOf(document.get());
  DocumentChanges changes;
  {
    DocumentTagger tagger(document.get());
    for (int page = 0; page < document->PageCount(); ++page) {
      if (!DocumentTagger::CanTag(document.get(), page)) {
        std::fprintf(stderr, "page %d cannot be tagged\n", page + 1);
        return 1;
      }
      tagger.TagPage(page);
    }
    tagger.Finish();
    changes = tagger.TakeChanges();
  }
  std::string message;
  if (!document->SaveCopy(arguments[2], &message)) {
    std::fprintf(stderr, "not saved: %s\n", message.c_str());
    return 1;
  }
  if (!checks) return 0;

  const int lost = WaysBack(OpenOrExit(arguments[2]).get()).Lost();
  if (lost) std::printf("%d marked objects do not lead to their element\n", lost);
  changes.Undo();
  const test::TemporaryFolder folder;
  document->SaveCopy(folder.Path("undone.pdf"));
  const std::map<uint32_t, std::string> after = ContentsOf(document.get());
  int changed = 0;
  for (const auto& [number, content] : before) {
    const auto found = after.find(number);
    if (found != after.end() && found->second == content) continue;
    if (++changed == 1) std::printf("undo leaves the content of object %u changed\n", number);
  }
  return lost || changed;
}
