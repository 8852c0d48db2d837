// How the host takes the plug-in in: the exported entry, the handshake, the setup, and the procedures registered there.
#include "common/sibling_tables.h"
#include "core/application.h"
#include "extension/extensions.h"
#include "platform/interface/records.h"

namespace accessibility_plugin {
namespace {

constexpr uint32_t kSdkVersion = 0x0B000000;
constexpr const char* kVersionText = "2026.2.0";

int ExportTableProc() { return ExportExtensionTable(); }

// Answers 1 whatever the search finds, so a sibling that is absent does not stop the loading.
int ImportTablesProc() {
  FindSiblingTables();
  return 1;
}

int InitProc() {
  theApp.Init();
  return 1;
}

void CreateUIProc() { theApp.CreateUI(); }

int UnloadProc() {
  theApp.Cleanup();
  return 1;
}

// Registers the procedures the host calls later, for export, import, initialising, user interface
// and unload. Another interface version is refused before the record is touched, as its layout
// could differ.
int PlugInSetup(uint32_t version, SetupRecord* record) {
  if (version != kInterfaceVersion) return 0;
  record->setName(record, "VeltoInnerPluginLumarch", u"Lumarch");
  record->registerExport(record, ExportTableProc);
  record->registerImport(record, ImportTablesProc);
  record->registerInitialise(record, InitProc);
  _qn_ui_callbacks_ callbacks;
  callbacks.createUserInterface = CreateUIProc;
  record->registerUserInterface(record, &callbacks);
  record->registerUnload(record, UnloadProc);
  return 1;
}

int PlugInHandshake(uint32_t version, HandshakeRecord* record) {
  if (version != kInterfaceVersion) return 0;
  QN_HFTManager* manager = record->getManager(version, record);
  // The manager is stored before the setup is registered, so that it is known when the registered
  // procedures run.
  SetHostManager(manager, record->getPluginId(record));
  record->registerSetup(record, PlugInSetup);
  record->declareSdkVersion(record, kSdkVersion);
  record->declareVersionText(record, kVersionText);
  return 1;
}

}  // namespace
}  // namespace accessibility_plugin

extern "C" {

// First link of the chain: the host gets the handshake procedure here, the handshake registers
// PlugInSetup, and that registers the rest. Both pointers are written unchecked and must be valid.
[[gnu::visibility("default")]] int PlugInMain(uint32_t* version, HandshakeProcedure* handshake) {
  *version = kInterfaceVersion;
  *handshake = accessibility_plugin::PlugInHandshake;
  return 1;
}

// Answers the version text that the handshake declares, not the number in kSdkVersion. The text is
// static and must not be freed.
[[gnu::visibility("default")]] const char* VeltoGetPluginSDKVersion() { return accessibility_plugin::kVersionText; }
}
