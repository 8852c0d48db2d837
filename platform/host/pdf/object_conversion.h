// The road between the nodes of a document and qpdf's objects.
#pragma once

#include <cstdint>
#include <functional>
#include <qpdf/QPDFObjectHandle.hh>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>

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
  /// Reads an object that a container holds. References stay references.
  QPD_Object* ReadBelow(QPDFObjectHandle& object);

  ObjectStore& store_;
  uint32_t last_;
  bool foundStray_ = false;
};

/// The name with its slash, spelt so that qpdf writes it as it is.
std::string ToQpdfName(std::string_view name);

/// Spells the names and keys in an object that qpdf has read as `ToQpdfName` does, references not followed. True when
/// the object is such a name itself: the handle has another one then.
bool ProtectNumberSigns(QPDFObjectHandle& object);

/// Finds the object that a number stands for.
using ReferenceMaker = std::function<QPDFObjectHandle(uint32_t number)>;

/// Makes qpdf's objects of nodes.
class QpdfMaker {
 public:
  explicit QpdfMaker(ReferenceMaker refer) : refer_(std::move(refer)) {}

  /// Makes a direct object of any node but a stream.
  QPDFObjectHandle Make(QPD_Object* object);

 private:
  ReferenceMaker refer_;
  /// Makes an object for a container. Containers share what a structure has ten thousand times. An indirect object
  /// shares nothing, since qpdf numbers it.
  QPDFObjectHandle MakeBelow(QPD_Object* object);

  std::unordered_map<std::string, QPDFObjectHandle> names_;
  /// The arrays of one integer that containers share. Most elements hold one sequence, and each page counts these from
  /// 0.
  std::unordered_map<double, QPDFObjectHandle> loneIntegers_;
};

}  // namespace host
