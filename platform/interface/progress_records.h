// How long work of the host reports to its caller, from inside the calls that do the work.
#pragma once

#include <cstddef>

#include "platform/interface/types.h"

/// Progress of the validator and of the PDF/UA conversion, `ProgressHandlerNew`. The host keeps this very record, not
/// a copy.
struct _qpd_progress_callbacks_ {
  uint64_t size = sizeof(_qpd_progress_callbacks_);
  void* clientData = nullptr;
  /// Called between two steps of the work; true ends it.
  bool (*isCancelled)(void* clientData) = nullptr;
  /// Must answer true.
  bool (*canContinue)(void* clientData) = nullptr;
  /// Called after each step, with the count of what is done (pages or percent).
  void (*setPosition)(void* clientData, int position) = nullptr;
};
static_assert(sizeof(_qpd_progress_callbacks_) == 40);
static_assert(offsetof(_qpd_progress_callbacks_, isCancelled) == 16);
static_assert(offsetof(_qpd_progress_callbacks_, setPosition) == 32);

/// Progress of automatic tagging, `ConvertProgressCreate`. The host keeps this very record, not a copy.
struct _qpd_converter_callbacks_ {
  uint64_t size = sizeof(_qpd_converter_callbacks_);
  void* clientData = nullptr;
  /// Called before each page; true ends the work.
  bool (*isCancelled)(void* clientData) = nullptr;
  /// Must answer true.
  bool (*canContinue)(void* clientData) = nullptr;
  /// Called after each page, with the count of finished pages.
  void (*setPosition)(void* clientData, int position) = nullptr;
  void* reserved = nullptr;
};
static_assert(sizeof(_qpd_converter_callbacks_) == 48);
static_assert(offsetof(_qpd_converter_callbacks_, setPosition) == 32);

/// What automatic tagging found, `ConverterCallbacksHandlerCreate`.
struct ConverterReportCallbacks {
  uint64_t size = sizeof(ConverterReportCallbacks);
  void* clientData = nullptr;
  /// Called for each recognised thing. Categories: 0 region, 1 artifact, 2 paragraph, 3 list item, 4 figure, 5 table, 6
  /// table row, 7 table header, 8 table of contents. Confidence: 0 high to 4 low. The box is in page space.
  void (*report)(void* clientData, int category, uint32_t confidence, uint32_t pageIndex,
                 const FloatRect* box) = nullptr;
};
static_assert(sizeof(ConverterReportCallbacks) == 24);
static_assert(offsetof(ConverterReportCallbacks, report) == 16);

/// What the PDF/UA conversion changed, `FixCallbacksHandlerNew`. The record must outlive the handler.
struct _qpd_Oprerate_callbacks_ {
  uint64_t size = sizeof(_qpd_Oprerate_callbacks_);
  void* reserved = nullptr;
  /// Called after a page was changed; 0xFFFFFFFF stands for all pages.
  bool (*pageChanged)(uint32_t pageIndex) = nullptr;
  /// Called after the structure tree was changed.
  bool (*structureChanged)() = nullptr;
};
static_assert(sizeof(_qpd_Oprerate_callbacks_) == 32);
static_assert(offsetof(_qpd_Oprerate_callbacks_, pageChanged) == 16);
static_assert(offsetof(_qpd_Oprerate_callbacks_, structureChanged) == 24);
