/*
 * Builds small documents in memory, opens them from a temporary folder and checks the list that a
 * page's annotations make. The reply tests turn the list into a string of nested numbers, so that
 * a whole tree of replies is compared at once. The other test reads a single annotation's
 * rectangle and subtype.
 */
#include "platform/host/annotations/annot_list.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "platform/host/pdf/document.h"
#include "tests/support/files.h"

namespace test {
namespace {

/// The list of a page with these annotations, "1(2(3)) 4": each with its replies, by the number in "NM".
std::string Threads(const std::vector<std::string>& annotations) {
  std::vector<std::string> objects = {"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
                                      ""};
  std::string annots;
  for (size_t i = 0; i < annotations.size(); ++i) {
    // The annotation with "NM" 1 is object 4, the next is object 5 and so on, so "/IRT 4 0 R" is a
    // reply to the first.
    objects.push_back("<< /Type /Annot /Subtype /Text /NM (" + std::to_string(i + 1) + ") " + annotations[i] + " >>");
    annots += std::to_string(i + 4) + " 0 R ";
  }
  // Filled in last, once the references are known. The leading null must not count as an
  // annotation.
  objects[2] = "<< /Type /Page /Parent 2 0 R /Annots [null " + annots + "] >>";
  const TemporaryFolder folder;
  const auto document = QPD_Document::Open(folder.Write("a.pdf", Pdf(objects)), "");
  QPD_AnnotList list(document->Page(0));
  EXPECT_EQ(list.Count(), static_cast<int>(annotations.size()));

  std::string threads;
  const auto print = [&](const auto& print, const QPD_Annot& annot) -> void {
    threads += annot.Dict()->GetBytes("NM");
    for (const QPD_Annot* reply : annot.Replies()) {
      threads += '(';
      print(print, *reply);
      threads += ')';
    }
  };
  // An annotation that is a reply to another is printed only within that one, so all replies are
  // gathered before the printing starts.
  std::vector<const QPD_Annot*> replies;
  for (int i = 0; i < list.Count(); ++i)
    for (const QPD_Annot* reply : list.At(i)->Replies()) replies.push_back(reply);
  for (int i = 0; i < list.Count(); ++i) {
    if (std::find(replies.begin(), replies.end(), list.At(i)) != replies.end()) continue;
    print(print, *list.At(i));
    threads += ' ';
  }
  return threads;
}

TEST(AnnotList, FollowsRepliesToTheirEnd) {
  EXPECT_EQ(Threads({"", "/IRT 4 0 R", "/IRT 5 0 R", "/IRT 4 0 R", "/IRT 99 0 R"}), "1(2(3))(4) 5 ");
  EXPECT_EQ(Threads({"/IRT 4 0 R"}), "1 ");
  // The first three reply to each other in a circle. It has to be cut, or print would never
  // return: 3 loses its place under 1 and heads the thread.
  EXPECT_EQ(Threads({"/IRT 5 0 R", "/IRT 6 0 R", "/IRT 4 0 R", "/IRT 4 0 R"}), "3(2(1(4))) ");
}

TEST(AnnotList, TurnsRectanglesUpright) {
  const TemporaryFolder folder;
  const auto document = QPD_Document::Open(
      folder.Write("a.pdf",
                   Pdf({"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
                        "<< /Type /Page /Parent 2 0 R /Annots [<< /Subtype /Link /Rect [90 20 10 80] >>] >>"})),
      "");
  QPD_AnnotList list(document->Page(0));
  const FloatRect rect = list.At(0)->Rect();
  EXPECT_EQ(std::vector({rect.left, rect.bottom, rect.right, rect.top}), std::vector({10.0f, 20.0f, 90.0f, 80.0f}));
  EXPECT_EQ(list.At(0)->Subtype(), "Link");
  EXPECT_EQ(list.At(1), nullptr);
}

}  // namespace
}  // namespace test
