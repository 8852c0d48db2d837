/*
 * Manages the lifetime of nodes and finds them by object number. A node is either new and freed by
 * Free, or kept by a store, which marks it and notes its document. Nodes made while reading lie in
 * the arena, except streams; these and adopted nodes are listed in adopted_ and deleted singly.
 * Adopt and Settle bring a new tree in, LetGo and Drop take one out, and the container pointers
 * must match the lists at each step, since Free relies on them.
 */
#include "platform/host/pdf/object_store.h"

#include <algorithm>

#include "platform/host/pdf/document.h"
#include "platform/host/pdf/values.h"

namespace host {

// The nodes below a node are visited by recursion, here and in the other sources of this folder. A file nests direct
// objects 500 levels deep at most, as its parser cuts off anything deeper.

ObjectStore::~ObjectStore() {
  for (QPD_Object* object : adopted_) Destroy(object);
}

// Deletes this node alone, as the class that its type stands for. What it holds has to be dealt
// with by the caller.
void ObjectStore::Destroy(QPD_Object* object) {
  switch (object->type) {
    case kPDFBoolean:
      delete static_cast<BooleanObject*>(object);
      break;
    case kPDFNumber:
      delete static_cast<NumberObject*>(object);
      break;
    case kPDFString:
      delete static_cast<StringObject*>(object);
      break;
    case kPDFName:
      delete static_cast<NameObject*>(object);
      break;
    case kPDFArray:
      delete static_cast<QPD_Array*>(object);
      break;
    case kPDFDictionary:
      delete static_cast<QPD_Dictionary*>(object);
      break;
    case kPDFStream:
      delete static_cast<QPD_Stream*>(object);
      break;
    case kPDFNull:
      delete static_cast<NullObject*>(object);
      break;
    case kPDFReference:
      delete static_cast<ReferenceObject*>(object);
      break;
  }
}

QPD_Object* ObjectStore::NewReference(QPD_Document* document, uint32_t number) {
  auto* reference = New<ReferenceObject>(number);
  // Adopt compares this document with its own, and keeps the target only if they are the same.
  reference->document_ = document;
  return reference;
}

void ObjectStore::Free(QPD_Object* object) {
  if (!object || object->kept_ || object->container) return;
  // The pointer to the container is cleared first, or Free would take the node for a held one and
  // return at once. A kept node is merely detached.
  const auto free = [](QPD_Object* below) {
    below->container = nullptr;
    Free(below);
  };
  if (object->type == kPDFArray) {
    for (QPD_Object* element : static_cast<QPD_Array*>(object)->elements_) free(element);
  } else if (object->type == kPDFDictionary) {
    for (const auto& [key, value] : static_cast<QPD_Dictionary*>(object)->entries_) free(value);
  } else if (object->type == kPDFStream) {
    free(static_cast<QPD_Stream*>(object)->dictionary_);
  }
  Destroy(object);
}

QPD_Array* ObjectStore::MakeArray(size_t count) {
  auto* array = Make<QPD_Array>(&arena_);
  // The arena takes no memory back before its end, so a list that grew step by step would leave
  // its earlier buffers behind.
  array->elements_.reserve(count);
  return array;
}

QPD_Dictionary* ObjectStore::MakeDictionary(size_t count) {
  auto* dictionary = Make<QPD_Dictionary>(&arena_);
  dictionary->entries_.reserve(count);
  return dictionary;
}

QPD_Stream* ObjectStore::MakeStream(QPD_Dictionary* dictionary) {
  // Made outside the arena, because new data that it may get must be freed.
  adopted_.push_back(Keep(New<QPD_Stream>(dictionary)));
  return static_cast<QPD_Stream*>(adopted_.back());
}

void ObjectStore::Append(QPD_Array* array, QPD_Object* value) {
  value->container = array;
  array->elements_.push_back(value);
}

void ObjectStore::Append(QPD_Dictionary* dictionary, Name key, QPD_Object* value) {
  value->container = dictionary;
  dictionary->entries_.push_back({key, value});
}

void ObjectStore::Adopt(QPD_Object* object) {
  // A kept node ends the recursion. Below this line the node is new, and its document_ is still
  // the one it was made with.
  if (object->kept_) return;
  // A reference loses its target, since a number means nothing in another document.
  if (object->type == kPDFReference && object->document_ != document_)
    static_cast<ReferenceObject*>(object)->target = 0;
  // This must follow the check of the reference, because Keep overwrites document_.
  adopted_.push_back(Keep(object));
  if (object->type == kPDFArray) {
    // Settle may return another node than it was given, so the result is written back into the
    // list.
    for (QPD_Object*& element : static_cast<QPD_Array*>(object)->elements_) element = Settle(object, element);
  } else if (object->type == kPDFDictionary) {
    for (auto& entry : static_cast<QPD_Dictionary*>(object)->entries_) entry.value = Settle(object, entry.value);
  } else if (object->type == kPDFStream) {
    Adopt(static_cast<QPD_Stream*>(object)->dictionary_);
  }
}

// A node kept by another document stays there and a clone takes its place. The test for a stream
// comes after that, so a cloned stream is covered too: it is added as an object of its own, say
// number 12, and the container holds a reference to 12.
QPD_Object* ObjectStore::Settle(QPD_Object* container, QPD_Object* below) {
  if (below->kept_ && below->document_ != document_) {
    below->container = nullptr;
    below = below->Clone();
  }
  if (below->type == kPDFStream) {
    below->container = nullptr;
    below = NewReference(document_, document_->Add(below));
  }
  below->container = container;
  Adopt(below);
  return below;
}

void ObjectStore::Drop(const std::vector<QPD_Object*>& objects) {
  for (QPD_Object* object : objects) LetGo(object);
  // LetGo has cleared kept_ on what is to go, so the partition gathers those nodes at the end.
  // Arena nodes are not in this list, and their memory stays until the store ends.
  const auto free = std::partition(adopted_.begin(), adopted_.end(), [](QPD_Object* object) { return object->kept_; });
  std::for_each(free, adopted_.end(), Destroy);
  adopted_.erase(free, adopted_.end());
}

void ObjectStore::LetGo(QPD_Object* object) {
  object->container = nullptr;
  // A given node is only detached. It remains kept, with its number and all below it.
  if (object->given_) return;
  object->kept_ = false;
  // The slot is emptied so that At no longer finds the node. Number 0 means that it has none.
  if (object->number) (*blocks_[object->number / kBlock])[object->number % kBlock] = nullptr;
  if (object->type == kPDFArray) {
    for (QPD_Object* element : static_cast<QPD_Array*>(object)->elements_) LetGo(element);
  } else if (object->type == kPDFDictionary) {
    for (const auto& [key, value] : static_cast<QPD_Dictionary*>(object)->entries_) LetGo(value);
  }
}

// The held node must have a container. Its own pointer to that container is not cleared here.
void ObjectStore::Substitute(QPD_Object* held, QPD_Object* other) {
  QPD_Object* container = held->container;
  if (container->type == kPDFArray) {
    auto& elements = static_cast<QPD_Array*>(container)->elements_;
    std::replace(elements.begin(), elements.end(), held, other);
  } else if (container->type == kPDFDictionary) {
    for (auto& entry : static_cast<QPD_Dictionary*>(container)->entries_)
      if (entry.value == held) entry.value = other;
  }
  other->container = container;
  // The method is static, so the store is reached through the container. A new container has none,
  // and its value stays new as well.
  if (container->kept_) container->document_->Store().Adopt(other);
}

QPD_Object* ObjectStore::At(uint32_t number) const {
  // Number 2500 lies in block 2 at slot 452. A block without any node is a null pointer.
  const size_t block = number / kBlock;
  return block < blocks_.size() && blocks_[block] ? (*blocks_[block])[number % kBlock] : nullptr;
}

void ObjectStore::Put(uint32_t number, QPD_Object* object) {
  const size_t block = number / kBlock;
  if (block >= blocks_.size()) blocks_.resize(block + 1);
  // make_unique sets all slots to null, which At returns for numbers not yet put. Number 5000000
  // costs 4883 block pointers but only one block.
  if (!blocks_[block]) blocks_[block] = std::make_unique<std::array<QPD_Object*, kBlock>>();
  (*blocks_[block])[number % kBlock] = object;
  object->number = number;
}

}  // namespace host
