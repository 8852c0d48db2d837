// A person who edits page content without a plan.
#pragma once

#include <map>
#include <random>
#include <string>
#include <vector>

#include "engine/content/content_mgr.h"
#include "platform/host/application/document.h"
#include "tests/support/outside_view.h"

namespace test {

/// Makes edits as the Content panel does, each of another kind and at another place, as the seed has it. After each one
/// the content tree must be the one that a fresh reading gives, and the pages must look as before, to other programs
/// too, unless something was deleted or now covers something else. Undoing all must lead back through the same states,
/// redoing all forward again.
class RandomContentEdits {
 public:
  /// `onlyMarks`: nothing is deleted, inserted, moved or converted, so no program may see a difference.
  RandomContentEdits(QN_Document& document, unsigned seed, bool onlyMarks = false, int stepsBetweenLooks = 1);
  virtual ~RandomContentEdits() = default;

  /// What went wrong, a line each; empty when nothing did.
  std::vector<std::string> Run(int steps);
  /// Prints the counts and these problems for a program, and answers its exit code.
  int Report(const std::vector<std::string>& problems) const;
  /// How many edits of each kind changed something.
  const std::map<std::string, int>& GetCounts() const { return counts_; }

 protected:
  using Item = std::shared_ptr<lumarch::IPDF_ContentItem>;
  using Items = std::vector<Item>;
  using Picture = std::vector<uint32_t>;

  struct State {
    std::vector<std::string> pages;
    std::vector<Picture> pictures;
    std::string structure;
    /// Places where content and structure don't agree; some files begin with a few.
    int contradictions = 0;
    int referencesWithoutContent = 0;
    int cellsAndListItems = 0;
  };

  /// What kind of edit it was; empty when nothing changed.
  std::string ConvertOrEdit();
  virtual std::string Edit();
  virtual bool MoveItems(const Items& items, const Item& target, bool into);
  std::string Move();
  std::string MovePage();
  Items Pick(int most);
  Items ListItems() const;
  int Random(int count) { return static_cast<int>(random_() % static_cast<unsigned>(count)); }

  State Capture();
  virtual void CheckTrees(const std::string& when);
  void Compare(const State& expected, const State& actual, const std::string& when);
  void ComparePictures(const State& expected, const State& actual, const std::string& when);

  QN_Document& document_;
  std::mt19937 random_;
  const bool onlyMarks_;
  std::shared_ptr<lumarch::IPDF_DocContent> content_;
  Items pages_;
  bool mayLookDifferent_ = false;
  /// Only other programs see a difference: in what they read, or in the order of the pages.
  bool mayReadDifferent_ = false;
  bool hasReplacedText_ = false;
  OutsideView outside_;
  std::map<std::string, int> counts_;
  std::vector<std::string> problems_;
};

}  // namespace test
