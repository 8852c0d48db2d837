// A person who works a tree panel without a plan, for tests and for trials on real files.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <random>
#include <string>
#include <vector>

#include "tests/support/heard_tags.h"
#include "tests/support/outside_view.h"
#include "tests/support/panel_user.h"

namespace test {

/// What the messages say about content that other pages have too, or that cannot be read. The person goes on.
inline constexpr char16_t kRefusal[] = u"cannot be changed";

/// Opens, closes, selects, cuts, pastes and drags rows, undoes and redoes. In between, pages come, move and go, the
/// document is tagged automatically or converted to PDF/UA, and another document comes to the front. A panel's own
/// series adds its commands and says how its rows are judged. The same seed gives the same steps.
class RandomPanelSeries {
 public:
  RandomPanelSeries(Editor& editor, std::string command, unsigned seed);
  virtual ~RandomPanelSeries() = default;

  /// After each step the rows of all documents must be sound. Answers what went wrong and the steps that led there;
  /// empty when nothing did.
  std::string Run(const std::vector<QN_Document*>& documents, int count);

  /// After every so many steps, and after the last, the pages must look as at the start, to other programs too. 0:
  /// never.
  int stepsBetweenPictures = 1;
  /// How often each kind of step has made an undo step.
  std::map<std::string, int> edits;

 protected:
  /// Of all steps each has its weight's share.
  void AddStep(std::string name, int weight, std::function<void()> step);
  /// Where the rows of the document's view differ from a fresh reading; empty when nowhere.
  virtual std::string FindFaults(QN_Document& document) = 0;

  int Pick(size_t count) { return static_cast<int>(random_() % count); }
  /// One that shows; deep ones are as likely as those of a long list near the top.
  Kivra::TreeItem PickRow();
  /// Opens the menu on a selected row, or on any, and chooses the entry where it is offered. `dialog` is what the
  /// person does in the dialog that the command may show.
  void TryCommand(const std::u16string& entry, Kivra::Script::Step dialog = nullptr);

  /// Of steps that may do no more than that to what a reader hears.
  std::map<std::string, TagStep> purposes_;

  Editor& editor_;
  /// The active one, and the person at its panel.
  QN_Document* document_ = nullptr;
  std::optional<PanelUser> user_;

 private:
  struct Step {
    std::string name;
    std::function<void()> run;
  };

  void AddRowSteps();
  void AddDocumentSteps();
  void EditPages();
  /// Remembers the pages that are new.
  std::string FindChangedPage(QN_Document& document);
  /// The same as other programs see it, who cannot tell a new page from a changed one.
  std::string FindOutsideChange(QN_Document& document);

  const std::string command_;
  std::mt19937 random_;
  /// Each as often as its weight says.
  std::vector<Step> steps_;
  std::vector<QN_Document*> documents_;
  std::map<QPD_Dictionary*, std::vector<uint32_t>> pictures_;
  std::map<QN_Document*, OutsideView> outside_;
};

}  // namespace test
