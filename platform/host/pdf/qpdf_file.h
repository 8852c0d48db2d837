// The file behind a document, which qpdf reads and writes. Nothing is thrown out of here.
#pragma once

#include <cstdint>
#include <cstdio>
#include <functional>
#include <memory>
#include <qpdf/QPDF.hh>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "platform/host/pdf/document.h"
#include "platform/host/pdf/file_input.h"
#include "platform/host/pdf/object_conversion.h"
#include "platform/host/pdf/object_store.h"
#include "platform/host/pdf/stream_filters.h"

namespace host {

class QpdfFile {
 public:
  /// Opens a file. Null, with the reason and a text for people, when that is not possible.
  static std::unique_ptr<QpdfFile> Open(const std::string& path, const std::string& password, OpenFailure* failure,
                                        std::string* message);
  /// Makes a document without pages.
  static std::unique_ptr<QpdfFile> Create();

  /// The size of the file that was opened, in bytes.
  uint64_t Size() const { return input_ ? input_->Size() : 0; }
  FileVersion Version() const { return input_ ? input_->Version() : FileVersion(); }
  /// True when another program has written into the file since it was opened.
  bool HasChanged() const { return input_ && input_->HasChanged(); }
  /// The highest number of an object in the file that was opened.
  uint32_t LastNumber() const { return last_; }
  bool Has(uint32_t number) const { return Find(number) != nullptr; }
  /// Puts the node of an object into the store; a null object when it cannot be read. Others that stand packed together
  /// with it may come along. `mended` takes the numbers of those that qpdf would write otherwise, because they
  /// are damaged or refer to an object beyond the last one.
  void Read(uint32_t number, ObjectStore& store, std::vector<uint32_t>* mended);
  QPD_Dictionary* ReadTrailer(ObjectStore& store);
  /// The data of a stream as stored or with its filters undone, as `QPD_Stream` promises it.
  std::string StreamData(uint32_t number, StreamForm form, bool* complete, size_t most = SIZE_MAX);

  /// True when the file that was opened has a string in hexadecimal digits at exactly that place.
  bool HasHexString(uint64_t begin, uint64_t end);

  bool IsEncrypted() const { return qpdf_.isEncrypted(); }
  uint32_t Permissions();

  /// Call it before anything is replaced: qpdf reads all objects, because it will write them. True when some refer to
  /// numbers beyond the last object.
  bool ReadRest();
  void Replace(uint32_t number, QPD_Object* object);
  void ReplaceTrailer(QPD_Dictionary* trailer);
  /// True when the header names a version after PDF 1.7.
  bool IsAfterPdf17() const { return qpdf_.getPDFVersion() > "1.7"; }
  void WriteUnencrypted() { keepsEncryption_ = false; }
  /// Writes the document and returns the version of the new file. Nothing, with a text for people, when that was not
  /// possible. A file of a later version whose catalog says "Version" 1.7 gets that header.
  std::optional<FileVersion> Write(const std::string& path, std::string* message);
  /// True while the document is as it was opened: it is not new, and nothing was replaced.
  bool IsAsOpened() const { return input_ && !isReplaced_; }
  /// Writes the very bytes that were opened.
  std::optional<FileVersion> Copy(const std::string& path, std::string* message);

 private:
  QpdfFile();
  std::optional<FileVersion> WriteBy(const std::function<void(FILE*)>& write, const std::string& path,
                                     std::string* message);
  void WriteObjects(FILE* stream);
  void ReadTable();
  QPDFObjectHandle Get(uint32_t number);
  /// Reads an object that stands by itself; null when it is a stream, encrypted or unsound.
  QPD_Object* ReadPlain(uint32_t number, uint64_t offset, ObjectStore& store, std::vector<uint32_t>* mended);
  /// Reads the objects that stand in one object stream, as far as they are sound. Done once for each stream.
  void Unpack(uint32_t stream, ObjectStore& store, std::vector<uint32_t>* mended);

  /// Where an object stands: at an offset of the file, or in an object stream.
  struct Place {
    uint32_t number;
    uint32_t stream;
    uint64_t offset;
  };
  /// The place of the object; null when the file does not have it.
  const Place* Find(uint32_t number) const;

  /// The bytes of the file; null for a new document.
  std::shared_ptr<FileInput> input_;
  QPDF qpdf_;
  QpdfMaker maker_{[this](uint32_t number) { return Get(number); }};
  uint32_t last_ = 0;
  bool keepsEncryption_ = true;
  /// True when the attachments have another encryption than the rest, or alone have one. qpdf neither reads nor writes
  /// that.
  bool locksFilesApart_ = false;
  bool isReplaced_ = false;
  /// The generations of the objects that have another one than 0.
  std::unordered_map<uint32_t, int> generations_;
  /// The objects of the file in ascending order.
  std::vector<Place> places_;
  /// The object streams that were read.
  std::unordered_set<uint32_t> unpacked_;
};

}  // namespace host
