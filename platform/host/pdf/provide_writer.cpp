/*
 * Binds a writer, which merely points to its document, to the operations that save a copy.
 */
#include "platform/host/base/strings.h"
#include "platform/host/pdf/document.h"
#include "platform/host/pdf/provide_parts.h"
#include "platform/interface/document_writer.h"
#include "platform/text/paths.h"

// Doesn't own the document, which has to outlive it.
struct QPD_DocWriter {
  QPD_Document* document;
};

namespace host {

void ProvideWriter(FunctionTables& tables) {
  tables.Provide(DocWriterNew, [](QPD_Document* document) { return new QPD_DocWriter{document}; });
  tables.Provide(DocWriterDestroy, [](QPD_DocWriter* writer) { delete writer; });
  // Does nothing, since every save writes the document as it stands in memory.
  tables.Provide(DocWriterPrepare, [](QPD_DocWriter*) {});
  tables.Provide(DocWriterSave, [](QPD_DocWriter* writer, const char16_t* path, uint32_t) -> int {
    const std::string target = text::RealPath(View(path));
    // An empty result of RealPath means failure, and nothing is written then.
    return !target.empty() && writer->document->SaveCopy(target);
  });
}

}  // namespace host
