// The progress bar of long work, and the question whether the user has cancelled it.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// A new bar, shown at once; release with ProgressBarDestroy. The last argument is 1 for work that rebuilds a whole
/// document, such as a conversion to PDF/UA.
inline constexpr HostOperation<22, 0, QN_ProgressBar*(QN_Window* parent, int), kAlsoForNull> ProgressBarNew{
    {"ProgressBarNew"}};

/// Sets the text above the bar.
inline constexpr HostOperation<22, 1, void(QN_ProgressBar* bar, const char16_t* text)> ProgressBarSetText{
    {"ProgressBarSetText"}};

/// Sets the first and the last position.
inline constexpr HostOperation<22, 2, void(QN_ProgressBar* bar, int low, int high)> ProgressBarSetRange{
    {"ProgressBarSetRange"}};

/// Sets the position.
inline constexpr HostOperation<22, 3, void(QN_ProgressBar* bar, int position)> ProgressBarSetPos{{"ProgressBarSetPos"}};

/// Draws the bar anew and lets the user cancel. Call it between the steps of the work.
inline constexpr HostOperation<22, 4, void(QN_ProgressBar* bar)> ProgressBarUpdate{{"ProgressBarUpdate"}};

/// Non-zero once the user has cancelled.
inline constexpr HostOperation<22, 5, int(QN_ProgressBar* bar)> ProgressBarIsCancelled{{"ProgressBarIsCancelled"}};

/// Closes and frees the bar.
inline constexpr HostOperation<22, 7, void(QN_ProgressBar* bar)> ProgressBarDestroy{{"ProgressBarDestroy"}};

/// Tells the bar that the work stops because of the user. The last argument is 1.
inline constexpr HostOperation<22, 8, void(QN_ProgressBar* bar, int)> ProgressBarAcknowledgeCancel{
    {"ProgressBarAcknowledgeCancel"}};

// Work that another plug-in runs step by step.

/// Non-zero once the user has cancelled.
inline constexpr HostOperation<13, 2, int(QS_CancelCheck* check)> CancelCheckIsCancelled{{"CancelCheckIsCancelled"}};
