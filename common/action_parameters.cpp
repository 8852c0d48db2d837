#include "common/action_parameters.h"

#include "platform/interface/action.h"
#include "platform/interface/arrays.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

namespace {

using KeyPath = HostHolder<WideStringArrayDestroy>;

/// The parameters of our steps all lie in one dictionary, under an empty key.
KeyPath MakeKeyPath() {
  KeyPath path(WideStringArrayNew());
  WideStringArrayAdd(path, u"");
  return path;
}

ByteStringHolder MakeKey(const char* key) { return ByteStringHolder(ByteStringNewFromText(key, -1)); }

}  // namespace

ActionParameters::ActionParameters(void* actionData) : store_(ActionDataNew()) {
  if (!store_) return;
  ActionDataLoad(store_, actionData);
  dictionary_ = ActionDataGetDict(store_, MakeKeyPath());
}

bool ActionParameters::GetBool(const char* key, bool byDefault) const {
  return ActionDictGetBool(dictionary_, MakeKey(key), byDefault);
}

int ActionParameters::GetInt(const char* key, int byDefault) const {
  return ActionDictGetInt(dictionary_, MakeKey(key), byDefault);
}

std::u16string ActionParameters::GetText(const char* key) const {
  WideStringHolder text(WideStringNew());
  ActionDictGetString(dictionary_, MakeKey(key), u"", text.Address());
  return TextOf(text);
}

void ActionParameters::SetBool(const char* key, bool value) { ActionDictSetBool(dictionary_, MakeKey(key), value); }

void ActionParameters::SetInt(const char* key, int value) { ActionDictSetInt(dictionary_, MakeKey(key), value); }

void ActionParameters::SetText(const char* key, const std::u16string& value) {
  constexpr int kTextValue = 5;
  ActionDictSetText(dictionary_, MakeKey(key), value.c_str(), kTextValue);
}

void ActionParameters::Save() { ActionDataSave(store_, MakeKeyPath()); }

}  // namespace accessibility_plugin
