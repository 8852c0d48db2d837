#include "platform/host/pdfua/painted_objects.h"

#include <vector>

#include "platform/host/content/form.h"
#include "platform/host/content/form_object.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/pdfua/elements.h"
#include "platform/host/validation/texts.h"

namespace host {

namespace {

void BelongTo(QPD_StructNode* reference, PaintedObject* painted) {
  painted->reference = reference;
  painted->element = reference->Parent();
}

/// Reads the object's own marks, which add to those around its list.
void ReadMarks(const QPD_StructTree* tree, PaintedObject* painted) {
  if (!painted->object->marks) return;
  for (const MarkItem& item : *painted->object->marks) {
    const QPD_Dictionary* properties = item->Properties();
    painted->hasLanguage = painted->hasLanguage || (properties && IsLanguage(properties->GetText("Lang")));
    // References with greater numbers are ignored, since no way leads back from them to the element.
    QPD_MarkedContentRef* reference =
        tree && item->Mcid() < kMaxMcid ? tree->FindMarkedContent(painted->list->Dict(), item->Mcid()) : nullptr;
    const bool isArtifact = item->tag == "Artifact";
    if (isArtifact && painted->element) painted->contradiction = item;
    painted->isArtifact = painted->isArtifact || isArtifact;
    if (reference && painted->isArtifact) painted->contradiction = item;
    if (reference) BelongTo(reference, painted);
  }
}

/// A list whose objects are being walked.
struct OpenList {
  /// What holds for each object of the list: its page and the marks around it.
  PaintedObject around;
  /// The objects at the beginning, since the walker may edit the list.
  std::vector<QPD_PageObject*> objects;
  size_t next = 0;
};

}  // namespace

void ForAllObjects(QPD_Document& document, const QPD_StructTree* tree,
                   const std::function<void(const PaintedObject&)>& action) {
  for (int i = 0; i < document.PageCount(); ++i) {
    QPD_Dictionary* page = document.Page(i);
    std::vector<OpenList> open;
    if (QPD_PageObjectHolder* content = PageContent(&document, page)) {
      const PaintedObject onPage{.object = nullptr, .list = content, .page = page, .pageIndex = i, .toPage = {}};
      open.push_back({onPage, content->Objects()});
    }
    while (!open.empty()) {
      OpenList& list = open.back();
      if (list.next == list.objects.size()) {
        open.pop_back();
        continue;
      }
      PaintedObject painted = list.around;
      painted.object = list.objects[list.next++];
      if (painted.object->Type() == kPageObjectEmptyMark) continue;
      painted.contradiction = nullptr;
      ReadMarks(tree, &painted);
      QPD_Form* form =
          painted.object->Type() == kPageObjectForm ? static_cast<const FormObject*>(painted.object)->Form() : nullptr;
      if (QPD_ObjectRef* reference = form && tree ? tree->FindObject(form->Dict()) : nullptr)
        BelongTo(reference, &painted);
      painted.hasLanguage = painted.hasLanguage || !LanguageOf(painted.element).empty();
      action(painted);
      if (!form) continue;
      painted.toPage = static_cast<const FormObject*>(painted.object)->PreciseMatrix() * painted.toPage;
      painted.list = form;
      open.push_back({painted, form->Objects()});
    }
  }
}

}  // namespace host
