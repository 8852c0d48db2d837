/*
 * Reads, changes, copies and makes the nodes of PDF objects. Reading calls resolve a reference
 * first, then cast by the type tag, and answer null or a neutral value for another kind. Changes
 * in place let the change log note the old value, write the new one and then touch the document.
 * Take decides what a container really stores: the node itself, a copy or a reference. Whether a
 * document keeps the node decides which name table it uses and whether changes are reported.
 */
#include "platform/host/pdf/object.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "platform/host/base/pdf_text.h"
#include "platform/host/pdf/change_log.h"
#include "platform/host/pdf/document.h"
#include "platform/host/pdf/object_store.h"
#include "platform/host/pdf/values.h"

using namespace host;

namespace {

/// The node as its own type when it is of that kind.
template <typename Node>
Node* As(QPD_Object* object, PDFObjectType type) {
  // The cast is unchecked, so the tag has to match the real type. Null passes through, which lets
  // callers hand in the result of Resolve directly.
  return object && object->type == type ? static_cast<Node*>(object) : nullptr;
}

}  // namespace

// One step is enough, so references cannot send this into a loop. It uses `document_` and not
// Document(), so a new reference that nobody keeps yet can be followed, too.
QPD_Object* QPD_Object::Resolve() {
  QPD_Object* object = this;
  // An indirect object is never a reference itself.
  if (type == kPDFReference) object = document_ ? document_->Object(Target()) : nullptr;
  return object && object->type != kPDFNull ? object : nullptr;
}

QPD_Dictionary* QPD_Object::Dictionary() {
  QPD_Object* object = Resolve();
  if (auto* stream = As<QPD_Stream>(object, kPDFStream)) return stream->Dict();
  return As<QPD_Dictionary>(object, kPDFDictionary);
}

QPD_Array* QPD_Object::Array() { return As<QPD_Array>(Resolve(), kPDFArray); }

QPD_Stream* QPD_Object::Stream() { return As<QPD_Stream>(Resolve(), kPDFStream); }

bool QPD_Object::Boolean(bool otherwise) {
  const auto* boolean = As<BooleanObject>(Resolve(), kPDFBoolean);
  return boolean ? boolean->value : otherwise;
}

double QPD_Object::Number(double otherwise) {
  const auto* number = As<NumberObject>(Resolve(), kPDFNumber);
  return number ? number->value : otherwise;
}

int QPD_Object::Integer(int otherwise) {
  QPD_Object* object = Resolve();
  // A boolean counts as 1 or 0 here, while Number gives `otherwise` for it.
  if (const auto* boolean = As<BooleanObject>(object, kPDFBoolean)) return boolean->value;
  const auto* number = As<NumberObject>(object, kPDFNumber);
  if (!number) return otherwise;
  using Limits = std::numeric_limits<int>;
  // Converting a double outside the range of int is undefined, so it is clamped first: 3e9 gives
  // 2147483647. Fractions are cut off, 2.9 to 2 and -2.9 to -2.
  return static_cast<int>(std::clamp<double>(number->value, Limits::min(), Limits::max()));
}

// The view points into the node or its name table. For a string it ends with the next SetBytes.
std::string_view QPD_Object::Bytes() {
  QPD_Object* object = Resolve();
  if (const auto* string = As<StringObject>(object, kPDFString)) return string->bytes;
  if (const auto* name = As<NameObject>(object, kPDFName)) return name->name;
  return {};
}

std::u16string QPD_Object::Text() {
  QPD_Object* object = Resolve();
  if (!object) return {};
  // A long text may be stored as a stream, whose filters have to be undone before the bytes are
  // text.
  if (object->type == kPDFStream) return DecodePdfText(object->Stream()->Decoded());
  const std::string_view bytes = object->Bytes();
  return object->type == kPDFName ? DecodeForeignText(bytes) : DecodePdfText(bytes);
}

// A string with the same bytes is no match.
bool QPD_Object::IsName(std::string_view name) {
  const auto* object = As<NameObject>(Resolve(), kPDFName);
  return object && object->name == name;
}

uint32_t QPD_Object::Target() const {
  return type == kPDFReference ? static_cast<const ReferenceObject*>(this)->target : 0;
}

bool QPD_Object::IsInteger() {
  const auto* number = As<NumberObject>(Resolve(), kPDFNumber);
  return number && number->IsInteger();
}

void QPD_Object::SetNumber(double value) {
  auto* number = As<NumberObject>(this, kPDFNumber);
  if (!number) return;
  // The log has to see the node before the value is overwritten.
  if (ChangeLog* log = ChangeLog::Of(Document())) log->NoteValue(this);
  // PDF cannot write infinity or NaN, so they become 0. The spelling in `written` belongs to the
  // old value and is cleared with it.
  number->value = std::isfinite(value) ? value : 0;
  *number->written = '\0';
  Touch();
}

void QPD_Object::SetBytes(std::string_view bytes) {
  if (type != kPDFString && type != kPDFName) return;
  if (ChangeLog* log = ChangeLog::Of(Document())) log->NoteValue(this);
  if (auto* string = As<StringObject>(this, kPDFString)) {
    string->bytes = bytes;
  } else {
    // The spelling goes into the table that fits the node's lifetime, as a name must not outlive
    // its table.
    static_cast<NameObject*>(this)->name = Names().Intern(bytes);
  }
  Touch();
}

void QPD_Object::Touch() {
  // A new node has no document to tell.
  if (kept_) document_->Touch(this);
}

NameTable& QPD_Object::Names() { return kept_ ? document_->Store().Names() : NameTable::Shared(); }

// Callers must store the node that is returned, which may differ from the one passed in. For a new
// stream put into a kept dictionary, the document adds the stream under a number, say 12, and the
// dictionary gets a reference to 12.
QPD_Object* QPD_Object::Take(QPD_Object* value) {
  bool held = value->container != nullptr;
  // Walking up from this container finds a value that would end up inside itself. Putting a direct
  // dictionary into an array below it stores a copy, so containers never form a ring.
  for (QPD_Object* around = this; around && !held; around = around->container) held = around == value;
  // This test comes before the one for copies: an indirect object is shared by reference even when
  // it lies around this container.
  if (value->number) {
    // Nodes go when their document closes, so a direct one from another document is copied below.
    // One taken out of a container of the same document is stored again as it is.
    value = NewReference(value->document_, value->number);
  } else if (held || (value->kept_ && kept_ && value->document_ != document_)) {
    value = value->Clone();
  }
  // PDF allows streams only as indirect objects. A container that no document keeps has nowhere to
  // add one, so there the stream is held directly for now.
  if (kept_ && value->type == kPDFStream) value = NewReference(document_, document_->Add(value));
  value->container = this;
  if (kept_) document_->Store().Adopt(value);
  return value;
}

// The copy has no number and no container, even when the original is indirect. References are
// copied and not followed, so the recursion ends even where objects refer to each other in a
// circle.
QPD_Object* QPD_Object::Clone() {
  switch (type) {
    case kPDFBoolean:
      return NewBoolean(static_cast<BooleanObject*>(this)->value);
    case kPDFNumber: {
      const auto* number = static_cast<NumberObject*>(this);
      // The spelling is copied along with the value, so 3.0 does not turn into an integer.
      return ObjectStore::New<NumberObject>(number->value, number->written);
    }
    case kPDFString:
      return NewString(Bytes());
    case kPDFName:
      return NewName(Bytes());
    case kPDFArray: {
      QPD_Array* copy = NewArray();
      // The element is copied before Add, so Take finds a free node and has no reason to copy it
      // again.
      for (QPD_Object* element : static_cast<QPD_Array*>(this)->Elements()) copy->Add(element->Clone());
      return copy;
    }
    case kPDFDictionary: {
      QPD_Dictionary* copy = NewDictionary();
      for (const auto& [key, value] : static_cast<QPD_Dictionary*>(this)->Entries()) copy->Set(key, value->Clone());
      return copy;
    }
    case kPDFStream: {
      auto* stream = static_cast<QPD_Stream*>(this);
      // Data and dictionary are copied in stored form, so "Filter" still describes the bytes and
      // nothing has to be decoded.
      return NewStream(stream->Raw(), static_cast<QPD_Dictionary*>(stream->Dict()->Clone()));
    }
    case kPDFReference:
      return NewReference(document_, static_cast<ReferenceObject*>(this)->target);
    case kPDFNull:
      break;
  }
  return NewNull();
}

namespace host {

QPD_Object* NewNull() { return ObjectStore::New<NullObject>(); }
QPD_Object* NewBoolean(bool value) { return ObjectStore::New<BooleanObject>(value); }
QPD_Object* NewInteger(int64_t value) { return NewNumber(static_cast<double>(value)); }
QPD_Object* NewNumber(double value) { return ObjectStore::New<NumberObject>(std::isfinite(value) ? value : 0); }
QPD_Object* NewString(std::string_view bytes) {
  // No document provides memory for a new node, so its bytes come from the global heap.
  return ObjectStore::New<StringObject>(bytes, std::pmr::new_delete_resource());
}
QPD_Object* NewText(std::u16string_view text) { return NewString(EncodePdfText(text)); }
// The shared table lives as long as the process, so the name stays valid whichever document takes
// the node, or none.
QPD_Object* NewName(std::string_view name) { return ObjectStore::New<NameObject>(NameTable::Shared().Intern(name)); }
QPD_Object* NewReference(QPD_Document* document, uint32_t number) {
  return ObjectStore::NewReference(document, number);
}
QPD_Array* NewArray() { return ObjectStore::New<QPD_Array>(std::pmr::new_delete_resource()); }
QPD_Dictionary* NewDictionary() { return ObjectStore::New<QPD_Dictionary>(std::pmr::new_delete_resource()); }

QPD_Stream* NewStream(std::string data, QPD_Dictionary* dictionary) {
  if (!dictionary) dictionary = NewDictionary();
  // A dictionary has only one container. One that already belongs to something is copied, and the
  // original stays where it is; a free one is taken over.
  const bool isHeld = dictionary->container || dictionary->Document();
  if (isHeld) dictionary = static_cast<QPD_Dictionary*>(dictionary->Clone());
  auto* stream = ObjectStore::New<QPD_Stream>(dictionary);
  // SetRaw and not SetData, because the bytes are already as "Filter" says.
  stream->SetRaw(std::move(data));
  return stream;
}

void Release(QPD_Object* object) { ObjectStore::Free(object); }

}  // namespace host
