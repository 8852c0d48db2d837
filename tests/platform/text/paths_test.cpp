/*
 * Checks the translation between Windows paths and real ones, in both directions where the
 * spelling is the usual one.
 */
#include "platform/text/paths.h"

#include <gtest/gtest.h>

namespace {

TEST(Paths, DriveZIsTheRootFolder) {
  struct Case {
    const char16_t* windows;
    const char* real;
  };
  for (const Case& both :
       {Case{u"Z:\\tmp\\é b.pdf", "/tmp/é b.pdf"}, Case{u"Z:\\", "/"}, Case{u"a\\b.pdf", "a/b.pdf"}, Case{u"", ""}}) {
    EXPECT_EQ(text::RealPath(both.windows), both.real);
    EXPECT_EQ(text::WindowsPath(both.real), both.windows);
  }
  // These work in one direction only: several spellings lead to the same real path, and an empty
  // result means there is none.
  for (const Case& one : {Case{u"z:/tmp\\a", "/tmp/a"}, Case{u"\\tmp\\a", "/tmp/a"}, Case{u"Z:", "/"},
                          // Nothing is there:
                          Case{u"C:\\tmp\\a", ""}, Case{u"\\\\server\\tmp\\a", ""}, Case{u"Z:a", ""}})
    EXPECT_EQ(text::RealPath(one.windows), one.real);
}

}  // namespace
