#include "platform/host/structure/kid_list.h"

namespace host {
namespace {

/// The index of the kid in the array; -1 when it is not there. When all entries are kids, it is `index`.
int Find(const QPD_Array& array, const QPD_Object* kid, int index) {
  if (array.Value(index) == kid) return index;
  for (int i = 0; i < array.Count(); ++i)
    if (array.Value(i) == kid) return i;
  return -1;
}

/// The array of "K", made when it was one value.
QPD_Array* KidArray(QPD_Dictionary* owner) {
  if (QPD_Array* array = owner->GetArray("K")) return array;
  QPD_Array* array = NewArray();
  if (QPD_Object* single = owner->Remove("K")) array->Add(single);
  owner->Set("K", array);
  return array;
}

}  // namespace

std::optional<StructNodeKind> KindOfKid(QPD_Object* entry) {
  if (!entry) return {};
  if (entry->type == kPDFNumber) return kStructMarkedContent;
  if (entry->type != kPDFDictionary) return {};
  const auto* dictionary = static_cast<QPD_Dictionary*>(entry);
  if (dictionary->IsName("Type", "MCR")) return kStructMarkedContent;
  if (dictionary->IsName("Type", "OBJR")) return kStructObjectReference;
  if (dictionary->Value("S") || dictionary->IsName("Type", "StructElem")) return kStructElement;
  if (dictionary->Value("MCID")) return kStructMarkedContent;
  if (dictionary->Value("Obj")) return kStructObjectReference;
  // An element that has lost its type still counts when it holds content.
  if (dictionary->Value("K")) return kStructElement;
  return {};
}

void InsertKid(QPD_Dictionary* owner, QPD_Object* kid, const QPD_Object* before, int index) {
  if (!before && index == 0) {
    // The old value of "K" is left alone, since it holds no kids of this element. In a damaged file they may be those
    // of another one.
    QPD_Array* array = NewArray();
    array->Add(kid);
    owner->Set("K", array);
    return;
  }
  QPD_Array* array = KidArray(owner);
  const int place = before ? Find(*array, before, index) : -1;
  if (place < 0) {
    array->Add(kid);
  } else {
    array->InsertAt(place, kid);
  }
}

void RemoveKid(QPD_Dictionary* owner, const QPD_Object* kid, int index) {
  QPD_Array* array = owner->GetArray("K");
  if (!array) {
    if (owner->Value("K") == kid) owner->Remove("K");
    return;
  }
  const int place = Find(*array, kid, index);
  if (place >= 0) array->RemoveAt(place);
}

void ReplaceKid(QPD_Dictionary* owner, const QPD_Object* kid, QPD_Object* replacement, int index) {
  QPD_Array* array = KidArray(owner);
  const int place = Find(*array, kid, index);
  if (place >= 0) array->SetAt(place, replacement);
}

}  // namespace host
