// Events of documents: closing, reloading, painting, activation, annotations.
#pragma once

#include <memory>

struct _qn_doc_event_callbacks_;

namespace accessibility_plugin {

/// Registers the events and returns their record, which is to be kept until the unload; null when the host refused it.
std::unique_ptr<_qn_doc_event_callbacks_> RegisterDocumentEvents();

}  // namespace accessibility_plugin
