#include "engine/tagtree/tag_af_mgr_impl.h"

#include "platform/interface/holders.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/pdf_stream.h"
#include "platform/interface/string_helpers.h"

namespace lumarch {

namespace {

/// Arrays within arrays; a damaged file may have one that holds itself.
constexpr int kMaxDepth = 10;

std::u16string GetText(QPD_Dictionary* dictionary, const char* key) {
  return HostText(PDFDictionaryGetUnicodeText, dictionary, key);
}

/// Some writers store the name as plain UTF-8, which is no text string.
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

/// Only what differs from the document: reading a text may have lost some of what is there.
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
  if (old.type.empty()) PDFDictionarySetName(file.fileSpec, "Type", "Filespec");
  write(file.fileSpec, "F", file.fileName, old.fileName, SetText);
  write(file.fileSpec, "UF", file.unicodeFileName, old.unicodeFileName, SetText);
  write(file.fileSpec, "AFRelationship", file.relationship, old.relationship, SetName);
  write(file.fileSpec, "FS", file.fileSystem, old.fileSystem, SetName);
  write(file.fileSpec, "Desc", file.description, old.description, SetText);
  if (QPD_Stream* stream = FindStream(file.fileSpec))
    write(PDFStreamGetDict(stream), "Subtype", file.mediaType, old.mediaType, SetName);
}

/// Adds the entries of "AF", however they are nested, to a new array.
void CopyEntries(QPD_Document* document, QPD_Object* value, QPD_Array* copy, int depth = 0) {
  QPD_Array* array = PDFObjectGetArray(value);
  if (!value || depth > kMaxDepth) return;
  if (!array) {
    // Records know their file specification by its handle, which only an object of its own keeps.
    if (PDFObjectGetType(value) == kPDFDictionary) PDFDocumentAddIndirectObject(document, value);
    PDFArrayAdd(copy, value, document);
  }
  const int count = PDFArrayGetCount(array);
  for (int i = 0; i < count; ++i) CopyEntries(document, PDFArrayGetElementValue(array, i), copy, depth + 1);
}

}  // namespace

void CTagAFMgr::Reload() {
  files_.clear();
  Read(PDFDictionaryGetElementValue(element_, "AF"), 0);
}

void CTagAFMgr::Read(QPD_Object* value, int depth) {
  if (!value || depth > kMaxDepth) return;
  if (QPD_Array* array = PDFObjectGetArray(value)) {
    const int count = PDFArrayGetCount(array);
    for (int i = 0; i < count; ++i) Read(PDFArrayGetElementValue(array, i), depth + 1);
    return;
  }
  if (PDFObjectGetType(value) != kPDFDictionary) return;
  files_.push_back(std::make_shared<TagAFObject>(ReadRecord(PDFObjectGetDict(value))));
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
  PDFDocumentAddIndirectObject(document_, AsObject(file->fileSpec));
  PDFArrayAdd(MakeOwnArray(), AsObject(file->fileSpec), document_);
  files_.push_back(file);
  return true;
}

QPD_Array* CTagAFMgr::MakeOwnArray() {
  QPD_Array* array = PDFArrayNew();
  QPD_Object* value = PDFDictionaryGetElementValue(element_, "AF");
  if (PDFObjectGetArray(value) || PDFObjectGetType(value) == kPDFDictionary) CopyEntries(document_, value, array);
  PDFDictionarySetAt(element_, "AF", AsObject(array), document_);
  return array;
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
  QPD_Array* array = MakeOwnArray();
  int place = 0;
  while (place < PDFArrayGetCount(array) && PDFArrayGetElementValue(array, place) != AsObject(file->fileSpec)) ++place;
  if (place == PDFArrayGetCount(array)) return false;
  PDFArrayRemoveAt(array, place);
  if (PDFArrayGetCount(array) == 0) PDFDictionaryRemoveKey(element_, "AF");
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
