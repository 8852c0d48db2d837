/*
 * Reads and edits the name trees and number trees of PDF, which map sorted keys to values through
 * nested nodes. Lookups go down by the limits of the kids and fall back to a walk over the whole
 * tree when that fails. Edits first call Gather, which turns the tree into a single sorted array
 * and remembers it in gathered_; after that, a binary search is enough for lookups and edits
 * alike.
 */
#include "platform/host/pdf/key_tree.h"

#include <algorithm>
#include <functional>
#include <unordered_set>

#include "platform/host/pdf/document.h"

namespace host {
namespace {

/// The greatest depth of a sound tree. Each further level multiplies the entries.
constexpr int kMaxDepth = 32;

template <typename Key>
constexpr const char* kArray = "Names";
// Trees with integer keys keep their pairs under another name than those with string keys.
template <>
constexpr const char* kArray<int> = "Nums";

bool ReadKey(QPD_Object* object, int* key) {
  if (!object || object->type != kPDFNumber) return false;
  *key = object->Integer();
  return true;
}

// The key is a view of the string object's bytes, so it is good only while that object lives.
bool ReadKey(QPD_Object* object, std::string_view* key) {
  if (!object || object->type != kPDFString) return false;
  *key = object->Bytes();
  return true;
}

QPD_Object* NewKey(int key) { return NewInteger(key); }
QPD_Object* NewKey(std::string_view key) { return NewString(key); }

/// Index of the first pair whose key is not below `key`, in an array of keys and values.
template <typename Key>
int LowerBound(QPD_Array* pairs, Key key) {
  // Counts in pairs and answers an array index. With the keys 2, 5 and 9, key 5 gives index 2, and
  // key 10 gives 6, the place to append. A key of the wrong type counts as not below, so the
  // search goes on to the left.
  int low = 0;
  int high = pairs->Count() / 2;
  while (low < high) {
    const int middle = low + (high - low) / 2;
    Key there{};
    if (ReadKey(pairs->Value(middle * 2), &there) && there < key) {
      low = middle + 1;
    } else {
      high = middle;
    }
  }
  return low * 2;
}

template <typename Key>
bool HasKeyAt(QPD_Array* pairs, int index, Key key) {
  Key there{};
  // The index may lie at the end of the array, and a last key without a value is no entry.
  return index + 1 < pairs->Count() && ReadKey(pairs->Value(index), &there) && there == key;
}

/// The first kid whose upper limit reaches the key.
template <typename Key>
QPD_Dictionary* KidFor(QPD_Array* kids, Key key) {
  // With the upper limits 4, 9 and 15, key 7 leads to the second kid. A kid without usable limits
  // counts as reaching the key.
  int low = 0;
  int high = kids->Count();
  while (low < high) {
    const int middle = low + (high - low) / 2;
    QPD_Object* kid = kids->Value(middle);
    QPD_Array* limits = kid && kid->Dictionary() ? kid->Dictionary()->GetArray("Limits") : nullptr;
    Key upper{};
    if (limits && ReadKey(limits->Value(1), &upper) && upper < key) {
      low = middle + 1;
    } else {
      high = middle;
    }
  }
  QPD_Object* kid = kids->Value(low);
  return kid ? kid->Dictionary() : nullptr;
}

/// Calls `visit` for the array of every node, from left to right, until it answers false.
template <typename Key>
void ForEachArray(QPD_Dictionary* root, const std::function<bool(QPD_Array*)>& visit) {
  std::vector<QPD_Dictionary*> open;
  std::unordered_set<QPD_Dictionary*> seen;
  if (root) open.push_back(root);
  while (!open.empty()) {
    QPD_Dictionary* node = open.back();
    open.pop_back();
    // A node that is met again is skipped, so kids that lead back to a node above them cannot keep
    // the walk going.
    if (!seen.insert(node).second) continue;
    QPD_Array* pairs = node->GetArray(kArray<Key>);
    if (pairs && !visit(pairs)) return;
    QPD_Array* kids = node->GetArray("Kids");
    // Pushed from right to left, so that the leftmost kid is taken from the stack first.
    for (int i = kids ? kids->Count() - 1 : -1; i >= 0; --i) {
      QPD_Object* kid = kids->Value(i);
      if (kid && kid->Dictionary()) open.push_back(kid->Dictionary());
    }
  }
}

}  // namespace

template <typename Key>
QPD_Object* KeyTree<Key>::Find(Key key) const {
  QPD_Dictionary* node = Root();
  for (int depth = 0; node && depth < kMaxDepth; ++depth) {
    if (QPD_Array* pairs = node->GetArray(kArray<Key>)) {
      const int index = LowerBound(pairs, key);
      if (HasKeyAt(pairs, index, key)) return pairs->Value(index + 1);
      // A gathered array is sorted and complete, so a miss is final and the search of the whole
      // tree can be spared.
      if (pairs == gathered_) return nullptr;
      break;
    }
    QPD_Array* kids = node->GetArray("Kids");
    node = kids ? KidFor(kids, key) : nullptr;
  }

  // The whole tree is searched when the entry is not at its place, since the order and the limits may be wrong.
  QPD_Object* found = nullptr;
  // Goes through the arrays pair by pair without trusting the order. The first match wins, as it
  // does in Gather.
  ForEachArray<Key>(Root(), [&](QPD_Array* pairs) {
    for (int i = 0; i + 1 < pairs->Count() && !found; i += 2)
      if (HasKeyAt(pairs, i, key)) found = pairs->Value(i + 1);
    return !found;
  });
  return found;
}

template <typename Key>
std::vector<typename KeyTree<Key>::Entry> KeyTree<Key>::Entries() const {
  std::vector<Entry> entries;
  ForEachArray<Key>(Root(), [&](QPD_Array* pairs) {
    for (int i = 0; i + 1 < pairs->Count(); i += 2) {
      Key key{};
      if (ReadKey(pairs->Value(i), &key)) entries.emplace_back(key, pairs->At(i + 1));
    }
    return true;
  });
  return entries;
}

// Answers the one array that holds all entries, rebuilding the tree if need be. Once remembered,
// the array is not checked again, so whoever edits it must keep the keys ascending and unique.
template <typename Key>
QPD_Array* KeyTree<Key>::Gather() {
  QPD_Dictionary* root = Root();
  QPD_Array* pairs = root && !root->Has("Kids") ? root->GetArray(kArray<Key>) : nullptr;
  if (pairs && pairs == gathered_) return pairs;

  std::vector<Entry> entries = Entries();
  const auto before = [](const Entry& a, const Entry& b) { return a.first < b.first; };
  const auto notBefore = [](const Entry& a, const Entry& b) { return !(a.first < b.first); };
  // The array can stay when each pair in it has a readable key and each key is greater than the
  // one before. The keys 1, 4, 4 fail the second test and are rebuilt.
  const bool hasAll = pairs && static_cast<size_t>(pairs->Count()) == 2 * entries.size();
  if (hasAll && std::adjacent_find(entries.begin(), entries.end(), notBefore) == entries.end())
    return gathered_ = pairs;

  // The sort is stable, so among equal keys the first in tree order stays in front; the loop below
  // keeps that one and drops the rest.
  std::stable_sort(entries.begin(), entries.end(), before);
  pairs = NewArray();
  const Entry* last = nullptr;
  for (const Entry& entry : entries) {
    if (last && last->first == entry.first) continue;
    pairs->Add(NewKey(entry.first));
    pairs->Add(entry.second->Clone());
    last = &entry;
  }
  // The old root is left as it is, since the entry of a damaged file may lead to the page tree, which has "Kids" too.
  root = NewDictionary();
  root->Set(kArray<Key>, pairs);
  if (QPD_Document* document = owner_->Document()) document->Add(root);
  // Comes after the copying, since string keys in `entries` are views into the old arrays, which
  // this may release.
  owner_->Set(entry_, root);
  return gathered_ = Root()->GetArray(kArray<Key>);
}

template <typename Key>
void KeyTree<Key>::Set(Key key, QPD_Object* value) {
  QPD_Array* pairs = Gather();
  const int index = LowerBound(pairs, key);
  if (HasKeyAt(pairs, index, key)) {
    pairs->SetAt(index + 1, value);
  } else {
    // Key and value go in side by side: with the keys 2 and 9, key 5 enters at index 2 and its
    // value at 3, and the pair of 9 moves to 4 and 5.
    pairs->InsertAt(index, NewKey(key));
    pairs->InsertAt(index + 1, value);
  }
}

template <typename Key>
bool KeyTree<Key>::Remove(Key key) {
  // An absent key is answered before Gather, so a vain removal does not rebuild the tree.
  if (!Find(key)) return false;
  QPD_Array* pairs = Gather();
  const int index = LowerBound(pairs, key);
  if (!HasKeyAt(pairs, index, key)) return false;
  // The value goes first, since removing the key would shift it to another index.
  pairs->RemoveAt(index + 1);
  pairs->RemoveAt(index);
  return true;
}

// The member templates are defined in this source file, so the key types in use are instantiated
// here; another one needs its own line, and its own ReadKey and NewKey.
template class KeyTree<int>;
template class KeyTree<std::string_view>;

}  // namespace host
