// What the reading-order overlay draws.
#include "engine/content/provider_proxy.h"
#include "engine/order/order.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_tree.h"
#include "tests/engine/content/content_test.h"

namespace lumarch {
namespace {

/// Writes down the labels. Pages are loaded apart from the editor then.
class Recorder : public IPDF_Provider {
 public:
  // Each label becomes a line of its kind, a space and its text: kind 7 with the text "1" gives "7
  // 1", and a label with no text gives "2 " with the space still there. The expected strings below
  // depend on that trailing space.
  void DrawLabeledRects(QPD_Document*, int, int overlayKind, const std::list<OverlayLabel>& labels) override {
    for (const OverlayLabel& label : labels) drawn += std::to_string(overlayKind) + " " + WideToUtf8(label.text) + "\n";
  }
  std::string drawn;
};

TEST_F(ContentTest, OverlaySaysHowThePageIsRead) {
  Open(TaggedPdf({{Marked("H1", 0, Text("Title", 180)) + Marked("Chapter", 1, Text("Text", 160)) +
                       Marked("Figure", 2, "10 10 50 50 re f\n"),
                   {"H1", "Chapter", "Figure"}}}));
  const auto recorder = std::make_shared<Recorder>();
  SetProvider(recorder);
  const auto draw = [&](OrderLabels labels) {
    OrderDisplayOptions options;
    options.labels = labels;
    content_->GetOrder()->SetDisplayOptions(options);
    // Cleared after the options are set, so that only what PreparePage draws is compared, whatever
    // setting them may have drawn.
    recorder->drawn.clear();
    content_->GetOrder()->PreparePage(0);
    return recorder->drawn;
  };
  EXPECT_EQ(draw(OrderLabels::kNumbers), "7 1\n7 2\n7 3\n2 \n");
  EXPECT_EQ(draw(OrderLabels::kTypes), "7 H1\n7 Chapter\n7 Figure\n2 \n");
  EXPECT_EQ(draw(OrderLabels::kNone), "2 \n");

  QPD_StructTree* tree = StructTreeOpen(document_->Pdf(), 0, 1);
  const HostHolder<PDFDictionaryRelease> roles(PDFDictionaryNew());
  // With this entry in the role map the overlay names the mapped type: the second label changes
  // from "Chapter" to "Sect".
  PDFDictionarySetName(roles, "Chapter", "Sect");
  QPD_Dictionary* root = StructTreeGetRootDict(tree);
  PDFDictionarySetDirect(root, "RoleMap", AsObject(roles.Get()));
  StructTreeRelease(tree);
  EXPECT_EQ(draw(OrderLabels::kTypes), "7 H1\n7 Sect\n7 Figure\n2 \n");
  PDFDictionarySetName(PDFDictionaryGetDict(root, "RoleMap"), "Chapter", "Table");
  content_->GetOrder()->ForgetItems();
  // Mapped to Table, the same element now gets a label of kind 5 even with the labels switched
  // off. Its text stays empty until the table has a summary, which the last check fills with
  // "Prices".
  EXPECT_EQ(draw(OrderLabels::kNone), "2 \n5 \n");
  const auto table = GetExistingTagTree(document_->Pdf())->GetRoot()->GetChild(0)->GetChild(1);
  table->SetAttribute("Table", "Summary", PDFStringNew(u"Prices"));
  EXPECT_EQ(draw(OrderLabels::kNone), "2 \n5 Prices\n");
  // The provider was set outside the fixture, so it has to be reset here, or this recorder would
  // stay in place after the test.
  SetProvider(nullptr);
}

}  // namespace
}  // namespace lumarch
