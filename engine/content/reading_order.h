// The order in which somebody reads a page.
#pragma once

#include <optional>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/content/recognized_elements.h"
#include "engine/tagtree/page_object_location.h"

namespace lumarch {

/// Knows the page by its looks, as the editor recognises it, whatever its tags say. What belongs to no text, such as
/// a running title or a ground, is read behind what is painted before it. Holds for the content as it is now.
class ReadingOrder {
 public:
  explicit ReadingOrder(QPD_Page* page);

  /// Entries of a text from the first one on, or all of another object.
  struct Part {
    /// Counts up in the order of reading.
    int place;
    int first;
    /// A word whose letters run from the right and are shown from the left.
    bool isReversed;
    /// A list item begins with it, or the text behind the label of one.
    bool beginsItem;
    /// The same for all of a paragraph, a heading, a list item and the like; 0 for what is in none.
    int block;
    PlaceInTables inTables = {};
  };
  /// In the order of the entries.
  const std::vector<Part>& GetParts(QPD_PageObject* object) const;
  /// The first one.
  const Part& GetPart(const PageObjectLocation& object) const;
  /// Without a value for one that is not read.
  std::optional<int> FindPlace(QPD_Dictionary* annotation) const;
  /// It belongs to the text behind it, as a check box does.
  bool PrecedesLabel(QPD_Dictionary* annotation) const;
  PlaceInTables GetPlaceInTables(QPD_Dictionary* annotation) const;

  // Without blanks: some writers paint those of a line far from its words.

  /// All that is read before the object, or before the place, the nearest first.
  std::vector<PageObjectLocation> GetBefore(const PageObjectLocation& object) const;
  std::vector<PageObjectLocation> GetBefore(int place) const;
  /// All that begins behind the place, the nearest first.
  std::vector<PageObjectLocation> GetBehind(int place) const;

 private:
  using Objects = std::vector<PageObjectLocation>;

  std::vector<PageObjectLocation> GetBefore(Objects::const_iterator end) const;
  void AddObjects(QPD_PageObjectHolder* list);
  Objects::const_iterator FindFirstBehind(int place) const;

  QPD_Page* page_;
  std::unordered_map<QPD_PageObject*, std::vector<Part>> parts_;
  struct AnnotationPlace {
    int place;
    bool precedesLabel;
    PlaceInTables inTables;
  };
  std::unordered_map<QPD_Dictionary*, AnnotationPlace> annotations_;
  Objects objects_;
  /// By position.
  std::unordered_set<uint64_t> blanks_;
};

}  // namespace lumarch
