// Action sequences: the parameters that a step keeps for its command. And callback objects, which hear of new form
// fields.
//
// A command never works on the step itself. It makes a store, loads the step into it, changes dictionaries there, and
// saves those that the step shall keep.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// A new, empty parameter store. It goes by itself when the running step ends.
inline constexpr HostOperation<271, 0, QN_ActionData*()> ActionDataNew{{"ActionDataNew"}};

/// Reads the parameters of a step into the store. `actionData` is what the procedures of the command were called with.
inline constexpr HostOperation<271, 1, void(QN_ActionData* store, void* actionData)> ActionDataLoad{{"ActionDataLoad"}};

/// Writes the dictionary at the key path back into the step. 0 when the store has none there or no step was loaded.
inline constexpr HostOperation<271, 2, int(QN_ActionData* store, QS_WideStringArray* keyPath)> ActionDataSave{
    {"ActionDataSave"}};

/// The dictionary at the key path, made when it is missing. The command's parameters are at the path of one empty key;
/// a folder that the user chose is at an empty key and "ChosenPath".
inline constexpr HostOperation<271, 3, QN_ActionDict*(QN_ActionData* store, QS_WideStringArray* keyPath)>
    ActionDataGetDict{{"ActionDataGetDict"}};

// Values in a dictionary of parameters.

/// Stores a truth value.
inline constexpr HostOperation<272, 0, void(QN_ActionDict* dictionary, QS_ByteString* key, int value)>
    ActionDictSetBool{{"ActionDictSetBool"}};

/// Stores a number.
inline constexpr HostOperation<272, 1, void(QN_ActionDict* dictionary, QS_ByteString* key, int value)> ActionDictSetInt{
    {"ActionDictSetInt"}};

/// Stores a text. `kind` is 5, or 4 for a path.
inline constexpr HostOperation<272, 3,
                               void(QN_ActionDict* dictionary, QS_ByteString* key, const char16_t* text, int kind)>
    ActionDictSetText{{"ActionDictSetText"}};

/// Stores a text in the same way as ActionDictSetText.
inline constexpr HostOperation<272, 4,
                               void(QN_ActionDict* dictionary, QS_ByteString* key, const char16_t* text, int kind)>
    ActionDictSetString{{"ActionDictSetString"}};

/// The number under the key; the default when there is none.
inline constexpr HostOperation<272, 5, int(QN_ActionDict* dictionary, QS_ByteString* key, int defaultValue),
                               kAlsoForNull>
    ActionDictGetInt{{"ActionDictGetInt"}};

/// The truth value under the key; the default when there is none.
inline constexpr HostOperation<272, 7, int(QN_ActionDict* dictionary, QS_ByteString* key, int defaultValue),
                               kAlsoForNull>
    ActionDictGetBool{{"ActionDictGetBool"}};

/// The text under the key; the default, and an answer of 0, when there is none.
inline constexpr HostOperation<
    272, 8, int(QN_ActionDict* dictionary, QS_ByteString* key, const char16_t* defaultText, QS_WideString** out),
    kAlsoForNull>
    ActionDictGetString{{"ActionDictGetString"}};

// Callback objects.

/// A new object with a copy of the record; release with CallbackObjectDestroy. It hears nothing before
/// DocumentRegisterCallbackObject.
inline constexpr HostOperation<310, 0, QN_CallbackObject*(_qn_hostobj_callbacks_* record)> CallbackObjectNew{
    {"CallbackObjectNew"}};

/// Frees the object. Its procedures are not called afterwards.
inline constexpr HostOperation<310, 1, void(QN_CallbackObject* object)> CallbackObjectDestroy{
    {"CallbackObjectDestroy"}};
