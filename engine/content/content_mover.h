// Puts the objects of content items to another place.
#pragma once

#include <cstdint>
#include <unordered_set>

#include "engine/content/content_items_edit.h"
#include "engine/content/object_transfer.h"

namespace lumarch {

/// Moved objects look as before and stand where they were seen, also when they go into or out of a form. They take the
/// marked-content sequences of their new place and keep their own inner ones. An MCID is changed only on the way into
/// another content stream, where it would mean something else; what refers to the content goes along.
class ContentMover {
 public:
  ContentMover(ContentItemsEdit& edit, const ContentItems& items);

  /// Puts the objects into the target, in front of what is there.
  void MoveInto(CPDF_ContentItem& target);
  /// Puts the objects right behind the target.
  void MoveBehind(CPDF_ContentItem& target);

 private:
  using Destination = ObjectTransfer::Destination;
  /// The objects of one item.
  struct Piece {
    std::vector<PageObjectLocation> objects;
    /// How many sequences lie around the item, and stay behind.
    size_t outerMarks;
    /// The way from the space of their list to the page.
    FloatMatrix matrix;
  };

  /// Returns the nearest object at or in front of the position that stays where it is.
  uint64_t FindAnchor(QPD_PageObjectHolder* list, uint64_t position) const;
  /// Takes the MCIDs from the sequences at the destination that the structure does not refer to: what goes into them
  /// would seem to be tagged.
  void ReleaseUnreadSequences(const Destination& destination);
  void MoveTo(Destination destination);
  void MoveObject(const PageObjectLocation& from, const Piece& piece, const Destination& destination);

  ContentItemsEdit& edit_;
  const ContentItems& items_;
  std::vector<Piece> pieces_;
  std::unordered_set<uint64_t> moving_;
  ObjectTransfer transfer_;
};

}  // namespace lumarch
