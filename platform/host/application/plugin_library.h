// A plug-in while it is part of the editor: from its handshake to its unload.
//
// It comes from a shared library, or is linked into the program. The editor must exist before and after it.
#pragma once

#include <memory>
#include <string>

#include "platform/interface/plugin_records.h"

namespace host {

class PluginLibrary {
 public:
  /// Loads a library (a real path) that exports `PlugInMain`. Null, with a text for people, when it does not take part.
  static std::unique_ptr<PluginLibrary> Load(const std::string& path, std::string* message);
  /// Starts a plug-in that is linked into this program.
  static std::unique_ptr<PluginLibrary> Start(PlugInMainProcedure plugInMain, std::string* message);

  /// Closes all documents, takes back what the plug-in registered and unloads it.
  ~PluginLibrary();
  PluginLibrary(const PluginLibrary&) = delete;
  PluginLibrary& operator=(const PluginLibrary&) = delete;

  const std::string& Name() const { return name_; }
  const std::u16string& DisplayName() const { return displayName_; }
  const std::string& Version() const { return version_; }

 private:
  PluginLibrary() = default;
  /// Starts the plug-in. Returns why it does not take part; an empty text when it does.
  std::string Start(PlugInMainProcedure plugInMain);
  HandshakeRecord Handshake();
  SetupRecord Setup();

  void* library_ = nullptr;
  bool started_ = false;
  std::string name_;
  std::u16string displayName_;
  std::string version_;

  SetupProcedure setup_ = nullptr;
  int (*export_)() = nullptr;
  int (*import_)() = nullptr;
  int (*initialise_)() = nullptr;
  _qn_ui_callbacks_ userInterface_;
  int (*unload_)() = nullptr;
};

}  // namespace host
