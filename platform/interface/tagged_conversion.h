// Automatic tagging of a document.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// From a 24-byte record (size, client data, report callback), copied; owned, release with
/// ConverterCallbacksHandlerRelease; 0 on failure.
inline constexpr HostOperation<564, 0, QPD_ConverterCallbacksHandler*(const ConverterReportCallbacks* record)>
    ConverterCallbacksHandlerCreate{{"ConverterCallbacksHandlerCreate"}};

/// Frees the handler; not before the converter.
inline constexpr HostOperation<564, 1, void(QPD_ConverterCallbacksHandler* handler)> ConverterCallbacksHandlerRelease{
    {"ConverterCallbacksHandlerRelease"}};

/// Source for a converter, borrowed; 0 on failure.
inline constexpr HostOperation<565, 0, QPD_ConverterSource*(QPD_ConverterCallbacksHandler* handler)>
    ConverterCallbacksGetSource{{"ConverterCallbacksGetSource"}};

/// Empty option set, owned, release with ConvertOptionsRelease; 0 on failure.
inline constexpr HostOperation<566, 0, QPD_ConvertOptions*()> ConvertOptionsCreate{{"ConvertOptionsCreate"}};

/// Frees the option set.
inline constexpr HostOperation<566, 1, void(QPD_ConvertOptions* options)> ConvertOptionsRelease{
    {"ConvertOptionsRelease"}};

/// Sets the option value.
inline constexpr HostOperation<566, 9, void(QPD_ConvertOptions* options, int value)> ConvertOptionsSetInt{
    {"ConvertOptionsSetInt"}};

/// From a 48-byte _qpd_converter_callbacks_ record, 0 allowed; owned, release with ConvertProgressRelease;
/// answering 0 makes tagging fail.
inline constexpr HostOperation<567, 0, QPD_ConvertProgress*(_qpd_converter_callbacks_* record)> ConvertProgressCreate{
    {"ConvertProgressCreate"}};

/// Frees it.
inline constexpr HostOperation<567, 1, void(QPD_ConvertProgress* progress)> ConvertProgressRelease{
    {"ConvertProgressRelease"}};

/// New converter, owned, release with TaggedPDFConverterRelease; 0 on failure.
inline constexpr HostOperation<568, 0, QPD_TaggedPDFConverter*(QPD_ConverterSource* source)> TaggedPDFConverterCreate{
    {"TaggedPDFConverterCreate"}};

/// Frees the converter.
inline constexpr HostOperation<568, 1, void(QPD_TaggedPDFConverter* converter)> TaggedPDFConverterRelease{
    {"TaggedPDFConverterRelease"}};

/// Begins the conversion; non-zero on success.
inline constexpr HostOperation<568, 3,
                               int(QPD_TaggedPDFConverter* converter, QPD_Document* doc, QPD_ConvertOptions* options)>
    TaggedPDFConverterStart{{"TaggedPDFConverterStart"}};

/// One step; 1 = call again, anything else ends (0 is a normal end); calls the report callback and the progress
/// record from inside.
inline constexpr HostOperation<568, 5, int(QPD_TaggedPDFConverter* converter, QPD_ConvertProgress* progress)>
    TaggedPDFConverterContinue{{"TaggedPDFConverterContinue"}};
