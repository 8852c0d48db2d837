// Whatever is done to the tags, structure and content stay together, and undo leads back.
#include "tests/random/random_tag_edits.h"

#include <gtest/gtest.h>

#include "tests/support/editor.h"
#include "tests/support/mixed_pdf.h"
#include "tests/support/tagged_file.h"

namespace test {
namespace {

void EditAtRandom(const std::string& file, unsigned seeds) {
  TemporaryFolder folder;
  const std::string path = folder.Write("edited.pdf", file);
  for (const PageEdits pageEdits : {PageEdits::kNone, PageEdits::kMoves, PageEdits::kDeletions}) {
    for (unsigned seed = 0; seed < seeds; ++seed) {
      Editor editor;
      EXPECT_EQ(TryRandomTagEdits(*editor.Open(path), seed, 60, pageEdits, Conversions::kMixedIn, 20), "")
          << "seed " << seed;
    }
  }
}

TEST(RandomTagEdits, KeepStructureAndContentTogether) { EditAtRandom(TaggedFile(UsualStructure()), 10); }

TEST(RandomTagEdits, TakeLayersAndSharedFormsAsTheyCome) { EditAtRandom(MixedPdf(), 5); }

}  // namespace
}  // namespace test
