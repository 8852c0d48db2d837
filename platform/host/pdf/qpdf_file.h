// The file behind a document, which qpdf reads and writes. Nothing is thrown out of here.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <qpdf/QPDF.hh>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "platform/host/pdf/document.h"
#include "platform/host/pdf/object_store.h"

namespace host {

class QpdfFile {
 public:
  /// Null with the reason and a text for people when the file cannot be opened.
  static std::unique_ptr<QpdfFile> Open(const std::string& path, const std::string& password, OpenFailure* failure,
                                        std::string* message);
  /// A new document without pages.
  static std::unique_ptr<QpdfFile> Create();

  /// The highest number of an object in the file that was opened.
  uint32_t LastNumber() const { return last_; }
  /// Puts the node of an object into the store; a null object when the file does not have it. Others that stand packed
  /// together with it may come along. `mended` takes the numbers of those that qpdf would write otherwise, because they
  /// are damaged or refer to an object beyond the last one.
  void Read(uint32_t number, ObjectStore& store, std::vector<uint32_t>* mended);
  QPD_Dictionary* ReadTrailer(ObjectStore& store);
  /// Data as stored or with its filters undone, as `QPD_Stream` promises it.
  std::string StreamData(uint32_t number, bool decode, bool* complete);

  bool IsEncrypted() const { return qpdf_.isEncrypted(); }
  uint32_t Permissions() const;
  /// What qpdf had to complain about since the last call.
  std::vector<std::string> TakeWarnings();

  /// True when objects that may not have been read refer to numbers beyond the last object.
  bool HasStrayReferences();
  void Replace(uint32_t number, QPD_Object* object);
  void ReplaceTrailer(QPD_Dictionary* trailer);
  /// False, with a text for people, when the file could not be written.
  bool Write(const std::string& path, std::string* message);

 private:
  QpdfFile();
  void ReadTable();
  QPDFObjectHandle Get(uint32_t number);
  /// Reads the objects that stand in one object stream, as far as they are sound. Once for each stream.
  void Unpack(uint32_t stream, ObjectStore& store, std::vector<uint32_t>* mended);
  /// The object stream that holds the object; 0 when none does.
  uint32_t StreamOf(uint32_t number) const;

  QPDF qpdf_;
  uint32_t last_ = 0;
  /// Generations of the objects that have another one than 0.
  std::unordered_map<uint32_t, int> generations_;
  /// Objects in object streams, in ascending order, with the numbers of the streams.
  std::vector<std::pair<uint32_t, uint32_t>> packed_;
  std::unordered_set<uint32_t> unpacked_;
};

}  // namespace host
