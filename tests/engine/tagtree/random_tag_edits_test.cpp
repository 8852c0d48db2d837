// Whatever is done to the tags, structure and content stay together, and undo leads back.
#include "tests/random/random_tag_edits.h"

#include <gtest/gtest.h>

#include "tests/support/editor.h"
#include "tests/support/tagged_file.h"

namespace test {
namespace {

TEST(RandomTagEdits, KeepStructureAndContentTogether) {
  TemporaryFolder folder;
  const std::string path = folder.Write("tagged.pdf", TaggedFile(UsualStructure()));
  for (const PageEdits pageEdits : {PageEdits::kNone, PageEdits::kMoves, PageEdits::kDeletions}) {
    for (unsigned seed = 0; seed < 10; ++seed) {
      Editor editor;
      EXPECT_EQ(TryRandomTagEdits(*editor.Open(path), seed, 60, pageEdits, Conversions::kMixedIn, 20), "")
          << "seed " << seed;
    }
  }
}

}  // namespace
}  // namespace test
