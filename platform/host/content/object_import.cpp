/*
 * Copies an object of another document with all it leads to, by a work list instead of recursion
 * from one indirect object to the next. CopyIndirect makes a copy, registers it and queues it;
 * Copy then fills the queued copies, which may queue more, until none is left. Direct values are
 * copied on the spot by CopyValue and Fill, which call each other. Registered copies stay known
 * after the call, so a later import uses them again.
 */
#include "platform/host/content/object_import.h"

#include <algorithm>
#include <array>

namespace host {
namespace {

/// The deepest nesting of direct values; what lies deeper is dropped.
constexpr int kDeepestValue = 100;

// A single reference to one of these would pull in much of the other document, so CopyIndirect
// gives null for them.
bool IsPlaceInDocument(QPD_Object* object) {
  constexpr std::array<std::string_view, 5> kTypes = {"Page", "Pages", "Catalog", "StructTreeRoot", "StructElem"};
  QPD_Dictionary* dictionary = object->type == kPDFDictionary ? object->Dictionary() : nullptr;
  return dictionary && std::find(kTypes.begin(), kTypes.end(), dictionary->GetBytes("Type")) != kTypes.end();
}

// Their values are keys into the structure tree of the source document, which is not copied, so
// they would mean nothing here.
bool NamesPlaceInStructure(std::string_view key) { return key == "StructParent" || key == "StructParents"; }

}  // namespace

QPD_Object* ObjectImport::Copy(QPD_Object* source) {
  QPD_Object* copy = CopyIndirect(source);
  while (!pending_.empty()) {
    const Pending next = pending_.back();
    pending_.pop_back();
    // The depth starts at 0 for each indirect object: the limit is on nesting within one object,
    // not on the length of a chain of references.
    if (next.from->type == kPDFArray)
      Fill(static_cast<QPD_Array*>(next.to), *static_cast<QPD_Array*>(next.from), 0);
    else if (QPD_Dictionary* entries = next.from->Dictionary())
      Fill(next.to->Dictionary(), *entries, 0);
  }
  return copy;
}

// Copies an indirect object. The copy is known before its content is read, so that objects can refer to each other in
// circles.
QPD_Object* ObjectImport::CopyIndirect(QPD_Object* source) {
  if (const auto known = copies_.find(source); known != copies_.end()) return known->second;
  if (IsPlaceInDocument(source)) return nullptr;
  QPD_Object* copy = nullptr;
  if (source->type == kPDFStream)
    copy = CopyStream(source->Stream());
  else if (source->type == kPDFDictionary)
    copy = NewDictionary();
  else if (source->type == kPDFArray)
    copy = NewArray();
  else
    copy = source->Clone();
  document_->Add(copy);
  copies_[source] = copy;
  pending_.push_back({source, copy});
  return copy;
}

// Copies a stream. Its data is copied as it is stored, so the filters must be there from the start. The rest follows
// later.
QPD_Object* ObjectImport::CopyStream(QPD_Stream* source) {
  QPD_Dictionary* dictionary = NewDictionary();
  QPD_Object* filter = source->Dict()->Value("Filter");
  if (filter && filter->type == kPDFName) dictionary->Set("Filter", filter->Clone());
  if (filter && filter->type == kPDFArray) {
    QPD_Array* names = NewArray();
    for (int i = 0; i < filter->Array()->Count(); ++i)
      if (QPD_Object* name = filter->Array()->Value(i)) names->Add(NewName(name->Bytes()));
    dictionary->Set("Filter", names);
  }
  return NewStream(source->Raw(), dictionary);
}

QPD_Object* ObjectImport::CopyValue(QPD_Object* source, int depth) {
  // Fill passes its own depth plus one, so values directly in an indirect object have depth 1.
  // Depth 100 is still copied, 101 gives null.
  if (!source || depth > kDeepestValue) return nullptr;
  switch (source->type) {
    case kPDFReference: {
      QPD_Object* target = source->Resolve();
      // The copy may still be empty here; Copy fills it later from the work list.
      return target ? CopyIndirect(target) : nullptr;
    }
    case kPDFArray: {
      QPD_Array* array = NewArray();
      Fill(array, *static_cast<QPD_Array*>(source), depth);
      return array;
    }
    case kPDFDictionary: {
      QPD_Dictionary* dictionary = NewDictionary();
      Fill(dictionary, *static_cast<QPD_Dictionary*>(source), depth);
      return dictionary;
    }
    default:
      return source->Clone();
  }
}

void ObjectImport::Fill(QPD_Array* to, const QPD_Array& from, int depth) {
  for (QPD_Object* element : from.Elements()) {
    QPD_Object* copy = CopyValue(element, depth + 1);
    // A dropped element leaves a null behind, so that the others keep their index: a page between
    // two numbers becomes number, null, number.
    to->Add(copy ? copy : NewNull());
  }
}

void ObjectImport::Fill(QPD_Dictionary* to, const QPD_Dictionary& from, int depth) {
  for (const QPD_Dictionary::Entry& entry : from.Entries()) {
    // Keys that are there already stay: CopyStream has set Filter to fit the stored data.
    if (to->Has(entry.key) || NamesPlaceInStructure(entry.key)) continue;
    // Unlike in an array, a dropped value leaves no trace, since a missing entry means the same as
    // null.
    if (QPD_Object* copy = CopyValue(entry.value, depth + 1)) to->Set(entry.key, copy);
  }
}

}  // namespace host
