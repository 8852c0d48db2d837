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

KeyPath MakeFolderKeyPath() {
  KeyPath path = MakeKeyPath();
  WideStringArrayAdd(path, u"ChosenPath");
  return path;
}

ByteStringHolder MakeKey(const char* key) { return ByteStringHolder(ByteStringNewFromText(key, -1)); }

// The kinds of texts that the host tells apart.
constexpr int kFileSystemName = 4;
constexpr int kTextValue = 5;

std::u16string ReadText(QN_ActionDict* dictionary, const char* key) {
  WideStringHolder text(WideStringNew());
  ActionDictGetString(dictionary, MakeKey(key), u"", text.Address());
  return TextOf(text);
}

/// Turns a Windows path into the form that is the same on any system: "D:\Reports" becomes "/D/Reports".
std::u16string ToDeviceIndependent(const std::u16string& folder) {
  std::u16string path = u"/" + ReplaceAll(folder, u"\\", u"/");
  if (const size_t colon = path.find(u':'); colon != path.npos) path.erase(colon, 1);
  return path;
}

std::u16string FromDeviceIndependent(const std::u16string& path) {
  std::u16string folder = ReplaceAll(path.starts_with(u'/') ? path.substr(1) : path, u"/", u"\\");
  const bool hasDrive = !folder.empty() && folder[0] != u'\\' && (folder.size() == 1 || folder[1] == u'\\');
  if (hasDrive) folder.insert(1, u":");
  return folder;
}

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

std::u16string ActionParameters::GetText(const char* key) const { return ReadText(dictionary_, key); }

void ActionParameters::SetBool(const char* key, bool value) { ActionDictSetBool(dictionary_, MakeKey(key), value); }

void ActionParameters::SetInt(const char* key, int value) { ActionDictSetInt(dictionary_, MakeKey(key), value); }

void ActionParameters::SetText(const char* key, const std::u16string& value) {
  ActionDictSetText(dictionary_, MakeKey(key), value.c_str(), kTextValue);
}

void ActionParameters::Save() { ActionDataSave(store_, MakeKeyPath()); }

std::u16string ActionParameters::GetChosenFolder() const {
  return FromDeviceIndependent(ReadText(ActionDataGetDict(store_, MakeFolderKeyPath()), "DIText"));
}

void ActionParameters::SaveChosenFolder(const std::u16string& folder) {
  QN_ActionDict* dictionary = ActionDataGetDict(store_, MakeFolderKeyPath());
  const std::u16string path = ToDeviceIndependent(folder);
  for (const char* key : {"DIText", "DI"}) ActionDictSetString(dictionary, MakeKey(key), path.c_str(), kTextValue);
  ActionDictSetString(dictionary, MakeKey("FS"), u"DOS", kFileSystemName);
  ActionDataSave(store_, MakeFolderKeyPath());
}

}  // namespace accessibility_plugin
