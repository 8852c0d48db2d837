// What the reading order of a page consists of, and what can be chosen on it.
#include <ctime>

#include "engine/order/order.h"
#include "platform/interface/string_helpers.h"
#include "tests/engine/content/content_test.h"

namespace lumarch {
namespace {

// Builds small tagged PDFs from content streams and a list of types, then reads back which items
// the page iterator yields, in what order and with what text. Iterate asks for a fresh iterator on
// each call, so display options must be set before it. Items numbers nothing itself: the "[1]"
// prefixes are part of the item text. It needs a page that exists, since Iterate gives null for
// others.
class OrderItemsTest : public ContentTest {
 protected:
  std::unique_ptr<IPDF_OrderDataiterator> Iterate(int page = 0) { return content_->GetOrder()->GetPageIterator(page); }

  std::string Items(int page = 0) {
    std::string text;
    const auto items = Iterate(page);
    for (int i = 0; i < items->GetCount(); ++i) text += WideToUtf8(items->GetItemText(i)) + "\n";
    return text;
  }
};

TEST_F(OrderItemsTest, TaggedContentIsReadInContentOrder) {
  // Marked content is listed, also inside an untagged Sect, but the bare text and the artifact are
  // not. The words at 180 and 170 share one mark and so form one item.
  Open(TaggedPdf({{Marked("P", 0, Text("One", 180) + Text("more", 170)) + Text("Untagged", 160) + "/Artifact BMC " +
                       Text("Page 1", 150) + "EMC " + "/Sect BMC " + Marked("P", 1, Text("Two", 140)) +
                       Marked("P", 2, Text("Three", 120)) + "EMC " + Marked("Figure", 3, "/Fm Do\n"),
                   {"P", "P", "P", "Figure"}}},
                 Text("Inside", 100)));
  EXPECT_EQ(Items(), "[1] Onemore\n[2] Two\n[3] Three\n[4] Inside\n");
  const auto items = Iterate();
  EXPECT_EQ(items->GetItemType(3), kContentContainer);
  const FloatRect figure = items->GetItemRect(3);
  EXPECT_EQ(figure.right, 200) << "The form is painted at half its size.";
  // Index 3 is the last item; one past it gives an empty text.
  EXPECT_EQ(items->GetItemText(4), u"");
  EXPECT_EQ(Iterate(1), nullptr);
}

TEST_F(OrderItemsTest, LikeItemsAreOneWhenAskedFor) {
  Open(TaggedPdf(
      {{Marked("H1", 0, Text("Long", 180)) + Marked("H1", 1, Text("title", 166)) + Marked("P", 2, Text("First", 130)) +
            Marked("P", 3, Text("line", 116)) + Marked("P", 4, Text("Far", 20)),
        {"H1", "H1", "P", "P", "P"}}}));
  EXPECT_EQ(Iterate()->GetCount(), 5);
  OrderDisplayOptions options;
  options.groupLikeItems = true;
  content_->GetOrder()->SetDisplayOptions(options);
  // The pairs 14 units apart join. "First" is not joined to the headings above it because its type
  // differs, and "Far" stays alone 96 units below "line".
  EXPECT_EQ(Items(), "[1] Longtitle\n[2] Firstline\n[3] Far\n");
}

TEST_F(OrderItemsTest, CharactersAreChosenOneByOne) {
  Open(TaggedPdf({{Marked("P", 0, Text("Hello wide world", 100)) + "20 20 10 10 re f\n", {"P"}}}));
  const auto items = Iterate();
  const auto width = [&](const IPDF_OrderDataiterator::Selection& selection) {
    float sum = 0;
    for (const FloatRect& rect : selection->GetItems()) sum += rect.right - rect.left;
    return sum;
  };
  const auto all = items->GetItemsInRect({0, 0, 200, 200}, false, false);
  EXPECT_EQ(all->GetItems().size(), 2U);
  const auto selection = items->GetItemsInRect({0, 0, 200, 200}, true, false);
  ASSERT_EQ(selection->GetItems().size(), 1U);
  const float whole = width(selection);

  // Works on the existing selection in place, taking out the characters in the frame, so one
  // rectangle becomes two. The frame is 25 wide.
  items->CollectObjectInfosEx(selection, {40, 90, 65, 120});
  ASSERT_EQ(selection->GetItems().size(), 2U) << "The word in the middle is out.";
  EXPECT_LT(width(selection), whole - 15);
  // Adding the whole page fills the gap without counting twice what was still selected, hence the
  // same width as before.
  items->CollectObjectInfos(selection, {0, 0, 200, 200});
  ASSERT_EQ(selection->GetItems().size(), 1U);
  EXPECT_FLOAT_EQ(width(selection), whole);
}

TEST_F(OrderItemsTest, LargePageIsReadyAtOnce) {
#ifdef __SANITIZE_ADDRESS__
  constexpr std::clock_t kLimit = 2 * CLOCKS_PER_SEC;
#else
  constexpr std::clock_t kLimit = CLOCKS_PER_SEC / 4;
#endif
  std::string content;
  std::vector<std::string> types;
  for (int i = 0; i < 5000; ++i) {
    // Lays out 100 words to a row, 2 units apart, with rows 4 apart: i = 250 lands at x 100, y 8.
    // The mark's number i is also its index in types.
    content += Marked(
        "P", i, "BT /F 4 Tf " + std::to_string(i % 100 * 2) + " " + std::to_string(i / 100 * 4) + " Td (word) Tj ET\n");
    types.emplace_back("P");
  }
  Open(TaggedPdf({{content, types}}));
  for (const bool groups : {false, true}) {
    OrderDisplayOptions options;
    options.groupLikeItems = groups;
    content_->GetOrder()->SetDisplayOptions(options);
    // Opening the file and setting the options stay outside the measured time.
    const std::clock_t start = std::clock();
    EXPECT_EQ(Iterate()->GetCount(), groups ? 1 : 5000);
    // Anything that looks at all items for each item would take seconds.
    EXPECT_LT(std::clock() - start, kLimit);
  }
}

}  // namespace
}  // namespace lumarch
