/*
 * Registers the entry points that write page objects to a file and read them back from a byte
 * buffer. Writers and readers are made with `new` here and live until their release function
 * deletes them.
 */
#include "platform/host/content/object_file.h"
#include "platform/host/content/provide_parts.h"
#include "platform/interface/page_object_file.h"

namespace host {

void ProvideObjectFiles(FunctionTables& tables) {
  tables.Provide(PageObjectWriterNew, [](QPD_Page*) { return new QPD_PageObjectWriter(); });
  tables.Provide(PageObjectWriterRelease, [](QPD_PageObjectWriter* writer) { delete writer; });
  tables.Provide(PageObjectWriterAdd, [](QPD_PageObjectWriter* writer, QPD_PageObject* object) -> int {
    return object && writer->Add(*object);
  });
  tables.Provide(PageObjectWriterSetFile,
                 [](QPD_PageObjectWriter* writer, QS_FileAccess* file) { writer->SetFile(file); });
  tables.Provide(PageObjectReaderNew, [](QPD_PageObjectHolder* list, const uint8_t* buffer, uint32_t length) {
    // A null buffer is read as empty, whatever length came with it.
    const std::string_view bytes(reinterpret_cast<const char*>(buffer), buffer ? length : 0);
    return new QPD_PageObjectReader(list, bytes);
  });
  tables.Provide(PageObjectReaderRelease, [](QPD_PageObjectReader* reader) { delete reader; });
  tables.Provide(PageObjectReaderGetNext, [](QPD_PageObjectReader* reader, QPD_PageObject** object) {
    // The caller takes over the object through the raw pointer. With a null `object` the reader
    // does not advance.
    if (object) *object = reader->Next().release();
  });
}

}  // namespace host
