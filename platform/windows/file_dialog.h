// The system's dialog for the name of a file, with controls that its caller adds.
//
// A test finds the dialog through the focus and does what a user would: it calls `Choose`, or changes a control and
// then the event function for that control.
#pragma once

#include <map>
#include <string>

#include "platform/windows/mfc.h"

enum CDCONTROLSTATEF : int { CDCS_INACTIVE = 0, CDCS_ENABLED = 1, CDCS_VISIBLE = 2, CDCS_ENABLEDVISIBLE = 3 };

/// The controls that were added, by id. A control that the dialog does not have is added by its first state.
struct IFileDialogCustomize {
  struct Control {
    std::u16string label;
    CDCONTROLSTATEF state = CDCS_ENABLEDVISIBLE;
    bool checked = false;
  };

  void AddCheckButton(DWORD id, const char16_t* label, bool checked) {
    controls[id] = {label, CDCS_ENABLEDVISIBLE, checked};
  }
  void SetControlState(DWORD id, CDCONTROLSTATEF state) { controls[id].state = state; }
  void SetCheckButtonState(DWORD id, bool checked) { controls[id].checked = checked; }
  /// Does nothing, since the dialog keeps the object.
  void Release() {}

  std::map<DWORD, Control> controls;
};

/// The part of the dialog that the host's services use.
struct IFileDialog {
  void Release() {}
};

inline constexpr DWORD OFN_OVERWRITEPROMPT = 2;
/// The option to leave out a check box that this dialog never has.
inline constexpr DWORD OFN_HIDEREADONLY = 4;

struct OPENFILENAMEW {
  /// Pairs of a name and a pattern. Each text ends with a NUL, and so does the list.
  const char16_t* lpstrFilter = nullptr;
  /// The number of the filter, counted from 1.
  DWORD nFilterIndex = 1;
  /// The proposed name, in a buffer of the dialog with room for 260 characters.
  char16_t* lpstrFile = nullptr;
  DWORD nMaxFile = 260;
  const char16_t* lpstrInitialDir = nullptr;
  DWORD Flags = 0;
  const char16_t* lpstrDefExt = nullptr;
};

struct MFC_CFileDialog : CDialog {
  MFC_CFileDialog(bool open, const char16_t* extension = nullptr, const char16_t* fileName = nullptr, DWORD flags = 0,
                  const char16_t* filter = nullptr, CWnd* parent = nullptr, DWORD size = 0, bool vistaStyle = true);

  /// The file that was chosen, with its folder and with the default extension when it has none.
  std::u16string GetPathName() const { return path_; }

  IFileDialogCustomize* GetIFileDialogCustomize() { return &customize_; }
  IFileDialog* GetIFileDialog() { return &dialog_; }

  // Events. `OnTypeChange` is also called when the dialog opens.
  virtual void OnTypeChange() {}
  virtual void OnItemSelected(DWORD /*control*/, DWORD /*item*/) {}
  virtual void OnCheckButtonToggled(DWORD /*control*/, bool /*checked*/) {}

  /// Types a name or a path and confirms. With OFN_OVERWRITEPROMPT the dialog stays open when the user does not want to
  /// replace a file.
  void Choose(std::u16string name);

  OPENFILENAMEW m_ofn;

 protected:
  bool OnInitDialog() override;
  void OnOK() override;

 private:
  char16_t name_[260] = {};
  std::u16string path_;
  IFileDialogCustomize customize_;
  IFileDialog dialog_;
};
using CFileDialog = MFC_CFileDialog;
