/*
 * Brings a plug-in into the editor and takes it out again. PlugInMain yields a version and a
 * handshake procedure, the handshake must register a setup procedure, and the setup registers
 * those that run afterwards: export, import, initialise and user interface, in this order. A
 * refusal at any of the checks travels up as a text, and the caller gets null.
 */
#include "platform/host/application/plugin_library.h"

#include <dlfcn.h>

#include "platform/host/application/application.h"
#include "platform/host/application/provide.h"
#include "platform/host/base/strings.h"

namespace host {
namespace {

// The lambdas in the records capture nothing, as they have to serve as plain function pointers.
// They find their object through `host`, which Handshake and Setup set to `this`.
template <typename Record>
PluginLibrary* Owner(Record* record) {
  return static_cast<PluginLibrary*>(record->host);
}

}  // namespace

std::unique_ptr<PluginLibrary> PluginLibrary::Load(const std::string& path, std::string* message) {
  // Without a separator in the path, the system would search its own folders.
  const std::string file = path.find('/') == std::string::npos ? "./" + path : path;
  // RTLD_NOW makes a missing function fail here, not at its first call later; RTLD_LOCAL keeps the
  // library's symbols from serving other libraries.
  void* library = dlopen(file.c_str(), RTLD_NOW | RTLD_LOCAL);
  if (!library) {
    if (message) *message = dlerror();
    return nullptr;
  }
  auto plugInMain = reinterpret_cast<PlugInMainProcedure>(dlsym(library, "PlugInMain"));
  std::unique_ptr<PluginLibrary> plugin;
  if (plugInMain) {
    plugin = Start(plugInMain, message);
  } else if (message) {
    *message = path + " is no plug-in";
  }
  if (plugin) {
    // Handed over only after a successful start. On a refusal the object has already been
    // destroyed with a null library_, while the library was still loaded, so the handle is closed
    // once, below.
    plugin->library_ = library;
  } else {
    dlclose(library);
  }
  return plugin;
}

std::unique_ptr<PluginLibrary> PluginLibrary::Start(PlugInMainProcedure plugInMain, std::string* message) {
  ProvideHost();
  std::unique_ptr<PluginLibrary> plugin(new PluginLibrary);
  const std::string refusal = plugin->Start(plugInMain);
  if (refusal.empty()) return plugin;
  if (message) *message = refusal;
  return nullptr;
}

std::string PluginLibrary::Start(PlugInMainProcedure plugInMain) {
  uint32_t version = 0;
  HandshakeProcedure handshake = nullptr;
  if (!plugInMain(&version, &handshake) || !handshake) return "the plug-in does not answer";
  if (version != kInterfaceVersion) return "the plug-in was made for another version of the editor";

  HandshakeRecord shaking = Handshake();
  // registerSetup fills setup_ during the call, so it can only be tested after it.
  if (!handshake(kInterfaceVersion, &shaking) || !setup_) return "the plug-in refused the handshake";
  SetupRecord setup = Setup();
  if (!setup_(kInterfaceVersion, &setup)) return "the plug-in refused its setup";

  // Set before the first registered procedure runs: when export or initialise refuses, the
  // destructor still takes back registrations and calls unload_.
  started_ = true;
  if (export_ && !export_()) return "the plug-in could not publish its functions";
  if (import_) import_();
  if (initialise_ && !initialise_()) return "the plug-in could not be initialised";
  if (userInterface_.createUserInterface) userInterface_.createUserInterface();
  return {};
}

HandshakeRecord PluginLibrary::Handshake() {
  return {
      .host = this,
      .registerSetup = [](HandshakeRecord* record, SetupProcedure setup) { Owner(record)->setup_ = setup; },
      .getManager = [](uint32_t, HandshakeRecord*) { return FunctionTables::Get().Manager(); },
      .getPluginId = [](HandshakeRecord* record) { return record->host; },
      .declareSdkVersion = [](HandshakeRecord*, uint32_t) {},
      .declareVersionText = [](HandshakeRecord* record, const char* text) { Owner(record)->version_ = View(text); },
  };
}

SetupRecord PluginLibrary::Setup() {
  return {
      .host = this,
      .setName =
          [](SetupRecord* record, const char* internalName, const char16_t* displayName) {
            Owner(record)->name_ = View(internalName);
            Owner(record)->displayName_ = View(displayName);
          },
      .registerExport = [](SetupRecord* record, int (*procedure)()) { Owner(record)->export_ = procedure; },
      .registerImport = [](SetupRecord* record, int (*procedure)()) { Owner(record)->import_ = procedure; },
      .registerInitialise = [](SetupRecord* record, int (*procedure)()) { Owner(record)->initialise_ = procedure; },
      .registerUserInterface =
          [](SetupRecord* record, const _qn_ui_callbacks_* callbacks) {
            if (callbacks) Owner(record)->userInterface_ = *callbacks;
          },
      .registerUnload = [](SetupRecord* record, int (*procedure)()) { Owner(record)->unload_ = procedure; },
  };
}

PluginLibrary::~PluginLibrary() {
  if (started_) {
    Application& application = Application::Get();
    // Documents close while the plug-in's registrations still stand, and unload_ runs before the
    // tables are reset. The library goes last, because it holds the code of these procedures.
    application.CloseDocuments();
    application.ForgetPlugins();
    if (unload_) unload_();
    application.tables.Reset();
  }
  if (library_) dlclose(library_);
}

}  // namespace host
