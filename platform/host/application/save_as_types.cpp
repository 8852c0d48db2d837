/*
 * Collects the file types that the added records bring, and exports through one of them. A record
 * is a set of callbacks with its own clientData, and each callback is tested for null before it is
 * called. Keys and Describe read the types; All lists them unfiltered, while Offer asks first the
 * record and then each key. Export trusts the write time of the file more than the callback's
 * answer, so it looks at the file before and after the run.
 */
#include "platform/host/application/save_as_types.h"

#include <filesystem>
#include <optional>
#include <utility>

#include "platform/files/real_target.h"
#include "platform/host/base/strings.h"
#include "platform/text/paths.h"

namespace host {
namespace {

// Keys that typeKey refuses are left out, so the list may be shorter than the count. A count of
// zero or less gives an empty list.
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

// Without its callback a text stays empty, and Offer drops a type whose display text is empty.
SaveAsTypes::Type Describe(const SaveAsTypeHandlerRecord& handler, const std::string& key) {
  QS_WideString text, extension;
  if (handler.displayText) handler.displayText(handler.clientData, key.c_str(), &text);
  if (handler.extension) handler.extension(handler.clientData, key.c_str(), &extension);
  return {key, text.text, extension.text};
}

// There is no falling back from one way to the other: a quiet export with a record that has only
// exportToFileWithMessages fails, since that one could ask somebody.
bool Run(const SaveAsTypeHandlerRecord& handler, const std::string& key, const std::u16string& path, bool quiet) {
  if (quiet && handler.exportToFile) return handler.exportToFile(handler.clientData, key.c_str(), path.c_str(), 0, 1);
  if (!quiet && handler.exportToFileWithMessages)
    return handler.exportToFileWithMessages(handler.clientData, key.c_str(), path.c_str(), 0);
  return false;
}

/// The time when the file was last written; nothing when there is no file.
std::optional<std::filesystem::file_time_type> WriteTime(const std::string& path) {
  // With an error code the call reports a missing file instead of throwing. Other failures also
  // count as no file.
  std::error_code error;
  const auto time = std::filesystem::last_write_time(path, error);
  return error ? std::nullopt : std::optional(time);
}

}  // namespace

std::vector<SaveAsTypes::Type> SaveAsTypes::All() const {
  std::vector<Type> types;
  for (const SaveAsTypeHandlerRecord& handler : handlers_)
    for (const std::string& key : Keys(handler)) types.push_back(Describe(handler, key));
  return types;
}

std::vector<SaveAsTypes::Type> SaveAsTypes::Offer(QN_Document* document) const {
  std::vector<Type> types;
  for (const SaveAsTypeHandlerRecord& handler : handlers_) {
    // A record without canExport takes every document, just as one without isAvailable offers each
    // of its keys.
    if (handler.canExport && !handler.canExport(handler.clientData, nullptr, document)) continue;
    for (const std::string& key : Keys(handler)) {
      if (handler.isAvailable && !handler.isAvailable(handler.clientData, key.c_str())) continue;
      Type type = Describe(handler, key);
      if (!type.displayText.empty()) types.push_back(std::move(type));
    }
  }
  return types;
}

bool SaveAsTypes::Export(std::string_view typeKey, const std::u16string& path, bool quiet) {
  const std::string key(typeKey);
  // The file behind links such as /dev/stdout. It is found now, since these still lead to the old file once that is
  // replaced.
  const std::string file = files::FindRealTarget(text::RealPath(path)).value_or("");
  for (const SaveAsTypeHandlerRecord& handler : handlers_) {
    // The first record that does not call the key foreign decides alone, as the loop returns after
    // its run, even a failed one. A record without isForeignType takes any key, so the order of
    // Add matters.
    if (handler.isForeignType && handler.isForeignType(handler.clientData, key.c_str())) continue;
    const auto before = WriteTime(file);
    // The former value is put back afterwards, so that an export started within another leaves the
    // outer one's flag as it was.
    const bool outerIsQuiet = std::exchange(isQuiet_, quiet);
    const bool isHandled = Run(handler, key, path, quiet);
    isQuiet_ = outerIsQuiet;
    // The file itself is looked at, since some plug-ins report success when they have told the user why they refuse.
    const auto after = WriteTime(file);
    // A new file counts, as nothing differs from a time; an existing file must have got another
    // time.
    return isHandled && after && after != before;
  }
  return false;
}

}  // namespace host
