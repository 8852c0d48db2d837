// The road between the nodes of a document and qpdf's objects.
#pragma once

#include <cstdint>
#include <functional>
#include <qpdf/QPDFObjectHandle.hh>

#include "platform/host/pdf/object_store.h"

namespace host {

/// Makes nodes of what qpdf has read.
class ObjectReader {
 public:
  /// `last` is the highest number of the file.
  ObjectReader(ObjectStore& store, uint32_t last) : store_(store), last_(last) {}

  QPD_Object* Read(QPDFObjectHandle& object);

  /// True when a reference led beyond the last object. It was read as leading nowhere, because an object with its
  /// number may be made later.
  bool FoundStray() const { return foundStray_; }

 private:
  QPD_Object* ReadReference(const QPDFObjGen& target);
  QPD_Dictionary* ReadDictionary(QPDFObjectHandle& object);
  QPD_Array* ReadArray(QPDFObjectHandle& object);
  /// What a container holds: references stay references.
  QPD_Object* ReadBelow(QPDFObjectHandle& object);

  ObjectStore& store_;
  uint32_t last_;
  bool foundStray_ = false;
};

/// With the slash, and spelt so that qpdf writes it as it is.
std::string ToQpdfName(std::string_view name);

/// Spells the names and keys in an object that qpdf has read as `ToQpdfName` does, references not followed. True when
/// the object is such a name itself: the handle has another one then.
bool ProtectNumberSigns(QPDFObjectHandle& object);

/// Finds the object that a number stands for.
using ReferenceMaker = std::function<QPDFObjectHandle(uint32_t number)>;

/// A direct object for any node but a stream.
QPDFObjectHandle ToQpdf(QPD_Object* object, const ReferenceMaker& refer);

}  // namespace host
