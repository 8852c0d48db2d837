// Name trees and number trees: sorted maps that a document keeps below an entry of a dictionary.
//
// Reading follows "Kids" of any depth and finds entries also where "Limits" are wrong. The first edit gathers all
// entries in a new root node, where they stay sorted; no "Limits" can be wrong then.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/host/pdf/object.h"

namespace host {

/// `Key` is int for a number tree and std::string_view (the bytes of the name) for a name tree.
template <typename Key>
class KeyTree {
 public:
  using Entry = std::pair<Key, QPD_Object*>;

  /// The tree under `entry` of the dictionary. It may be missing, and come or go later.
  KeyTree(QPD_Dictionary* owner, std::string entry) : owner_(owner), entry_(std::move(entry)) {}

  /// The value with references followed; null when absent.
  QPD_Object* Find(Key key) const;
  /// All entries as stored, in the order of the file.
  std::vector<Entry> Entries() const;

  /// Stores the value, which the tree takes, in place of an older one. Makes the tree when it is missing.
  void Set(Key key, QPD_Object* value);
  /// Removes an entry; false when there is none.
  bool Remove(Key key);

 private:
  QPD_Dictionary* Root() const { return owner_ ? owner_->GetDictionary(entry_) : nullptr; }
  /// Gathers all entries in the root node, sorted, and returns its array.
  QPD_Array* Gather();

  QPD_Dictionary* owner_;
  std::string entry_;
  /// The array that Gather has put in order. Only trees edit it, so what is not found in it is not there.
  QPD_Array* gathered_ = nullptr;
};

using NumberTree = KeyTree<int>;
using NameTree = KeyTree<std::string_view>;

}  // namespace host
