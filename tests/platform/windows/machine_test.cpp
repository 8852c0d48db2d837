/*
 * Compares what the Windows layer tells about date, user and memory with the C library or with
 * itself, and checks how a console stream and started programs are handled. Nothing is really
 * started: ShellExecuteW leaves a record that the test takes out again.
 */
#include "platform/windows/machine.h"

#include <gtest/gtest.h>

#include <ctime>
#include <string>

#include "platform/windows/desktop.h"
#include "platform/windows/shell.h"

namespace {

TEST(Machine, TellsTheTimeTheUserAndTheMemory) {
  SYSTEMTIME time;
  GetLocalTime(&time);
  const std::time_t now = std::time(nullptr);
  char expected[32];
  std::strftime(expected, sizeof expected, "%Y-%m-%d", std::localtime(&now));
  char told[32];
  std::snprintf(told, sizeof told, "%04d-%02d-%02d", time.wYear, time.wMonth, time.wDay);
  EXPECT_STREQ(told, expected);

  char16_t user[64];
  DWORD size = 1;
  // One character has room for the terminator only. The failing call stores the size needed, which
  // the next call passes as its capacity. After success the size counts the terminator too: 4 for
  // a name of three letters.
  EXPECT_FALSE(GetUserNameW(user, &size));
  ASSERT_GT(size, 1u);
  EXPECT_TRUE(GetUserNameW(user, &size));
  EXPECT_EQ(std::u16string(user).size() + 1, size);

  MEMORYSTATUS memory;
  GlobalMemoryStatus(&memory);
  EXPECT_GT(memory.dwAvailPhys, 1u << 20);
  EXPECT_LE(memory.dwAvailPhys, memory.dwTotalPhys);
}

TEST(Machine, TheConsoleCanBeClosedWithoutTheStandardOutput) {
  testing::internal::CaptureStdout();
  std::FILE* console;
  ASSERT_EQ(freopen_s(&console, "conout$", "w+t", stdout), 0);
  std::fputs("one ", console);
  // Closing the console must leave stdout open and its text in order, or "two" would be lost.
  std::fclose(console);
  std::fputs("two", stdout);
  EXPECT_EQ(testing::internal::GetCapturedStdout(), "one two");
}

TEST(Shell, RecordsWhatItIsAskedToStart) {
  EXPECT_TRUE(PathIsURLW(u"https://example.org"));
  EXPECT_FALSE(PathIsURLW(u"Z:\\a"));
  char16_t program[260];
  DWORD size = 260;
  ASSERT_EQ(AssocQueryStringW(0, ASSOCSTR_EXECUTABLE, u"http", u"open", program, &size), 0);
  // ShellExecuteW reports success with a value above 32.
  EXPECT_GT(ShellExecuteW(nullptr, u"open", program, u"\"https://example.org\"", nullptr, 1), 32);
  const std::vector<windows::ShellCall> calls = windows::TakeShellCalls();
  ASSERT_EQ(calls.size(), 1u);
  EXPECT_EQ(calls[0].file, program);
  EXPECT_EQ(calls[0].parameters, u"\"https://example.org\"");
  // Taking the calls empties the record, so one test doesn't see the calls of another.
  EXPECT_TRUE(windows::TakeShellCalls().empty());
}

}  // namespace
