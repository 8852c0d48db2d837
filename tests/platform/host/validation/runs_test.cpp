// How the validator is run, whatever it finds.
#include <gtest/gtest.h>

#include <memory>

#include "platform/host/pdf/document.h"
#include "platform/host/validation/rules.h"
#include "tests/platform/host/validation/sample.h"
#include "tests/support/damage.h"

namespace test {
namespace {

/// Something wrong everywhere: in the document, on both pages, with a field on the first one.
Sample Faulty() {
  // The second annotation becomes object 21, which the catalog lists as a field. "/Pg 4 0 R" puts
  // H2 and Picture on the second page. Number 60 gets no generated text, so the content brings its
  // own block for it.
  return {.structure = "H2{/Pg 4 0 R} Figure(0) Picture{/Pg 4 0 R} LI(Link(@0) Table(TR(TH(1) TD))) P(60)",
          .root = "/RoleMap << /Picture /Figure >>",
          .content = "/P <</MCID 60>> BDC BT /Mute 9 Tf <0001> Tj ET EMC q 9 0 0 9 9 9 cm /Im Do /Fm Do Q",
          .annotations = {"/Subtype /Link /Dest [4 0 R /Fit]", "/Subtype /Widget /FT /Tx /T (name)"},
          .catalog = "/MarkInfo << /Marked true >> /AcroForm << /Fields [21 0 R] >>",
          .page = "",
          .pages = 2};
}

TEST(Validator, LooksAtTheGivenPagesAndRules) {
  const TemporaryFolder folder;
  const std::string path = folder.Write("faulty.pdf", Faulty().File());
  // Picture counts as a figure through the role map and belongs to the second page, so index 1
  // finds it, and giving that index twice still reports it once. Index -1 stands for no page.
  const struct {
    Scope scope;
    const char* findings;
  } cases[] = {
      {{.rule = 283}, "283 Figure, 283 Picture"},
      {{.rule = 283, .pages = {0}}, "283 Figure"},
      {{.rule = 283, .pages = {1, 1}}, "283 Picture"},
      {{.rule = 283, .pages = {-1}}, ""},
      {{.rule = 288, .pages = {1}}, "288 H2"},
      {{.rule = 267, .pages = {1}}, ""},
      {{.rule = 267, .pages = {0}}, "267 page 1"},
      // About the document as a whole, and about its fields, every run tells the same.
      {{.rule = 260, .pages = {-1}}, "260?"},
      {{.rule = 258, .pages = {1}}, ""},
      {{.rule = 275, .pages = {1}}, "275 Widget"},
  };
  for (const auto& [scope, findings] : cases) EXPECT_EQ(FindingsIn(path, scope), findings) << scope.rule;
}

TEST(Validator, StopsAtARuleThatItDoesNotKnow) {
  const std::unique_ptr<QPD_ValidationProfile> profile(ValidationProfileNew(0));
  EXPECT_DEATH(ValidationProfileSetRule(profile.get(), 300, 1), "300");
}

// Notes the positions that a run reports. The record points to this very object, so a copy of a
// Watch would still write to the one it was copied from.
struct Watch {
  std::vector<int> positions = {};
  int last = 0;

  /// Cancels when the position is reached.
  _qpd_progress_callbacks_ record = {
      .clientData = this,
      .isCancelled = [](void* watch) { return static_cast<Watch*>(watch)->IsCancelled(); },
      .setPosition = [](void* watch, int position) { static_cast<Watch*>(watch)->positions.push_back(position); },
  };
  bool IsCancelled() const { return last != 0 && !positions.empty() && positions.back() >= last; }
};

TEST(Validator, CountsPagesAndStopsWhenCancelled) {
  const Sample sample{.structure = "Figure(0) Figure(1) Figure(2) Figure(3) Figure(4) Figure(5)", .pages = 3};
  const TemporaryFolder folder;
  const std::string path = folder.Write("figures.pdf", sample.File());
  Watch watch;
  EXPECT_EQ(FindingsIn(path, {.progress = &watch.record}),
            "283 Figure, 283 Figure, 283 Figure, 283 Figure, 283 Figure, 283 Figure");
  EXPECT_EQ(watch.positions, (std::vector{1, 2, 3}));

  // Cancelled at position 2, the run still hands out the four findings made until then. All six
  // figures name the first page, so the two left out are not those of another page.
  Watch cancelling{.last = 2};
  EXPECT_EQ(FindingsIn(path, {.progress = &cancelling.record}), "283 Figure, 283 Figure, 283 Figure, 283 Figure");
  EXPECT_EQ(cancelling.positions, (std::vector{1, 2}));
}

TEST(Validator, LeavesFindingsBehind) {
  const TemporaryFolder folder;
  const std::unique_ptr<QPD_Document> document = QPD_Document::Open(folder.Write("faulty.pdf", Faulty().File()), "");
  QPD_Validator* validator = ValidatorCreate(document.get(), ValidationProfileNew(1));
  ValidatorRun(validator);
  ValidatorBeginResults(validator, nullptr);
  // Each call fills the last slot, and a new empty one follows until a call leaves null there.
  // That null is dropped after the loop.
  std::vector<QPD_ValidatorFeedbackItem*> items(1);
  while (ValidatorNextResult(validator, &items.back()), items.back()) items.push_back(nullptr);
  items.pop_back();
  // Released before the items are described, because they have to outlive their validator.
  ValidatorRelease(validator);
  std::string findings;
  for (QPD_ValidatorFeedbackItem* item : items) {
    findings += Describe(item) + ", ";
    ValidatorFeedbackItemRelease(item);
  }
  // The matrix 9 0 0 9 9 9 explains two boxes: the unit square of the image runs from 9 to 9 + 9 =
  // 18, the form's square of 9 from 9 to 9 + 81 = 90.
  EXPECT_EQ(findings,
            "268 on 1: 0 -1 9 6, 265 on 1: 9 9 18 18, 265 on 1: 9 9 90 90, 267 page 1, 288 H2, 283 Figure, 283 "
            "Picture, 281 LI, 287 Link, 280 Table, 260?, 261, 262, 264?, 274 Widget, 275 Widget, ");
}

TEST(Validator, GetsThroughDamagedFiles) {
  const TemporaryFolder folder;
  const std::string file = Faulty().File();
  // Counts the variants in which rule 262 was still reported. A file that does not open yields
  // only a message, so without the bound below the test could pass with no variant examined.
  int examined = 0;
  for (unsigned variant = 0; variant < 400; ++variant) {
    const std::string findings = FindingsIn(folder.Write("damaged.pdf", Damaged(file, variant)));
    examined += findings.find("262") != findings.npos;
  }
  EXPECT_GT(examined, 200);
}

TEST(Validator, ComesToAnEndWhereEverythingLeadsOn) {
  Sample sample{.structure = "", .root = "/RoleMap << "};
  // T0 leads to T1 and so on up to T20000, which leads nowhere. Following the chain anew for each
  // element would take 20000 + 19999 + ... + 1 steps, about 200 million.
  for (int i = 0; i < 20000; ++i) {
    const std::string number = std::to_string(i);
    sample.structure += "T" + number + " ";
    sample.root += "/T" + number + " /T" + std::to_string(i + 1) + " ";
  }
  sample.root += ">>";
  const TemporaryFolder folder;
  EXPECT_EQ(FindingsIn(folder.Write("roles.pdf", sample.File())), "");
}

}  // namespace
}  // namespace test
