/*
 * Turns a typed name into a full path and closes the dialog with IDOK once that path is accepted.
 * The OK button and Choose share one route: folder, default extension, question about replacing.
 */
#include "platform/windows/file_dialog.h"

#include <utility>

#include "platform/windows/desktop.h"
#include "platform/windows/files.h"

namespace {

bool HasFolder(std::u16string_view path) { return path.find_first_of(u"\\/") != path.npos; }

}  // namespace

MFC_CFileDialog::MFC_CFileDialog(bool, const char16_t* extension, const char16_t* fileName, DWORD flags,
                                 const char16_t* filter, CWnd* parent, DWORD, bool)
    : CDialog(0, parent) {
  m_ofn.lpstrFile = name_;
  m_ofn.lpstrDefExt = extension;
  m_ofn.lpstrFilter = filter;
  m_ofn.Flags = flags;
  const std::u16string_view name = fileName ? fileName : u"";
  // Copies at most 259 units, and the zeroed buffer supplies the NUL.
  name.copy(name_, MAX_PATH - 1);
}

bool MFC_CFileDialog::OnInitDialog() {
  OnTypeChange();
  return true;
}

void MFC_CFileDialog::OnOK() { Choose(m_ofn.lpstrFile); }

void MFC_CFileDialog::Choose(std::u16string name) {
  // Without a name there is nothing to confirm.
  if (name.empty()) return;
  if (!HasFolder(name) && m_ofn.lpstrInitialDir) {
    std::u16string folder = m_ofn.lpstrInitialDir;
    if (!folder.ends_with(u'\\')) folder += u'\\';
    name = folder + name;
  }
  // Looks behind the last separator alone, so that the dot in C:\a.b\map does not count as an
  // extension.
  const bool hasExtension = std::u16string_view(PathFindFileNameW(name.c_str())).find(u'.') != std::u16string::npos;
  if (!hasExtension && m_ofn.lpstrDefExt) name += std::u16string(u".") + m_ofn.lpstrDefExt;
  if (m_ofn.Flags & OFN_OVERWRITEPROMPT && !windows::MayWriteTo(name)) return;
  path_ = std::move(name);
  EndDialog(IDOK);
}
