// The progress bar of a running check.
#pragma once

#include <memory>

#include "core/progress.h"
#include "platform/interface/holders.h"
#include "platform/interface/progress_bar.h"

namespace accessibility_plugin {

/// The first fifth of the range belongs to the pages, the rest to the collecting of results. Without a bar nothing is
/// shown and nobody can cancel.
class CheckProgress {
 public:
  /// In the range of a bar that somebody else shows, or for null in a bar of its own.
  CheckProgress(bool show, const ProgressBinding* range, size_t pageCount);

  /// False when the user cancelled.
  bool FinishPage(size_t done);
  /// The records that move the bar on while results are collected; empty without a bar. They go with this object.
  std::shared_ptr<_qpd_progress_callbacks_> BeginCollecting();
  void Finish();

 private:
  HostHolder<ProgressBarDestroy> ownBar_;
  QN_ProgressBar* bar_ = nullptr;
  int start_ = 0;
  int pagesEnd_ = 0;
  int end_ = 100;
  size_t pageCount_;
  ProgressBinding collecting_;
};

}  // namespace accessibility_plugin
