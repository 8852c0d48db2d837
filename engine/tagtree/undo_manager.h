// Collects the changes of one user action into one undo step.
#pragma once

#include <memory>

#include "engine/tagtree/undo_item.h"

namespace lumarch {

/// Keeps the open undo group of each document and hands finished groups to the sink. Without a sink nothing is
/// recorded.
class CUndoManager {
 public:
  void SetUndoEventSink(std::shared_ptr<IUndoEvent> sink);
};

/// The one registry, made on first use.
CUndoManager& GetUndoManager();

}  // namespace lumarch
