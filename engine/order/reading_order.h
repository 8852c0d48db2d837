// The order in which somebody reads a page.
#pragma once

#include <unordered_map>
#include <vector>

#include "engine/order/content_piece.h"

namespace lumarch {

class CTagTree;

/// Knows the page by its looks, as the editor recognises it, whatever its tags say. What belongs to no text, such as
/// a running title or a ground, is read behind what is painted before it. Holds for the content as it is now.
class ReadingOrder {
 public:
  explicit ReadingOrder(QPD_Page* page);

  /// Takes pieces in the order of painting. A text is cut where something else is read in between, and around words
  /// whose letters are shown backwards.
  ContentPieces Sort(const ContentPieces& pieces) const;
  /// All that is read before the object, the nearest first.
  std::vector<PageObjectLocation> GetBefore(const PageObjectLocation& object) const;

 private:
  /// Entries of a text from the first one on, or all of another object.
  struct Part {
    int place;
    int first;
    bool isReversed;
  };

  void AddObjects(QPD_PageObjectHolder* list);
  /// Of the first part.
  int FindPlace(QPD_PageObject* object) const;

  QPD_Page* page_;
  /// In the order of the entries.
  std::unordered_map<QPD_PageObject*, std::vector<Part>> parts_;
  std::unordered_map<QPD_Dictionary*, int> annotations_;
  std::vector<PageObjectLocation> objects_;
};

/// The pieces as they are to be heard when they become one: what has tags in the order of these, and the rest where the
/// page has it.
ContentPieces SortByReading(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces);

}  // namespace lumarch
