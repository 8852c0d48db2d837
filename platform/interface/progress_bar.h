// The progress bar and the question whether the user cancelled.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// New progress bar, shown at once; owned, release with ProgressBarDestroy; flag 0 everywhere but 1 for the
/// PDF/UA conversion.
inline constexpr HostOperation<22, 0, QN_ProgressBar*(QN_Window* mainFrame, int flag)> ProgressBarNew{
    {"ProgressBarNew"}};

/// Sets the message of the bar; the text is copied.
inline constexpr HostOperation<22, 1, void(QN_ProgressBar* bar, const char16_t* text)> ProgressBarSetText{
    {"ProgressBarSetText"}};

/// Sets the range of positions.
inline constexpr HostOperation<22, 2, void(QN_ProgressBar* bar, int low, int high)> ProgressBarSetRange{
    {"ProgressBarSetRange"}};

/// Sets the position within the range.
inline constexpr HostOperation<22, 3, void(QN_ProgressBar* bar, int pos)> ProgressBarSetPos{{"ProgressBarSetPos"}};

/// Redraws the bar and lets waiting interface events through, so that a cancel can arrive.
inline constexpr HostOperation<22, 4, void(QN_ProgressBar* bar)> ProgressBarUpdate{{"ProgressBarUpdate"}};

/// Non-zero once the user pressed cancel; asked before every export step.
inline constexpr HostOperation<22, 5, int(QN_ProgressBar* bar)> ProgressBarIsCancelled{{"ProgressBarIsCancelled"}};

/// Current position.
inline constexpr HostOperation<22, 6, int(QN_ProgressBar* bar)> ProgressBarGetPos{{"ProgressBarGetPos"}};

/// Closes and releases the bar.
inline constexpr HostOperation<22, 7, void(QN_ProgressBar* bar)> ProgressBarDestroy{{"ProgressBarDestroy"}};

/// Told once (flag 1) that the cancel was seen.
inline constexpr HostOperation<22, 8, void(QN_ProgressBar* bar, int flag)> ProgressBarAcknowledgeCancel{
    {"ProgressBarAcknowledgeCancel"}};

/// Non-zero once the user cancelled; asked only with a non-null handle.
inline constexpr HostOperation<13, 2, int(QS_CancelCheck* cancel)> CancelCheckIsCancelled{{"CancelCheckIsCancelled"}};
