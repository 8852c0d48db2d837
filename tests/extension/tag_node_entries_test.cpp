// Reading a structure by node keys, and how every entry fails.
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/accessibility_rules.h"
#include "platform/interface/arrays.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"
#include "tests/extension/extension_test.h"

namespace lumarch_extension {
namespace {

// The keys used below follow from this structure: Document is 10, Body 1010 with its two marked
// contents 101010 and 101011, Link 1011 with the annotation at 101110, and Sect 1012. The P inside
// Sect names object 12, the second page, so the Document reaches over both pages. Adding or moving
// a kid here shifts the keys in the tests.
const Sample kSample = {
    .pages = {"/Span << /MCID 0 /E (Doctor) /ActualText (Dr) >> BDC " + Text("Dr.", 10, 100) + "EMC " +
                  "/P << /MCID 1 >> BDC " + Text("One ", 10, 80) + Text("two", 50, 80) + "EMC",
              Text("Next", 10, 100, 0)},
    .structure = "/RoleMap << /Body /P >> /K << /S /Document /K [" +
                 Element("Body", "0 1",
                         "/Alt (alt) /ActualText (actual) /T (title) /E (long) /ID (id) /Lang (de) /AF [7 0 R]"
                         " /A << /O /Table /RowSpan 2 >>") +
                 Element("Link", "<< /Type /OBJR /Obj 6 0 R >>") + "<< /S /Sect /K << /S /P /Pg 12 0 R /K 0 >> >>] >>",
    .pageEntries = "/Annots [6 0 R]",
    .others = {"<< /Type /Annot /Subtype /Link /Rect [1 2 3 4] >>",
               "<< /Type /Filespec /F (a.txt) /Desc (notes) /AFRelationship /Supplement >>"}};

class TagNodeEntries : public ExtensionTest {
 protected:
  // The string belongs to keys_ and lives as long as the fixture, so callers may pass it on
  // freely. When the vector grows, the holder moves but the string it points to does not.
  QS_ByteString* Key(const char* text) {
    ByteStringSetText(keys_.emplace_back(ByteStringNew()), text);
    return keys_.back();
  }
  /// What the entry leaves in a string that held "?".
  template <typename Entry, typename... Arguments>
  std::string Bytes(Entry entry, Arguments... arguments) {
    // An entry that fails must leave the string alone. The "?" therefore tells a failure from a
    // success that yields an empty text.
    QS_ByteString* out = Key("?");
    Call(entry, arguments..., &out);
    return BytesOf(out);
  }
  template <typename Entry, typename... Arguments>
  std::string Wide(Entry entry, Arguments... arguments) {
    WideStringHolder out(WideStringNewFromText(u"?", 1));
    Call(entry, arguments..., out.Address());
    return WideToUtf8(TextOf(out));
  }

  void ExpectNothing(QPD_Document* document, QS_ByteString* key) {
    for (const auto entry : {kGetNextSiblingKey, kGetPrevSiblingKey, kGetParentKey, kGetFirstChildKey}) {
      QS_ByteString* out = Key("?");
      EXPECT_FALSE(Call(entry, document, key, &out));
      EXPECT_EQ(BytesOf(out), "?");
    }
    for (const auto entry : {kGetStructTypeEntry, kGetRoleMappedType}) EXPECT_EQ(Bytes(entry, document, key), "?");
    for (const auto entry : {kGetActualText, kGetAlt, kGetID, kGetTitle, kGetExpansionText})
      EXPECT_EQ(Wide(entry, document, key), "?");
    for (const auto entry : {kGetContentText, kGetContentTextFromTextPage})
      EXPECT_EQ(Wide(entry, document, key, 0, -1), "?");
    EXPECT_EQ(Wide(kGetExpansionTextEx, document, key, nullptr), "?");
    EXPECT_EQ(Wide(kGetText, document, key, kStructTitle), "?");
    EXPECT_FALSE(Call(kIsValidKey, document, key));
    EXPECT_FALSE(Call(kIsMarkedContentRef, document, key));
    EXPECT_EQ(Call(kGetKind, document, key), 0);
    EXPECT_EQ(Call(kGetContentItemType, document, key), 0u);
    // On failure this gives 0, which is also the index of the first page; -1 is the answer for a
    // node that exists but has no single page.
    EXPECT_EQ(Call(kGetPageIndex, document, key), 0);
    EXPECT_EQ(Call(kGetDictObjectNumber, document, key, "Pg"), -1);
    EXPECT_FALSE(Call(kGetReferencedObject, document, key));
    EXPECT_FALSE(Call(kGetAttribute, document, key, "Table", "RowSpan"));
    EXPECT_FALSE(Call(kGetElementPage, document, key));
    EXPECT_FALSE(
        Call(kGetAssociatedFiles, document, key, HostHolder<WideStringArrayDestroy>(WideStringArrayNew()).Get()));
    FloatRect box;
    EXPECT_FALSE(Call(kGetContentBBox, document, key, -1, 0, &box));
  }

  std::vector<ByteStringHolder> keys_;
};

TEST_F(TagNodeEntries, KeysLeadThroughTheTree) {
  QPD_Document* pdf = Open(kSample)->Pdf();
  EXPECT_EQ(Bytes(kGetRootKey, pdf), "");
  // Where there is no neighbour the "?" stays. 101010 is a marked content and has no children;
  // 1012 is the last of its siblings and 1010 the first.
  const struct {
    NeighbourEntry entry;
    const char* from;
    const char* to;
  } steps[] = {{kGetFirstChildKey, "", "10"},
               {kGetFirstChildKey, "101010", "?"},
               {kGetNextSiblingKey, "1011", "1012"},
               {kGetNextSiblingKey, "1012", "?"},
               {kGetPrevSiblingKey, "1011", "1010"},
               {kGetPrevSiblingKey, "1010", "?"},
               {kGetParentKey, "10", ""},
               {kGetParentKey, "", "?"}};
  for (const auto& [entry, from, to] : steps) EXPECT_EQ(Bytes(entry, pdf, Key(from)), to) << entry.index << " " << from;

  // An ancestor comes before its descendants, as 10 before 1012, and a key counts as within
  // itself. The pair 2 and 10 shows that keys are not compared as plain text, which would put 2
  // after 10.
  const struct {
    const char* a;
    const char* b;
    int order;
    bool isWithin;
  } pairs[] = {{"10", "1012", -1, false}, {"1012", "10", 1, true}, {"13", "13", 0, true},
               {"2", "10", -1, false},    {"210", "19", 1, false}, {"13", "", 1, true}};
  for (const auto& [a, b, order, isWithin] : pairs) {
    EXPECT_EQ(Call(kCompareKeys, Key(a), Key(b)), order) << a << " " << b;
    EXPECT_EQ(Call(kIsKeyWithin, Key(a), Key(b)), isWithin) << a << " " << b;
  }

  QPD_StructNode* third = StructElementGetKid(StructTreeGetKid(Call(kGetStructTreeHandle, pdf, false), 0), 2);
  EXPECT_EQ(Bytes(kGetNodeKey, third), "1012");
  const auto tree = lumarch::GetExistingTagTree(pdf);
  tree->DeleteNodes({tree->GetRoot()->GetChild(0)->GetChild(2)});
  // The node is no longer in the tree, so it has no key, and neither has its child. Both are still
  // asked through the pointer taken before the delete.
  EXPECT_EQ(Bytes(kGetNodeKey, third), "?");
  EXPECT_EQ(Bytes(kGetNodeKey, StructElementGetKid(StructNodeGetElement(third), 0)), "?");
}

TEST_F(TagNodeEntries, SayWhatANodeIsAndHolds) {
  QN_Document* document = Open(kSample);
  QPD_Document* pdf = document->Pdf();
  QS_ByteString* body = Key("1010");
  // Element keys answer with the entries of the element, content keys with those of the marked
  // content. For 101010 the first expansion entry gives the /E text, Doctor, and the second the
  // /ActualText, Dr. The arguments 1 and 4 cut "ne t" out of "One two", and 0 and -1 take the
  // whole. An element such as 1010 has no content text itself, so the "?" stays.
  const std::pair<std::string, const char*> texts[] = {
      {Bytes(kGetStructTypeEntry, pdf, body), "Body"},
      {Bytes(kGetRoleMappedType, pdf, body), "P"},
      {Wide(kGetActualText, pdf, body), "actual"},
      {Wide(kGetAlt, pdf, body), "alt"},
      {Wide(kGetAlt, pdf, Key("10")), ""},
      {Wide(kGetTitle, pdf, body), "title"},
      {Wide(kGetID, pdf, body), "id"},
      {Wide(kGetText, pdf, body, kStructLanguage), "de"},
      {Wide(kGetExpansionText, pdf, body), "long"},
      {Wide(kGetExpansionText, pdf, Key("101010")), "Doctor"},
      {Wide(kGetExpansionTextEx, pdf, Key("101010"), nullptr), "Dr"},
      {Wide(kGetContentText, pdf, Key("101011"), 1, 4), "ne t"},
      {Wide(kGetContentTextFromTextPage, pdf, Key("101011"), 0, -1), "One two"},
      {Wide(kGetContentText, pdf, body, 0, -1), "?"}};
  for (const auto& [text, expected] : texts) EXPECT_EQ(text, expected);

  QS_ByteString* link = Key("101110");
  EXPECT_EQ(Call(kGetKind, pdf, Key("")), kStructElement);
  EXPECT_EQ(Call(kGetKind, pdf, link), kStructObjectReference);
  EXPECT_TRUE(Call(kIsMarkedContentRef, pdf, Key("101010")));
  EXPECT_EQ(Call(kGetContentItemType, pdf, link), static_cast<uint32_t>(kStructAnnotation));
  EXPECT_EQ(PDFObjectGetObjNum(Call(kGetReferencedObject, pdf, link)), 6u);
  // The answer is the number of the object that the entry refers to, here the first page; an entry
  // that is absent gives -1.
  EXPECT_EQ(Call(kGetDictObjectNumber, pdf, body, "Pg"), 10);
  EXPECT_EQ(Call(kGetDictObjectNumber, pdf, body, "C"), -1);
  EXPECT_EQ(PDFObjectGetInteger(Call(kGetAttribute, pdf, body, "Table", "RowSpan")), 2);
  const HostHolder<WideStringArrayDestroy> files(WideStringArrayNew());
  EXPECT_TRUE(Call(kGetAssociatedFiles, pdf, body, files.Get()));
  // The list holds the description of the file, not its name, a.txt.
  EXPECT_EQ(HostText(WideStringArrayGetAt, files.Get(), 0), u"notes");

  // The Document has no single page index, yet the next entry still finds a page for it, the
  // first. Sect has no /Pg either and gets the second page from the P inside it.
  EXPECT_EQ(Call(kGetPageIndex, pdf, Key("10")), -1);
  EXPECT_EQ(Call(kGetElementPage, pdf, Key("10")), document->Page(0));
  EXPECT_EQ(Call(kGetElementPage, pdf, Key("1012")), document->Page(1));
  FloatRect box;
  EXPECT_FALSE(Call(kGetContentBBox, pdf, Key("10"), -1, 0, &box)) << "It lies on two pages.";
  EXPECT_TRUE(Call(kGetContentBBox, pdf, body, -1, 0, &box));
  // The two baselines lie 20 points apart, and a line of 10 point type adds about 9.
  EXPECT_NEAR(box.top - box.bottom, 29, 1);
  // Here 4 is the first character and 1 the count: character 4 of "One two" is the t, which was
  // set at x 50.
  EXPECT_TRUE(Call(kGetContentBBox, pdf, Key("101011"), 4, 1, &box));
  EXPECT_NEAR(box.left, 50, 1);
}

TEST_F(TagNodeEntries, FailForWhatIsNotThere) {
  QN_Document* document = Open(kSample);
  QPD_Document* pdf = document->Pdf();
  // There is no second child at the top for 11, the third step of 10101010 would go below a marked
  // content, and 99 is far beyond the children there are. A null key must fail in the same way.
  for (QS_ByteString* key : {Key("11"), Key("10101010"), Key("9999999999"), static_cast<QS_ByteString*>(nullptr)})
    ExpectNothing(pdf, key);
  EXPECT_FALSE(Call(kGetRootKey, pdf, nullptr));
  EXPECT_FALSE(Call(kGetNodeKey, nullptr, nullptr));
  EXPECT_FALSE(Call(kGetContentBBox, pdf, Key("1010"), -1, 0, nullptr));
  EXPECT_FALSE(Call(kGetAttribute, pdf, Key("1010"), nullptr, nullptr));
  EXPECT_EQ(Call(kGetDictObjectNumber, pdf, Key("1010"), nullptr), -1);
  // An unknown selector on a valid node still replaces the "?", unlike a key that is not found.
  EXPECT_EQ(Wide(kGetText, pdf, Key("1010"), 99u), "");
  EXPECT_EQ(Call(kCompareKeys, nullptr, nullptr), 0);
  EXPECT_FALSE(Call(kTagPageRegion, pdf, nullptr));
  EXPECT_FALSE(Call(kGetCommentsInfo, pdf, nullptr, nullptr, kAllComments, nullptr));
  EXPECT_FALSE(Call(kApplyFix, pdf, kLanguageRule, nullptr));
  // None of the failed calls above may leave a trace in the document.
  EXPECT_FALSE(document->IsChanged());
  Call(kRetagSelectionWithLinks, document->View().PageView(0), nullptr, nullptr, nullptr, nullptr);
  QN_Document* untagged = Open({{""}});
  // Without a structure even the key of the root finds nothing.
  ExpectNothing(untagged->Pdf(), Key(""));

  // It is taken while the document is open, as it is passed on below after the close.
  QN_PageView* pageView = document->View().PageView(0);
  untagged->Close();
  document->Close();
  // The first value points to a document that has been closed, the second is null. Every entry
  // here has to see that the document is not open before it uses it, and to fail just as for an
  // unknown key.
  for (QPD_Document* gone : {pdf, static_cast<QPD_Document*>(nullptr)}) {
    ExpectNothing(gone, Key("10"));
    EXPECT_EQ(Bytes(kGetRootKey, gone), "?");
    EXPECT_FALSE(Call(kGetStructTreeHandle, gone, true));
    EXPECT_FALSE(Call(kGetStructTreeHandleEx, gone, true, true));
    EXPECT_FALSE(Call(kAutoTagDocument, gone));
    EXPECT_FALSE(Call(kApplyFix, gone, kTabOrderRule, nullptr));
    const TemplateTagRegion region;
    EXPECT_FALSE(Call(kTagPageRegion, gone, &region));
    EXPECT_FALSE(Call(kGetCommentsInfo, gone, nullptr, nullptr, kAllComments, nullptr));
    TemplateTagResult result;
    EXPECT_FALSE(Call(kApplyTemplateTags, gone, gone, nullptr, &result));
    // The result is filled in even on failure, so a caller can learn the reason.
    EXPECT_EQ(result.status, TemplateTagStatus::MissingDocument);
    Call(kReleaseTagTree, gone);
    Call(kRefreshCheckRule, gone, kExtractionRule);
    Call(kClearDocumentStructure, gone);
    Call(kRetagSelectionWithLinks, gone ? pageView : nullptr, nullptr, nullptr, nullptr, nullptr);
  }
  // No document is open by now, and the export is refused with the same message as for a document
  // that forbids it.
  editor_.Expect(u"do not allow");
  EXPECT_FALSE(Call(kExportDocument, 1));
  EXPECT_EQ(Call(kRefreshPanel, 0), 1);
  EXPECT_EQ(Call(kRemoveRepeatedTextToFile, nullptr, u"", nullptr), 0);
  EXPECT_FALSE(Call(kRunCommandLineCheck, nullptr, nullptr, nullptr));
  // The calls from here on give nothing to compare; they have to return without a crash, for null
  // as well as with no comments held.
  Call(kAddTagEventListener, nullptr);
  Call(kRemoveTagEventListener, nullptr);
  Call(kReleaseCommentsInfo);
  Call(kDoNothing);
}

}  // namespace
}  // namespace lumarch_extension
