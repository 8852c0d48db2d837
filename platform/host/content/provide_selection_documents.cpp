/*
 * Registers the entry points that build a new document out of a selection. `AddPage` has to come
 * before `Add`, which does nothing until the builder has a source page. Objects are then copied
 * into a target list, and the page's content is written when the page is finished.
 */
#include "platform/host/base/arrays.h"
#include "platform/host/content/provide_parts.h"
#include "platform/host/content/selection_document.h"
#include "platform/interface/document_writer.h"

namespace host {

void ProvideSelectionDocuments(FunctionTables& tables) {
  tables.Provide(SelectionDocBuilderNew, [](QPD_Document*) { return new QPD_SelectionDocBuilder(); });
  tables.Provide(SelectionDocBuilderRelease, [](QPD_SelectionDocBuilder* builder) { delete builder; });
  tables.Provide(SelectionDocBuilderAddPage,
                 [](QPD_SelectionDocBuilder* builder, QPD_Page* source, int) { return builder->AddPage(source); });
  tables.Provide(SelectionDocBuilderAddObject, [](QPD_SelectionDocBuilder* builder, QPD_PageObjectHolder* target,
                                                  QS_PtrArray* forms, QPD_PageObject* object) {
    if (!target || !object) return;
    // The forms keep their order, which must be from the outermost to the innermost. A null array
    // means that no form surrounds the object.
    std::vector<QPD_Form*> around;
    if (forms)
      for (void* form : forms->values) around.push_back(static_cast<QPD_Form*>(form));
    builder->Add(target, around, *object);
  });
  tables.Provide(SelectionDocBuilderFinishPage, [](QPD_SelectionDocBuilder*, QPD_Page* page) {
    // Adding objects fills the list of the page; this call turns the list into content.
    if (page) page->Content()->Write();
  });
  tables.Provide(SelectionDocBuilderFinish, [](QPD_SelectionDocBuilder*) {});
  tables.Provide(SelectionDocBuilderGetDocument, [](QPD_SelectionDocBuilder* builder) { return builder->Document(); });
}

}  // namespace host
