#include "engine/content/page_items.h"

#include <optional>

#include "engine/content/object_container.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_annotation.h"

namespace lumarch {

namespace {

/// Returns the type of item that shows the object. Inline images have none: they are not shown.
std::optional<ContentItemType> GetItemType(QPD_PageObject* object) {
  switch (PageObjectGetType(object)) {
    case kPageObjectText:
      return kContentText;
    case kPageObjectPath:
      return kContentPath;
    case kPageObjectImage:
      return kContentImage;
    case kPageObjectShading:
      return kContentShading;
    case kPageObjectForm:
      return kContentForm;
    case kPageObjectEmptyMark:
      return kContentMarkedObject;
  }
  return std::nullopt;
}

/// Makes the items for the objects of one list. Successive objects share the containers of the sequences that they have
/// in common.
class ObjectPlacer {
 public:
  explicit ObjectPlacer(CPDF_ContentItem& parent) : parent_(parent) {}

  void AddObjectItem(const ListedObject& listed) {
    const std::optional<ContentItemType> type = GetItemType(listed.object);
    if (!type) return;
    PageObjectGetContentMark(listed.object, mark_.Address());
    PlaceInMarkedContent();
    const auto item = std::make_shared<CPDF_ObjContentItem>(*type, listed.position);
    (*type == kContentText ? GetTextGroup() : GetHome()).AppendChild(item);
    if (*type == kContentForm) AddObjectItems(*item, GetFormObjects(listed.object));
  }

  static void AddObjectItems(CPDF_ContentItem& parent, QPD_PageObjectHolder* list) {
    ObjectPlacer placer(parent);
    for (const ListedObject& listed : ListObjects(list)) placer.AddObjectItem(listed);
  }

 private:
  CPDF_ContentItem& GetHome() { return open_.empty() ? parent_ : *open_.back(); }

  /// Opens a container for each sequence of the object. Containers that the last object was in, too, stay open.
  void PlaceInMarkedContent() {
    const auto count = static_cast<size_t>(ContentMarkCountItems(mark_));
    size_t i = 0;
    while (i < open_.size() && i < count && open_[i]->GetSequence().Get() == ContentMarkGetItem(mark_, i)) ++i;
    for (open_.resize(i); i < count; ++i) {
      const auto container = std::make_shared<CPDF_ContainerContentItem>(MarkItem(mark_, static_cast<int>(i)));
      GetHome().AppendChild(container);
      open_.push_back(container.get());
    }
  }

  CPDF_ContentItem& GetTextGroup() {
    CPDF_ContentItem& home = GetHome();
    if (home.GetChildren().empty() || home.GetChildren().back()->GetType() != kContentTextGroup) {
      home.AppendChild(std::make_shared<CPDF_ContentItem>(kContentTextGroup));
    }
    return *home.GetChildren().back();
  }

  CPDF_ContentItem& parent_;
  ContentMarkHolder mark_{ContentMarkCreate()};
  /// The containers around the last object.
  std::vector<CPDF_ContainerContentItem*> open_;
};

}  // namespace

void BuildPageItemChildren(CPDF_PageContentItem& pageItem, QPD_Page* page, QPD_AnnotList* annotations) {
  const auto group = std::make_shared<CPDF_ContentItem>(kContentGroup);
  pageItem.AppendChild(group);
  const int count = PDFAnnotListCount(annotations);
  for (int i = 0; i < count; ++i) {
    group->AppendChild(std::make_shared<CPDF_AnnotContentItem>(PDFAnnotGetDict(PDFAnnotListGetAt(annotations, i))));
  }
  if (page) ObjectPlacer::AddObjectItems(pageItem, PDFPageGetObjectHolder(page));
}

}  // namespace lumarch
