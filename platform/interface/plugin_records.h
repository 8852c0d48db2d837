// How the host and a plug-in meet: the handshake and what the plug-in registers with it.
//
// The host loads the library and calls its exported `PlugInMain`, which answers the handshake procedure. That one
// hands over the setup procedure, and the setup names the plug-in and registers five procedures. The host then calls:
// export table, import tables, initialise, create the user interface; and at the end, unload.
#pragma once

#include <cstddef>

#include "platform/interface/host_operation.h"
#include "platform/interface/idle_procedure.h"
#include "platform/interface/types.h"

struct HandshakeRecord;
struct SetupRecord;

/// The version of these records; a plug-in answers 0 to any other.
constexpr uint32_t kInterfaceVersion = 0x10000;

/// Called with the host's record. Answers non-zero when the plug-in takes part.
using HandshakeProcedure = int (*)(uint32_t version, HandshakeRecord* record);
using SetupProcedure = int (*)(uint32_t version, SetupRecord* record);

/// Exported as `PlugInMain`: writes the interface version and the handshake procedure, answers 1.
using PlugInMainProcedure = int (*)(uint32_t* version, HandshakeProcedure* handshake);

/// The host's procedures during the handshake.
struct HandshakeRecord {
  uint64_t size = sizeof(HandshakeRecord);
  /// A value of the host's own.
  void* host = nullptr;
  /// Takes the procedure that the host calls after the handshake.
  void (*registerSetup)(HandshakeRecord* record, SetupProcedure setup) = nullptr;
  /// The look-up of host operations, valid until the plug-in was unloaded. Call it with the two arguments that the
  /// handshake got.
  QN_HFTManager* (*getManager)(uint32_t version, HandshakeRecord* record) = nullptr;
  /// The plug-in's id for the look-up.
  void* (*getPluginId)(HandshakeRecord* record) = nullptr;
  void (*declareSdkVersion)(HandshakeRecord* record, uint32_t version) = nullptr;
  void* reserved = nullptr;
  void (*declareVersionText)(HandshakeRecord* record, const char* text) = nullptr;
};
static_assert(offsetof(HandshakeRecord, registerSetup) == 16);
static_assert(offsetof(HandshakeRecord, getPluginId) == 32);
static_assert(offsetof(HandshakeRecord, declareVersionText) == 56);

/// The procedure that adds the plug-in's parts to the user interface. The record is copied.
struct _qn_ui_callbacks_ {
  uint64_t size = sizeof(_qn_ui_callbacks_);
  void* reserved8[4] = {};
  /// Called once, after every plug-in was initialised: add ribbon elements and save-as types.
  void (*createUserInterface)() = nullptr;
  void* reserved48[2] = {};
  void (*reserved64)() = kIdle;
  void* reserved72 = nullptr;
};
static_assert(sizeof(_qn_ui_callbacks_) == 80);
static_assert(offsetof(_qn_ui_callbacks_, createUserInterface) == 40);
static_assert(offsetof(_qn_ui_callbacks_, reserved64) == 64);

/// The host's procedures during the setup.
struct SetupRecord {
  uint64_t size = sizeof(SetupRecord);
  /// A value of the host's own.
  void* host = nullptr;
  void* reserved = nullptr;
  void (*setName)(SetupRecord* record, const char* internalName, const char16_t* displayName) = nullptr;
  /// Publishes the plug-in's function table. An answer of 0 ends the loading.
  void (*registerExport)(SetupRecord* record, int (*procedure)()) = nullptr;
  /// Looks up the tables of sibling plug-ins, all of which are exported by now.
  void (*registerImport)(SetupRecord* record, int (*procedure)()) = nullptr;
  /// Registers events, tools, panels and commands. An answer of 0 ends the loading.
  void (*registerInitialise)(SetupRecord* record, int (*procedure)()) = nullptr;
  void (*registerUserInterface)(SetupRecord* record, const _qn_ui_callbacks_* callbacks) = nullptr;
  /// The last call. All documents are closed then, and no event comes afterwards.
  void (*registerUnload)(SetupRecord* record, int (*procedure)()) = nullptr;
};
static_assert(offsetof(SetupRecord, setName) == 24);
static_assert(offsetof(SetupRecord, registerUserInterface) == 56);
static_assert(offsetof(SetupRecord, registerUnload) == 64);
