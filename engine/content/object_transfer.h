// Takes page objects from one list to another.
#pragma once

#include <utility>

#include "engine/content/content_items_edit.h"

namespace lumarch {

/// The objects look as before and stand where they were seen, also when they go into or out of a form. Their
/// marked-content sequences go along, each once for all objects in it. An MCID would mean something else in another
/// content stream, so they get new ones there, and what refers to the content refers to these.
class ObjectTransfer {
 public:
  explicit ObjectTransfer(ContentItemsEdit& edit) : edit_(edit) {}

  struct Destination {
    QPD_Page* page;
    QPD_PageObjectHolder* list;
    uint64_t after;
    /// The sequences around what is put there.
    MarkItems marks;
    /// From the list to the page.
    FloatMatrix matrix;
  };

  /// Puts a copy there and removes the object. `matrix` leads from its list to its page. Answers the new position; 0
  /// when the list does not take it, and it stays where it is.
  uint64_t Move(const PageObjectLocation& from, const FloatMatrix& matrix, const MarkItems& ownMarks,
                const Destination& destination);

 private:
  /// The same stream of a page, under its page.
  using Stream = std::pair<QPD_Page*, QPD_PageObjectHolder*>;

  MarkItem TransferSequence(const MarkItem& item, const Stream& from, const Destination& destination);
  void TransferReference(const Stream& from, int mcid, const Stream& to, int newMCID);
  /// What refers to the content of a form names the page that the form is on now.
  void TransferFormReferences(QPD_PageObjectHolder* form, QPD_Page* from, QPD_Page* page);

  ContentItemsEdit& edit_;
  MarkItemSuccessors transferred_;
};

}  // namespace lumarch
