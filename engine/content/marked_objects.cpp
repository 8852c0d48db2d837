#include "engine/content/marked_objects.h"

#include "engine/content/content_marks.h"
#include "engine/content/object_container.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

constexpr int kUnmarked = -1;

}  // namespace

MarkedObjects::MarkedObjects(QPD_Page* page) : page_(PDFPageGetDict(page)) {
  AddList(PDFPageGetObjectHolder(page), FloatMatrix(), {nullptr, kUnmarked});
}

void MarkedObjects::AddList(QPD_PageObjectHolder* list, const FloatMatrix& toPage, const Key& around) {
  // Forms that repeat forms make endless pages out of little files.
  constexpr int kMostObjects = 1'000'000;
  QPD_Dictionary* dictionary = ObjectContainerGetDictionary(list);
  const bool hasOwnMarks = around.second == kUnmarked || PDFDictionaryKeyExist(dictionary, "StructParents");
  for (const ListedObject& listed : ListObjects(list)) {
    if (++visited_ > kMostObjects) return;
    const int mcid = hasOwnMarks ? GetObjectMCID(listed.object) : kUnmarked;
    const Key key = mcid == kUnmarked ? around : Key(dictionary, mcid);
    // Marked content that holds nothing but a form with marks of its own is there all the same.
    if (key.second != kUnmarked) objects_[key];
    if (QPD_PageObjectHolder* form = GetFormObjects(listed.object)) {
      AddList(form, MatrixConcat(FormObjectGetMatrix(listed.object), toPage), key);
    } else if (key.second != kUnmarked) {
      objects_[key].push_back({listed.object, toPage});
      if (key.first != page_) inForms_.emplace(key.second, key);
    }
  }
}

const std::vector<PlacedObject>& MarkedObjects::Find(QPD_MarkedContentRef* reference) const {
  static const std::vector<PlacedObject> kNone;
  const Key key(MarkedContentRefGetStream(reference), MarkedContentRefGetMCID(reference));
  auto found = objects_.find(key);
  if (found == objects_.end() && key.first == page_) {
    const auto inForm = inForms_.find(key.second);
    if (inForm != inForms_.end()) found = objects_.find(inForm->second);
  }
  return found == objects_.end() ? kNone : found->second;
}

}  // namespace lumarch
