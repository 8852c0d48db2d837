#include "platform/kivra/message_box.h"

#include "platform/kivra/script.h"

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

}  // namespace

uint32_t MessageBoxW(HWND, const std::u16string& text, const std::u16string&, int, uint32_t buttons,
                     uint32_t defaultButton) {
  const uint32_t pressed = ButtonOf(Script::Instance().Ask(text));
  // Where there is only one button, closing the box means the same.
  return pressed & buttons ? pressed : defaultButton;
}

std::u16string FileDialog(CWnd*, int, const std::u16string& title, const std::u16string& name, const std::u16string&) {
  return Script::Instance().AskForFile(title.empty() ? name : title);
}

}  // namespace Kivra
