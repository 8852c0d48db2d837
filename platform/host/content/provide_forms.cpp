#include "platform/host/content/page_contents.h"
#include "platform/host/content/provide_lists.h"
#include "platform/host/content/provide_parts.h"
#include "platform/interface/pdf_form.h"

namespace host {
namespace {

void ProvideHandles(FunctionTables& tables) {
  // Forms belong to their document, so there is nothing to release.
  tables.Provide(PDFFormCreate, [](QPD_Document* document, QPD_Dictionary* resources, QPD_Stream* stream) {
    return FormContent(document, stream, resources ? resources->GetDictionary("Resources") : nullptr);
  });
  tables.Provide(PDFFormRelease, [](QPD_Form*) {});
  tables.Provide(PDFFormParseContent, [](QPD_Form*, int, int, int, int) {});
  tables.Provide(PDFFormGetDict, [](QPD_Form* form) { return form->Dict(); });
  tables.Provide(PDFFormGetStream, [](QPD_Form* form) { return form->Stream(); });
  tables.Provide(PDFFormGetObjectHolder, [](QPD_Form* form) -> QPD_PageObjectHolder* { return form; });
}

void ProvideList(FunctionTables& tables) {
  tables.Provide(PDFFormGetFirstObjectPosition, [](QPD_Form* form) { return FirstPosition(form); });
  tables.Provide(PDFFormGetLastObjectPosition, [](QPD_Form* form) { return LastPosition(form); });
  tables.Provide(PDFFormGetNextObject, [](QPD_Form* form, uint64_t* position) { return TakeNext(form, position); });
  tables.Provide(PDFFormGetPrevObject, [](QPD_Form* form, uint64_t* position) { return TakePrevious(form, position); });
  tables.Provide(PDFFormGetObjectAtPosition,
                 [](QPD_Form* form, uint64_t position) { return AtPosition(form, position); });
  tables.Provide(PDFFormCountObjects, [](QPD_Form* form) { return Count(form); });
  tables.Provide(PDFFormGetObjectIndex, [](QPD_Form* form, QPD_PageObject* object) { return IndexOf(form, object); });
  tables.Provide(PDFFormGetObjectByIndex, [](QPD_Form* form, int index) { return At(form, index); });
  tables.Provide(PDFFormInsertObject,
                 [](QPD_Form* form, uint64_t after, QPD_PageObject* object) { return Insert(form, after, object); });
  tables.Provide(PDFFormRemoveObjectAt, [](QPD_Form* form, uint64_t position) { Remove(form, position); });
  tables.Provide(PDFFormInsertObjectAtPosition,
                 [](QPD_Form* form, uint64_t position, uint64_t after) { return Move(form, position, after); });
  tables.Provide(PDFFormCalcBoundingBox, [](QPD_Form* form) { return BoxOf(form); });
}

void ProvideGenerators(FunctionTables& tables) {
  tables.Provide(PDFFormCreateContentGenerator, [](QPD_Form* form) { return GeneratorOf(form); });
  tables.Provide(PDFFormContentGeneratorRelease, [](QPD_ContentGenerator*) {});
  tables.Provide(PDFFormContentGeneratorStart, [](QPD_ContentGenerator*, int) {});
  tables.Provide(PDFFormContentGeneratorContinue,
                 [](QPD_ContentGenerator* generator, void*) { return Generate(generator); });
  tables.Provide(PDFFormGetColorContext, [](QPD_Form* form) { return ResourcesOf(form); });
}

}  // namespace

void ProvideForms(FunctionTables& tables) {
  ProvideHandles(tables);
  ProvideList(tables);
  ProvideGenerators(tables);
}

}  // namespace host
