// Attribute objects of a structure element or a class: one dictionary, or an array of them with other things between.
#pragma once

#include <string>
#include <vector>

#include "ui/properties/edited_entry.h"

namespace accessibility_plugin {

class AttributeList {
 public:
  enum Owner { kOfElement, kOfClass };

  /// Reads the value under the key, whose bytes are those in the document. The holder may be null or lack the key.
  AttributeList(Owner owner, QPD_Dictionary* holder, std::string key);

  /// Attaches an entry for each attribute object that can be edited.
  void ShowIn(EditedEntry& group);

  /// Writes the entries of the group. A new attribute object is written only when it has entries. Objects that were not
  /// shown stay, but not the revision numbers of an element's attributes, which the edit makes wrong. Without any
  /// attribute object the key is removed. False when nothing changed.
  bool Write(QPD_Document* document, QPD_Dictionary* holder, EditedEntry& group);

 private:
  struct Element {
    QPD_Object* stored;
    /// The entry that is shown; empty for an object that was not shown.
    EditedEntry::Entry entry;
  };

  void Store(QPD_Document* document, QPD_Dictionary* holder, const std::vector<QPD_Object*>& objects) const;

  Owner owner_;
  std::string key_;
  bool isArray_ = false;
  std::vector<Element> elements_;
};

/// Adds a new attribute object, with the owner that most attributes have.
EditedEntry::Entry AddAttributeObject(EditedEntry& group);

}  // namespace accessibility_plugin
