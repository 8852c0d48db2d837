// Converts a document to PDF/UA in steps: looks for what breaks the standard, repairs one group after the other, and
// looks again. The document is sound after each step.
//
// It says that it is PDF/UA only when nothing is left.
#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <set>
#include <vector>

#include "platform/host/pdfua/conditions.h"
#include "platform/interface/records.h"

struct QPD_PDFUAFixer {
  enum Status { kGoesOn = 1, kNotReached = 4, kDone = 5 };

  QPD_PDFUAFixer(QPD_Document* document, std::set<host::Condition> wanted);

  /// Sets who is told of changes; may be null.
  void SetCallbacks(const _qpd_Oprerate_callbacks_* callbacks) { callbacks_ = callbacks; }
  Status Continue();
  /// The progress from 0 to 100.
  int Position() const { return position_; }

  /// The next condition that failed at first, with its state now: a repaired one has passed. Null after the last.
  std::unique_ptr<QPD_ValidatorFeedbackItem> Next();

 private:
  using Repair = void (*)(QPD_Document&, const std::vector<host::Failure>&);

  Status Begin();
  void Plan();
  void Run(Repair repair);
  Status Finish();
  void Tell();

  QPD_Document* document_;
  const std::set<host::Condition> wanted_;
  const _qpd_Oprerate_callbacks_* callbacks_ = nullptr;

  bool hasBegun_ = false;
  int round_ = 0;
  uint64_t editsBeforeRound_ = 0;
  std::set<host::Condition> failedAtFirst_;
  bool hadLanguage_ = false;
  std::vector<host::Failure> failures_;
  /// The repairs of this round.
  std::deque<Repair> planned_;
  size_t done_ = 0;
  int position_ = 0;
  std::deque<QPD_ValidatorFeedbackItem> items_;
};
