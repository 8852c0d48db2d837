/*
 * Keeps one error code per thread, which starts as ERROR_SUCCESS.
 */
#include "platform/windows/errors.h"

static thread_local DWORD lastError = ERROR_SUCCESS;

DWORD GetLastError() { return lastError; }
void SetLastError(DWORD error) { lastError = error; }
