// A document as other programs see it.
#pragma once

#include <string>
#include <vector>

#include "platform/host/application/document.h"
#include "tests/support/files.h"

namespace test {

/// Saves the document each time and asks poppler: what was written counts, not what the editor itself draws or reads.
class OutsideView {
 public:
  /// Of so many steps of a series only the last is looked at: each look takes a tenth of a second.
  explicit OutsideView(QN_Document& document, int stepsBetweenLooks = 1)
      : document_(document), stepsBetweenLooks_(stepsBetweenLooks) {
    Look();
  }

  /// Takes what the document is like now as the one to compare with.
  void Look();
  /// Where it looks different, or has other words, than when it was last looked at; empty when nowhere. Words may stand
  /// in another order: pages are read in that of their content.
  std::string FindDifference();
  /// The same after a step that must change neither, when its turn has come.
  std::string FollowStep() { return ++steps_ % stepsBetweenLooks_ == 0 ? FindDifference() : std::string(); }

 private:
  struct View {
    /// Sorted, without blanks: how wide these are is a guess.
    std::string characters;
    /// The samples of each page.
    std::vector<std::string> pictures;
  };

  void Save(const std::string& name);
  /// One of the saved files.
  View Read(const std::string& name, double resolution) const;
  static std::string Compare(const View& before, const View& now);

  QN_Document& document_;
  const int stepsBetweenLooks_;
  int steps_ = 0;
  TemporaryFolder folder_;
  View before_;
};

}  // namespace test
