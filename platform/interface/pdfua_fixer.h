// Converts a document to PDF/UA: changes what can be mended, then tells what is left.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

// The handler for the reports of a conversion.

/// A new handler, for PDFUAFixerSetCallbacks; release with FixCallbacksHandlerDestroy. The record must outlive it.
inline constexpr HostOperation<689, 0, QPD_FixCallbacksHandler*(const _qpd_Oprerate_callbacks_* record)>
    FixCallbacksHandlerNew{{"FixCallbacksHandlerNew"}};

/// Frees the handler.
inline constexpr HostOperation<689, 1, void(QPD_FixCallbacksHandler* handler)> FixCallbacksHandlerDestroy{
    {"FixCallbacksHandlerDestroy"}};

// The conversion.

/// A new conversion, which takes the profile over; release with PDFUAFixerDestroy.
inline constexpr HostOperation<690, 0, QPD_PDFUAFixer*(QPD_Document* document, QPD_ValidationProfile* profile)>
    PDFUAFixerNew{{"PDFUAFixerNew"}};

/// Frees the conversion.
inline constexpr HostOperation<690, 1, void(QPD_PDFUAFixer* fixer)> PDFUAFixerDestroy{{"PDFUAFixerDestroy"}};

/// Begins; 0 on failure.
inline constexpr HostOperation<690, 2, int(QPD_PDFUAFixer* fixer)> PDFUAFixerStart{{"PDFUAFixerStart"}};

/// Sets who hears of changed pages and of a changed structure.
inline constexpr HostOperation<690, 4, void(QPD_PDFUAFixer* fixer, QPD_FixCallbacksHandler* handler)>
    PDFUAFixerSetCallbacks{{"PDFUAFixerSetCallbacks"}};

/// Does the next step. 5: done; 4: ended without success; any other answer: call again.
inline constexpr HostOperation<690, 5, int(QPD_PDFUAFixer* fixer, QPD_ProgressHandler* progress)> PDFUAFixerContinue{
    {"PDFUAFixerContinue"}};

/// The next finding, see validation.h; null after the last. What failed at first and was repaired has the status
/// passed, what is left has failed, and a language that was assumed needs a manual check. Ask when the conversion has
/// ended, also without success.
inline constexpr HostOperation<690, 6, QPD_ValidatorFeedbackItem*(QPD_PDFUAFixer* fixer)> PDFUAFixerNextFeedbackItem{
    {"PDFUAFixerNextFeedbackItem"}};
