#include "engine/check/color_space.h"

#include "engine/content/object_container.h"
#include "engine/content/page_content_edit.h"
#include "engine/content/provider_proxy.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/color_converter.h"
#include "platform/interface/holders.h"
#include "platform/interface/pdf_form.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/string_helpers.h"

namespace lumarch {

namespace {

using Converter = HostHolder<ColorConverterRelease>;

Converter MakeConverter(QPD_Document* document, const std::u16string& profileFolder) {
  Converter converter(ColorConverterNew(document));
  const WideStringHolder folder(WideStringNewFromText(profileFolder.c_str(), -1));
  ColorConverterSetIccFolder(converter, folder);
  return converter;
}

uint8_t MakeFlags(const ColorConversionSettings& settings) {
  return static_cast<uint8_t>(settings.embedProfile | settings.preserveBlack << 1 | settings.grayToBlack << 2 |
                              settings.preservePrimaries << 3);
}

}  // namespace

bool CColorSpace::Collect(const std::vector<std::shared_ptr<IPDFTreeNode>>& nodes) {
  itemsByPage_.clear();
  const auto content = GetContentMgr().GetDocContent(document_, true);
  for (const auto& node : nodes) {
    if (const auto item = std::dynamic_pointer_cast<IPDF_ContentItem>(node)) {
      Add(item);
    } else if (const auto tag = std::dynamic_pointer_cast<ITagTreeNode>(node)) {
      for (const Item& found : content->CollectItemsOfStructNode(tag->GetHostNode())) Add(found);
    }
  }
  return !itemsByPage_.empty();
}

void CColorSpace::Add(const Item& item) {
  const uint32_t count = item->GetChildCount();
  for (uint32_t i = 0; i < count; ++i) Add(item->GetChild(i));
  if (!count && item->GetObjectPosition()) itemsByPage_[item->GetPageIndex(false)].push_back(item);
}

void CColorSpace::ForEachObject(const Action& action) {
  for (const auto& [pageIndex, items] : itemsByPage_) {
    const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document_, pageIndex);
    if (!page.GetPage()) continue;
    for (const Item& item : items) {
      QPD_Form* form = item->GetFormContent();
      const PageObjectLocation location{page.GetPage(),
                                        form ? PDFFormGetObjectHolder(form) : PDFPageGetObjectHolder(page.GetPage()),
                                        item->GetObjectPosition()};
      if (!GetObjectAtLocation(location)) continue;
      if (!action(location, form ? PDFFormGetColorContext(form) : PDFPageGetColorContext(page.GetPage()))) return;
    }
  }
}

std::u16string CColorSpace::GetColorSpaceName(const std::u16string& profileFolder) {
  const Converter converter = MakeConverter(document_, profileFolder);
  std::u16string name;
  ForEachObject([&](const PageObjectLocation& location, QPD_Dictionary* resources) {
    const std::u16string next = Utf8ToWide(
        HostBytes(ColorConverterGetColorSpaceName, converter.Get(), GetObjectAtLocation(location), resources));
    if (name.empty()) {
      name = next;
    } else if (!next.empty() && next != name) {
      name = kSeveralColorSpaces;
    }
    return name != kSeveralColorSpaces;
  });
  return name;
}

void CColorSpace::ConvertColors(const ColorConversionSettings& settings, const std::u16string& profileFolder) {
  const Converter converter = MakeConverter(document_, profileFolder);
  PageContentEdit edit(document_);
  ForEachObject([&](const PageObjectLocation& location, QPD_Dictionary* resources) {
    edit.ChangeLook(location, [&](QPD_PageObject* object) {
      ColorConverterConvert(converter, location.page, resources, object, settings.target, settings.intent,
                            MakeFlags(settings));
    });
    return true;
  });
}

}  // namespace lumarch
