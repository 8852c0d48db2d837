// The colours of selected content: named as one, converted in one step.
#include "engine/check/color_space.h"

#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "engine/tagtree/tag_tree_node.h"
#include "tests/engine/content/content_test.h"

namespace lumarch {
namespace {

// One red box in RGB, one black box in CMYK, each in its own paragraph, and then the form outside
// both.
constexpr char kTwoPaths[] =
    "/P <</MCID 0>> BDC 1 0 0 rg 0 0 50 50 re f EMC /P <</MCID 1>> BDC 0 0 0 1 k 60 0 50 50 re f EMC /Fm Do";

class ColorSpace : public ContentTest {
 protected:
  // The form paints in green RGB, so a form's colours can be told from those of the page.
  ColorSpace() { Open(TaggedPdf({{kTwoPaths, {"P", "P"}}}, "0 1 0 rg 0 0 50 50 re f")); }

  // Starts with a new CColorSpace for each call, so that colours of an earlier selection do not
  // mix with these.
  std::u16string NameOf(std::vector<std::shared_ptr<IPDFTreeNode>> nodes) {
    CColorSpace colors(document_->Pdf());
    colors.Collect(nodes);
    return colors.GetColorSpaceName(u"");
  }
};

TEST_F(ColorSpace, NamesWhatNodesAndItemsUse) {
  const auto tree = GetExistingTagTree(document_->Pdf());
  const auto elements = tree->GetRoot()->GetChild(0);
  EXPECT_EQ(NameOf({elements->GetChild(0)}), u"DeviceRGB");
  EXPECT_EQ(NameOf({elements->GetChild(1)}), u"DeviceCMYK");
  // The Document element covers both paragraphs, RGB and CMYK, and so has no single name.
  EXPECT_EQ(NameOf({elements}), u"Multiple Colorspaces");
  EXPECT_EQ(NameOf({Find("Form")}), u"DeviceRGB");
  EXPECT_EQ(NameOf({}), u"");
}

TEST_F(ColorSpace, ConvertsOnceAndTakesItBack) {
  // Compares the source up to the /ID entry, since a file identifier may differ from one save to
  // the next.
  const auto objects = [this] {
    const std::string source = Source();
    return source.substr(0, source.find("/ID"));
  };
  const std::string before = objects();
  CColorSpace colors(document_->Pdf());
  ASSERT_TRUE(colors.Collect({GetPage()}));
  colors.ConvertColors({.target = 1}, u"");
  // The same object gives the new name without another Collect.
  EXPECT_EQ(colors.GetColorSpaceName(u""), u"DeviceGray");
  EXPECT_FALSE(colors.HasKeptColors());
  // A single undo must restore both boxes and the form.
  ASSERT_TRUE(document_->Undo().Undo());
  EXPECT_EQ(objects(), before);
}

TEST_F(ColorSpace, TellsOfColoursThatStay) {
  // The pattern named here is not among the page's resources; its colour stays as it is, and the
  // object has to report that.
  Open(TaggedPdf({{"/P <</MCID 0>> BDC /Pattern cs /None scn 0 0 50 50 re f EMC", {"P"}}}, ""));
  CColorSpace colors(document_->Pdf());
  ASSERT_TRUE(colors.Collect({GetPage()}));
  colors.ConvertColors({.target = 1}, u"");
  EXPECT_TRUE(colors.HasKeptColors());
}

}  // namespace
}  // namespace lumarch
