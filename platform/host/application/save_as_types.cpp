#include "platform/host/application/save_as_types.h"

#include "platform/host/base/strings.h"

namespace host {
namespace {

std::vector<std::string> Keys(const SaveAsTypeHandlerRecord& handler) {
  std::vector<std::string> keys;
  if (!handler.typeCount || !handler.typeKey) return keys;
  const int64_t count = handler.typeCount(handler.clientData);
  for (int i = 0; i < count; ++i) {
    QS_ByteString key;
    if (handler.typeKey(handler.clientData, i, &key)) keys.push_back(key.bytes);
  }
  return keys;
}

}  // namespace

std::vector<SaveAsTypes::Type> SaveAsTypes::Offer(QN_Document* document) const {
  std::vector<Type> types;
  for (const SaveAsTypeHandlerRecord& handler : handlers_) {
    if (handler.canExport && !handler.canExport(handler.clientData, nullptr, document)) continue;
    for (const std::string& key : Keys(handler)) {
      if (handler.isAvailable && !handler.isAvailable(handler.clientData, key.c_str())) continue;
      QS_WideString text, extension;
      if (handler.displayText) handler.displayText(handler.clientData, key.c_str(), &text);
      if (text.text.empty()) continue;
      if (handler.extension) handler.extension(handler.clientData, key.c_str(), &extension);
      types.push_back({key, text.text, extension.text});
    }
  }
  return types;
}

bool SaveAsTypes::Export(std::string_view typeKey, const std::u16string& path, bool quiet) const {
  const std::string key(typeKey);
  for (const SaveAsTypeHandlerRecord& handler : handlers_) {
    if (handler.isForeignType && handler.isForeignType(handler.clientData, key.c_str())) continue;
    if (quiet && handler.exportToFile) return handler.exportToFile(handler.clientData, key.c_str(), path.c_str(), 0, 1);
    if (!quiet && handler.exportToFileWithMessages)
      return handler.exportToFileWithMessages(handler.clientData, key.c_str(), path.c_str(), 0);
  }
  return false;
}

}  // namespace host
