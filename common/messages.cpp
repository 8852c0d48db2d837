/*
 * Shows a message in the host's extension dialog, or in a message box when that dialog cannot be
 * created or shown.
 */
#include "common/messages.h"

#include "platform/interface/application_extension.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

int ShowMessage(const Message& message) {
  const HostHolder<AppExtDestroyMessageDialog> service(AppExtNewMessageDialog());
  if (service && AppExtShowMessageDialog(service)) {
    const WideStringHolder text(WideStringNewFromText(message.text.c_str(), -1));
    AppExtSetMessageDialogText(service, message.part, text);
    // The caller gets 0 here, not the user's answer; title, buttons, icon and check box matter to
    // the message box below.
    return 0;
  }
  return MessageBoxShow(message.text.c_str(), message.buttons, message.icon, message.title.c_str(), message.checkBox,
                        nullptr);
}

}  // namespace accessibility_plugin
