// Stored parameters of action steps and callback objects.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Parameter store of an action step, 0 ends the procedure; no release operation is named.
inline constexpr HostOperation<271, 0, QN_ActionData*()> ActionDataNew{{"ActionDataNew"}};

/// Reads the step's stored parameters into the store.
inline constexpr HostOperation<271, 1, void(QN_ActionData* store, void* actionData)> ActionDataLoad{{"ActionDataLoad"}};

/// Writes the dictionary at the key path back into the action step.
inline constexpr HostOperation<271, 2, int(QN_ActionData* store, QS_WideStringArray* keyPath)> ActionDataSave{
    {"ActionDataSave"}};

/// Parameter dictionary at the key path (an empty key alone, or an empty key and ChosenPath), made when missing;
/// borrowed.
inline constexpr HostOperation<271, 3, QN_ActionDict*(QN_ActionData* store, QS_WideStringArray* keyPath)>
    ActionDataGetDict{{"ActionDataGetDict"}};

/// Stores a boolean parameter.
inline constexpr HostOperation<272, 0, void(QN_ActionDict* d, QS_ByteString* key, int value)> ActionDictSetBool{
    {"ActionDictSetBool"}};

/// Stores an int parameter.
inline constexpr HostOperation<272, 1, void(QN_ActionDict* d, QS_ByteString* key, int value)> ActionDictSetInt{
    {"ActionDictSetInt"}};

/// Stores a text (last argument 5).
inline constexpr HostOperation<272, 3, void(QN_ActionDict* d, QS_ByteString* key, const char16_t* text, int five)>
    ActionDictSetText{{"ActionDictSetText"}};

/// Stores a text parameter together with a value kind (5, or 4 for the key FS).
inline constexpr HostOperation<272, 4, void(QN_ActionDict* dict, QS_ByteString* key, const char16_t* text, int kind)>
    ActionDictSetString{{"ActionDictSetString"}};

/// Int parameter, the default when absent.
inline constexpr HostOperation<272, 5, int(QN_ActionDict* d, QS_ByteString* key, int def)> ActionDictGetInt{
    {"ActionDictGetInt"}};

/// Boolean parameter, the default when absent.
inline constexpr HostOperation<272, 7, int(QN_ActionDict* d, QS_ByteString* key, int def)> ActionDictGetBool{
    {"ActionDictGetBool"}};

/// Writes a text parameter, the default when absent.
inline constexpr HostOperation<272, 8,
                               int(QN_ActionDict* d, QS_ByteString* key, const char16_t* def, QS_WideString** out)>
    ActionDictGetString{{"ActionDictGetString"}};

/// Object from a 56-byte record that the host copies, owned, release with CallbackObjectDestroy.
inline constexpr HostOperation<310, 0, QN_CallbackObject*(_qn_hostobj_callbacks_* record)> CallbackObjectNew{
    {"CallbackObjectNew"}};

/// Withdraws and frees it.
inline constexpr HostOperation<310, 1, void(QN_CallbackObject* object)> CallbackObjectDestroy{
    {"CallbackObjectDestroy"}};
