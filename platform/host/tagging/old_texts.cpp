#include "platform/host/tagging/old_texts.h"

#include <map>
#include <utility>

#include "platform/host/content/page_contents.h"
#include "platform/host/content/page_object.h"
#include "platform/host/structure/struct_tree.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

using Sequences = std::map<std::pair<const QPD_Dictionary*, int>, size_t>;

}  // namespace

OldTexts::OldTexts(QPD_Document* document, StructTextKind kind) {
  const QPD_StructTree* tree = QPD_StructTree::Of(document);
  if (!tree) return;
  constexpr size_t kNone = -1;
  std::map<QPD_Dictionary*, Sequences> pages;
  std::vector<std::pair<QPD_StructNode*, size_t>> waiting;
  for (QPD_StructNode* node : tree->Kids()) waiting.emplace_back(node, kNone);
  while (!waiting.empty()) {
    auto [node, text] = waiting.back();
    waiting.pop_back();
    if (const QPD_MarkedContentRef* content = node->MarkedContent(); content && text != kNone)
      pages[content->Page()][{content->Content(), content->Mcid()}] = text;
    const QPD_StructElement* element = node->Element();
    if (!element) continue;
    if (std::u16string own = element->Text(kind); HasLetterOrDigit(own)) {
      text = texts.size();
      texts.push_back(std::move(own));
    }
    for (QPD_StructNode* kid : element->Kids()) waiting.emplace_back(kid, text);
  }
  for (const auto& [page, sequences] : pages)
    if (QPD_PageObjectHolder* content = PageContent(document, page))
      ForAllLists(content, [&](const QPD_PageObjectHolder* list) {
        for (const QPD_PageObject* object : list->Objects())
          if (const auto known = sequences.find({list->Dict(), McidOf(object->marks)}); known != sequences.end())
            textOf[object] = known->second;
      });
}

}  // namespace host
