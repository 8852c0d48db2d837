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

/// A name or key as qpdf spells it.
std::string WithSlash(std::string_view name);

/// Finds the object that a number stands for.
using ReferenceMaker = std::function<QPDFObjectHandle(uint32_t number)>;

/// A direct object for any node but a stream.
QPDFObjectHandle ToQpdf(QPD_Object* object, const ReferenceMaker& refer);

}  // namespace host
