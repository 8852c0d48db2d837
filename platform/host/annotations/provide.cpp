#include "platform/host/annotations/provide.h"

#include "platform/host/annotations/annot_list.h"
#include "platform/host/annotations/interactive_form.h"
#include "platform/host/base/strings.h"
#include "platform/host/content/page.h"
#include "platform/interface/pdf_annotation.h"
#include "platform/interface/pdf_form_field.h"

namespace host {
namespace {

template <typename Handle>
Handle* At(const std::vector<Handle*>& handles, int index) {
  return index >= 0 && index < static_cast<int>(handles.size()) ? handles[index] : nullptr;
}

void ProvideAnnots(FunctionTables& tables) {
  tables.Provide(PDFAnnotGetDict, [](QPD_Annot* annot) { return annot ? annot->Dict() : nullptr; });
  tables.Provide(PDFAnnotGetSubtype, [](QPD_Annot* annot, QS_ByteString** out) {
    Answer(out, annot ? std::string(annot->Subtype()) : std::string());
  });
  tables.Provide(PDFAnnotGetRect, [](QPD_Annot* annot) { return annot ? annot->Rect() : FloatRect(); });
  tables.Provide(PDFAnnotCountReplies,
                 [](QPD_Annot* annot) { return annot ? static_cast<int>(annot->Replies().size()) : 0; });
  tables.Provide(PDFAnnotGetReply,
                 [](QPD_Annot* annot, int index) { return annot ? At(annot->Replies(), index) : nullptr; });

  tables.Provide(PDFAnnotListNew, [](QPD_Page* page) { return page ? new QPD_AnnotList(page->Dict()) : nullptr; });
  tables.Provide(PDFAnnotListRelease, [](QPD_AnnotList* list) { delete list; });
  tables.Provide(PDFAnnotListCount, [](QPD_AnnotList* list) { return list ? list->Count() : 0; });
  tables.Provide(PDFAnnotListGetAt, [](QPD_AnnotList* list, int index) { return list ? list->At(index) : nullptr; });
  tables.Provide(PDFAnnotListIndexOf,
                 [](QPD_AnnotList* list, QPD_Annot* annot) { return list ? list->IndexOf(annot) : -1; });
}

void ProvideForm(FunctionTables& tables) {
  tables.Provide(PDFInteractiveFormNew,
                 [](QPD_Document* document, int) { return document ? QPD_InteractiveForm::Of(document) : nullptr; });
  // The form lives as long as its document.
  tables.Provide(PDFInteractiveFormRelease, [](QPD_InteractiveForm*) {});
  tables.Provide(PDFInteractiveFormCountFields, [](QPD_InteractiveForm* form, const char16_t* name) {
    return form ? static_cast<int>(form->Fields(View(name)).size()) : 0;
  });
  tables.Provide(PDFInteractiveFormGetField, [](QPD_InteractiveForm* form, int index, const char16_t* name) {
    if (!form) return static_cast<QPD_FormField*>(nullptr);
    return View(name).empty() ? At(form->Fields(), index) : At(form->Fields(View(name)), index);
  });
  tables.Provide(PDFInteractiveFormGetControl, [](QPD_InteractiveForm* form, QPD_Dictionary* widget) {
    return form ? form->Control(widget) : nullptr;
  });
  tables.Provide(PDFInteractiveFormCheck,
                 [](QPD_InteractiveForm* form) -> int { return form && !form->Fields().empty(); });

  tables.Provide(PDFFormControlGetField, [](QPD_FormControl* control) { return control ? control->Field() : nullptr; });
  tables.Provide(PDFFormControlIsChecked,
                 [](QPD_FormControl* control) -> int { return control && control->IsChecked(); });
  tables.Provide(PDFFormControlGetCaption, [](QPD_FormControl* control, QS_WideString** out) {
    Answer(out, control ? control->Caption() : std::u16string());
  });
}

template <std::u16string (QPD_FormField::*text)() const>
void AnswerText(QPD_FormField* field, QS_WideString** out) {
  Answer(out, field ? (field->*text)() : std::u16string());
}

void ProvideFields(FunctionTables& tables) {
  tables.Provide(PDFFormFieldGetDict, [](QPD_FormField* field) { return field ? field->Dict() : nullptr; });
  tables.Provide(PDFFormFieldGetType,
                 [](QPD_FormField* field) -> int { return field ? field->Type() : kFieldUnknown; });
  tables.Provide(PDFFormFieldCountControls,
                 [](QPD_FormField* field) { return field ? static_cast<int>(field->Controls().size()) : 0; });
  tables.Provide(PDFFormFieldGetControl,
                 [](QPD_FormField* field, int index) { return field ? At(field->Controls(), index) : nullptr; });

  tables.Provide(PDFFormFieldGetFullName, AnswerText<&QPD_FormField::FullName>);
  tables.Provide(PDFFormFieldGetAlternateName, AnswerText<&QPD_FormField::AlternateName>);
  tables.Provide(PDFFormFieldGetRichTextValue, AnswerText<&QPD_FormField::RichTextValue>);
  tables.Provide(PDFFormFieldGetTextValue, AnswerText<&QPD_FormField::Value>);
  tables.Provide(PDFFormFieldGetValue, AnswerText<&QPD_FormField::Value>);
  tables.Provide(PDFFormFieldSetValue, [](QPD_FormField* field, const char16_t* value) -> int {
    return field && field->SetValue(View(value));
  });
}

void ProvideOptions(FunctionTables& tables) {
  tables.Provide(PDFFormFieldCountOptions, [](QPD_FormField* field) { return field ? field->CountOptions() : 0; });
  tables.Provide(PDFFormFieldGetOptionLabel, [](QPD_FormField* field, int index, QS_WideString** out) {
    Answer(out, field ? field->OptionLabel(index) : std::u16string());
  });
  tables.Provide(PDFFormFieldCountSelected,
                 [](QPD_FormField* field) { return field ? static_cast<int>(field->SelectedOptions().size()) : 0; });
  tables.Provide(PDFFormFieldGetSelectedIndex, [](QPD_FormField* field, int index) {
    const std::vector<int> selected = field ? field->SelectedOptions() : std::vector<int>();
    return index >= 0 && index < static_cast<int>(selected.size()) ? selected[index] : -1;
  });
  tables.Provide(PDFFormFieldGetTopIndex, [](QPD_FormField* field) { return field ? field->TopIndex() : 0; });
}

}  // namespace

void ProvideAnnotations(FunctionTables& tables) {
  ProvideAnnots(tables);
  ProvideForm(tables);
  ProvideFields(tables);
  ProvideOptions(tables);
}

}  // namespace host
