// Edits the attribute classes that a document defines.
#pragma once

#include <string>
#include <vector>

#include "ui/properties/edit_attributes_dialog.h"

namespace accessibility_plugin {

class CDlgEditClassMap : public CDlgEditAttributes {
 public:
  using CDlgEditAttributes::CDlgEditAttributes;

 protected:
  Look GetLook() const override;
  Entry LoadRoot() override;
  /// Below the top row, adds a new class, whose name the user is asked for.
  Entry NewItem(EditedEntry& parent) override;
  bool Apply() override;

  /// The document's "ClassMap"; null when it has none.
  QPD_Dictionary* ReadClassMap() const;
  /// The row of a class, with what the class map says of it.
  Entry MakeClass(const std::string& key) { return MakeClass(key, ReadClassMap()); }
  /// The row of a class with one new attribute object, whatever the class map says.
  Entry MakeNewClass(const std::string& key);
  /// Writes the classes in the tree into the class map, which is made when it is needed. False when nothing changed.
  bool WriteClasses();

 private:
  struct Class {
    AttributeList attributes;
    Entry entry;
  };

  Entry MakeClass(const std::string& key, QPD_Dictionary* classMap);

  /// All classes that were in the tree at some time.
  std::vector<Class> classes_;
};

}  // namespace accessibility_plugin
