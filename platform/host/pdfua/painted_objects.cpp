#include "platform/host/pdfua/painted_objects.h"

#include <vector>

#include "platform/host/content/form.h"
#include "platform/host/content/form_object.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/pdfua/elements.h"
#include "platform/host/validation/texts.h"

namespace host {

namespace {

/// Reads what the object's own marks add to those around its list.
void ReadMarks(const QPD_StructTree* tree, PaintedObject* painted) {
  if (!painted->object->marks) return;
  for (const MarkItem& item : *painted->object->marks) {
    const QPD_Dictionary* properties = item->Properties();
    painted->hasLanguage = painted->hasLanguage || (properties && IsLanguage(properties->GetText("Lang")));
    // From other numbers no way leads back to the element.
    const QPD_MarkedContentRef* reference =
        tree && item->Mcid() < kMaxMcid ? tree->FindMarkedContent(painted->list->Dict(), item->Mcid()) : nullptr;
    const bool isArtifact = item->tag == "Artifact";
    if (isArtifact && painted->element) painted->contradiction = item;
    painted->isArtifact = painted->isArtifact || isArtifact;
    if (reference && painted->isArtifact) painted->contradiction = item;
    if (reference) painted->element = reference->Parent();
  }
}

}  // namespace

void ForAllObjects(QPD_Document& document, const QPD_StructTree* tree,
                   const std::function<void(const PaintedObject&)>& action) {
  for (int i = 0; i < document.PageCount(); ++i) {
    QPD_Dictionary* page = document.Page(i);
    std::vector<PaintedObject> waiting;
    // Last object first, so that the first one is at hand.
    const auto add = [&](const PaintedObject& around, QPD_PageObjectHolder* list, const Matrix& toPage) {
      for (auto object = list->Objects().rbegin(); object != list->Objects().rend(); ++object) {
        PaintedObject painted = around;
        painted.object = *object;
        painted.list = list;
        painted.toPage = toPage;
        waiting.push_back(painted);
      }
    };
    if (QPD_PageObjectHolder* content = PageContent(&document, page))
      add({.object = nullptr, .list = content, .page = page, .pageIndex = i, .toPage = {}}, content, {});
    while (!waiting.empty()) {
      PaintedObject painted = waiting.back();
      waiting.pop_back();
      if (painted.object->Type() == kPageObjectEmptyMark) continue;
      painted.contradiction = nullptr;
      ReadMarks(tree, &painted);
      QPD_Form* form =
          painted.object->Type() == kPageObjectForm ? static_cast<const FormObject*>(painted.object)->Form() : nullptr;
      if (const QPD_ObjectRef* reference = form && tree ? tree->FindObject(form->Dict()) : nullptr)
        painted.element = reference->Parent();
      painted.hasLanguage = painted.hasLanguage || HasLanguage(painted.element);
      action(painted);
      if (form) add(painted, form, static_cast<const FormObject*>(painted.object)->PreciseMatrix() * painted.toPage);
    }
  }
}

}  // namespace host
