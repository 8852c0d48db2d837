// Works the Order panel, the reading-order tool and its dialog without a plan.
#pragma once

#include "tests/random/random_panel_series.h"

namespace test {

class RandomOrderSeries : public RandomPanelSeries {
 public:
  RandomOrderSeries(Editor& editor, unsigned seed);

 private:
  void FrameAndTag();
  std::string FindFaults(QN_Document& document) override;
};

/// Where the rows of the document's Order panel, shown or not, differ from its reading order; empty when nowhere.
std::string FindStaleOrderRows(QN_Document& document);

}  // namespace test
