// What a page paints, one after the other, and what may change places there.
#pragma once

#include <map>
#include <optional>
#include <vector>

#include "engine/tagtree/page_object_location.h"
#include "platform/interface/types.h"

namespace lumarch {

/// A place between the objects of a list.
struct ListPlace {
  QPD_PageObjectHolder* list;
  /// The position of the object before it; 0 at the front.
  uint64_t after;

  auto operator<=>(const ListPlace&) const = default;
};

ListPlace InFrontOf(const PageObjectLocation& object);

struct PaintedObject {
  PageObjectLocation location;
  /// The way from the object's list to the page.
  FloatMatrix matrix;
  /// In page space.
  FloatRect box;
  bool isText;
  /// -1 for untagged content.
  int mcid;

  bool IsTagged() const { return mcid >= 0; }
  bool IsInSameSequence(const PaintedObject& other) const {
    return IsTagged() && mcid == other.mcid && location.list == other.location.list;
  }
};

/// The objects of a page as they are painted, at one moment. A form is one object unless parts of it are tagged by
/// themselves.
class PaintedPage {
 public:
  explicit PaintedPage(QPD_Page* page);

  const std::vector<PaintedObject>& GetObjects() const { return objects_; }
  /// Whether the list is that of the page, or of a form that is read in parts.
  bool IsOpen(QPD_PageObjectHolder* list) const { return matrices_.contains(list); }
  /// Returns the matrix from such a list to the page.
  FloatMatrix GetMatrix(QPD_PageObjectHolder* list) const { return matrices_.at(list); }
  /// Returns the object's index; -1 for an object that is not painted by itself.
  int Find(const PageObjectLocation& location) const;
  /// Returns the index that an object at the place would have; -1 in a list that is not open.
  int GetIndexAt(const ListPlace& place) const;

  /// Returns the order of painting in which these objects stand in front of the one that is now at the index, while the
  /// page looks the same. Untagged content that covers them or is covered by them goes along. Without a value when
  /// other tagged content is in the way.
  std::optional<std::vector<int>> PlanMove(const std::vector<int>& moving, int index) const;

 private:
  void Add(QPD_Page* page, QPD_PageObjectHolder* list, const FloatMatrix& matrix);
  /// Whether it matters which of the two is painted first.
  bool Cover(int a, int b) const;
  /// Whether two texts cover each other. Letters of neighbouring texts overhang a little, so the middle of one must lie
  /// on the other. An outline or another colour covers all it meets.
  bool IsTextOnText(int a, int b) const;
  /// Returns the boxes of a text's visible characters, in page space.
  const std::vector<FloatRect>& GetGlyphBoxes(int text) const;

  /// Returns the untagged objects that have to go along, ascending. Without a value when tagged content is in the way.
  std::optional<std::vector<int>> FindCompanions(const std::vector<int>& moving, int index) const;
  /// Puts the object right above what it covered, or else below all others: the grounds of a table lie on each other,
  /// and its words on all of them.
  void InsertCompanion(int companion, std::vector<int>& order) const;
  bool LooksTheSame(const std::vector<int>& order) const;

  std::vector<PaintedObject> objects_;
  std::map<QPD_PageObjectHolder*, FloatMatrix> matrices_;
  /// The index of each object, by its position.
  std::map<uint64_t, int> indexes_;
  std::map<ListPlace, int> places_;
  mutable std::map<int, std::vector<FloatRect>> glyphBoxes_;
};

/// Whether something in the form is tagged, and not the form itself.
bool IsReadInParts(QPD_PageObject* object);

}  // namespace lumarch
