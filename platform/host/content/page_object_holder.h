// The live list of what one content paints: of a page, or of a form XObject.
//
// There is one list for each content of a document, however often it is painted or asked for. Positions name objects:
// they are never 0, never used again, and edits elsewhere in the list leave them alone.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "platform/host/content/page_object.h"
#include "platform/interface/types.h"

struct QPD_PageObjectHolder {
  QPD_Document* Document() const;
  /// The page dictionary or the stream dictionary of the form: what marked-content references name.
  QPD_Dictionary* Dict() const;
  /// The resources in force, inherited ones included; null when there are none.
  QPD_Dictionary* Resources() const;
  bool IsPage() const;
  /// The page of a page's list, the form of a form's list; null for the other kind.
  QPD_Page* Page() const;
  QPD_Form* Form() const;

  int Count() const;
  const std::vector<QPD_PageObject*>& Objects() const;
  /// Null out of range.
  QPD_PageObject* At(int index) const;
  int IndexOf(const QPD_PageObject* object) const;
  /// Null for a position of another list or of a removed object.
  QPD_PageObject* AtPosition(uint64_t position) const;
  // 0 behind the last and before the first object.
  uint64_t FirstPosition() const;
  uint64_t LastPosition() const;
  uint64_t Next(uint64_t position) const;
  uint64_t Previous(uint64_t position) const;

  /// Puts a detached object right behind the anchor (0: to the front), takes it over and answers its position; 0 for an
  /// anchor of another list.
  uint64_t Insert(uint64_t after, std::unique_ptr<QPD_PageObject> object);
  /// Moves an object of the list to right behind the anchor (0: to the front) and answers its new position; 0 when
  /// object or anchor is not in the list.
  uint64_t Move(uint64_t position, uint64_t after);
  /// Takes the object out; its handle stays valid.
  void Remove(uint64_t position);
  void SetMarks(QPD_PageObject* object, host::MarkList marks);

  /// Writes a changed list back into its content stream. Nothing when it was not changed.
  void Write();
};
