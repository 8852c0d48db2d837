// What a page paints, one after the other, and what may change places there.
#pragma once

#include <map>
#include <optional>
#include <vector>

#include "engine/tagtree/page_object_location.h"
#include "platform/interface/types.h"

namespace lumarch {

struct PaintedObject {
  PageObjectLocation location;
  /// From its list to the page.
  FloatMatrix matrix;
  /// In page space.
  FloatRect box;
  bool isText;
  /// -1 for untagged content.
  int mcid;

  bool IsTagged() const { return mcid >= 0; }
  bool IsInSameSequence(const PaintedObject& other) const {
    return IsTagged() && mcid == other.mcid && location.holder == other.location.holder;
  }
};

/// The objects of a page as they are painted, at one moment. A form is one object unless parts of it are tagged by
/// themselves.
class PaintedPage {
 public:
  explicit PaintedPage(QPD_Page* page);

  const std::vector<PaintedObject>& GetObjects() const { return objects_; }
  /// -1 for an object that is not painted by itself.
  int Find(const PageObjectLocation& location) const;
  /// Where an object would be painted that stands behind the one at the position, or in front of the list for 0.
  int GetIndexBehind(QPD_PageObjectHolder* list, uint64_t position) const;

  /// How the page looks the same when these objects are painted in this order, in front of the one that is now at the
  /// index: untagged content that covers them or is covered by them goes along. Text may pass text. Without a value
  /// when other tagged content is in the way.
  std::optional<std::vector<int>> PlanMove(const std::vector<int>& moving, int index) const;

 private:
  using ListPlace = std::pair<QPD_PageObjectHolder*, uint64_t>;

  void Add(QPD_Page* page, QPD_PageObjectHolder* list, const FloatMatrix& matrix);
  /// Whether it matters which of them is painted first.
  bool Cover(int a, int b) const;

  std::vector<PaintedObject> objects_;
  std::map<ListPlace, int> indexes_;
  std::map<ListPlace, int> ends_;
};

/// Something in the form is tagged, and not the form itself.
bool IsReadInParts(QPD_PageObject* object);

}  // namespace lumarch
