#include "engine/tagtree/tag_af_mgr_impl.h"

#include <algorithm>
#include <unordered_set>

#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/pdf_stream.h"
#include "platform/interface/string_helpers.h"

namespace lumarch {

namespace {

std::u16string GetText(QPD_Dictionary* dictionary, const char* key) {
  return HostText(PDFDictionaryGetUnicodeText, dictionary, key);
}

/// Returns the file's name. Some writers store it as plain UTF-8, which is no text string.
std::u16string GetUnicodeFileName(QPD_Dictionary* fileSpec) {
  const std::string bytes = HostBytes(PDFDictionaryGetString, fileSpec, "UF");
  const std::u16string name = Utf8ToWide(bytes);
  const bool hasMark = name.starts_with(u'\uFEFF');
  return WideToUtf8(name) == bytes ? name.substr(hasMark ? 1 : 0) : GetText(fileSpec, "UF");
}

void SetText(QPD_Dictionary* dictionary, const char* key, const std::u16string& text) {
  PDFDictionarySetUnicodeText(dictionary, key, text.c_str());
}

void SetName(QPD_Dictionary* dictionary, const char* key, const std::u16string& name) {
  PDFDictionarySetName(dictionary, key, WideToUtf8(name).c_str());
}

QPD_Stream* FindStream(QPD_Dictionary* fileSpec) {
  QPD_Dictionary* embedded = PDFDictionaryGetDict(fileSpec, "EF");
  QPD_Stream* stream = PDFDictionaryGetStream(embedded, "UF");
  return stream ? stream : PDFDictionaryGetStream(embedded, "F");
}

std::u16string GetMediaType(QPD_Dictionary* fileSpec) {
  QPD_Stream* stream = FindStream(fileSpec);
  const std::u16string type = stream ? GetText(PDFStreamGetDict(stream), "Subtype") : std::u16string();
  return type.empty() ? GetText(PDFDictionaryGetDict(fileSpec, "EF"), "Subtype") : type;
}

TagAFObject ReadRecord(QPD_Dictionary* fileSpec) {
  return {.type = GetText(fileSpec, "Type"),
          .fileSystem = GetText(fileSpec, "FS"),
          .fileName = GetText(fileSpec, "F"),
          .unicodeFileName = GetUnicodeFileName(fileSpec),
          .relationship = GetText(fileSpec, "AFRelationship"),
          .mediaType = GetMediaType(fileSpec),
          .description = GetText(fileSpec, "Desc"),
          .fileSpec = fileSpec};
}

/// Writes only what differs from the document, since reading a text may have lost some of what is there.
void Write(const TagAFObject& file) {
  const TagAFObject old = ReadRecord(file.fileSpec);
  const auto write = [](QPD_Dictionary* dictionary, const char* key, const std::u16string& text,
                        const std::u16string& before, auto set) {
    if (text == before) return;
    if (text.empty()) {
      PDFDictionaryRemoveKey(dictionary, key);
    } else {
      set(dictionary, key, text);
    }
  };
  write(file.fileSpec, "Type", u"Filespec", old.type, SetName);
  write(file.fileSpec, "F", file.fileName, old.fileName, SetText);
  write(file.fileSpec, "UF", file.unicodeFileName, old.unicodeFileName, SetText);
  write(file.fileSpec, "AFRelationship", file.relationship, old.relationship, SetName);
  write(file.fileSpec, "FS", file.fileSystem, old.fileSystem, SetName);
  write(file.fileSpec, "Desc", file.description, old.description, SetText);
  if (QPD_Stream* stream = FindStream(file.fileSpec))
    write(PDFStreamGetDict(stream), "Subtype", file.mediaType, old.mediaType, SetName);
}

/// Returns the file specifications of "AF" in their order, however they are nested.
std::vector<QPD_Dictionary*> ListFileSpecs(QPD_Dictionary* element) {
  std::vector<QPD_Dictionary*> fileSpecs;
  // A damaged file may have an array that holds itself.
  std::unordered_set<QPD_Array*> seen;
  for (std::vector<QPD_Object*> open = {PDFDictionaryGetElementValue(element, "AF")}; !open.empty();) {
    QPD_Object* value = open.back();
    open.pop_back();
    if (PDFObjectGetType(value) == kPDFDictionary) fileSpecs.push_back(PDFObjectGetDict(value));
    QPD_Array* array = PDFObjectGetArray(value);
    if (!seen.insert(array).second) continue;
    for (int i = PDFArrayGetCount(array) - 1; i >= 0; --i) open.push_back(PDFArrayGetElementValue(array, i));
  }
  return fileSpecs;
}

/// Writes "AF" as a flat array that no other element shares. Without files the entry goes.
void StoreFileSpecs(QPD_Document* document, QPD_Dictionary* element, const std::vector<QPD_Dictionary*>& fileSpecs) {
  if (fileSpecs.empty()) return PDFDictionaryRemoveKey(element, "AF");
  QPD_Array* array = PDFArrayNew();
  for (QPD_Dictionary* fileSpec : fileSpecs) {
    // Records know their file specification by its handle, which only an object of its own keeps.
    PDFDocumentAddIndirectObject(document, AsObject(fileSpec));
    PDFArrayAdd(array, AsObject(fileSpec), document);
  }
  PDFDictionarySetAt(element, "AF", AsObject(array), document);
}

}  // namespace

void CTagAFMgr::Reload() {
  files_.clear();
  for (QPD_Dictionary* fileSpec : ListFileSpecs(element_))
    files_.push_back(std::make_shared<TagAFObject>(ReadRecord(fileSpec)));
}

CTagAFMgr::File CTagAFMgr::GetAt(int index) { return index >= 0 && index < GetCount() ? files_[index] : nullptr; }

bool CTagAFMgr::Add(const File& file) {
  if (!element_ || !file || file->fileSpec) return false;
  QPD_Dictionary* streamDictionary = PDFDictionaryNew();
  PDFDictionarySetName(streamDictionary, "Type", "EmbeddedFile");
  if (!file->mediaType.empty()) SetName(streamDictionary, "Subtype", file->mediaType);
  QPD_Stream* stream = PDFStreamNew(nullptr, 0, streamDictionary);
  PDFDocumentAddIndirectObject(document_, AsObject(stream));

  file->fileSpec = PDFDictionaryNew();
  Write(*file);
  QPD_Dictionary* embedded = PDFDictionaryNew();
  PDFDictionarySetReferenceTo(embedded, "F", document_, AsObject(stream));
  PDFDictionarySetAt(file->fileSpec, "EF", AsObject(embedded), document_);
  std::vector<QPD_Dictionary*> fileSpecs = ListFileSpecs(element_);
  fileSpecs.push_back(file->fileSpec);
  StoreFileSpecs(document_, element_, fileSpecs);
  files_.push_back(file);
  return true;
}

bool CTagAFMgr::UpdateAt(int index) {
  const File file = GetAt(index);
  if (!file || !file->fileSpec) return false;
  Write(*file);
  // The element may list one file twice.
  for (const File& other : files_)
    if (other != file && other->fileSpec == file->fileSpec) *other = *file;
  return true;
}

bool CTagAFMgr::RemoveAt(int index) {
  const File file = GetAt(index);
  if (!file) return false;
  std::vector<QPD_Dictionary*> fileSpecs = ListFileSpecs(element_);
  const auto place = std::ranges::find(fileSpecs, file->fileSpec);
  if (place == fileSpecs.end()) return false;
  fileSpecs.erase(place);
  StoreFileSpecs(document_, element_, fileSpecs);
  file->fileSpec = nullptr;
  files_.erase(files_.begin() + index);
  return true;
}

bool CTagAFMgr::EmbedFile(const File& file, QPD_Stream* stream) {
  if (!file || !file->fileSpec || !stream) return false;
  PDFDocumentAddIndirectObject(document_, AsObject(stream));
  if (!PDFDictionaryGetDict(file->fileSpec, "EF"))
    PDFDictionarySetAt(file->fileSpec, "EF", AsObject(PDFDictionaryNew()), document_);
  QPD_Dictionary* embedded = PDFDictionaryGetDict(file->fileSpec, "EF");
  for (const char* key : {"F", "UF"}) PDFDictionarySetReferenceTo(embedded, key, document_, AsObject(stream));
  return true;
}

QPD_Stream* CTagAFMgr::GetEmbeddedFile(const File& file) { return file ? FindStream(file->fileSpec) : nullptr; }

bool CTagAFMgr::RemoveEmbeddedFile(const File& file) {
  if (!file || !file->fileSpec) return false;
  QPD_Dictionary* embedded = PDFDictionaryGetDict(file->fileSpec, "EF");
  for (const char* key : {"F", "UF"}) PDFDictionaryRemoveKey(embedded, key);
  return true;
}

}  // namespace lumarch
