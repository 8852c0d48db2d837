// Which edit of a mark touches what: through the operations, as the plug-in edits them.
#include <gtest/gtest.h>

#include "platform/interface/content_mark.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_dictionary.h"
#include "tests/platform/host/content/page_file.h"

namespace test {
namespace {

// Owns a handle from creation to destruction. Copying is ruled out because two owners would
// destroy the same handle.
class Mark {
 public:
  Mark() = default;
  // Gives the items that the page itself uses, so an edit through this handle shows on the page.
  explicit Mark(QPD_PageObject* object) { PageObjectGetContentMark(object, &mark_); }
  // Gives items apart from those of the page: edits of the page do not reach the handle, and edits
  // through a writable one do not reach the page.
  Mark(QPD_PageObject* object, bool writable) { PageObjectGetMarkHandle(object, &mark_, writable); }
  ~Mark() { ContentMarkDestroy(mark_); }
  Mark(const Mark&) = delete;
  Mark& operator=(const Mark&) = delete;
  operator QPD_ContentMark*() const { return mark_; }

 private:
  QPD_ContentMark* mark_ = ContentMarkCreate();
};

class Marks : public testing::Test {
 protected:
  PageFile file_{
      "/P <</MCID 1 /Lang (de)>> BDC /Sh sh /Im Do EMC /P <</MCID 2>> BDC /Span BMC /Fm Do EMC EMC 0 0 9 9 re f"};
  // The number after a tag is its MCID, and the brackets enclose the objects of one sequence.
  // Indexes 0 to 3 are the shading, the image, the form and the path.
  static constexpr char kOutline[] = "P:1[shading image] P:2[Span[form]] path";
};

TEST_F(Marks, AreReadAsTheyNest) {
  ASSERT_EQ(file_.Outline(), kOutline);
  const Mark first(file_.At(0)), second(file_.At(1)), form(file_.At(2)), none(file_.At(3));
  // Objects of one sequence share the same item, which is why an edit through one shows on the
  // other.
  EXPECT_EQ(ContentMarkGetItem(first, 0), ContentMarkGetItem(second, 0));
  EXPECT_EQ(ContentMarkCountItems(form), 2);
  // The inner item has no identifier, so the 2 comes from the outer one. An object without marks
  // answers -1.
  EXPECT_EQ(ContentMarkGetMCID(form), 2);
  EXPECT_FALSE(ContentMarkItemHasMCID(ContentMarkGetItem(form, 1)));
  EXPECT_TRUE(ContentMarkHasItem(form, "Span"));
  EXPECT_EQ(ContentMarkGetMCID(none), -1);
}

TEST_F(Marks, AreEditedForAllObjectsOfASequence) {
  // Taken before the edits and still holding MCID 1 after them, so it can serve to restore both
  // objects.
  const Mark snapshot(file_.At(1), false);
  const Mark mark(file_.At(0));
  QPD_ContentMarkItem* item = ContentMarkGetItem(mark, 0);
  ContentMarkItemSetName(item, "H1");
  PDFDictionaryRemoveKey(ContentMarkItemGetParamDict(item), "MCID");
  EXPECT_EQ(file_.Outline(), "H1[shading image] P:2[Span[form]] path");
  EXPECT_EQ(ContentMarkGetMCID(snapshot), 1);

  // With both objects restored, the list compares equal to what was read and no longer counts as
  // changed.
  PageObjectSetContentMark(file_.At(0), snapshot);
  PageObjectSetContentMark(file_.At(1), snapshot);
  EXPECT_EQ(file_.Outline(), kOutline);
  EXPECT_FALSE(file_.List()->IsChanged());
}

TEST_F(Marks, TakeTheirOwnPropertiesBack) {
  // The temporary handle is gone after this statement. The item stays usable because the objects
  // on the page hold it.
  QPD_ContentMarkItem* item = ContentMarkGetItem(Mark(file_.At(0)), 0);
  QPD_Dictionary* properties = ContentMarkItemGetParamDict(item);
  ContentMarkItemSetParam(item, 0, nullptr);
  EXPECT_EQ(file_.Outline(), "P[shading image] P:2[Span[form]] path");
  // The dictionary outlives its removal from the item. It is edited while detached, so the page
  // shows the 7 once it is set again.
  PDFDictionarySetInteger(properties, "MCID", 7);
  ContentMarkItemSetParam(item, 3, properties);
  EXPECT_EQ(file_.Outline(), "P:7[shading image] P:2[Span[form]] path");
}

TEST_F(Marks, LeaveOthersAloneOnceTheyAreOnTheirOwn) {
  const Mark writable(file_.At(0), true);
  ContentMarkItemSetName(ContentMarkGetItem(writable, 0), "H3");
  QPD_ContentMarkItemRef* reference = ContentMarkItemRefCreate();
  ContentMarkGetItemRef(Mark(file_.At(0)), 0, &reference);
  // Separates the item from the page before it is renamed. Without this step the new name would
  // reach the page, as this handle shares the page's items.
  ContentMarkItemRefPrepareEdit(reference);
  ContentMarkItemSetName(ContentMarkItemRefGetItem(reference), "H4");
  ContentMarkItemRefRelease(reference);
  EXPECT_EQ(file_.Outline(), kOutline);
}

TEST_F(Marks, JoinObjectsIntoOneSequence) {
  QPD_Dictionary* properties = PDFDictionaryNew();
  PDFDictionarySetInteger(properties, "MCID", 7);
  const Mark mark;
  ContentMarkClear(mark);
  ContentMarkAddItem(mark, "Figure", properties, 1);
  // The mark keeps the properties, so the caller gives up its own reference here.
  PDFDictionaryRelease(properties);
  // Giving neighbours the same mark puts them into one sequence. The form loses both of its old
  // items, "P" and "Span".
  PageObjectSetContentMark(file_.At(2), mark);
  PageObjectSetContentMark(file_.At(3), mark);
  EXPECT_EQ(file_.Outline(), "P:1[shading image] Figure:7[form path]");
  file_.Reopen();
  EXPECT_EQ(file_.Outline(), "P:1[shading image] Figure:7[form path]");
}

// Undo gives each object its old mark by itself, some of them as copies.
TEST_F(Marks, ComeBackInOnePieceObjectByObject) {
  // Two separate handles are taken, one for each object, and an empty mark then clears both. Set
  // again one after the other, they must form a single sequence and not two with the same MCID.
  const Mark first(file_.At(0), true), second(file_.At(1), true);
  PageObjectSetContentMark(file_.At(0), Mark());
  PageObjectSetContentMark(file_.At(1), Mark());
  EXPECT_EQ(file_.Outline(), "shading image P:2[Span[form]] path");
  PageObjectSetContentMark(file_.At(0), first);
  PageObjectSetContentMark(file_.At(1), second);
  EXPECT_EQ(file_.Outline(), kOutline);
}

TEST_F(Marks, KeepPropertiesThatContentCannotHoldInTheResources) {
  QPD_Dictionary* properties = ContentMarkItemGetParamDict(ContentMarkGetItem(Mark(file_.At(0)), 0));
  QPD_Dictionary* owner = PDFDictionaryNew();
  PDFDictionarySetInteger(owner, "Size", 5);
  // Adding the dictionary to the document makes it an object that is referred to by number.
  // Content streams cannot hold such references, so the properties have to move to the resources
  // when the page is written.
  file_.Document()->Add(AsObject(owner));
  PDFDictionarySetAt(properties, "Owner", AsObject(owner), file_.Document());
  file_.Reopen();
  EXPECT_EQ(file_.Outline(), kOutline);
  const Mark mark(file_.At(0));
  EXPECT_EQ(PDFDictionaryGetInteger(
                PDFDictionaryGetDict(ContentMarkItemGetParamDict(ContentMarkGetItem(mark, 0)), "Owner"), "Size"),
            5);
}

}  // namespace
}  // namespace test
