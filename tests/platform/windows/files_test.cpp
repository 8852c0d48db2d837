/*
 * Tries the file calls of the Windows layer on real files: temporary names, share modes, folders,
 * copies and the last part of a path. Files are made or checked through host paths and handed to
 * the Windows calls as Windows paths, so the conversion in text:: is exercised too. GetLastError
 * is read straight after the call that failed, because a later call may replace the value.
 */
#include "platform/windows/files.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

#include "platform/text/paths.h"
#include "tests/support/files.h"

namespace {

TEST(Files, TemporaryFilesAreNewEmptyAndPrivate) {
  char16_t folder[MAX_PATH];
  ASSERT_GT(GetTempPathW(MAX_PATH, folder), 0u);
  // Two characters can't hold the path, so the result is the size needed and not a length. The
  // names below are still built from folder, so this call must leave a usable path in it.
  EXPECT_GT(GetTempPathW(2, folder), 2u) << "the size that it needs";
  char16_t one[MAX_PATH];
  char16_t two[MAX_PATH];
  ASSERT_NE(GetTempFileNameW(folder, u"QX_XXXXX", 0, one), 0u);
  ASSERT_NE(GetTempFileNameW(folder, u"QX_XXXXX", 0, two), 0u);
  EXPECT_NE(std::u16string(one), two);
  // GetTempFileNameW uses at most three characters of the prefix, hence "QX_" and not "QX_XXXXX".
  EXPECT_TRUE(std::u16string(one).starts_with(std::u16string(folder) + u"QX_"));

  struct stat state;
  ASSERT_EQ(stat(text::RealPath(one).c_str(), &state), 0);
  EXPECT_EQ(state.st_size, 0);
  // The mask keeps the permission bits; 0600 lets only the owner read and write.
  EXPECT_EQ(state.st_mode & 0777, 0600u);

  EXPECT_TRUE(DeleteFileW(one));
  EXPECT_TRUE(DeleteFileW(two));
  EXPECT_FALSE(PathFileExistsW(one));
  EXPECT_EQ(GetLastError(), ERROR_FILE_NOT_FOUND);
  EXPECT_EQ(GetTempFileNameW(u"Z:\\no\\such\\folder", u"a", 0, one), 0u);
}

TEST(Files, AFileOpenedWithoutSharingIsLocked) {
  const test::TemporaryFolder folder;
  const std::u16string path = text::WindowsPath(folder.Write("a.txt", "text"));
  const auto open = [&](DWORD share) {
    return CreateFileW(path.c_str(), GENERIC_WRITE, share, nullptr, OPEN_EXISTING, FILE_ATTRIBUTE_NORMAL, 0);
  };
  const HANDLE shared = open(FILE_SHARE_READ | FILE_SHARE_WRITE);
  ASSERT_NE(shared, INVALID_HANDLE_VALUE);
  // Sharing has to suit both sides: the first handle allows others, but this one tolerates no
  // other handle.
  EXPECT_EQ(open(0), INVALID_HANDLE_VALUE);
  EXPECT_EQ(GetLastError(), ERROR_SHARING_VIOLATION);
  EXPECT_TRUE(CloseHandle(shared));
  const HANDLE alone = open(0);
  EXPECT_NE(alone, INVALID_HANDLE_VALUE);
  // The other way round: the open handle shares nothing, so an offer to share doesn't help.
  EXPECT_EQ(open(FILE_SHARE_READ), INVALID_HANDLE_VALUE);
  EXPECT_TRUE(CloseHandle(alone));
  // OPEN_EXISTING doesn't truncate, so opening for writing alone keeps the text.
  EXPECT_EQ(test::Read(folder.Path("a.txt")), "text");
}

TEST(Files, FoldersAndCopies) {
  const test::TemporaryFolder folder;
  const std::u16string file = text::WindowsPath(folder.Write("a", "one"));
  const std::u16string inner = text::WindowsPath(folder.Path("images"));
  EXPECT_FALSE(PathFileExistsW(inner.c_str()));
  EXPECT_TRUE(CreateDirectoryW(inner.c_str(), nullptr));
  EXPECT_TRUE(PathFileExistsW(inner.c_str()));
  EXPECT_FALSE(CreateDirectoryW(inner.c_str(), nullptr));
  EXPECT_EQ(GetLastError(), ERROR_ALREADY_EXISTS);
  // Only the last folder of a path is created, and "a" is missing, hence another error than above.
  EXPECT_FALSE(CreateDirectoryW((inner + u"\\a\\b").c_str(), nullptr));
  EXPECT_EQ(GetLastError(), ERROR_PATH_NOT_FOUND);

  const std::u16string copy = inner + u"\\b";
  // True as the last argument refuses to replace an existing file.
  EXPECT_TRUE(CopyFileW(file.c_str(), copy.c_str(), true));
  EXPECT_EQ(test::Read(folder.Path("images/b")), "one");
  EXPECT_FALSE(CopyFileW(file.c_str(), copy.c_str(), true));
  EXPECT_EQ(GetLastError(), ERROR_FILE_EXISTS);
  EXPECT_TRUE(CopyFileW(file.c_str(), copy.c_str(), false));
}

TEST(Files, TheNameOfAFileStandsBehindItsFolders) {
  for (const auto& [path, name] : {std::pair(u"Z:\\docs\\report.final.pdf", u"report.final.pdf"),
                                   {u"Z:\\a.b\\notes", u"notes"},
                                   {u"notes.txt", u"notes.txt"},
                                   {u"", u""}})
    EXPECT_EQ(PathFindFileNameW(path), std::u16string(name));
}

}  // namespace
