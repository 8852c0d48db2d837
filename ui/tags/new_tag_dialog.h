// Asks for the type and title of a new tag, or for the type of a new container of page content.
#pragma once

#include <string>

#include "common/dialogs/modal_dialog.h"

namespace accessibility_plugin {

/// The most characters that a structure type may have.
inline constexpr size_t kLongestTagType = 128;

/// Begins with the type that was last accepted since the program started.
class CKivDlgTagNew : public CModalDialog {
 public:
  enum class Mode { kTag, kContainer };

  CKivDlgTagNew(Mode mode, HWND parent) : CModalDialog(u"dlg_newtag.ui.qx", parent), mode_(mode) {}

  /// The standard type whose name the user picked, or what he typed. Never empty after OK.
  const std::u16string& GetType() const { return type_; }
  const std::u16string& GetTitle() const { return title_; }

 protected:
  void Fill() override;
  bool Accept() override;

 private:
  Mode mode_;
  std::u16string type_;
  std::u16string title_;
};

}  // namespace accessibility_plugin
