// Takes page objects from one list to another.
#pragma once

#include <utility>

#include "engine/content/content_items_edit.h"

namespace lumarch {

/// Moved objects look as before and stand where they were seen, also when they go into or out of a form. Their
/// marked-content sequences go along. An MCID would mean something else in another content stream, so the sequences get
/// new ones there, and references to the content follow.
class ObjectTransfer {
 public:
  explicit ObjectTransfer(ContentItemsEdit& edit) : edit_(edit) {}

  struct Destination {
    QPD_Page* page;
    QPD_PageObjectHolder* list;
    uint64_t after;
    /// The sequences around the place.
    MarkItems marks;
    /// The way from the space of the list to the page.
    FloatMatrix matrix;
  };

  /// Puts a copy at the destination and removes the object. `matrix` leads from its list to its page. Returns the new
  /// position; 0 when the list does not take it, and the object then stays where it is.
  uint64_t Move(const PageObjectLocation& from, const FloatMatrix& matrix, const MarkItems& ownMarks,
                const Destination& destination);

 private:
  /// The content stream of a page or form, with the page that paints it.
  using Stream = std::pair<QPD_Page*, QPD_PageObjectHolder*>;

  MarkItem TransferSequence(const MarkItem& item, const Stream& from, const Destination& destination);
  void TransferReference(const Stream& from, int mcid, const Stream& to, int newMCID);
  /// Makes the references to the content of a form name the page that the form is on now.
  void TransferFormReferences(QPD_PageObjectHolder* form, QPD_Page* from, QPD_Page* page);

  ContentItemsEdit& edit_;
  MarkItemSuccessors transferred_;
};

}  // namespace lumarch
