// The order in which somebody reads a page.
#pragma once

#include <optional>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/content/recognized_elements.h"
#include "engine/tagtree/page_object_location.h"

namespace lumarch {

/// The order follows the looks of the page, as the editor recognises them, whatever its tags say. What belongs to no
/// text, such as a running title or a ground, is read behind what is painted before it. It holds for the content as it
/// is now.
class ReadingOrder {
 public:
  explicit ReadingOrder(QPD_Page* page);

  /// A part of a text, from the entry `first` on up to the next part, or all of another object.
  struct Part {
    /// Counts up in the order of reading.
    int place;
    int first;
    /// Whether it is a word whose letters run from the right and are shown from the left.
    bool isReversed;
    /// Whether a list item begins here, or the text behind the label of one.
    bool beginsItem;
    /// The number of the paragraph, heading, list item or the like that the part belongs to; 0 for what is in none.
    int block;
    /// Whether the part belongs to a picture, as the names in a drawing do.
    bool isInFigure = false;
    PlaceInTables inTables = {};
  };
  /// Returns the parts of the object, in the order of its entries.
  const std::vector<Part>& GetParts(QPD_PageObject* object) const;
  /// Returns the first part of the object.
  const Part& GetPart(const PageObjectLocation& object) const;
  /// Returns where the annotation is read. Without a value when it is not read.
  std::optional<int> FindPlace(QPD_Dictionary* annotation) const;
  /// Whether the annotation belongs to the text behind it, as a check box does.
  bool PrecedesLabel(QPD_Dictionary* annotation) const;
  PlaceInTables GetPlaceInTables(QPD_Dictionary* annotation) const;
  /// Returns the text that tells what the field is for. Empty when none is read beside it.
  std::optional<PageObjectLocation> FindLabel(QPD_Dictionary* field) const;

  // These leave out blanks, because some writers paint those of a line far from its words.

  /// Return all that is read before the object, or before the place, the nearest first.
  std::vector<PageObjectLocation> GetBefore(const PageObjectLocation& object) const;
  std::vector<PageObjectLocation> GetBefore(int place) const;
  /// Returns all that begins behind the place, the nearest first.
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
  /// The positions of texts that hold only blanks.
  std::unordered_set<uint64_t> blanks_;
};

}  // namespace lumarch
