// A person who changes the reading order without a plan, for tests and for trials on real files.
#pragma once

#include <functional>
#include <map>
#include <random>
#include <string>

#include "engine/order/order.h"
#include "tests/random/random_tag_edits.h"
#include "tests/support/heard_tags.h"
#include "tests/support/heard_words.h"
#include "tests/support/outside_view.h"

namespace test {

/// Tags, moves, orders and clears what the seed has it pick, with grouping on and off and conversions in between. After
/// each edit content and structure must lead to each other, no text may be gone unless it was taken out on purpose, no
/// move may cost a cell or list item, and the pages must look as before, to other programs too. Undoing all must lead
/// back through the same states.
class RandomOrderEdits {
 public:
  RandomOrderEdits(QN_Document& document, unsigned seed, int stepsBetweenLooks = 1);

  /// What went wrong, and the edits that led there; empty when nothing did.
  std::string Run(int steps);
  /// How many edits of each kind changed something.
  const std::map<std::string, int>& GetCounts() const { return counts_; }

 private:
  struct Census {
    std::u16string text;
    size_t lostContent;
    int emptyReferences;
    int replacementTexts;
    HeardTags heard;
    HeardWords words;
  };

  lumarch::IPDF_Order& Order() const;
  /// Its kind; empty when it changed nothing.
  std::string Edit();
  int Pick(int count) { return static_cast<int>(random_() % static_cast<unsigned>(count)); }
  std::vector<int> PickItems(int count);
  FloatRect PickRect();
  void ForEachObject(const std::function<void(QPD_PageObject*, bool isRead)>& action) const;
  /// The characters of all content that the structure refers to, sorted.
  std::u16string GetReadText() const;
  /// Characters and other objects with an MCID that leads nowhere.
  size_t MeasureLostContent() const;
  Census TakeCensus() const;
  std::string FindLosses(const std::string& kind, const Census& before, const Census& now) const;
  void TakePictures();
  std::string FindDifference() const;

  QN_Document& document_;
  std::mt19937 random_;
  /// Knows what must hold between content and structure.
  const RandomTagEdits state_;
  const int pageCount_;
  OutsideView outside_;
  std::map<int, std::vector<uint32_t>> pictures_;
  std::map<std::string, int> counts_;
};

}  // namespace test
