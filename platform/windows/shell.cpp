#include "platform/windows/shell.h"

#include <utility>

#include "platform/windows/desktop.h"

namespace {

constexpr intptr_t kStarted = 33;

std::vector<windows::ShellCall>& Calls() {
  static std::vector<windows::ShellCall> calls;
  return calls;
}

std::u16string Text(const char16_t* text) { return text ? text : u""; }

}  // namespace

intptr_t ShellExecuteW(HWND, const char16_t* verb, const char16_t* file, const char16_t* parameters, const char16_t*,
                       int show) {
  Calls().push_back({Text(verb), Text(file), Text(parameters), show});
  return kStarted;
}

std::vector<windows::ShellCall> windows::TakeShellCalls() { return std::exchange(Calls(), {}); }
