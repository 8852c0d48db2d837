// Edits the attribute classes that a document defines.
#pragma once

#include <set>
#include <string>
#include <vector>

#include "ui/properties/edit_attributes_dialog.h"

namespace accessibility_plugin {

class CDlgEditClassMap : public CDlgEditAttributes {
 public:
  CDlgEditClassMap(QN_Document* document, bool viewOnly, HWND parent)
      : CDlgEditAttributes(viewOnly, parent), document_(document) {}

 protected:
  Texts GetTexts() const override {
    return {u"IDS_STR_CLASS_MAP_CAPTION", u"IDS_STR_CLASS_MAP_EDITOR_TIP", u"IDS_STR_CLASS_MAP_ROOT_PATH"};
  }
  const char16_t* GetRootType() const override { return u"IDS_STR_CLASS_MAP_ROOT_TYPE"; }
  Entry MakeRoot() override;
  /// On the top: a new class, whose name the user is asked for.
  Entry AddEntry(EditedEntry& parent) override;
  bool Apply() override;

  /// The document's "ClassMap"; null when it has none.
  QPD_Dictionary* GetClassMap() const;
  /// The bytes of the names that it defines, in their order.
  std::set<std::string> GetClassKeys() const;
  /// A class with what the class map says of it.
  Entry MakeClass(const std::string& key) { return MakeClass(key, GetClassMap()); }
  /// A class with one new attribute object, whatever the class map says.
  Entry MakeNewClass(const std::string& key);
  /// Writes the classes in the tree into the class map, which is made when it is needed. False when nothing changed.
  bool WriteClasses();

  QN_Document* document_;

 private:
  struct Class {
    AttributeList attributes;
    Entry entry;
  };

  Entry MakeClass(const std::string& key, QPD_Dictionary* classMap);

  /// All that were in the tree at some time.
  std::vector<Class> classes_;
};

}  // namespace accessibility_plugin
