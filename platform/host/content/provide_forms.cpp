/*
 * Fills the function tables with the operations on forms. Most entries pass straight on to the
 * form, which is itself the list of its objects, so handle, object holder and content generator
 * are one and the same object. Nothing made here is owned by the caller, and the release entries
 * do nothing.
 */
#include "platform/host/content/form_pages.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/content/provide_lists.h"
#include "platform/host/content/provide_parts.h"
#include "platform/interface/pdf_form.h"

namespace host {
namespace {

void ProvideFormHandles(FunctionTables& tables) {
  // Forms belong to their document, so there is nothing to release.
  tables.Provide(PDFFormCreate, [](QPD_Document* document, QPD_Dictionary* resources, QPD_Stream* stream) {
    // The dictionary passed in is one that has a "Resources" entry, not the resources themselves.
    // Without it null is handed on.
    return FormContent(document, stream, resources ? resources->GetDictionary("Resources") : nullptr);
  });
  tables.Provide(PDFFormRelease, [](QPD_Form*) {});
  // Has nothing to do and ignores its numbers.
  tables.Provide(PDFFormParseContent, [](QPD_Form*, int, int, int, int) {});
  tables.Provide(PDFFormGetDict, [](QPD_Form* form) { return form->Dict(); });
  tables.Provide(PDFFormGetStream, [](QPD_Form* form) { return form->Stream(); });
  tables.Provide(PDFFormFindOtherPage, [](QPD_Form* form, QPD_Dictionary* page) {
    return FindOtherPage(form->Document(), form->Stream(), page);
  });
  // The return type is spelled out so that the caller gets a pointer to the base class, not to
  // QPD_Form.
  tables.Provide(PDFFormGetObjectHolder, [](QPD_Form* form) -> QPD_PageObjectHolder* { return form; });
}

void ProvideFormList(FunctionTables& tables) {
  tables.Provide(PDFFormGetFirstObjectPosition, [](QPD_Form* form) { return form->FirstPosition(); });
  tables.Provide(PDFFormGetLastObjectPosition, [](QPD_Form* form) { return form->LastPosition(); });
  // The position is read and then overwritten with that of the following object, 0 at the end, so
  // a caller can loop until it is 0.
  tables.Provide(PDFFormGetNextObject, [](QPD_Form* form, uint64_t* position) { return TakeNext(form, position); });
  tables.Provide(PDFFormGetPrevObject, [](QPD_Form* form, uint64_t* position) { return TakePrevious(form, position); });
  tables.Provide(PDFFormGetObjectAtPosition,
                 [](QPD_Form* form, uint64_t position) { return form->AtPosition(position); });
  tables.Provide(PDFFormGetObjectIndex, [](QPD_Form* form, QPD_PageObject* object) { return form->IndexOf(object); });
  tables.Provide(PDFFormGetObjectByIndex, [](QPD_Form* form, int index) { return form->At(index); });
  // On success the form takes the object over. When the answer is 0 the object is still the
  // caller's.
  tables.Provide(PDFFormInsertObject,
                 [](QPD_Form* form, uint64_t after, QPD_PageObject* object) { return form->Insert(after, object); });
  tables.Provide(PDFFormRemoveObjectAt, [](QPD_Form* form, uint64_t position) { form->Remove(position); });
  // Moves an object that is already in the form, and answers its new position. The old position no
  // longer finds it.
  tables.Provide(PDFFormInsertObjectAtPosition,
                 [](QPD_Form* form, uint64_t position, uint64_t after) { return form->Move(position, after); });
}

void ProvideFormGenerators(FunctionTables& tables) {
  // The generator is the form under another type. Deleting it on release would destroy the form.
  tables.Provide(PDFFormCreateContentGenerator, [](QPD_Form* form) { return GeneratorOf(form); });
  tables.Provide(PDFFormContentGeneratorRelease, [](QPD_ContentGenerator*) {});
  tables.Provide(PDFFormContentGeneratorStart, [](QPD_ContentGenerator*, int) {});
  // Writes everything in one call, so there is no progress to keep and the second argument is
  // ignored. Non-zero means that the stream now says what the list says.
  tables.Provide(PDFFormContentGeneratorContinue,
                 [](QPD_ContentGenerator* generator, void*) { return Generate(generator); });
  tables.Provide(PDFFormGetColorContext, [](QPD_Form* form) { return form->Resources(); });
}

}  // namespace

void ProvideForms(FunctionTables& tables) {
  ProvideFormHandles(tables);
  ProvideFormList(tables);
  ProvideFormGenerators(tables);
}

}  // namespace host
