#include "platform/host/validation/form_rules.h"

#include <unordered_set>

#include "platform/host/annotations/interactive_form.h"
#include "platform/host/pdf/document.h"
#include "platform/host/validation/annotations.h"
#include "platform/host/validation/texts.h"

namespace host {

namespace {

/// True when the field itself, or the element that stands for the widget, says what it is for. A text of a group of
/// fields, or of one of several widgets, is not read out.
bool IsDescribed(const QPD_Dictionary& widget, const QPD_FormField* field, const QPD_ObjectRef* reference) {
  if (!IsBlank((field ? *field->Dict() : widget).GetText("TU"))) return true;
  const QPD_StructElement* element = reference ? reference->Parent() : nullptr;
  return element && !IsBlank(element->Text(kStructAlternateText));
}

}  // namespace

void ExamineFields(QPD_Document* document, const QPD_StructTree* tree, Findings& findings) {
  if (!findings.Wants(kTaggedFieldsRule) && !findings.Wants(kFieldDescriptionsRule)) return;
  QPD_InteractiveForm* form = QPD_InteractiveForm::Of(document);
  // A field is reported once, however many widgets show it.
  std::unordered_set<const void*> undescribed;
  for (int i = 0; i < document->PageCount(); ++i) {
    for (QPD_Dictionary* widget : VisibleAnnotations(document->Page(i))) {
      if (!widget->IsName("Subtype", "Widget")) continue;
      const QPD_FormControl* control = form->Control(widget);
      const QPD_FormField* field = control ? control->Field() : nullptr;
      const QPD_ObjectRef* reference = tree ? tree->FindObject(widget) : nullptr;
      const QPD_ValidatorOtherLocation place{widget};
      if (!reference) findings.Fail(kTaggedFieldsRule, place);
      if (IsDescribed(*widget, field, reference)) continue;
      if (undescribed.insert(field ? field->Dict() : widget).second) findings.Fail(kFieldDescriptionsRule, place);
    }
  }
}

}  // namespace host
