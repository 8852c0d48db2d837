/*
 * Finds the page objects behind the selected nodes, then names or converts their colours with the
 * host's converter. Collecting reduces content items, tags and nested forms to positions, grouped
 * by page. `ForEachObject` later turns these back into live objects together with the resources
 * that their colours refer to, and both naming and converting run through it. Without a collection
 * before them, they find nothing to do.
 */
#include "engine/check/color_space.h"

#include "engine/content/content_items_edit.h"
#include "engine/content/content_limits.h"
#include "engine/content/marked_objects.h"
#include "engine/content/object_container.h"
#include "engine/content/page_content_edit.h"
#include "engine/content/provider_proxy.h"
#include "engine/document/page_index.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/color_converter.h"
#include "platform/interface/holders.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_form.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"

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
  // Packs the four switches into bits 0 to 3: with only `embedProfile` and `grayToBlack` set, the
  // result is 1 | 4 = 5. The shifts bind more tightly than the |, so they need no parentheses.
  return static_cast<uint8_t>(settings.embedProfile | settings.preserveBlack << 1 | settings.grayToBlack << 2 |
                              settings.preservePrimaries << 3);
}

}  // namespace

bool CColorSpace::Collect(const std::vector<std::shared_ptr<IPDFTreeNode>>& nodes) {
  objectsByPage_.clear();
  ItemPages pages;
  for (const auto& node : nodes) {
    if (const auto item = std::dynamic_pointer_cast<CPDF_ContentItem>(node)) AddItem(*item, pages);
    if (const auto tag = std::dynamic_pointer_cast<ITagTreeNode>(node)) AddNode(tag, pages);
  }
  return !objectsByPage_.empty();
}

void CColorSpace::AddItem(CPDF_ContentItem& item, ItemPages& pages) {
  for (const PageObjectLocation& object : pages.GetObjects(item)) AddObject(object);
}

void CColorSpace::AddNode(const std::shared_ptr<ITagTreeNode>& node, ItemPages& pages) {
  // The children come before the test below, because the root and the structure elements have no
  // objects of their own to add but must still pass on what lies under them. The first null child
  // ends the loop.
  for (int i = 0; const auto kid = node->GetChild(i); ++i) AddNode(kid, pages);
  if (node->IsRoot() || node->GetKind() == kStructElement) return;
  QPD_Page* page = pages.GetPage(document_, node->GetPageIndex());
  QPD_MarkedContentRef* reference = StructNodeGetMCR(node->GetHostNode());
  const std::vector<PlacedObject> objects = MarkedObjects(page).FindListed(reference);
  for (const PlacedObject& placed : objects) AddObject(placed.location);
  // The content items are a second way, taken only when the reference has led to no object.
  if (!objects.empty()) return;
  // The node may refer to a whole form, which its content items know.
  for (const auto& item : node->GetContentItems()) AddItem(*ToContentItem(item), pages);
}

void CColorSpace::AddObject(const PageObjectLocation& location) {
  QPD_PageObjectHolder* form = GetFormObjects(GetObjectAtLocation(location));
  // Calls itself for each inner object, so forms within forms are opened down to the objects that
  // are not forms. The form itself is not recorded, and an empty one therefore adds nothing.
  for (const ListedObject& inner : ListObjects(form)) AddObject({location.page, form, inner.position});
  if (form) return;
  const uint32_t page = PDFObjectGetObjNum(AsObject(PDFPageGetDict(location.page)));
  // Keyed by position, so an object reached twice, say through its tag and through its content
  // item, is held once. The page's object number serves as key because, unlike the index, it does
  // not change when pages are moved.
  objectsByPage_[page][location.position] = location.list;
}

void CColorSpace::ForEachObject(const Action& action) {
  for (const auto& [number, objects] : objectsByPage_) {
    const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document_, PDFDocumentGetPageIndex(document_, number));
    if (!page.GetPage()) continue;
    for (const auto& [position, list] : objects) {
      const PageObjectLocation location{page.GetPage(), list, position};
      // A position that no longer leads to an object is passed over, like a page that cannot be
      // had.
      if (!GetObjectAtLocation(location)) continue;
      // Names of colour spaces in PDF content are looked up in the resources of the stream that
      // uses them, so an object inside a form needs those of the form and not those of the page.
      QPD_Form* form = PageObjectHolderGetForm(list);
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
    // Takes the first name that is not empty; objects without colour leave it alone. With
    // "DeviceRGB", "" and "DeviceGray" the name is set, stays, and then becomes "Multiple
    // Colorspaces".
    if (name.empty()) {
      name = next;
    } else if (!next.empty() && next != name) {
      name = kSeveralColorSpaces;
    }
    // Once two names differ, no further object can change the answer, so the walk stops.
    return name != kSeveralColorSpaces;
  });
  return name;
}

bool CColorSpace::ConvertColors(const ColorConversionSettings& settings, const std::u16string& profileFolder) {
  refusedPages_.clear();
  hasKeptColors_ = false;
  std::map<QPD_PageObjectHolder*, bool> canEdit;
  bool hasConverted = false;
  const Converter converter = MakeConverter(document_, profileFolder);
  // One edit spans the whole walk, so that all the changes make a single undo step.
  PageContentEdit edit(document_);
  ForEachObject([&](const PageObjectLocation& location, QPD_Dictionary* resources) {
    // Whether a list can be edited is asked once and remembered, as many objects may share it.
    // `isNew` is true only for the first object of a list.
    const auto [list, isNew] = canEdit.try_emplace(location.list);
    if (isNew) list->second = CanEditList(location.page, location.list);
    if (!list->second) {
      refusedPages_.insert(GetIndexOfPage(document_, PDFPageGetDict(location.page)));
      // Goes on in spite of the refusal, since objects in other lists may still be editable.
      return true;
    }
    edit.ChangeLook(location, [&](QPD_PageObject* object) {
      const bool isDone = ColorConverterConvert(converter, location.page, resources, object, settings.target,
                                                settings.intent, MakeFlags(settings)) != 0;
      // A failed conversion counts only when the object has a colour space that can be named; one
      // without colour has lost nothing. The |= keeps an earlier hit.
      hasKeptColors_ |=
          !isDone && !HostBytes(ColorConverterGetColorSpaceName, converter.Get(), object, resources).empty();
    });
    // The assignment yields true, which also continues the walk. It is set for each object in an
    // editable list, even when the converter has turned that object down.
    return hasConverted = true;
  });
  return hasConverted;
}

}  // namespace lumarch
