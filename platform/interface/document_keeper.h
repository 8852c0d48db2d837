// Keeps a document open while a plug-in, in the middle of an edit, hands control to another one.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

struct QN_DocumentKeeper;

/// While a keeper lives, whoever closes the document only asks for it: the editor closes it when it next handles its
/// messages without one. Release with DocumentKeeperRelease.
inline constexpr HostOperation<26, 940, QN_DocumentKeeper*(QN_Document* document)> DocumentKeeperNew{
    {"DocumentKeeperNew"}};

/// Frees the keeper. The document does not close in this call.
inline constexpr HostOperation<26, 941, void(QN_DocumentKeeper* keeper)> DocumentKeeperRelease{
    {"DocumentKeeperRelease"}};
