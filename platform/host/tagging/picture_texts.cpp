#include "platform/host/tagging/picture_texts.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/content/page_object.h"

namespace host {

PictureTexts::PictureTexts(QPD_Document* document) : old_(document, kStructAlternateText) {}

void PictureTexts::Describe(Region* page) {
  if (old_.textOf.empty()) return;
  if (page->type != Region::kFigure) {
    if (page->type == Region::kLink) DescribeSign(page);
    for (Region& kid : page->kids) Describe(&kid);
    return;
  }
  const std::function<void(const Region&)> read = [&](const Region& region) {
    for (const RegionContent& content : region.content) {
      const auto known = old_.textOf.find(content.object);
      if (known == old_.textOf.end()) continue;
      const std::u16string text = std::exchange(old_.texts[known->second], {});
      if (!text.empty()) page->alternateText += (page->alternateText.empty() ? u"" : u", ") + text;
    }
    for (const Region& kid : region.kids) read(kid);
  };
  read(*page);
}

void PictureTexts::DescribeSign(Region* link) {
  const auto isOther = [this](const RegionContent& content) {
    return !content.object || content.object->Type() == kPageObjectText || !old_.textOf.contains(content.object);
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
