#include "platform/host/application/attachments.h"

#include <filesystem>
#include <optional>

#include "platform/host/base/read_file.h"
#include "platform/host/pdf/document.h"
#include "platform/host/pdf/key_tree.h"
#include "platform/text/text.h"

namespace host {
namespace {

/// The name as bytes. A name tree compares these, so a name must always be encoded in the same way.
std::string KeyOf(std::u16string_view name) {
  QPD_Object* text = NewText(name);
  std::string key(text->Bytes());
  Release(text);
  return key;
}

/// The media type of the file. Archives ask for it, and other programs use it to open the file.
const char* MediaType(const std::filesystem::path& path) {
  const std::string extension = path.extension().string();
  return extension == ".html" || extension == ".htm" ? "text/html" : "application/octet-stream";
}

QPD_Stream* EmbeddedFile(std::string content, const char* mediaType) {
  QPD_Dictionary* parameters = NewDictionary();
  parameters->Set("Size", NewInteger(static_cast<int64_t>(content.size())));
  QPD_Dictionary* dictionary = NewDictionary();
  dictionary->Set("Type", NewName("EmbeddedFile"));
  dictionary->Set("Subtype", NewName(mediaType));
  dictionary->Set("Params", parameters);
  return NewStream(std::move(content), dictionary);
}

/// Adds the file to those that belong to the document as a whole. An archive has to name them.
void Associate(QPD_Dictionary* catalog, QPD_Dictionary* specification, const QPD_Object* old) {
  if (!catalog->Has("AF")) catalog->Set("AF", NewArray());
  QPD_Array* files = catalog->GetArray("AF");
  if (!files) return;
  for (int i = files->Count() - 1; old && i >= 0; --i)
    if (files->Value(i) == old) files->RemoveAt(i);
  files->Add(specification);
}

}  // namespace

bool HasAttachment(QPD_Document& document, std::u16string_view name) {
  QPD_Dictionary* catalog = document.Catalog();
  return catalog && NameTree(catalog->GetDictionary("Names"), "EmbeddedFiles").Find(KeyOf(name));
}

bool AttachFile(QPD_Document& document, const std::string& path, std::u16string_view description) {
  QPD_Dictionary* catalog = document.Catalog();
  std::optional<std::string> content = ReadFile(path);
  if (!catalog || !content) return false;

  QPD_Stream* stream = EmbeddedFile(*std::move(content), MediaType(path));
  document.Add(stream);
  QPD_Dictionary* files = NewDictionary();
  files->Set("F", stream);
  files->Set("UF", stream);

  const std::u16string name = text::FromUtf8(std::filesystem::path(path).filename().string());
  QPD_Dictionary* specification = NewDictionary();
  specification->Set("Type", NewName("Filespec"));
  specification->Set("F", NewText(name));
  specification->Set("UF", NewText(name));
  if (!description.empty()) specification->Set("Desc", NewText(description));
  specification->Set("EF", files);
  specification->Set("AFRelationship", NewName("Unspecified"));
  document.Add(specification);

  if (!catalog->GetDictionary("Names")) catalog->Set("Names", NewDictionary());
  NameTree attached(catalog->GetDictionary("Names"), "EmbeddedFiles");
  Associate(catalog, specification, attached.Find(KeyOf(name)));
  attached.Set(KeyOf(name), specification);
  return true;
}

}  // namespace host
