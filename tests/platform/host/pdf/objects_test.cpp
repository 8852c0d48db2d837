// PDF objects as plug-ins see them: lasting handles, ownership, edits in place.
#include <gtest/gtest.h>

#include "platform/host/base/provide.h"
#include "platform/host/pdf/document.h"
#include "platform/host/pdf/key_tree.h"
#include "platform/host/pdf/provide.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/pdf_stream.h"
#include "tests/support/files.h"
#include "tests/support/host_operations.h"
#include "tests/support/host_strings.h"

namespace {

using namespace std::string_literals;
using test::Bytes;
using test::Wide;

// Set up before main runs, so that the functions of the interface lead to the host when the first
// test calls them. Only the call matters; nothing reads the value.
[[maybe_unused]] const bool kHost = test::ConnectHost({host::ProvideBase, host::ProvidePdf});

// object_ and dictionary_ point into document_ and are good only as long as it lives. The file
// ends with object 4, so the next new object gets number 5.
class Objects : public testing::Test {
 protected:
  /// Object 3 is what the test is about; object 4 a stream.
  void Open(const std::string& object) {
    const std::string path = folder_.Write(
        "a.pdf", test::Pdf({"<< /Type /Catalog /Pages 2 0 R /Object 3 0 R >>", "<< /Type /Pages /Kids [] /Count 0 >>",
                            object, test::Stream("data", "/Kind /Test")}));
    document_ = QPD_Document::Open(path, "");
    ASSERT_TRUE(document_);
    object_ = document_->Object(3);
    dictionary_ = PDFObjectGetDict(object_);
  }

  test::TemporaryFolder folder_;
  std::unique_ptr<QPD_Document> document_;
  QPD_Object* object_ = nullptr;
  QPD_Dictionary* dictionary_ = nullptr;
};

// Plug-ins compare pointers, so each way to a thing has to give the same one: through the catalog,
// through a reference to itself, or straight from the document.
TEST_F(Objects, HaveOneHandleForEachThing) {
  Open("<< /Self 3 0 R /Array [1 [2]] /Stream 4 0 R >>");
  EXPECT_EQ(PDFDictionaryGetDict(PDFDocumentGetRoot(document_.get()), "Object"), dictionary_);
  EXPECT_EQ(PDFDictionaryGetDict(dictionary_, "Self"), dictionary_);
  QPD_Array* array = PDFDictionaryGetArray(dictionary_, "Array");
  EXPECT_EQ(PDFArrayGetElement(array, 1), PDFArrayGetElementValue(array, 1));

  QPD_Stream* stream = PDFDictionaryGetStream(dictionary_, "Stream");
  // The dictionary of a stream is a thing of its own without a number. Its container is the
  // stream, which has the number 4. Asking for a dictionary where a stream stands gives the
  // stream's.
  QPD_Dictionary* streamDictionary = PDFStreamGetDict(stream);
  EXPECT_EQ(PDFDictionaryGetDict(dictionary_, "Stream"), streamDictionary);
  EXPECT_EQ(PDFObjectGetObjNum(AsObject(streamDictionary)), 0u);
  EXPECT_EQ(PDFObjectGetObjNum(streamDictionary->container), 4u);
}

TEST_F(Objects, AreReadAsStoredOrResolved) {
  Open("[true -7 2.50 3.0 (a\\000b) /N#20ame null 4 0 R 99999 0 R]");
  QPD_Array* array = PDFObjectGetArray(object_);
  // Stored is the type of the element itself, resolved the type of what it leads to. The reference
  // to object 4 is 9 and leads to a stream, 7; the one to the missing object 99999 leads to null,
  // 8. Numbers are cut, so 2.50 gives 2, and true gives 1.
  const struct {
    int stored, resolved, integer;
  } cases[] = {{1, 1, 1}, {2, 2, -7}, {2, 2, 2}, {2, 2, 3}, {3, 3, 0}, {4, 4, 0}, {8, 8, 0}, {9, 7, 0}, {9, 8, 0}};
  ASSERT_EQ(PDFArrayGetCount(array), 9);
  for (int i = 0; i < 9; ++i) {
    QPD_Object* element = PDFArrayGetElement(array, i);
    EXPECT_EQ(PDFObjectGetType(element), cases[i].stored) << i;
    EXPECT_EQ(PDFObjectGetDirectType(element), cases[i].resolved) << i;
    EXPECT_EQ(PDFObjectGetInteger(element), cases[i].integer) << i;
    // An element that resolves to null has no value: the caller gets a null pointer and not an
    // object of type null.
    EXPECT_EQ(PDFArrayGetElementValue(array, i) == nullptr, cases[i].resolved == 8) << i;
  }
  EXPECT_TRUE(PDFNumberIsInteger(PDFArrayGetElement(array, 1)));
  // 3.0 is written with a point and so is no integer, although its value is whole.
  EXPECT_FALSE(PDFNumberIsInteger(PDFArrayGetElement(array, 3)));
  Bytes bytes;
  PDFObjectGetString(PDFArrayGetElement(array, 4), bytes.Out());
  EXPECT_EQ(bytes.Text(), "a\0b"s);
  PDFNameGetString(PDFArrayGetElement(array, 5), bytes.Out());
  EXPECT_EQ(bytes.Text(), "N ame");
  // The index one past the end gives null.
  EXPECT_FALSE(PDFArrayGetElement(array, 9));
}

TEST_F(Objects, AreWalkedInOrder) {
  Open("<< /B null /A 1 /C << >> >>");
  std::string keys;
  Bytes key;
  // The position is 0 at the end, and for an empty dictionary from the start. The keys come sorted
  // and not in the order of the file, and an entry whose value is null is visited too.
  for (uint64_t position = PDFDictionaryGetStartPosition(dictionary_); position;) {
    const QPD_Object* value = PDFDictionaryGetNextElement(dictionary_, &position, key.Out());
    EXPECT_EQ(value, PDFDictionaryGetElement(dictionary_, key.Text().c_str()));
    keys += key.Text();
  }
  EXPECT_EQ(keys, "ABC");
  EXPECT_EQ(PDFDictionaryGetStartPosition(PDFDictionaryGetDict(dictionary_, "C")), 0u);
}

TEST_F(Objects, StayValidWhenTheyAreTakenOut) {
  Open("<< /K [(kid) << /Deep 1 >>] >>");
  QPD_Array* kids = PDFDictionaryGetArray(dictionary_, "K");
  QPD_Object* kid = PDFArrayGetElement(kids, 1);
  // Taken out, the element has no container any more, but its handle stays good. That also lets
  // the array take the very same object back below instead of a copy.
  PDFArrayRemoveAtIndex(kids, 1, 0);
  EXPECT_FALSE(kid->container);
  PDFObjectRelease(kid);  // harmless: the document keeps it
  PDFArrayAdd(kids, kid, nullptr);
  EXPECT_EQ(PDFArrayGetElement(kids, 1), kid);
  EXPECT_EQ(PDFDictionaryGetInteger(PDFObjectGetDict(kid), "Deep"), 1);
}

// An object has at most one container. What is held already is copied when it is set elsewhere,
// and an indirect object is set as a reference, so no chain of containers can close into a ring.
TEST_F(Objects, NeverHoldEachOtherTwice) {
  Open("<< /A << /Value 1 >> >>");
  QPD_Object* inner = PDFDictionaryGetElement(dictionary_, "A");
  PDFDictionarySetAt(dictionary_, "A", inner, nullptr);  // what it holds already
  EXPECT_EQ(PDFDictionaryGetElement(dictionary_, "A"), inner);
  PDFDictionarySetAt(dictionary_, "B", inner, nullptr);
  EXPECT_NE(PDFDictionaryGetElement(dictionary_, "B"), inner);
  // object_ contains inner, so holding it directly would make a ring. As object 3 it has a number
  // and goes in as a reference.
  PDFDictionarySetAt(PDFObjectGetDict(inner), "Around", object_, nullptr);
  EXPECT_EQ(PDFObjectGetType(PDFDictionaryGetElement(PDFObjectGetDict(inner), "Around")), kPDFReference);

  QPD_Dictionary* loose = PDFDictionaryNew();
  // The copy is made before the entry is set, so the inner dictionary is empty.
  PDFDictionarySetAt(loose, "Itself", AsObject(loose), nullptr);
  EXPECT_EQ(PDFDictionaryGetCount(PDFDictionaryGetDict(loose, "Itself")), 0);
  // This dictionary never came into a document, so the test has to release it.
  PDFDictionaryRelease(loose);
}

TEST_F(Objects, BecomeIndirectWhereverTheyAre) {
  Open("<< /A << /Value 1 >> >>");
  QPD_Object* inner = PDFDictionaryGetElement(dictionary_, "A");
  // The object keeps its handle and gets a number, while a reference takes its place in the
  // dictionary. Adding it again only returns the number it has.
  const uint32_t number = PDFDocumentAddIndirectObject(document_.get(), inner);
  EXPECT_EQ(number, 5u);
  EXPECT_EQ(PDFDocumentAddIndirectObject(document_.get(), inner), number);
  EXPECT_EQ(PDFDictionaryGetElement(dictionary_, "A")->Target(), number);
  EXPECT_EQ(PDFDictionaryGetElementValue(dictionary_, "A"), inner);

  // Streams are always indirect, also one that comes inside a new dictionary.
  QPD_Dictionary* specification = PDFDictionaryNew();
  QPD_Stream* stream = PDFStreamNew("data", 4, PDFDictionaryNew());
  // The dictionary belongs to no document yet, so the stream cannot have a number. It gets 6 when
  // the next line brings both into the document.
  PDFDictionarySetAt(specification, "F", AsObject(stream), nullptr);
  PDFDictionarySetAt(dictionary_, "EF", AsObject(specification), nullptr);
  EXPECT_EQ(PDFDictionaryGetStream(PDFDictionaryGetDict(dictionary_, "EF"), "F"), stream);
  EXPECT_EQ(PDFObjectGetObjNum(AsObject(stream)), 6u);
  // A stream's dictionary cannot be indirect by itself, so the number of its stream is returned.
  EXPECT_EQ(PDFDocumentAddIndirectObject(document_.get(), AsObject(PDFStreamGetDict(stream))), 6u);
}

TEST_F(Objects, BelongToOneDocument) {
  Open("<< /Stream 4 0 R /A << /Value 1 /Link 4 0 R >> >>");
  std::unique_ptr<QPD_Document> other = QPD_Document::Create();
  QPD_Dictionary* catalog = PDFDocumentGetRoot(other.get());
  QPD_Object* inner = PDFDictionaryGetElement(dictionary_, "A");
  // Values that come from another document are copied. What they refer to is not brought along, so
  // Link and Stream lead to nothing in the new document.
  PDFDictionarySetAt(catalog, "Copy", inner, other.get());
  PDFDictionarySetAt(catalog, "Stream", PDFDictionaryGetElementValue(dictionary_, "Stream"), other.get());
  // An object that belongs to another document cannot be added; 0 stands for no number.
  EXPECT_EQ(PDFDocumentAddIndirectObject(other.get(), inner), 0u);
  // The first document goes before the copies are read, so they must not point into it. inner and
  // dictionary_ may not be used from here on.
  document_.reset();
  EXPECT_EQ(PDFDictionaryGetInteger(PDFDictionaryGetDict(catalog, "Copy"), "Value"), 1);
  // A number names nothing in another document.
  EXPECT_FALSE(PDFDictionaryGetElementValue(PDFDictionaryGetDict(catalog, "Copy"), "Link"));
  EXPECT_FALSE(PDFDictionaryGetElementValue(catalog, "Stream"));
}

// The first tree lists object 3, which is the dictionary around it, among its kids, so a search
// must not run in circles. The damaged one has the key c twice with a number between them where a
// name should be.
TEST_F(Objects, FindEntriesOfTrees) {
  Open(
      "<< /IDTree << /Kids [3 0 R << /Limits [(a) (c)] /Names [(a) 1 (c) 3] >> << /Limits [(z) (z)]"
      " /Names [(z) 5] >>] >>"
      " /ParentTree << /Kids [<< /Limits [0 9] /Kids [<< /Nums [0 (zero) 7 4 0 R] >>] >>] >>"
      " /Damaged << /Names [(a) 1 (c) 2 7 (no name) (c) 3] >> >>");
  host::NameTree names(dictionary_, "IDTree");
  EXPECT_EQ(names.Find("c")->Integer(), 3);
  EXPECT_FALSE(names.Find("b"));
  EXPECT_TRUE(names.Remove("c"));
  EXPECT_FALSE(names.Remove("c"));
  EXPECT_EQ(names.Find("z")->Integer(), 5);

  // Nothing is left of a name that stands there twice, also when the order hides it.
  host::NameTree damaged(dictionary_, "Damaged");
  EXPECT_TRUE(damaged.Remove("c"));
  EXPECT_FALSE(damaged.Find("c"));
  EXPECT_EQ(damaged.Find("a")->Integer(), 1);

  // Key 7 lies two levels down and its value is a reference, which Find resolves to the stream.
  // Key 8 is within the limits 0 to 9 but has no entry, and a tree that is missing altogether also
  // finds nothing.
  const host::NumberTree numbers(dictionary_, "ParentTree");
  EXPECT_EQ(numbers.Find(7)->type, kPDFStream);
  EXPECT_FALSE(numbers.Find(8));
  EXPECT_FALSE(host::NumberTree(dictionary_, "Missing").Find(0));
}

TEST_F(Objects, CodeStreamData) {
  Open("<< /Stream 4 0 R >>");
  QPD_Stream* stream = PDFDictionaryGetStream(dictionary_, "Stream");
  PDFDictionarySetName(PDFStreamGetDict(stream), "Filter", "Unknown");
  // The new data are plain, so the old filter has to go, or readers would try to decode them. The
  // length 10 counts the zero byte in the middle.
  PDFStreamSetData(stream, "plain\0text", 10, 0);
  EXPECT_FALSE(PDFDictionaryKeyExist(PDFStreamGetDict(stream), "Filter"));

  QPD_Dictionary* hexadecimal = PDFDictionaryNew();
  PDFDictionarySetName(hexadecimal, "Filter", "ASCIIHexDecode");
  QPD_Dictionary* unknown = PDFDictionaryNew();
  PDFDictionarySetName(unknown, "Filter", "Unknown");
  // decoded tells whether the loader could undo the filter. 41 and 42 are the codes of A and B.
  // With a filter nobody knows, the loader returns 0 and hands out the bytes as they are.
  const struct {
    QPD_Stream* stream;
    std::string data;
    int decoded;
  } cases[] = {{stream, "plain\0text"s, 1},
               {PDFStreamNew("4142>", 5, hexadecimal), "AB", 1},
               {PDFStreamNew("4142>", 5, unknown), "4142>", 0}};
  for (const auto& [coded, data, decoded] : cases) {
    QPD_StreamAcc* loader = PDFStreamAccNew();
    EXPECT_EQ(PDFStreamAccLoadAllData(loader, coded, 0, 0, 0), decoded);
    // Built from two pointers because the data may contain a zero byte, where a C string would
    // end.
    EXPECT_EQ(std::string(PDFStreamAccGetData(loader), PDFStreamAccGetData(loader) + PDFStreamAccGetSize(loader)),
              data);
    PDFStreamAccRelease(loader);
    // The two streams made here belong to no document and are freed by this. The first belongs to
    // its document, which keeps it.
    PDFObjectRelease(AsObject(coded));
  }
}

}  // namespace
