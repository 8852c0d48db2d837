#include "common/dialogs/progress_bar.h"

#include "platform/interface/application.h"

namespace accessibility_plugin {

ProgressBar::ProgressBar(QPD_Document* document, Kind kind)
    : document_(document), bar_(ProgressBarNew(AppGetMainFrame(), kind)) {
  ProgressBarSetRange(bar_, 0, kFull);
}

bool ProgressBar::Update() {
  ProgressBarUpdate(bar_);
  return GoesOn();
}

bool ProgressBar::MoveTo(int position) {
  ProgressBarSetPos(bar_, position);
  return Update();
}

}  // namespace accessibility_plugin
