// Tags a document by itself: recognises its layout and builds the structure tree from it.
//
// Make a handler, a converter of its source, options and progress; start the converter and call
// TaggedPDFConverterContinue until it ends. Release the converter before the handler.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// A new handler with a copy of the record, which hears what was recognised; release with
/// ConverterCallbacksHandlerRelease. Null on failure.
inline constexpr HostOperation<564, 0, QPD_ConverterCallbacksHandler*(const ConverterReportCallbacks* record)>
    ConverterCallbacksHandlerCreate{{"ConverterCallbacksHandlerCreate"}};

/// Frees the handler.
inline constexpr HostOperation<564, 1, void(QPD_ConverterCallbacksHandler* handler)> ConverterCallbacksHandlerRelease{
    {"ConverterCallbacksHandlerRelease"}};

/// The source that TaggedPDFConverterCreate takes; valid as long as the handler. Null on failure.
inline constexpr HostOperation<565, 0, QPD_ConverterSource*(QPD_ConverterCallbacksHandler* handler)>
    ConverterCallbacksGetSource{{"ConverterCallbacksGetSource"}};

// Options.

/// New options; release with ConvertOptionsRelease. Null on failure.
inline constexpr HostOperation<566, 0, QPD_ConvertOptions*()> ConvertOptionsCreate{{"ConvertOptionsCreate"}};

/// Frees the options.
inline constexpr HostOperation<566, 1, void(QPD_ConvertOptions* options)> ConvertOptionsRelease{
    {"ConvertOptionsRelease"}};

/// Sets what the conversion does. The usual value is 20601.
inline constexpr HostOperation<566, 9, void(QPD_ConvertOptions* options, int value)> ConvertOptionsSetInt{
    {"ConvertOptionsSetInt"}};

// Progress.

/// A new progress object; release with ConvertProgressRelease. The record, which may be null, must outlive it. Null on
/// failure.
inline constexpr HostOperation<567, 0, QPD_ConvertProgress*(_qpd_converter_callbacks_* record), kAlsoForNull>
    ConvertProgressCreate{{"ConvertProgressCreate"}};

/// Frees the progress object.
inline constexpr HostOperation<567, 1, void(QPD_ConvertProgress* progress)> ConvertProgressRelease{
    {"ConvertProgressRelease"}};

// The conversion.

/// A new converter; release with TaggedPDFConverterRelease. Null on failure.
inline constexpr HostOperation<568, 0, QPD_TaggedPDFConverter*(QPD_ConverterSource* source)> TaggedPDFConverterCreate{
    {"TaggedPDFConverterCreate"}};

/// Frees the converter.
inline constexpr HostOperation<568, 1, void(QPD_TaggedPDFConverter* converter)> TaggedPDFConverterRelease{
    {"TaggedPDFConverterRelease"}};

/// Begins to tag the document; 0 on failure.
inline constexpr HostOperation<
    568, 3, int(QPD_TaggedPDFConverter* converter, QPD_Document* document, QPD_ConvertOptions* options)>
    TaggedPDFConverterStart{{"TaggedPDFConverterStart"}};

/// How a step of the conversion ends. After `kTaggingCancelled` and `kTaggingFailed` the document is as it was before
/// the start.
enum TaggingOutcome { kTaggingDone = 0, kTaggingGoesOn = 1, kTaggingCancelled = 2, kTaggingFailed = 4 };

/// Does the next step, in which the records of handler and progress are called, and answers a `TaggingOutcome`.
inline constexpr HostOperation<568, 5, int(QPD_TaggedPDFConverter* converter, QPD_ConvertProgress* progress)>
    TaggedPDFConverterContinue{{"TaggedPDFConverterContinue"}};

/// After `kTaggingFailed` the index of the page that could not be tagged; -1 when no page was to blame.
inline constexpr HostOperation<568, 900, int(QPD_TaggedPDFConverter* converter)> TaggedPDFConverterGetFailedPage{
    {"TaggedPDFConverterGetFailedPage"}};

// Records and operations for text that is tagged by hand.

/// A text object that stands in a list, and the matrix from that list to the page.
struct ReadText {
  QPD_PageObject* object;
  FloatMatrix matrix;
};

/// Finds where only a gap or the end of a line parts two words, for texts of one page in the order in which they are
/// read; `goesOn` says that the last one is continued on another page. Appends for each text the objects that show the
/// same in its place, with the blanks, and then null. A text that lacks none has only the null. The objects are the
/// caller's until they are inserted; no list is changed.
inline constexpr HostOperation<568, 901, void(const ReadText* texts, int count, int goesOn, QS_PtrArray* out)>
    TaggedPDFSeparateWords{{"TaggedPDFSeparateWords"}};
