/*
 * Gets an answer for the library's modal questions and file dialogs from code: the living
 * Respondent is asked if there is one, otherwise the Script. The answer is then fitted to the
 * caller's terms, so a question's answer number becomes a button flag and a save path without an
 * extension gains that of the filter.
 */
#include "platform/kivra/message_box.h"

#include <string_view>

#include "platform/kivra/respondent.h"

namespace Kivra {
namespace {

uint32_t ButtonOf(int answer) {
  switch (answer) {
    case kAnswerOK:
      return kOKButton;
    case kAnswerYes:
      return kYesButton;
    case kAnswerNo:
      return kNoAnswerButton;
    default:
      return kCancelButton;
  }
}

bool HasExtension(std::u16string_view path) {
  // Without a separator find_last_of gives npos, and npos + 1 wraps to 0, so the whole path is
  // searched. The dot of a folder does not count, as in "C:\a.b\file".
  return path.substr(path.find_last_of(u"\\/") + 1).find(u'.') != path.npos;
}

/// ".xml" of "XML file (*.xml)|*.xml||"; empty when the first pattern takes any file.
std::u16string ExtensionOf(std::u16string_view filter) {
  // For "XML file (*.xml)|*.xml||", skipping the two characters "|*" leaves ".xml||", which is cut
  // at the bar to ".xml".
  const size_t pattern = filter.find(u"|*.");
  if (pattern == filter.npos) return {};
  filter.remove_prefix(pattern + 2);
  filter = filter.substr(0, filter.find_first_of(u"|;"));
  return filter == u".*" ? std::u16string() : std::u16string(filter);
}

}  // namespace

uint32_t MessageBoxW(HWND, const std::u16string& text, const std::u16string&, int, uint32_t buttons,
                     uint32_t defaultButton) {
  Respondent* respondent = Respondent::Get();
  const uint32_t pressed = ButtonOf(respondent ? respondent->Ask(text, buttons) : Script::Instance().Ask(text));
  // Where there is only one button, closing the box means the same.
  return pressed & buttons ? pressed : defaultButton;
}

std::u16string FileDialog(CWnd*, int type, const std::u16string& title, const std::u16string& name,
                          const std::u16string& filter) {
  const FileRequest request{type, title, name, filter};
  Respondent* respondent = Respondent::Get();
  std::u16string path = respondent ? respondent->AskForFile(request) : Script::Instance().AskForFile(request);
  if (type == kSaveFile && !path.empty() && !HasExtension(path)) path += ExtensionOf(filter);
  return path;
}

}  // namespace Kivra
