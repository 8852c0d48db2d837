#pragma once

#include "platform/host/base/function_tables.h"

namespace host {

/// Provides the operations of PDF objects and documents: pdf_object.h to pdf_document.h, DocWriter, and the metadata in
/// xml.h.
void ProvidePdf(FunctionTables& tables);

}  // namespace host
