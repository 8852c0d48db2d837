#include "platform/windows/files.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

#include "platform/text/paths.h"
#include "tests/support/files.h"

namespace {

TEST(Files, TemporaryFilesAreNewEmptyAndPrivate) {
  char16_t folder[MAX_PATH];
  ASSERT_GT(GetTempPathW(MAX_PATH, folder), 0u);
  EXPECT_GT(GetTempPathW(2, folder), 2u) << "the size that it needs";
  char16_t one[MAX_PATH];
  char16_t two[MAX_PATH];
  ASSERT_NE(GetTempFileNameW(folder, u"QX_XXXXX", 0, one), 0u);
  ASSERT_NE(GetTempFileNameW(folder, u"QX_XXXXX", 0, two), 0u);
  EXPECT_NE(std::u16string(one), two);
  EXPECT_TRUE(std::u16string(one).starts_with(std::u16string(folder) + u"QX_"));

  struct stat state;
  ASSERT_EQ(stat(text::RealPath(one).c_str(), &state), 0);
  EXPECT_EQ(state.st_size, 0);
  EXPECT_EQ(state.st_mode & 0777, 0600u);

  EXPECT_TRUE(DeleteFileW(one));
  EXPECT_TRUE(DeleteFileW(two));
  EXPECT_FALSE(PathFileExistsW(one));
  EXPECT_EQ(GetLastError(), ERROR_FILE_NOT_FOUND);
  EXPECT_EQ(GetTempFileNameW(u"Z:\\no\\such\\folder", u"a", 0, one), 0u);
}

}  // namespace
