/*
 * Reads the form's signature fields and the catalog's permissions to tell how far signatures bind
 * a document. IsSigned and IsCertifiedAsFinal both end in IsInPlace, which tests a single
 * signature against the file, while usage rights are judged by the mere presence of their keys.
 * DropUsageRights alone changes the document.
 */
#include "platform/host/application/signatures.h"

#include <algorithm>

#include "platform/host/annotations/interactive_form.h"
#include "platform/host/pdf/document.h"
#include "platform/host/pdf/qpdf_file.h"

namespace host {
namespace {

/// True when the signature covers the file: all but its own bytes, which must stand between the two ranges. They stand
/// elsewhere once a program has written the file anew.
bool IsInPlace(QPD_Document& document, const QPD_Dictionary* signature) {
  // The array holds offset and length of the first range, then of the second. With 0, 100, 300, 50
  // the gap runs from 100 (0 + 100) to 300, and the signature's hex string must stand there.
  const QPD_Array* ranges = signature ? signature->GetArray("ByteRange") : nullptr;
  if (!ranges || ranges->Count() < 4) return false;
  const auto number = [&](int i) {
    constexpr double kMost = 1e15;
    QPD_Object* value = ranges->Value(i);
    // Clamped before the cast, since a negative or huge double has no defined value as an unsigned
    // integer. The limit also keeps the sum of two numbers from overflowing. A missing value
    // counts as 0.
    return value ? static_cast<uint64_t>(std::clamp(value->Number(), 0.0, kMost)) : 0;
  };
  return document.File().HasHexString(number(0) + number(1), number(2));
}

QPD_Dictionary* Permissions(QPD_Document& document) {
  const QPD_Dictionary* catalog = document.Catalog();
  return catalog ? catalog->GetDictionary("Perms") : nullptr;
}

}  // namespace

bool IsSigned(QPD_Document& document) {
  return std::ranges::any_of(QPD_InteractiveForm::Of(&document)->Fields(), [&](const QPD_FormField* field) {
    // Fields of other types, and signature fields that have no value yet, do not count.
    QPD_Object* value = field->Type() == kFieldSignature ? field->Inherited("V") : nullptr;
    return value && IsInPlace(document, value->Dictionary());
  });
}

bool IsCertifiedAsFinal(QPD_Document& document) {
  constexpr int kNoChanges = 1;
  const QPD_Dictionary* permissions = Permissions(document);
  const QPD_Dictionary* signature = permissions ? permissions->GetDictionary("DocMDP") : nullptr;
  const QPD_Array* references = signature ? signature->GetArray("Reference") : nullptr;
  for (int i = 0; references && i < references->Count(); ++i) {
    QPD_Object* reference = references->Value(i);
    const QPD_Dictionary* rules =
        reference && reference->Dictionary() ? reference->Dictionary()->GetDictionary("TransformParams") : nullptr;
    // The first reference that forbids changes settles the answer.
    if (rules && rules->GetInteger("P") == kNoChanges) return IsInPlace(document, signature);
  }
  return false;
}

bool HasUsageRights(QPD_Document& document) {
  const QPD_Dictionary* permissions = Permissions(document);
  return permissions && (permissions->Has("UR") || permissions->Has("UR3"));
}

void DropUsageRights(QPD_Document& document) {
  if (!HasUsageRights(document)) return;
  // Permissions cannot be null here, as HasUsageRights has just found a key in it. Other entries,
  // such as DocMDP, stay.
  for (const char* key : {"UR", "UR3"}) Permissions(document)->Remove(key);
}

}  // namespace host
