#include "platform/host/tagging/picture_texts.h"

#include <algorithm>
#include <functional>
#include <map>
#include <set>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/content/page_object.h"
#include "platform/host/structure/struct_tree.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

using Sequences = std::map<std::pair<const QPD_Dictionary*, int>, size_t>;

}  // namespace

PictureTexts::PictureTexts(QPD_Document* document) {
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
    if (std::u16string own = element->Text(kStructAlternateText); HasLetterOrDigit(own)) {
      text = texts_.size();
      texts_.push_back(std::move(own));
    }
    for (QPD_StructNode* kid : element->Kids()) waiting.emplace_back(kid, text);
  }
  for (const auto& [page, sequences] : pages)
    if (QPD_PageObjectHolder* content = PageContent(document, page))
      ForAllLists(content, [&](const QPD_PageObjectHolder* list) {
        for (const QPD_PageObject* object : list->Objects())
          if (const auto known = sequences.find({list->Dict(), McidOf(object->marks)}); known != sequences.end())
            textOf_[object] = known->second;
      });
}

void PictureTexts::Describe(Region* page) {
  if (textOf_.empty()) return;
  if (page->type != Region::kFigure) {
    if (page->type == Region::kLink) DescribeSign(page);
    for (Region& kid : page->kids) Describe(&kid);
    return;
  }
  const std::function<void(const Region&)> read = [&](const Region& region) {
    for (const RegionContent& content : region.content) {
      const auto known = textOf_.find(content.object);
      if (known == textOf_.end()) continue;
      const std::u16string text = std::exchange(texts_[known->second], {});
      if (!text.empty()) page->alternateText += (page->alternateText.empty() ? u"" : u", ") + text;
    }
    for (const Region& kid : region.kids) read(kid);
  };
  read(*page);
}

void PictureTexts::DescribeSign(Region* link) {
  const auto isOther = [this](const RegionContent& content) {
    return !content.object || content.object->Type() == kPageObjectText || !textOf_.contains(content.object);
  };
  const auto signs = std::ranges::stable_partition(link->content, isOther);
  if (signs.empty()) return;
  Region figure;
  figure.type = Region::kFigure;
  figure.content.assign(signs.begin(), signs.end());
  for (const RegionContent& content : figure.content) figure.box = Union(figure.box, content.box);
  link->content.erase(signs.begin(), signs.end());
  link->kids.push_back(std::move(figure));
}

}  // namespace host
