// Works the Tags panel without a plan, while the structure is also edited behind its back.
#pragma once

#include "tests/random/random_panel_series.h"

namespace test {

class RandomTagSeries : public RandomPanelSeries {
 public:
  RandomTagSeries(Editor& editor, unsigned seed);

 private:
  void AddCommands();
  void SelectText();
  std::string FindFaults(QN_Document& document) override;
};

/// Where the rows of the document's Tags panel, shown or not, differ from the structure; empty when nowhere.
std::string FindStaleTagRows(QN_Document& document);

}  // namespace test
