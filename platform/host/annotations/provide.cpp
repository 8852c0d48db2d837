/*
 * Fills the function tables with small adapters that pass operations on annotations, links and
 * form fields to the objects behind the handles. ProvideAnnotations is the way in and calls one
 * function for each group. Truth values leave as int, and texts go through Answer into the string
 * that the caller passed. Annotation lists belong to the caller, while the form belongs to its
 * document.
 */
#include "platform/host/annotations/provide.h"

#include "platform/host/annotations/annot_list.h"
#include "platform/host/annotations/interactive_form.h"
#include "platform/host/annotations/link_target.h"
#include "platform/host/base/strings.h"
#include "platform/host/content/page.h"
#include "platform/interface/pdf_annotation.h"
#include "platform/interface/pdf_form_field.h"

namespace host {
namespace {

// Gives null for an index out of range, negative ones included, as the index comes straight from
// the caller.
template <typename Handle>
Handle* At(const std::vector<Handle*>& handles, int index) {
  return index >= 0 && index < static_cast<int>(handles.size()) ? handles[index] : nullptr;
}

void ProvideAnnots(FunctionTables& tables) {
  tables.Provide(PDFAnnotGetDict, [](QPD_Annot* annot) { return annot->Dict(); });
  tables.Provide(PDFAnnotGetSubtype,
                 [](QPD_Annot* annot, QS_ByteString** out) { Answer(out, std::string(annot->Subtype())); });
  tables.Provide(PDFAnnotGetRect, [](QPD_Annot* annot) { return annot->Rect(); });
  tables.Provide(PDFAnnotCountReplies, [](QPD_Annot* annot) { return static_cast<int>(annot->Replies().size()); });
  tables.Provide(PDFAnnotGetReply, [](QPD_Annot* annot, int index) { return At(annot->Replies(), index); });

  tables.Provide(PDFLinksLeadAlike, [](QPD_Dictionary* link, QPD_Dictionary* other) -> int {
    const std::string target = LinkTarget(*link);
    // Two links that lead nowhere both have an empty target, and these must not count as alike.
    return !target.empty() && target == LinkTarget(*other);
  });

  // Each call makes a new list, which the caller keeps until PDFAnnotListRelease deletes it.
  tables.Provide(PDFAnnotListNew, [](QPD_Page* page) { return new QPD_AnnotList(page->Dict()); });
  tables.Provide(PDFAnnotListRelease, [](QPD_AnnotList* list) { delete list; });
  tables.Provide(PDFAnnotListCount, [](QPD_AnnotList* list) { return list->Count(); });
  tables.Provide(PDFAnnotListGetAt, [](QPD_AnnotList* list, int index) { return list->At(index); });
}

void ProvideForm(FunctionTables& tables) {
  tables.Provide(PDFInteractiveFormNew, [](QPD_Document* document, int) { return QPD_InteractiveForm::Of(document); });
  // Nothing is released, since the form lives as long as its document.
  tables.Provide(PDFInteractiveFormRelease, [](QPD_InteractiveForm*) {});
  tables.Provide(PDFInteractiveFormGetControl,
                 [](QPD_InteractiveForm* form, QPD_Dictionary* widget) { return form->Control(widget); });

  // Turns null when a later read of the form no longer finds the widget, though the control handle
  // itself stays valid.
  tables.Provide(PDFFormControlGetField, [](QPD_FormControl* control) { return control->Field(); });
  tables.Provide(PDFFormControlIsChecked, [](QPD_FormControl* control) -> int { return control->IsChecked(); });
  tables.Provide(PDFFormControlGetCaption,
                 [](QPD_FormControl* control, QS_WideString** out) { Answer(out, control->Caption()); });
}

// The getter is a template argument, so each use is a function of its own without captured state,
// as the lambdas here are. A null field gives empty text.
template <std::u16string (QPD_FormField::*text)() const>
void AnswerText(QPD_FormField* field, QS_WideString** out) {
  Answer(out, field ? (field->*text)() : std::u16string());
}

void ProvideFields(FunctionTables& tables) {
  tables.Provide(PDFFormFieldGetDict, [](QPD_FormField* field) { return field->Dict(); });
  tables.Provide(PDFFormFieldGetType, [](QPD_FormField* field) -> int { return field->Type(); });

  tables.Provide(PDFFormFieldGetFullName, AnswerText<&QPD_FormField::FullName>);
  tables.Provide(PDFFormFieldGetAlternateName, AnswerText<&QPD_FormField::AlternateName>);
  tables.Provide(PDFFormFieldGetRichTextValue, AnswerText<&QPD_FormField::RichTextValue>);
  // This operation and the next give the same text. It is empty for several selected options,
  // which are read through PDFFormFieldGetSelectedIndex instead.
  tables.Provide(PDFFormFieldGetTextValue, AnswerText<&QPD_FormField::Value>);
  tables.Provide(PDFFormFieldGetValue, AnswerText<&QPD_FormField::Value>);
  // Answers 0 when the field cannot hold the value, such as a text that is no option of a list
  // box.
  tables.Provide(PDFFormFieldSetValue,
                 [](QPD_FormField* field, const char16_t* value) -> int { return field->SetValue(View(value)); });
}

void ProvideOptions(FunctionTables& tables) {
  tables.Provide(PDFFormFieldGetOptionLabel,
                 [](QPD_FormField* field, int index, QS_WideString** out) { Answer(out, field->OptionLabel(index)); });
  tables.Provide(PDFFormFieldCountSelected,
                 [](QPD_FormField* field) { return static_cast<int>(field->SelectedOptions().size()); });
  // Here the index counts selected options, and the answer is a position among all options. With 1
  // and 4 selected, 0 gives 1, 1 gives 4 and 2 gives -1.
  tables.Provide(PDFFormFieldGetSelectedIndex, [](QPD_FormField* field, int index) {
    const std::vector<int> selected = field->SelectedOptions();
    return index >= 0 && index < static_cast<int>(selected.size()) ? selected[index] : -1;
  });
}

}  // namespace

// Each group fills entries of its own, so their order does not matter.
void ProvideAnnotations(FunctionTables& tables) {
  ProvideAnnots(tables);
  ProvideForm(tables);
  ProvideFields(tables);
  ProvideOptions(tables);
}

}  // namespace host
