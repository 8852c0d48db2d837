// Puts the objects of content items to another place.
#pragma once

#include <cstdint>
#include <map>
#include <unordered_set>
#include <utility>

#include "engine/content/content_items_edit.h"

namespace lumarch {

/// Moved objects look as before and stand where they were seen, also when they go into or out of a form. They take the
/// marked-content sequences of their new place and keep their own inner ones. An MCID is changed only on the way into
/// another content stream, where it would mean something else; what refers to the content goes along.
class ContentMover {
 public:
  ContentMover(ContentItemsEdit& edit, const ContentItems& items) : edit_(edit), items_(items) {}

  /// Into the target, in front of what is there.
  void MoveInto(CPDF_ContentItem& target);
  /// Right behind the target.
  void MoveBehind(CPDF_ContentItem& target);

 private:
  struct Destination {
    QPD_Page* page;
    QPD_PageObjectHolder* list;
    uint64_t after;
    MarkItems marks;
    /// From the list to the page.
    FloatMatrix matrix;
  };
  /// The same stream of a page, under its page.
  using Stream = std::pair<QPD_Page*, QPD_PageObjectHolder*>;

  /// The nearest object at or in front of the position that stays where it is.
  uint64_t FindAnchor(QPD_PageObjectHolder* list, uint64_t position) const;
  void MoveTo(const Destination& destination);
  void MoveObject(CPDF_ContentItem& object, size_t outerMarks, const Destination& destination);
  /// Into another list, as a copy. The object stays where it is when the list does not take it.
  void Transfer(const PageObjectLocation& from, const FloatMatrix& matrix, const MarkItems& ownMarks,
                const Destination& destination);
  MarkItem TransferSequence(const MarkItem& item, const Stream& from, const Destination& destination);
  void TransferReference(const Stream& from, int mcid, const Stream& to, int newMCID);
  /// What refers to the content of a form names the page that the form is on now.
  void TransferFormReferences(QPD_PageObjectHolder* form, QPD_Page* page);

  ContentItemsEdit& edit_;
  const ContentItems& items_;
  std::unordered_set<uint64_t> moving_;
  MarkItemSuccessors transferred_;
};

/// The matrix that takes back what the given one does. False when it cannot be taken back.
bool Invert(const FloatMatrix& matrix, FloatMatrix* inverse);

}  // namespace lumarch
