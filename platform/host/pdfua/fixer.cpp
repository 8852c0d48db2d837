#include "platform/host/pdfua/fixer.h"

#include <algorithm>
#include <utility>

#include "platform/host/content/page_contents.h"
#include "platform/host/pdfua/artifacts.h"
#include "platform/host/pdfua/bare_figures.h"
#include "platform/host/pdfua/entries.h"
#include "platform/host/pdfua/form_references.h"
#include "platform/host/pdfua/language_conditions.h"
#include "platform/host/pdfua/letter_order.h"
#include "platform/host/pdfua/table_filler.h"
#include "platform/host/pdfua/word_repairs.h"

using namespace host;

namespace {

/// The most rounds. A repair can bring up something that was hidden behind what it repaired.
constexpr int kMostRounds = 4;
constexpr uint32_t kAllPages = 0xFFFFFFFF;

}  // namespace

QPD_PDFUAFixer::QPD_PDFUAFixer(QPD_Document* document, std::set<Condition> wanted)
    : document_(document), wanted_(std::move(wanted)) {}

QPD_PDFUAFixer::Status QPD_PDFUAFixer::Continue() {
  if (!std::exchange(hasBegun_, true)) return Begin();
  if (planned_.empty()) return Finish();
  const Repair repair = planned_.front();
  planned_.pop_front();
  Run(repair);
  ++done_;
  // The look at the end counts as one more step. When it finds new work, the position waits.
  position_ = std::max(position_, static_cast<int>(100 * done_ / (done_ + planned_.size() + 1)));
  return kGoesOn;
}

QPD_PDFUAFixer::Status QPD_PDFUAFixer::Begin() {
  failures_ = Examine(document_, wanted_);
  hadLanguage_ = document_->Catalog()->Has("Lang");
  for (const Failure& failure : failures_) failedAtFirst_.insert(failure.condition);
  if (std::ranges::any_of(failures_, StopsConversion, &Failure::condition)) return Finish();
  Plan();
  // Forms are named first, since most of what follows depends on whether content has a tag.
  NameForms(*document_);
  return kGoesOn;
}

void QPD_PDFUAFixer::Plan() {
  editsBeforeRound_ = document_->Edits();
  for (const ConditionRow& row : Conditions()) {
    const bool isBroken = std::ranges::find(failures_, row.condition, &Failure::condition) != failures_.end();
    if (isBroken && row.repair && std::ranges::find(planned_, row.repair) == planned_.end())
      planned_.push_back(row.repair);
  }
}

void QPD_PDFUAFixer::Run(Repair repair) {
  std::set<Condition> conditions;
  for (const ConditionRow& row : Conditions())
    if (row.repair == repair && wanted_.contains(row.condition)) conditions.insert(row.condition);
  // The places are found again, since repairs before this one may have moved or mended them.
  const std::vector<Failure> failures = Examine(document_, conditions);
  if (failures.empty()) return;
  repair(*document_, failures);
  Tell();
}

QPD_PDFUAFixer::Status QPD_PDFUAFixer::Finish() {
  // When only single conditions are wanted, nothing else changes and nothing is claimed.
  const bool isConversion = wanted_.contains(Condition::kNoIdentification);
  if (done_ > 0) {
    if (round_ == 0 && isConversion) {
      // These improve how the document sounds, which no condition asks for.
      FillBareFigures(*document_);
      InsertCorners(*document_);
      SilenceRepetitions(*document_);
      WeaveTaggedLetters(*document_);
      PartTaggedWords(*document_);
    }
    failures_ = Examine(document_, wanted_);
    const bool hasProgress = document_->Edits() != editsBeforeRound_;
    if (hasProgress && ++round_ < kMostRounds) Plan();
    if (!planned_.empty()) return kGoesOn;
  }
  const bool isRefused = std::ranges::any_of(failures_, StopsConversion, &Failure::condition);
  std::erase_if(failures_, [](const Failure& failure) { return failure.condition == Condition::kNoIdentification; });
  const bool isDone = failures_.empty();
  if (!isRefused && isConversion) {
    Identify(*document_, isDone);
    Tell();
  }
  if (!isDone && isConversion) failures_.push_back({Condition::kNoIdentification});

  std::set<Condition> left;
  for (const Failure& failure : failures_) {
    left.insert(failure.condition);
    items_.push_back({static_cast<uint32_t>(failure.condition), kFindingFailed, failure.place});
  }
  for (const Condition condition : failedAtFirst_)
    if (!left.contains(condition)) items_.push_back({static_cast<uint32_t>(condition), kFindingPassed, {}});
  if (!hadLanguage_ && document_->Catalog()->Has("Lang") && IsLanguageUnknown(*document_))
    items_.push_back({static_cast<uint32_t>(Condition::kLanguageOfText), kFindingNeedsManualCheck, {}});
  return isDone ? kDone : kNotReached;
}

void QPD_PDFUAFixer::Tell() {
  // The content is written now, since others who read a page again must find the marks in it.
  document_->Part<PageContents>().BeforeSave();
  if (!callbacks_) return;
  if (callbacks_->pageChanged) callbacks_->pageChanged(kAllPages);
  if (callbacks_->structureChanged) callbacks_->structureChanged();
}

std::unique_ptr<QPD_ValidatorFeedbackItem> QPD_PDFUAFixer::Next() {
  if (items_.empty()) return nullptr;
  auto item = std::make_unique<QPD_ValidatorFeedbackItem>(items_.front());
  items_.pop_front();
  return item;
}
