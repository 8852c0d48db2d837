// The live list of a page, through the operations.
#include <gtest/gtest.h>

#include "platform/host/content/form.h"
#include "platform/host/content/form_object.h"
#include "platform/interface/arrays.h"
#include "platform/interface/document_writer.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_form.h"
#include "platform/interface/pdf_page.h"
#include "tests/platform/host/content/page_file.h"

namespace test {
namespace {

class ObjectList : public testing::Test {
 protected:
  // Gives five objects, at indexes 0 to 4: image, form, shading, path, form.
  PageFile file_{"/Im Do /Fm Do /Sh sh 0 0 9 9 re f /Fm Do"};
  // Is made from `file_` and therefore has to be declared after it.
  QPD_Page* page_ = host::PageOf(file_.Document(), file_.Document()->Page(0));
};

TEST_F(ObjectList, KeepsPositionsThroughEditsElsewhere) {
  PDFPageParseContent(page_, nullptr);
  QPD_PageObject* shading = PDFPageGetObjectByIndex(page_, 2);
  uint64_t position = PDFPageGetFirstObjectPosition(page_);
  const uint64_t first = position;
  // Returns the object at the position and moves the position on to the next. After two calls it
  // stands at the shading.
  QPD_PageObject* image = PDFPageGetNextObject(page_, &position);
  EXPECT_EQ(PageObjectGetType(image), kPageObjectImage);
  PDFPageGetNextObject(page_, &position);
  EXPECT_EQ(PDFPageGetObjectAtPosition(page_, position), shading);
  const uint64_t ofShading = position;

  // The removed object stays alive and can still be asked for its type, but its position is dead
  // and its index is -1. Positions of other objects hold, although their indexes have shifted.
  PDFPageRemoveObjectAt(page_, first);
  EXPECT_EQ(PDFPageGetObjectAtPosition(page_, first), nullptr);
  EXPECT_EQ(PDFPageGetObjectIndex(page_, image), -1);
  EXPECT_EQ(PageObjectGetType(image), kPageObjectImage);
  EXPECT_EQ(PDFPageGetObjectAtPosition(page_, ofShading), shading);

  // Inserting an object that is already in the list moves it. It gets a new position, the old one
  // answers null, and the shading ends up at index 3, behind the second form.
  const uint64_t moved = PDFPageInsertObjectAtPosition(page_, ofShading, PDFPageGetLastObjectPosition(page_));
  EXPECT_EQ(PDFPageGetObjectAtPosition(page_, moved), shading);
  EXPECT_EQ(PDFPageGetObjectAtPosition(page_, ofShading), nullptr);
  EXPECT_EQ(PDFPageGetObjectIndex(page_, shading), 3);
  // Position 0 stands for the place before the first object.
  const uint64_t again = PDFPageInsertObject(page_, 0, PageObjectClone(shading));
  EXPECT_EQ(PDFPageGetFirstObjectPosition(page_), again);
  EXPECT_EQ(file_.Outline(), "shading form path form shading");

  position = PDFPageGetLastObjectPosition(page_);
  int steps = 0;
  // Going back from the first object sets the position to 0, which ends the loop after five steps.
  for (; position; ++steps) PDFPageGetPrevObject(page_, &position);
  EXPECT_EQ(steps, 5);
}

TEST_F(ObjectList, AnswersNeutrallyForWhatItDoesNotHold) {
  QPD_Form* form = FormObjectGetForm(file_.At(1));
  // A position belongs to the list that gave it out. The page treats one from a form as unknown
  // and answers null or 0.
  const uint64_t inForm = PDFFormGetFirstObjectPosition(form);
  EXPECT_EQ(PDFPageGetObjectAtPosition(page_, inForm), nullptr);
  EXPECT_EQ(PDFPageInsertObjectAtPosition(page_, inForm, 0), 0u);
  QPD_PageObject* copy = PageObjectClone(file_.At(1));
  // A refused insertion does not take the object over, so the copy still has to be destroyed here.
  EXPECT_EQ(PDFPageInsertObject(page_, inForm, copy), 0u);
  // The form would contain itself.
  EXPECT_EQ(PDFFormInsertObject(form, 0, copy), 0u);
  PageObjectDestroy(copy);
  PDFPageRemoveObjectAt(page_, inForm);
  EXPECT_EQ(form->Count(), 2);
}

TEST_F(ObjectList, IsOneForAllPagesThatShowIt) {
  QPD_Page* own = PDFPageCreate();
  PDFPageLoad(own, file_.Document(), file_.Document()->Page(0), 0);
  // A page that has been loaded but not parsed has an empty list of its own, and what is inserted
  // there does not show on the other page. Parsing replaces this list by the shared one, which
  // still names `page_` as its page.
  EXPECT_EQ(own->Content()->Count(), 0);
  PDFPageInsertObject(own, 0, PageObjectClone(file_.At(0)));
  EXPECT_EQ(own->Content()->Count(), 1);
  EXPECT_EQ(file_.Outline(), "image form shading path form");
  PDFPageParseContent(own, nullptr);
  EXPECT_EQ(PDFPageGetObjectHolder(own), PDFPageGetObjectHolder(page_));
  EXPECT_EQ(PageObjectHolderGetPage(PDFPageGetObjectHolder(own)), page_);
  PDFPageDestroy(own);
}

TEST_F(ObjectList, KeepsAFormWhereItIsPaintedWhenACopyIsLookedAt) {
  QPD_Page* scratch = PDFPageCreate();
  PDFPageLoad(scratch, file_.Document(), file_.Document()->Page(0), 0);
  // The copy shares its form with the original. Destroying the scratch page takes the copy away,
  // and the form must then name the object on the real page as the one that paints it, not the
  // destroyed one.
  QPD_PageObject* copy = PageObjectClone(file_.At(1));
  ASSERT_TRUE(PDFPageInsertObject(scratch, 0, copy));
  const QPD_Form* form = FormObjectGetForm(copy);
  PDFPageDestroy(scratch);
  EXPECT_EQ(form->painting, file_.At(1));
  EXPECT_EQ(form, FormObjectGetForm(file_.At(1)));
}

TEST_F(ObjectList, GivesASelectionToANewDocument) {
  PageFile source("1 0 0 1 50 50 cm 1 0 0 rg /Outer Do");
  QPD_Dictionary* resources = source.Document()->PageEntry(source.Document()->Page(0), "Resources")->Dictionary();
  // Nothing in the content names this entry, yet it affects how RGB colours are meant. The search
  // in the new file at the end shows that it was carried over.
  resources->GetDictionary("ColorSpace")->Set("DefaultRGB", host::NewName("DeviceRGB"));
  QPD_Page* page = host::PageOf(source.Document(), source.Document()->Page(0));
  QPD_SelectionDocBuilder* builder = SelectionDocBuilderNew(source.Document());
  QPD_Page* target = SelectionDocBuilderAddPage(builder, page, 0);
  QPD_Form* outer = FormObjectGetForm(source.At(0));
  QPD_Form* inner = FormObjectGetForm(outer->At(0));
  // Names the forms around the objects from the outermost inwards. The same picture at the end
  // shows that matrix and colour from outside the forms came along.
  QS_PtrArray* forms = PtrArrayNew();
  PtrArrayAdd(forms, outer);
  PtrArrayAdd(forms, inner);
  for (QPD_PageObject* object : inner->Objects())
    SelectionDocBuilderAddObject(builder, PDFPageGetObjectHolder(target), forms, object);
  PtrArrayDestroy(forms);
  // The page is finished first and then the builder. The document is saved before the builder is
  // released.
  SelectionDocBuilderFinishPage(builder, target);
  SelectionDocBuilderFinish(builder);

  const TemporaryFolder folder;
  const std::string path = folder.Path("selection.pdf");
  EXPECT_TRUE(SelectionDocBuilderGetDocument(builder)->SaveCopy(path));
  SelectionDocBuilderRelease(builder);
  Output("pdftoppm -r 97.3 -singlefile " + path + " " + folder.Path("page"));
  EXPECT_TRUE(Read(folder.Path("page.ppm")) == source.Picture());
  EXPECT_EQ(Output("pdftotext " + path + " -"), source.Text());
  EXPECT_NE(Output("qpdf --json " + path).find("DefaultRGB"), std::string::npos);
}

// What moves to another page or into a form takes its marks along, and leaves those of its old place alone.
TEST(MarkedObject, BelongsToTheSequencesOfItsList) {
  PageFile file("/P <</MCID 1>> BDC /Im Do /Sh sh EMC /P /MC0 BDC 0 0 9 9 re f EMC /Fm Do");
  const std::string before = file.Outline();
  QPD_PageObjectHolder* form = static_cast<QPD_PageObjectHolder*>(FormObjectGetForm(file.At(3)));
  const std::string inForm = PageFile::Outline(*form);
  // Appends copies of the image, the shading and the path. The first two stay in one sequence, as
  // on the page, but in one that belongs to the form.
  for (int i = 0; i < 3; ++i) form->Insert(form->LastPosition(), PageObjectClone(file.At(i)));
  EXPECT_EQ(PageFile::Outline(*form), inForm + " P:1[image shading] P:40[path]");
  // The form had two objects, so index 2 is the image and 4 the path. Changing the mark through
  // the image also changes it for the shading at index 3, and the identifiers become 2 + 5 = 7 and
  // 4 + 5 = 9.
  for (const int i : {2, 4}) {
    const host::MarkItem& mark = form->At(i)->marks->front();
    mark->tag = "H1";
    PDFDictionarySetInteger(mark->Properties(), "MCID", i + 5);
  }
  EXPECT_EQ(PageFile::Outline(*form), inForm + " H1:7[image shading] H1:9[path]");
  EXPECT_EQ(file.Outline(), before);
  EXPECT_FALSE(file.List()->IsChanged());

  // Takes the shading into the form and back to its place behind the image. It joins its old
  // sequence again, and the page's list then counts as unchanged.
  QPD_PageObject* moved = file.At(1);
  file.List()->Remove(moved->position);
  form->Insert(0, moved);
  form->Remove(moved->position);
  file.List()->Insert(file.At(0)->position, moved);
  EXPECT_EQ(file.Outline(), before);
  EXPECT_FALSE(file.List()->IsChanged());
}

// "Fm" is painted on the page, and twice by "Outer".
class PlacedForm : public testing::Test {
 protected:
  // Index 0 is "Fm" itself and 1 and 2 are the two paintings of "Outer", whose first object is
  // "Fm" again.
  PageFile file_{"/Fm Do /Outer Do /Outer Do"};

  QPD_Form* Form(int index) const { return FormObjectGetForm(file_.At(index)); }
  QPD_Form* Inner(int index) const { return FormObjectGetForm(Form(index)->At(0)); }
  void Mark(QPD_Form* form, const char* tag) {
    auto mark = std::make_shared<QPD_ContentMarkItem>(tag);
    form->SetMarks(form->At(0), std::make_shared<host::MarkItems>(host::MarkItems{mark}));
  }
};

TEST_F(PlacedForm, HasAListAndOnceChangedAStreamOfItsOwn) {
  const std::string picture = file_.Picture();
  // Each painting has its own list, though all of them still read from the same stream.
  EXPECT_NE(Inner(1), Inner(2));
  EXPECT_EQ(Form(0)->Stream(), Inner(2)->Stream());

  Mark(Inner(2), "P");
  EXPECT_EQ(file_.Picture(), picture);
  // Now two of the three paintings of "Fm" differ, one by a missing path and one by a tag, so
  // saving has to give them separate streams. The first "Outer" contains no change and keeps the
  // stream that the resources name.
  Form(0)->Remove(Form(0)->At(1)->position);
  file_.Save();
  EXPECT_EQ(PageFile::Outline(*Form(0)), "text(inside)");
  EXPECT_NE(Form(0)->Stream(), Inner(1)->Stream());
  EXPECT_NE(Inner(1)->Stream(), Inner(2)->Stream());
  EXPECT_EQ(Form(1)->Stream(), file_.Form("Outer"));

  file_.Reopen();
  EXPECT_EQ(PageFile::Outline(*Form(0)), "text(inside)");
  EXPECT_EQ(PageFile::Outline(*Inner(1)), "text(inside) path");
  EXPECT_EQ(PageFile::Outline(*Inner(2)), "P[text(inside)] path");
}

TEST_F(PlacedForm, GoesBackToItsOldStream) {
  const std::string page = file_.Content();
  Mark(Inner(2), "P");
  file_.Save();
  EXPECT_NE(file_.Content(), page);
  // Takes the tag away again after it has been saved. The page must then name the old form once
  // more, down to the same bytes.
  Inner(2)->SetMarks(Inner(2)->At(0), nullptr);
  file_.Save();
  EXPECT_EQ(file_.Content(), page);
}

}  // namespace
}  // namespace test
