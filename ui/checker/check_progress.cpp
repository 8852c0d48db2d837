/*
 * Maps the stages of a check onto a range of a progress bar, the caller's or its own. Pages come
 * first, then BeginCollecting, the callbacks and Finish, so that the bar only moves forward.
 */
#include "ui/checker/check_progress.h"

#include <algorithm>

#include "common/translation.h"

namespace accessibility_plugin {

// The page count is at least 1 because it is used as a divisor.
CheckProgress::CheckProgress(QPD_Document* document, bool show, const ProgressBinding* range, size_t pageCount)
    : document_(document), pageCount_(std::max<size_t>(pageCount, 1)) {
  if (!show) return;
  if (range && range->bar) {
    bar_ = range->bar;
    start_ = range->base;
    end_ = range->limit;
  } else {
    bar_ = ownBar_.emplace(document).GetHandle();
  }
  // A range of 40 to 90 gives the pages 40 to 50.
  pagesEnd_ = start_ + (end_ - start_) / 5;
  ProgressBarSetText(bar_, Translate(u"IDS_STR_EXACTINGPAGE").c_str());
}

bool CheckProgress::Update(int position) {
  if (!bar_) return true;
  ProgressBarSetPos(bar_, position);
  ProgressBarUpdate(bar_);
  return document_ && !ProgressBarIsCancelled(bar_);
}

bool CheckProgress::ShowPages(size_t done) {
  // In a range of 0 to 100, 5 of 10 pages give position 10.
  return Update(start_ + static_cast<int>((pagesEnd_ - start_) * done / pageCount_));
}

bool CheckProgress::BeginCollecting() {
  if (bar_) ProgressBarSetText(bar_, Translate(u"IDS_STR_PROCESS_TITTLE").c_str());
  return Update(pagesEnd_);
}

bool CheckProgress::Finish() { return Update(end_); }

std::shared_ptr<_qpd_progress_callbacks_> CheckProgress::MakeCollectingCallbacks() {
  if (!bar_) return nullptr;
  collecting_ = {.bar = bar_,
                 .base = pagesEnd_,
                 .limit = end_,
                 .factor = static_cast<float>(end_ - pagesEnd_) / static_cast<float>(pageCount_),
                 .showText = true,
                 .textFormat = Translate(u"IDS_STR_PROCESS_TITTLE"),
                 .document = document_};
  // The callbacks refer to collecting_, so this object must stay in place while they are used.
  return MakeProgressCallbacks(&collecting_);
}

}  // namespace accessibility_plugin
