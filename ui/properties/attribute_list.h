// Attribute objects of a structure element or a class: one dictionary, or an array of them with other things between.
#pragma once

#include <string>
#include <vector>

#include "ui/properties/edited_entry.h"

namespace accessibility_plugin {

class AttributeList {
 public:
  enum Owner { kOfElement, kOfClass };

  /// The value under the key, given in the document's bytes; the holder may be null or lack it.
  AttributeList(Owner owner, QPD_Dictionary* holder, std::string key);

  /// Attaches an entry for each attribute object that can be edited.
  void ShowIn(EditedEntry& group);

  /// Writes what became of the entries in the group; a new attribute object only when it has entries. What was not
  /// shown stays, but for the revision numbers of an element's attributes: the edit makes them wrong. The key goes with
  /// the last attribute object. False when nothing changed.
  bool Write(QPD_Document* document, QPD_Dictionary* holder, EditedEntry& group);

 private:
  struct Element {
    QPD_Object* stored;
    /// Empty for what was not shown.
    EditedEntry::Entry entry;
  };

  void Store(QPD_Document* document, QPD_Dictionary* holder, const std::vector<QPD_Object*>& objects) const;

  Owner owner_;
  std::string key_;
  bool isArray_ = false;
  std::vector<Element> elements_;
};

/// A new attribute object, with the owner that most attributes have.
EditedEntry::Entry AddAttributeObject(EditedEntry& group);

}  // namespace accessibility_plugin
