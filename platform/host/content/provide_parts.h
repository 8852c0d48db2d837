// The operations on page content, a function for each subject.
#pragma once

#include "platform/host/base/function_tables.h"

namespace host {

void ProvidePages(FunctionTables& tables);               // pdf_page.h
void ProvideForms(FunctionTables& tables);               // pdf_form.h
void ProvidePageObjects(FunctionTables& tables);         // page_object.h, image.h without decoding
void ProvideTextObjects(FunctionTables& tables);         // text_object.h
void ProvideMarks(FunctionTables& tables);               // content_mark.h
void ProvideSelectionDocuments(FunctionTables& tables);  // the builder of document_writer.h

}  // namespace host
