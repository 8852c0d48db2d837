// A written file takes the place of the one that it is meant for, and of nothing else.
#include "common/new_files.h"

#include <gtest/gtest.h>

#include "platform/text/paths.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"

namespace {

TEST(NewFiles, LeaveTheSurroundingsOfTheirTargetAlone) {
  test::Editor editor(nullptr);
  const struct {
    const char* before;
    bool isWritten;
    const char* after;
  } cases[] = {
      {"echo old >a; chmod 600 a", true, "a -rw------- 0\n"},
      {"echo old >a; echo mine >a.new", true, "a -rw-r--r-- 0\na.new -rw-r--r-- 5\n"},
      {"echo old >b; ln -s b a", true, "a lrwxrwxrwx 1\nb -rw-r--r-- 0\n"},
      {"mkfifo a", false, "a prw-r--r-- 0\n"},
  };
  for (const auto& [before, isWritten, after] : cases) {
    const test::TemporaryFolder folder;
    const std::string inFolder = "umask 022; cd " + folder.Path("") + "; ";
    test::Output(inFolder + before);
    {
      accessibility_plugin::NewFiles files;
      EXPECT_EQ(files.Open(text::WindowsPath(folder.Path("a"))) && files.Commit(), isWritten) << before;
    }
    EXPECT_EQ(test::Output(inFolder + "stat -c '%n %A %s' *"), after) << before;
  }
}

}  // namespace
