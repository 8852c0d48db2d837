/*
 * Drives a progress bar through the callback records that long operations receive. A binding
 * carries the bar, its range and its text format, and reaches each callback as clientData. The
 * second test shows that the callbacks bear a binding without a bar and no binding at all.
 */
#include "common/dialogs/progress.h"

#include <gtest/gtest.h>

#include "platform/interface/progress_bar.h"
#include "tests/support/editor.h"

namespace {

using namespace accessibility_plugin;

TEST(Progress, MovesTheBar) {
  test::Editor editor(nullptr);
  QN_ProgressBar* bar = ProgressBarNew(editor.Application().MainFrame(), 0);
  ProgressBinding binding{
      .bar = bar, .base = 0, .limit = 100, .factor = 2.5, .showText = true, .textFormat = u"Page %d"};
  const auto record = MakeProgressCallbacks(&binding);

  // With the factor 2.5, 40 gives 100, 41 would give 102.5 and is held at the limit, and 1 gives
  // 2.5, cut to 2. A progress of -1 leaves position and text alone, and 0 still reads as page 1.
  const struct {
    int progress;
    int position;
    const char16_t* text;
  } steps[] = {
      {0, 0, u"Page 1"}, {40, 100, u"Page 40"}, {41, 100, u"Page 41"}, {-1, 100, u"Page 41"}, {1, 2, u"Page 1"}};
  for (const auto& step : steps) {
    record->setPosition(record->clientData, step.progress);
    EXPECT_EQ(bar->position, step.position) << step.progress;
    EXPECT_EQ(bar->text, step.text) << step.progress;
  }

  EXPECT_FALSE(record->isCancelled(record->clientData));
  bar->cancelled = true;
  EXPECT_TRUE(record->isCancelled(record->clientData));
  ProgressBarDestroy(bar);
}

TEST(Progress, ToleratesAMissingBar) {
  ProgressBinding binding;
  for (ProgressBinding* one : {&binding, static_cast<ProgressBinding*>(nullptr)}) {
    const auto record = MakeConverterCallbacks(one);
    EXPECT_FALSE(record->isCancelled(record->clientData));
    EXPECT_TRUE(record->canContinue(record->clientData));
    record->setPosition(record->clientData, 5);
  }
}

}  // namespace
