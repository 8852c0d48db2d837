// Layout files: which controls a dialog has, how they are arranged, and what they say.
//
// A layout is XML. `dialog` and `column` hold controls below each other, `row` beside each other; `group`, a frame with
// a title, and each `tab` of `tabs` are columns too. Radio buttons exclude each other within their group, tab or
// dialog. The tab order is the order of the file.
//
//   <dialog strings="Lumarch" text="IDS_STR_TITLE">
//     <row>
//       <label name="labelKey" text="IDS_STR_KEY"/>
//       <edit name="lineEditKey" width="200"/>
//     </row>
//     <buttonBox name="buttonBox" buttons="OK Cancel"/>
//   </dialog>
//
// Controls are label, edit, multiLineEdit, richEdit, button, checkBox, radioButton, comboBox, list, tree and buttonBox.
// `text` is a key of the translation unit that `strings` names. `width` and `height` are in pixels; without them a
// control is as large as it needs to be. `default` and `cancel` mark the buttons that Return and Escape press.
#pragma once

#include <memory>
#include <pugixml.hpp>
#include <string>

#include "platform/kivra/dialog.h"
#include "platform/kivra/layout_box.h"
#include "platform/kivra/radio_button.h"

namespace Kivra {

/// Builds one dialog from its file.
class Layout {
 public:
  /// Reads the file. When it cannot be read, the dialog has no controls, and the script is told.
  Layout(Dialog& dialog, const std::u16string& windowsPath);

  /// Makes the window and the controls.
  void Build(HWND parent, DWORD style, double screenShare);

 private:
  /// Where the next controls are made: their window, their place in it, and the radio buttons that exclude each other.
  struct Scope {
    HWND window;
    Point origin;
    std::shared_ptr<RadioButton::Group> radioButtons;
  };

  std::u16string Text(const pugi::xml_node& node) const;

  Size NeededSize(const pugi::xml_node& control) const;

  void Make(const LayoutBox& box, const Scope& scope);
  void GiveRole(Button& button, const pugi::xml_node& node);
  void MakeTabs(const LayoutBox& box, const Scope& scope);
  void MakeButtonBox(const LayoutBox& box, const Scope& scope);
  void Add(std::shared_ptr<BaseGUIObject> control, const LayoutBox& box, const Scope& scope, DWORD style,
           DWORD extendedStyle = 0);

  Dialog& dialog_;
  pugi::xml_document document_;
};

}  // namespace Kivra
