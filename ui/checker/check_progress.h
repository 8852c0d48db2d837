// The progress bar of a running check.
#pragma once

#include <memory>
#include <optional>

#include "common/dialogs/progress_bar.h"

namespace accessibility_plugin {

/// The first fifth of the range belongs to the pages, the rest to the collecting of results. Without a bar nothing is
/// shown and nobody can cancel.
class CheckProgress {
 public:
  /// Shows progress in the given range of a bar, or for null in a new bar.
  CheckProgress(QPD_Document* document, bool show, const ProgressBinding* range, size_t pageCount);

  /// Each of these lets the user act; false when the user cancelled or closed the document.
  bool ShowPages(size_t done);
  bool BeginCollecting();
  bool Finish();
  /// The callbacks that move the bar on while results are collected; empty without a bar. They are valid as long as
  /// this object.
  std::shared_ptr<_qpd_progress_callbacks_> MakeCollectingCallbacks();

 private:
  bool Update(int position);

  lumarch::DocumentReference document_;
  std::optional<ProgressBar> ownBar_;
  QN_ProgressBar* bar_ = nullptr;
  int start_ = 0;
  int pagesEnd_ = 0;
  int end_ = 100;
  size_t pageCount_;
  ProgressBinding collecting_;
};

}  // namespace accessibility_plugin
