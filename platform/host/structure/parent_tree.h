// The way back from content to structure: "ParentTree", and the "StructParents" and "StructParent" numbers that lead
// into it.
//
// A page or form owns an array with one element for each MCID, a referenced object owns one element. Numbers are
// remembered, because callers take them away from pages and annotations before they remove the structure. A number that
// two contents of a damaged file claim belongs to neither; each gets its own when it is next written.
#pragma once

#include <map>
#include <unordered_set>
#include <utility>

#include "platform/host/pdf/document.h"
#include "platform/host/pdf/key_tree.h"
#include "platform/host/structure/struct_node.h"

namespace host {

/// The greatest MCID. The tree has an entry for each one below that of a new sequence, and no real page comes near so
/// many.
inline constexpr int kMaxMcid = 1 << 20;

class ParentTree {
 public:
  /// `index` holds the linked references and must outlive the parent tree.
  ParentTree(QPD_Document* document, QPD_Dictionary* root, const ContentIndex& index);

  /// Notes the numbers of all content in the index.
  void ReadNumbers();
  /// Writes which element holds the content now. An object has the MCID -1.
  void Update(QPD_Dictionary* content, int mcid);
  /// Sees to it that "ParentTreeNextKey" lies above every number in use.
  void WriteNextNumber();

 private:
  /// The parent of the first reference that names the content; null when none is linked.
  QPD_Dictionary* ParentOf(const QPD_Dictionary* content, int mcid) const;
  void UpdateObject(QPD_Dictionary* object, QPD_Dictionary* parent);
  void UpdateMarkedContent(QPD_Dictionary* content, int mcid, QPD_Dictionary* parent);
  /// Appends the elements of all content in the index that the array of a page or form does not reach yet.
  /// An absurd gap ends that, but not in front of the MCID when an edit has referred to it.
  void Extend(QPD_Array* array, const QPD_Dictionary* content, int mcid);

  /// The number of the content as page or form (MCID 0) or as object (-1); -1 when it has none of its own.
  int NumberOf(QPD_Dictionary* content, int mcid);
  /// The number of the content, made when missing, and written into its dictionary.
  int GiveNumber(QPD_Dictionary* content, int mcid);
  int NewNumber();
  int FindFreeNumber() const;

  QPD_Document* document_;
  QPD_Dictionary* root_;
  const ContentIndex& index_;
  NumberTree tree_;
  std::map<std::pair<const QPD_Dictionary*, int>, int> numbers_;
  std::unordered_set<int> claimed_;
  /// The value for "ParentTreeNextKey"; 0 before the first new number.
  int next_ = 0;
};

}  // namespace host
