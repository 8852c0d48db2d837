/*
 * Fills the function tables with entries that translate between the raw pointers of the interface
 * and the classes of the host. A fixer is made from a document and a profile, may be given
 * callbacks, and then works through calls of Continue, while its feedback is fetched item by item.
 */
#include "platform/host/pdfua/provide.h"

#include "platform/host/pdfua/fixer.h"
#include "platform/host/pdfua/profile.h"
#include "platform/interface/pdfua_fixer.h"
#include "platform/interface/validation.h"

namespace host {

void ProvidePdfUa(FunctionTables& tables) {
  tables.Provide(ValidationProfileNewCustom, [](int) -> QPD_ValidationProfile* { return new ConditionProfile(false); });
  tables.Provide(ValidationProfileNewStandard, [](int kind) -> QPD_ValidationProfile* {
    constexpr int kPdfUa1 = 1;
    // Kinds other than 1 yield null.
    return kind == kPdfUa1 ? new ConditionProfile(true) : nullptr;
  });

  // The caller's record is the handler itself, since it must outlive that anyway.
  tables.Provide(FixCallbacksHandlerNew, [](const _qpd_Oprerate_callbacks_* record) {
    return reinterpret_cast<QPD_FixCallbacksHandler*>(const_cast<_qpd_Oprerate_callbacks_*>(record));
  });
  // There is nothing to free, since the handler is the caller's own record.
  tables.Provide(FixCallbacksHandlerDestroy, [](QPD_FixCallbacksHandler*) {});

  tables.Provide(PDFUAFixerNew, [](QPD_Document* document, QPD_ValidationProfile* profile) -> QPD_PDFUAFixer* {
    // The profile is consumed: it is deleted on return, even when no fixer comes of it, so the
    // caller must not use it again.
    const std::unique_ptr<QPD_ValidationProfile> owned(profile);
    const auto* conditions = dynamic_cast<ConditionProfile*>(profile);
    return conditions ? new QPD_PDFUAFixer(document, conditions->conditions) : nullptr;
  });
  tables.Provide(PDFUAFixerDestroy, [](QPD_PDFUAFixer* fixer) { delete fixer; });
  // Reports success without doing anything; the work happens in Continue.
  tables.Provide(PDFUAFixerStart, [](QPD_PDFUAFixer*) { return 1; });
  tables.Provide(PDFUAFixerSetCallbacks, [](QPD_PDFUAFixer* fixer, QPD_FixCallbacksHandler* handler) {
    fixer->SetCallbacks(reinterpret_cast<const _qpd_Oprerate_callbacks_*>(handler));
  });
  tables.Provide(PDFUAFixerContinue, [](QPD_PDFUAFixer* fixer, QPD_ProgressHandler* progress) -> int {
    const QPD_PDFUAFixer::Status status = fixer->Continue();
    const auto* record = reinterpret_cast<const _qpd_progress_callbacks_*>(progress);
    // The position is read after the step, so it includes what that step did.
    if (record && record->setPosition) record->setPosition(record->clientData, fixer->Position());
    return status;
  });
  // The item passes to the caller, who must free it.
  tables.Provide(PDFUAFixerNextFeedbackItem,
                 [](QPD_PDFUAFixer* fixer) -> QPD_ValidatorFeedbackItem* { return fixer->Next().release(); });
}

}  // namespace host
