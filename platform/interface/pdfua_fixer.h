// Conversion to PDF/UA.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Handler from a 32-byte record; owned, release with FixCallbacksHandlerDestroy; the record must outlive it.
inline constexpr HostOperation<689, 0, QPD_FixCallbacksHandler*(const _qpd_Oprerate_callbacks_* record)>
    FixCallbacksHandlerNew{{"FixCallbacksHandlerNew"}};

/// Releases the handler.
inline constexpr HostOperation<689, 1, void(QPD_FixCallbacksHandler* handler)> FixCallbacksHandlerDestroy{
    {"FixCallbacksHandlerDestroy"}};

/// Conversion job that takes the profile over; owned, release with PDFUAFixerDestroy.
inline constexpr HostOperation<690, 0, QPD_PDFUAFixer*(QPD_Document* document, QPD_ValidationProfile* profile)>
    PDFUAFixerNew{{"PDFUAFixerNew"}};

/// Releases the job.
inline constexpr HostOperation<690, 1, void(QPD_PDFUAFixer* job)> PDFUAFixerDestroy{{"PDFUAFixerDestroy"}};

/// Starts the conversion; non-zero on success.
inline constexpr HostOperation<690, 2, int(QPD_PDFUAFixer* job)> PDFUAFixerStart{{"PDFUAFixerStart"}};

/// Sets the page-changed and structure-changed callbacks.
inline constexpr HostOperation<690, 4, void(QPD_PDFUAFixer* job, QPD_FixCallbacksHandler* handler)>
    PDFUAFixerSetCallbacks{{"PDFUAFixerSetCallbacks"}};

/// Does one step; 4 = ended without success, 5 = finished, every other value = call again; must reach 4 or 5.
inline constexpr HostOperation<690, 5, int(QPD_PDFUAFixer* job, QPD_ProgressHandler* progress)> PDFUAFixerContinue{
    {"PDFUAFixerContinue"}};

/// Next finding of the conversion's validation, null after the last; valid after the last step, also when status
/// is 4.
inline constexpr HostOperation<690, 6, QPD_ValidatorFeedbackItem*(QPD_PDFUAFixer* job)> PDFUAFixerNextFeedbackItem{
    {"PDFUAFixerNextFeedbackItem"}};
