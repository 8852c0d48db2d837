// Editing attribute objects and classes: what the user did not touch stays, streams and revision numbers too.
#include <regex>

#include "platform/interface/application.h"
#include "platform/interface/pdf_dictionary.h"
#include "tests/ui/properties/dictionary_editing.h"
#include "ui/properties/edit_attribute_classes_dialog.h"
#include "ui/properties/edit_attribute_objects_dialog.h"

namespace accessibility_plugin {
namespace {

// Runs the editors for attribute objects, the class map and the classes of an element against one
// small file, then compares the saved text. The element mixes dictionaries with a stream in /A and
// names with a revision number in /C; the class map holds an array, a dictionary, an empty array
// and a number. Each test queues its script first, because Run blocks until the dialog closes.
// Object numbers in the expected texts are those of the readable output, not of this source.
const std::string kFileWithClasses = test::Pdf({
    "<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 4 0 R >>",
    "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
    "<< /Type /Page /Parent 2 0 R >>",
    "<< /Type /StructTreeRoot /K 5 0 R /ClassMap << /Wide [<< /BBox [1 1] >> << /BBox [2 2] >> << /BBox [3 3] >>] "
    "/Plain << /O /Layout >> /#C4 [] /#D6 5 >> >>",
    "<< /Type /StructElem /S /P /P 4 0 R /A [<< /BBox [4 4] >> 6 0 R << /BBox [5 5] >>] /C [/Wide /Plain 3 /Last] >>",
    test::Stream("wide", "/O /Layout"),
});

class EditAttributes : public DictionaryEditing {
 protected:
  EditAttributes() : DictionaryEditing(kFileWithClasses) {}

  // Works only while /K of the structure tree root is a single element and not an array.
  QPD_Dictionary* Element() {
    return PDFDictionaryGetDict(PDFDictionaryGetDict(document_->Pdf()->Catalog(), "StructTreeRoot"), "K");
  }
  /// The saved file has this text somewhere, blanks and line ends aside.
  void ExpectSaved(const std::string& text) {
    // The readable output puts array elements on lines of their own; with each run of blanks and
    // line ends made one blank, a whole array can be searched for as one text.
    const std::string objects = std::regex_replace(Objects(), std::regex("\\s+"), " ");
    EXPECT_NE(objects.find(text), objects.npos) << text << " in " << objects;
  }
};

TEST_F(EditAttributes, DeletesOneObjectOfAnElement) {
  editor_.Script().Then([&](Kivra::Person& person) {
    Delete(person, u"/Attribute Object  1");
    person.Click(u"buttonBox:OK");
  });
  EXPECT_TRUE(CDlgEditAttributeObjs(document_, Element(), false, AppGetMainFrame()).Run());
  ExpectSaved("/A [ 6 0 R << /BBox [ 5 5 ] >> ]");
}

// The second deletion takes the dictionary with [5 5] and not the stream. With one object left, /A
// is the plain reference without an array around it.
TEST_F(EditAttributes, KeepsAStreamThatIsLeftAlone) {
  editor_.Script().Then([&](Kivra::Person& person) {
    for (int i = 0; i < 2; ++i) Delete(person, u"/Attribute Object  1");
    person.Click(u"buttonBox:OK");
  });
  EXPECT_TRUE(CDlgEditAttributeObjs(document_, Element(), false, AppGetMainFrame()).Run());
  ExpectSaved("/A 6 0 R /C");
}

// The new object comes with an /O entry. Once that is deleted the object is empty, and confirming
// the dialog must not even mark the document as changed.
TEST_F(EditAttributes, StoreNoNewObjectWithoutEntries) {
  editor_.Script().Then([&](Kivra::Person& person) {
    person.Click(u"pushButtonNewItem");
    Delete(person, u"/O");
    person.Click(u"buttonBox:OK");
  });
  EXPECT_TRUE(CDlgEditAttributeObjs(document_, Element(), false, AppGetMainFrame()).Run());
  EXPECT_FALSE(document_->IsChanged());
}

TEST_F(EditAttributes, DeletesOneObjectOfAClass) {
  editor_.Script().Then([&](Kivra::Person& person) {
    // Find expands only the root, so the class has to be opened before its objects can be reached.
    Expand(person, u"/Wide");
    Delete(person, u"/Attribute Object  1");
    person.Click(u"buttonBox:OK");
  });
  EXPECT_TRUE(CDlgEditClassMap(document_, false, AppGetMainFrame()).Run());
  // Two objects are left, so the class stays an array, and the other classes keep their values.
  ExpectSaved("/ClassMap << /Plain << /O /Layout >> /Wide [ << /BBox [ 2 2 ] >> << /BBox [ 3 3 ] >> ] /#c4");
}

TEST_F(EditAttributes, ReplaceADeletedClassAndAValueThatIsNone) {
  editor_.Script().Then([&](Kivra::Person& person) {
    Delete(person, u"/Wide");
    // The value of this class is the number 5, which is no attribute object. With its row
    // selected, the button puts a new object in its place.
    Select(person, u"/#D6");
    person.Click(u"pushButtonNewItem");
    // Back to the root, so that the following additions are classes and not objects of the
    // selected class.
    person.Click(*person.GetTree(), person.GetTree()->GetRootItem());
    Add(person, {{u"lineEditValue", u"Plain"}}, u"already");
    // Each of these letters takes two bytes in UTF-8, so 64 of them make 128, one more than the
    // 127 that a name may have.
    Add(person, {{u"lineEditValue", std::u16string(64, u'ä')}}, u"name of a class");
    // The name is free again because the class was deleted in this same session, before anything
    // was saved.
    Add(person, {{u"lineEditValue", u"Wide"}});
    EXPECT_TRUE(person.GetTree()->IsExpanded(Find(person, u"/Wide")));
    person.Click(u"buttonBox:OK");
  });
  EXPECT_TRUE(CDlgEditClassMap(document_, false, AppGetMainFrame()).Run());
  // Both new objects are written as references, while the empty array beside them stays as it was.
  ExpectSaved("/Wide 5 0 R /#c4 [ ] /#d6 6 0 R >>");
  ExpectSaved("5 0 obj << /O /Layout >>");
}

// The byte D6 alone is no valid UTF-8, so the class is entered in its escaped form. It is in the
// class map already, hence the single new line: the name in /C.
TEST_F(EditAttributes, GivesAnElementAClassWhoseNameIsNoText) {
  editor_.Script().Then([&](Kivra::Person& person) {
    Add(person, {{u"comboBoxClass", u"#D6"}});
    person.Click(u"buttonBox:OK");
  });
  EXPECT_TRUE(CDlgEditAttributeClasses(document_, Element(), false, AppGetMainFrame()).Run());
  EXPECT_EQ(Changes(), "    /#d6\n");
}

TEST_F(EditAttributes, TakesAClassFromAnElementAndGivesItANewOne) {
  editor_.Script().Then([&](Kivra::Person& person) {
    Delete(person, u"/Plain");
    // Additions go to the root row, which has to be selected after the deletion.
    Select(person, u"Attribute Classes");
    Add(person, {{u"comboBoxClass", u"Wide"}}, u"already");
    Add(person, {{u"comboBoxClass", std::u16string(128, u'x')}}, u"name of a class");
    Add(person, {{u"comboBoxClass", u"Note"}});
    person.Click(u"buttonBox:OK");
  });
  EXPECT_TRUE(CDlgEditAttributeClasses(document_, Element(), false, AppGetMainFrame()).Run());
  // The revision number 3 stood behind /Plain and belongs to it, so it goes together with that
  // name.
  ExpectSaved("/C [ /Wide /Last /Note ]");
  // A class that the map does not know is added there too, with a new object that has only its
  // owner.
  ExpectSaved("/ClassMap << /Note 5 0 R /Plain << /O /Layout >>");
  ExpectSaved("5 0 obj << /O /Layout >>");
}

}  // namespace
}  // namespace accessibility_plugin
