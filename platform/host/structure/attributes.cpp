#include "platform/host/structure/attributes.h"

#include <functional>
#include <map>
#include <string>
#include <tuple>
#include <vector>

#include "platform/host/pdf/document.h"

namespace host {
namespace {

/// The length from which an array counts as long. Shorter ones are read as fast as an answer is found.
constexpr int kLongArray = 50;

/// The answers of long arrays of attributes and classes, kept until the document is edited: thousands of elements can
/// share one.
class LongArrays final : public DocumentPart {
 public:
  /// The array, the map of the classes that it names (null for attributes), the owner and the key.
  using Question = std::tuple<const QPD_Array*, const QPD_Dictionary*, std::string, std::string>;

  explicit LongArrays(QPD_Document* document) : document_(document) {}

  QPD_Object* Ask(const Question& question, const std::function<QPD_Object*()>& find) {
    if (document_->HasNewEdits(&edits_)) answers_.clear();
    if (const auto known = answers_.find(question); known != answers_.end()) return known->second;
    return answers_[question] = find();
  }

 private:
  QPD_Document* document_;
  uint64_t edits_ = 0;
  std::map<Question, QPD_Object*> answers_;
};

QPD_Object* FindOnce(QPD_Array* array, const QPD_Dictionary* classes, std::string_view owner, std::string_view key,
                     const std::function<QPD_Object*()>& find) {
  if (!array || array->Count() < kLongArray || !array->Document()) return find();
  return array->Document()->Part<LongArrays>().Ask({array, classes, std::string(owner), std::string(key)}, find);
}

/// The attribute objects of an "A" entry or of a class: the value itself, or the dictionaries and streams in an array.
std::vector<QPD_Dictionary*> AttributeObjects(QPD_Object* value) {
  std::vector<QPD_Dictionary*> objects;
  if (!value) return objects;
  if (QPD_Array* array = value->Array()) {
    for (int i = 0; i < array->Count(); ++i) {
      QPD_Object* element = array->Value(i);
      if (element && element->Dictionary()) objects.push_back(element->Dictionary());
    }
  } else if (value->Dictionary()) {
    objects.push_back(value->Dictionary());
  }
  return objects;
}

QPD_Object* FindIn(QPD_Object* attributes, std::string_view owner, std::string_view key) {
  return FindOnce(attributes ? attributes->Array() : nullptr, nullptr, owner, key, [&]() -> QPD_Object* {
    for (const QPD_Dictionary* object : AttributeObjects(attributes))
      if (object->IsName("O", owner))
        if (QPD_Object* value = object->Value(key)) return value;
    return nullptr;
  });
}

QPD_Object* FindInClasses(const QPD_Dictionary* root, const QPD_Dictionary* element, std::string_view owner,
                          std::string_view key) {
  const QPD_Dictionary* classes = root ? root->GetDictionary("ClassMap") : nullptr;
  QPD_Object* names = element->Value("C");
  if (!classes || !names) return nullptr;
  QPD_Array* array = names->Array();
  if (!array) return FindIn(classes->Value(names->Bytes()), owner, key);
  return FindOnce(array, classes, owner, key, [&]() -> QPD_Object* {
    for (int i = 0; i < array->Count(); ++i) {
      QPD_Object* name = array->Value(i);
      if (!name || name->type != kPDFName) continue;
      if (QPD_Object* value = FindIn(classes->Value(name->Bytes()), owner, key)) return value;
    }
    return nullptr;
  });
}

/// Replaces the references in "A" by copies of what they lead to. Streams have to stay references.
void OwnAttributes(QPD_Dictionary* element) {
  QPD_Object* stored = element->Get("A");
  if (!stored) return;
  if (stored->type == kPDFReference && !element->GetStream("A")) {
    QPD_Object* target = stored->Resolve();
    if (!target) return;
    element->Set("A", target->Clone());
  }
  QPD_Array* array = element->GetArray("A");
  for (int i = 0; array && i < array->Count(); ++i) {
    if (array->At(i)->type != kPDFReference) continue;
    QPD_Object* target = array->Value(i);
    if (target && target->type == kPDFDictionary) array->SetAt(i, target->Clone());
  }
}

/// Adds the attribute object behind those that the element has.
void AddAttributeObject(QPD_Dictionary* element, QPD_Dictionary* object) {
  if (!element->Value("A")) return element->Set("A", object);
  QPD_Array* array = element->GetArray("A");
  if (!array) {
    array = NewArray();
    array->Add(element->Remove("A"));
    element->Set("A", array);
  }
  array->Add(object);
}

/// Adds the attributes of a class to the element, except for those that it has itself: programs differ in which of two
/// values counts.
void AddClassObject(QPD_Dictionary* element, QPD_Dictionary& object) {
  QPD_Dictionary* own = NewDictionary();
  for (const auto& [key, value] : object.Entries())
    if (key == "O" || !FindIn(element->Value("A"), object.GetBytes("O"), key)) own->Set(key, value->Clone());
  AddAttributeObject(element, own);
}

/// Writes the attributes of classes that have the key into the element itself, in place of these classes.
void SpellOutClasses(const QPD_Dictionary* root, QPD_Dictionary* element, std::string_view owner,
                     std::string_view key) {
  const QPD_Dictionary* classes = root->GetDictionary("ClassMap");
  QPD_Object* stored = element->Value("C");
  const QPD_Array* array = stored->Array();
  std::vector<QPD_Object*> kept;
  bool isKept = true;
  for (int i = 0; i < (array ? array->Count() : 1); ++i) {
    QPD_Object* name = array ? array->Value(i) : stored;
    if (!name) continue;
    // A number is the revision of the class before it.
    if (name->type == kPDFName) isKept = !FindIn(classes->Value(name->Bytes()), owner, key);
    if (isKept) {
      kept.push_back(name);
    } else if (name->type == kPDFName) {
      for (QPD_Dictionary* object : AttributeObjects(classes->Value(name->Bytes()))) AddClassObject(element, *object);
    }
  }
  if (kept.empty()) {
    element->Remove("C");
    return;
  }
  QPD_Array* rest = NewArray();
  for (QPD_Object* name : kept) rest->Add(name->Clone());
  element->Set("C", rest);
}

}  // namespace

QPD_Object* FindAttribute(const QPD_Dictionary* root, const QPD_Dictionary* element, std::string_view owner,
                          std::string_view key) {
  QPD_Object* value = FindIn(element->Value("A"), owner, key);
  return value ? value : FindInClasses(root, element, owner, key);
}

void SetAttribute(const QPD_Dictionary* root, QPD_Dictionary* element, std::string_view owner, std::string_view key,
                  QPD_Object* value) {
  const bool isInClass = !value && FindInClasses(root, element, owner, key);
  // Stops when there is nothing to remove, or when the value was changed in its place.
  if (!isInClass && FindIn(element->Value("A"), owner, key) == value) return;

  OwnAttributes(element);
  if (isInClass) SpellOutClasses(root, element, owner, key);
  QPD_Dictionary* target = nullptr;
  for (QPD_Dictionary* object : AttributeObjects(element->Value("A"))) {
    if (!object->IsName("O", owner)) continue;
    const bool holds = object->Has(key);
    if (holds && !value) object->Remove(key);
    if (!target || (holds && !target->Has(key))) target = object;
  }
  if (!value) return;
  if (!target) {
    target = NewDictionary();
    target->Set("O", NewName(owner));
    AddAttributeObject(element, target);
  }
  // A value that is stored elsewhere, such as in a class, is copied and stays there.
  target->Set(key, value->container ? value->Clone() : value);
}

}  // namespace host
