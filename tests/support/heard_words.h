// The words that somebody hears, who reads a document by its tags.
#pragma once

#include <map>
#include <set>
#include <string>
#include <utility>

#include "platform/host/structure/struct_tree.h"

namespace test {

/// What the tags say at one moment: letters and digits between blanks, and between blocks.
class HeardWords {
 public:
  explicit HeardWords(QPD_Document* document);

  /// A word of the page that was heard and is now torn, or one with another; empty when there is none.
  std::string FindTornSince(const HeardWords& before) const;

 private:
  /// By page or form, and MCID.
  using Place = std::pair<const QPD_Dictionary*, int>;

  void FindPlaces(const QPD_StructElement& element);
  void Note(const QPD_PageObjectHolder& list, const QPD_Dictionary* owner, const Place& outer);
  void Speak(const QPD_StructElement& element, std::u16string& spoken, std::u16string& pictured) const;

  /// By the places that the tags name.
  std::map<Place, std::u16string> texts_;
  std::multiset<std::u16string> heard_;
  /// Those in a picture are seen, not read.
  std::set<std::u16string> pictured_;
  /// As the pages show them.
  std::set<std::u16string> shown_;
};

}  // namespace test
