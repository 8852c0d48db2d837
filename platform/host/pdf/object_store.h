// Who owns the nodes of PDF objects: nobody yet (a new object), or one document.
//
// A document reads its nodes into an arena, which goes as a whole. Nodes that were made outside join it when they are
// stored, and are freed one by one when it closes. A kept node goes earlier only with what no undo step can bring back.
#pragma once

#include <array>
#include <memory>
#include <memory_resource>
#include <utility>
#include <vector>

#include "platform/host/pdf/name.h"
#include "platform/host/pdf/object.h"

namespace host {

class ObjectStore {
 public:
  explicit ObjectStore(QPD_Document* document) : document_(document) {}
  ~ObjectStore();
  ObjectStore(const ObjectStore&) = delete;
  ObjectStore& operator=(const ObjectStore&) = delete;

  /// Makes a node that belongs to its maker.
  template <typename Node, typename... Arguments>
  static Node* New(Arguments&&... arguments) {
    return new Node(std::forward<Arguments>(arguments)...);
  }
  static QPD_Object* NewReference(QPD_Document* document, uint32_t number);
  /// Frees such a node with all that it holds. Does nothing for one that is held or kept.
  static void Free(QPD_Object* object);

  /// Makes a node in the document's memory.
  template <typename Node, typename... Arguments>
  Node* Make(Arguments&&... arguments) {
    void* place = arena_.allocate(sizeof(Node), alignof(Node));
    return Keep(new (place) Node(std::forward<Arguments>(arguments)...));
  }
  QPD_Array* MakeArray(size_t count);
  QPD_Dictionary* MakeDictionary(size_t count);
  QPD_Stream* MakeStream(QPD_Dictionary* dictionary);
  // These put nodes together while they are being read, without noting a change.
  static void Append(QPD_Array* array, QPD_Object* value);
  static void Append(QPD_Dictionary* dictionary, Name key, QPD_Object* value);

  std::pmr::memory_resource* Memory() { return &arena_; }
  NameTable& Names() { return names_; }

  /// Takes a new object with everything below it into the document.
  void Adopt(QPD_Object* object);

  /// Frees objects with all that they hold. What was given away stays as it is, with all below it.
  void Drop(const std::vector<QPD_Object*>& objects);

  /// Puts another value in the place of one that is held.
  static void Substitute(QPD_Object* held, QPD_Object* other);

  /// The node of an indirect object that was read or added; null otherwise.
  QPD_Object* At(uint32_t number) const;
  void Put(uint32_t number, QPD_Object* object);

 private:
  template <typename Node>
  Node* Keep(Node* node) {
    node->kept_ = true;
    node->document_ = document_;
    return node;
  }
  static void Destroy(QPD_Object* object);
  /// Takes the object and all that it holds out of the document's care.
  void LetGo(QPD_Object* object);
  /// The value that a container which joins the document holds in place of `below`.
  QPD_Object* Settle(QPD_Object* container, QPD_Object* below);

  QPD_Document* document_;
  std::pmr::monotonic_buffer_resource arena_;
  NameTable names_;
  /// The document's nodes outside the arena.
  std::vector<QPD_Object*> adopted_;
  /// The nodes by number, in blocks: a damaged file may use few but very large numbers.
  static constexpr size_t kBlock = 1024;
  std::vector<std::unique_ptr<std::array<QPD_Object*, kBlock>>> blocks_;
};

}  // namespace host
