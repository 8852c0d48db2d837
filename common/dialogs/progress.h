// Shows the progress of the host's long services in a progress bar of the plug-in.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/document/document_record.h"
#include "platform/interface/records.h"

namespace accessibility_plugin {

/// How progress moves the bar of one command, which owns both and keeps them until the service has ended.
struct ProgressBinding {
  QN_ProgressBar* bar = nullptr;
  /// The position that progress 0 stands for.
  int base = 0;
  /// The highest position that is set.
  int limit = 0;
  /// Positions for one unit of progress.
  float factor = 1;
  bool showText = false;
  /// The bar's text, with a placeholder for the progress.
  std::u16string textFormat = {};
  /// The document that the service works on. Closing it cancels the service.
  std::optional<lumarch::DocumentReference> document = {};
};

/// Records for `ProgressHandlerNew` and `ConvertProgressCreate`. The host keeps the very record: hold it as long.
std::shared_ptr<_qpd_progress_callbacks_> MakeProgressCallbacks(ProgressBinding* binding);
std::shared_ptr<_qpd_converter_callbacks_> MakeConverterCallbacks(ProgressBinding* binding);

}  // namespace accessibility_plugin
