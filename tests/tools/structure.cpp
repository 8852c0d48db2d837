// Prints the structure tree of a PDF file, an element a line, indented by depth: its type, the standard type that it
// stands for where that is another one, and the text of its own content.
//
//   structure IN.pdf [OUT.pdf]
//
// With OUT.pdf every branch is taken out of the tree and linked again before the file is saved there. OUT.pdf must look
// like IN.pdf and have the same tree.
#include <cstdio>
#include <unordered_map>
#include <unordered_set>

#include "platform/host/content/form_object.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/content/text_object.h"
#include "platform/host/fonts/font.h"
#include "platform/host/structure/struct_tree.h"
#include "platform/text/text.h"
#include "tests/tools/open.h"

using namespace host;

namespace {

/// The text behind each marked-content reference, forms painted inside the marked content included.
class ContentTexts {
 public:
  explicit ContentTexts(const QPD_StructTree& tree) : tree_(tree) {
    QPD_Document* document = tree.Document();
    for (int i = 0; i < document->PageCount(); ++i)
      if (QPD_PageObjectHolder* page = PageContent(document, document->Page(i))) Read(page, nullptr);
  }

  std::u16string Of(const QPD_StructElement& element) const {
    std::u16string text;
    for (const QPD_StructNode* kid : element.Kids())
      if (const auto found = texts_.find(kid); found != texts_.end()) text += found->second;
    return text;
  }

 private:
  /// `around` is the reference whose content paints the list.
  void Read(QPD_PageObjectHolder* list, const QPD_StructNode* around) {
    const bool isFirstTime = seen_.insert(list->Dict()).second;
    for (const QPD_PageObject* object : list->Objects()) {
      const QPD_StructNode* reference = tree_.FindMarkedContent(list->Dict(), McidOf(object->marks));
      // A form that is painted again adds nothing to content of its own.
      if (reference && !isFirstTime) continue;
      if (!reference) reference = around;
      if (const auto* text = dynamic_cast<const TextObject*>(object)) {
        if (reference) Append(*text, &texts_[reference]);
      } else if (const auto* form = dynamic_cast<const FormObject*>(object)) {
        if (form->Form()) Read(form->Form(), reference);
      }
    }
  }

  static void Append(const TextObject& object, std::u16string* text) {
    constexpr float kWordGap = -200;
    const QPD_Font* font = object.State().font;
    for (const TextEntry& entry : object.Entries()) {
      if (!entry.IsKerning()) {
        *text += font->Unicode(entry.code);
      } else if (entry.position < kWordGap) {
        *text += u' ';
      }
    }
  }

  const QPD_StructTree& tree_;
  std::unordered_map<const QPD_StructNode*, std::u16string> texts_;
  std::unordered_set<const QPD_Dictionary*> seen_;
};

void Print(const QPD_StructElement& element, const ContentTexts& texts, int depth) {
  const std::string type = element.Type();
  const std::string mapped = element.MappedType();
  std::printf("%*s%s", depth * 2, "", type.c_str());
  if (mapped != type) std::printf(" (%s)", mapped.c_str());
  const std::string text = text::ToUtf8(texts.Of(element));
  if (!text.empty()) std::printf(" \"%s\"", text.c_str());
  std::printf("\n");
  for (QPD_StructNode* kid : element.Kids())
    if (kid->Element()) Print(*kid->Element(), texts, depth + 1);
}

void Relink(QPD_StructTree* tree, QPD_StructElement* parent) {
  // The lists change while they are walked, and are the same afterwards.
  const std::vector<QPD_StructNode*> kids = parent ? parent->Kids() : tree->Kids();
  for (size_t i = 0; i < kids.size(); ++i) {
    if (kids[i]->Element()) Relink(tree, kids[i]->Element());
    tree->Remove(kids[i]);
    tree->Insert(kids[i], parent, static_cast<int>(i));
  }
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 2 && count != 3) {
    std::fprintf(stderr, "structure IN.pdf [OUT.pdf]\n");
    return 2;
  }
  const std::unique_ptr<QPD_Document> document = OpenOrExit(arguments[1]);
  QPD_StructTree* tree = QPD_StructTree::Of(document.get());
  if (tree && count == 2) {
    const ContentTexts texts(*tree);
    for (QPD_StructNode* kid : tree->Kids()) Print(*kid->Element(), texts, 0);
  }
  if (count == 2) return 0;
  if (tree) Relink(tree, nullptr);
  std::string message;
  if (document->Save(arguments[2], &message)) return 0;
  std::printf("refused: %s\n", message.c_str());
  return kRefused;
}
