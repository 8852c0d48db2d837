#include "ui/checker/check_progress.h"

#include <algorithm>

#include "core/translation.h"
#include "platform/interface/application.h"

namespace accessibility_plugin {

CheckProgress::CheckProgress(bool show, const ProgressBinding* range, size_t pageCount)
    : pageCount_(std::max<size_t>(pageCount, 1)) {
  if (!show) return;
  if (range && range->bar) {
    bar_ = range->bar;
    start_ = range->base;
    end_ = range->limit;
  } else {
    ownBar_.Reset(ProgressBarNew(AppGetMainFrame(), 0));
    bar_ = ownBar_;
    ProgressBarSetRange(bar_, start_, end_);
  }
  pagesEnd_ = start_ + (end_ - start_) / 5;
  ProgressBarSetText(bar_, Translate(u"IDS_STR_EXACTINGPAGE").c_str());
  ProgressBarUpdate(bar_);
}

bool CheckProgress::FinishPage(size_t done) {
  if (!bar_) return true;
  ProgressBarSetPos(bar_, start_ + static_cast<int>((pagesEnd_ - start_) * done / pageCount_));
  ProgressBarUpdate(bar_);
  return !ProgressBarIsCancelled(bar_);
}

std::shared_ptr<_qpd_progress_callbacks_> CheckProgress::BeginCollecting() {
  if (!bar_) return nullptr;
  collecting_ = {.bar = bar_,
                 .base = pagesEnd_,
                 .limit = end_,
                 .factor = static_cast<float>(end_ - pagesEnd_) / static_cast<float>(pageCount_),
                 .showText = true,
                 .textFormat = Translate(u"IDS_STR_PROCESS_TITTLE")};
  ProgressBarSetPos(bar_, pagesEnd_);
  ProgressBarSetText(bar_, collecting_.textFormat.c_str());
  ProgressBarUpdate(bar_);
  return MakeProgressCallbacks(&collecting_);
}

void CheckProgress::Finish() {
  if (!bar_) return;
  ProgressBarSetPos(bar_, end_);
  ProgressBarUpdate(bar_);
}

}  // namespace accessibility_plugin
