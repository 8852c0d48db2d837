// Edits the attribute classes that a document defines.
#pragma once

#include <map>
#include <string>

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
  Entry MakeRoot() override;
  /// On the top: a new class, whose name the user is asked for.
  Entry AddEntry(EditedEntry& parent) override;
  bool Apply() override;

  /// The document's "ClassMap"; null when it has none.
  QPD_Dictionary* GetClassMap() const;
  /// A class with what the class map says of it.
  Entry MakeClass(const std::string& key);
  /// Writes the classes in the tree into the class map, which is made when it is needed. False when nothing changed.
  bool WriteClasses();

  QN_Document* document_;

 private:
  struct Class {
    AttributeList attributes;
    Entry entry;
  };
  /// By the bytes of their names.
  std::map<std::string, Class> classes_;
};

}  // namespace accessibility_plugin
