// The sibling plug-in that knows the names of pages, over "PageLabels" in the document's catalog.
#pragma once

#include "platform/host/application/application.h"

namespace test {

/// From now on the editor can load it. Without this call no document has page labels.
void OfferPageLabels(host::Application& application);

}  // namespace test
