// The series that all tree panels go through, with the commands of the Content panel.
#pragma once

#include "tests/random/random_panel_series.h"

namespace test {

/// Judges the rows of several documents, while pages go and steps are undone for good. Deletions and moves change what
/// the pages look like; `RandomContentPanelEdits` knows when they may. No other command may: that is looked at from
/// outside.
class RandomContentSeries : public RandomPanelSeries {
 public:
  RandomContentSeries(Editor& editor, unsigned seed);

 private:
  std::string FindFaults(QN_Document& document) override;

  /// Made by the last step, as other programs see it.
  std::string difference_;
};

}  // namespace test
