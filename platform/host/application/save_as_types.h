// The further file types of Save As, each brought by a plug-in.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/interface/records.h"

namespace host {

class SaveAsTypes {
 public:
  struct Type {
    std::string key;
    std::u16string displayText;
    std::u16string extension;
  };

  void Add(const SaveAsTypeHandlerRecord& handler) { handlers_.push_back(handler); }

  /// All types, whatever document is open.
  std::vector<Type> All() const;
  /// The types that Save As offers for the document now.
  std::vector<Type> Offer(QN_Document* document) const;
  /// Exports the active document (to a Windows path); `quiet` without messages. False for an unknown type, and when no
  /// file was written.
  bool Export(std::string_view typeKey, const std::u16string& path, bool quiet);
  /// True while an export runs with nobody to be asked.
  bool IsExportingQuietly() const { return isQuiet_; }

  void Reset() { handlers_.clear(); }

 private:
  std::vector<SaveAsTypeHandlerRecord> handlers_;
  bool isQuiet_ = false;
};

}  // namespace host
