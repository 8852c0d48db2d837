#include "common/dialogs/messages.h"

#include "platform/interface/application_extension.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

namespace {

bool isNobodyThere = false;

/// Hands the text to the host's service. False while the user is there to be asked.
bool GiveToService(const std::u16string& text, Message::Part part) {
  const HostHolder<AppExtDestroyMessageDialog> service(AppExtNewMessageDialog());
  if (!service || !AppExtShowMessageDialog(service)) return false;
  AppExtSetMessageDialogText(service, part, WideStringHolder(WideStringNewFromText(text.c_str(), -1)));
  return true;
}

}  // namespace

UnattendedScope::UnattendedScope(bool isUnattended) : outer_(isNobodyThere) { isNobodyThere |= isUnattended; }

UnattendedScope::~UnattendedScope() { isNobodyThere = outer_; }

void LogMessage(const std::u16string& text) { GiveToService(text, Message::kError); }

int ShowMessage(const Message& message) {
  if (GiveToService(message.text, message.part) || isNobodyThere) return kNobodyAnswered;
  return MessageBoxShow(message.text.c_str(), message.buttons, message.icon, message.title.c_str(), message.checkBox,
                        nullptr);
}

}  // namespace accessibility_plugin
