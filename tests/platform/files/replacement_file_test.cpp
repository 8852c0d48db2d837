/*
 * Replaces files in temporary folders and checks by shell commands and by reading back what became
 * of them. A replacement is written to a file of its own and takes the target's place only on
 * Commit, so the tests look at the state before, after and without that step. The others lay
 * symbolic links, in advance or between opening and committing, and expect either the new content
 * behind the link or an untouched old file.
 */
#include "platform/files/replacement_file.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdio>
#include <memory>
#include <string>

#include "tests/support/files.h"

namespace {

TEST(ReplacementFile, TakesTheNameAndRightsOfItsTarget) {
  const test::TemporaryFolder folder;
  const std::string path = folder.Path("");
  const auto look = [&] { return test::Output("cd " + path + "; stat -c '%n %a %s' * | sed 's/d-[0-9]*/d/'"); };
  ASSERT_EQ(test::Output("cd " + path + "; echo old >b; chmod 640 b; ln -s b a"), "");
  {
    // Closed but never committed: the half-written file is there beside its target until the
    // object goes, and then it must vanish.
    files::ReplacementFile abandoned(folder.Path("a"));
    std::fputs("half", abandoned.Stream());
    EXPECT_TRUE(abandoned.Close());
    EXPECT_EQ(look(), "a 777 1\nb 640 4\nunfinished 600 4\n");
  }
  EXPECT_TRUE(files::ReplaceFile(folder.Path("a"), "newer"));
  EXPECT_EQ(look(), "a 777 1\nb 640 5\n");
  EXPECT_FALSE(files::ReplaceFile(path, "a folder"));
  const std::unique_ptr<std::FILE, int (*)(std::FILE*)> deleted(std::tmpfile(), std::fclose);
  // The temporary file has no name any more, so there is nothing that a replacement could take the
  // place of.
  EXPECT_FALSE(files::ReplaceFile("/dev/fd/" + std::to_string(fileno(deleted.get())), "nobody can find it"));
  // Many file systems allow names of 255 bytes at most, so the temporary name cannot be the
  // target's with something added.
  EXPECT_TRUE(files::ReplaceFile(folder.Path(std::string(255, 'n')), "the longest name"));
}

TEST(ReplacementFile, FollowsNoLinkThatSomebodyElseHasLaid) {
  if (geteuid() != 0) GTEST_SKIP() << "only the system's user can make files of somebody else";
  const struct {
    const char* before;
    const char* target;
    // Decides both the answer and whether "b" holds "new" or still "old".
    bool isWritten;
  } cases[] = {
      {"ln -s b a", "a", true},
      {"ln -s b a; chown -h 7 a", "a", false},
      {"ln -s c a; ln -s b c; chown -h 7 c", "a", false},
      {"mkdir -m 1777 d; ln -s .. d/e; chown -h 7 d/e", "d/e/b", false},
      {"mkdir -m 0775 d; ln -s .. d/e; chown -h 7 d/e", "d/e/b", true},
      {"mkdir d; ln -s $PWD d/e", "d/../d/./e/b", true},
      {"chmod 1777 .; mkdir d; ln -s ../b d/a; chown -hR 7 d", "d/a", false},
      {"chmod 1777 .; mkdir -p d/e; ln -s ../.. d/e/a; chown -hR 7 d", "d/e/a/b", false},
      {"mkdir d; ln -s ../b d/a; chown -hR 7 d", "d/a", true},
      {"rm b; ln -s b a", "a", true},
      {"ln -s a a", "a", false},
  };
  for (const auto& [before, target, isWritten] : cases) {
    const test::TemporaryFolder folder;
    folder.Write("b", "old");
    ASSERT_EQ(test::Output("cd " + folder.Path("") + "; " + before), "") << before;
    EXPECT_EQ(files::ReplaceFile(folder.Path(target), "new"), isWritten) << before;
    EXPECT_EQ(test::Read(folder.Path("b")), isWritten ? "new" : "old") << before;
  }
}

TEST(ReplacementFile, FollowsNoLinkThatIsLaidWhileItWaits) {
  const test::TemporaryFolder folder;
  folder.Write("b", "old");
  ASSERT_EQ(test::Output("mkdir " + folder.Path("d")), "");
  files::ReplacementFile file(folder.Path("d/b"));
  // "d" turns from a folder into a link to its parent, so "d/b" now leads to the old "b".
  ASSERT_EQ(test::Output("cd " + folder.Path("") + "; mv d/* .; rmdir d; ln -s . d"), "");
  EXPECT_FALSE(file.Commit());
  EXPECT_EQ(test::Read(folder.Path("b")), "old");
}

}  // namespace
