// Edits of the structure: what they do to the document, who hears of it, and that undo takes all of it back.
#include <gtest/gtest.h>

#include <functional>

#include "engine/tagtree/tag_event_handler_mgr.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"
#include "tests/support/editor.h"
#include "tests/support/tagged_file.h"

namespace lumarch {
namespace {

using Node = ITagTree::Node;

/// Writes down what it hears: "-P" before a deletion, "-P." after it, and so on. A "." that is missing or stands alone
/// is an announcement without its counterpart.
struct EditListener : ITagEventHandler {
  // Entries are separated by spaces, so creating a Note in the Document reads "+Document +Note.":
  // before an insertion only the parent is known, afterwards the new node is.
  void Note(const char* sign, const Node& node, const char* end = "") {
    heard += (heard.empty() ? "" : " ") + std::string(sign) + NameOf(node) + end;
  }
  static std::string NameOf(const Node& node) {
    // A missing node is written as "root" too, so the insertion of the root itself, which has no
    // parent, can be noted.
    if (!node || node->IsRoot()) return "root";
    const std::u16string type = node->GetType();
    // Copies each UTF-16 unit into one char, which is right only for ASCII type names.
    return type.empty() ? "content" : std::string(type.begin(), type.end());
  }

  void OnBeforeDeleteNode(QPD_Document*, const Node& node) override { Note("-", node); }
  void OnAfterDeleteNode(QPD_Document*, const Node& node) override {
    Note("-", node, ".");
    // Read during the callback, because the node loses its index once the deletion is over.
    placeOfDeleted = node->GetIndex();
  }
  void OnBeforeMoveNode(QPD_Document*, const Node& moving, const Node&) override { Note(">", moving); }
  void OnAfterMoveNode(QPD_Document*, const Node&, const Node& moved) override { Note(">", moved, "."); }
  void OnBeforeModifyNode(QPD_Document*, const Node& node, uint32_t) override { Note("=", node); }
  void OnAfterModifyNode(QPD_Document*, const Node& node, uint32_t) override { Note("=", node, "."); }
  void OnBeforeInsertNode(QPD_Document*, const Node& parent) override { Note("+", parent); }
  void OnAfterInsertNode(QPD_Document*, const Node& node) override { Note("+", node, "."); }
  void OnTagTreeRebuilt(QPD_Document*) override {}
  void OnNodeContentChanged(QPD_Document*, const Node&, uint32_t) override {}
  void BeginBatchUpdate() override {}
  void EndBatchUpdate(QPD_Document*) override {}

  std::string heard;
  int placeOfDeleted = -1;
};

/// The usual document: elements are named by their object numbers.
enum Element { kDocument = 11, kHeading, kParagraph, kSection, kThird, kFourth };
// Children stand in parentheses. A bare number is marked content on the first page, and "0@2" is
// content 0 on page 2. The enumerators follow this order: Document is 11, H1 12, P 13, Sect 14,
// and the two paragraphs in it 15 and 16.
constexpr char kUsual[] = "Document(H1(0) P(1 form:0 Link) Sect(P(0@2) P(1@2)))";

class TagEdits : public ::testing::Test {
 protected:
  TagEdits() { GetTagEventHandlerMgr().AddHandler(listener_); }
  // The handler manager does not belong to the fixture, so the listener must be taken out, or it
  // would hear the edits of later tests.
  ~TagEdits() override { GetTagEventHandlerMgr().RemoveHandler(listener_); }

  // Looked up on each call, since the tree can be replaced. The result is dereferenced unchecked,
  // so the document must have a structure: do not call this after the root was deleted and before
  // undo.
  CTagTree& Tree() { return *FindTagTree(document_->Pdf()); }
  // Goes from the object number through the dictionary to the node. It also works for an element
  // that was deleted from the tree, as long as its object is still there.
  Node At(int element) {
    QPD_Dictionary* dictionary = document_->Pdf()->Object(element)->Dictionary();
    return Tree().GetNode(StructNodeFromElement(Tree().GetStructTreeHandle()->FindElement(dictionary)));
  }
  Node Content(int element, int index) { return At(element)->GetChild(index); }
  // The second part is appended to the outline, so a comparison with a plain outline passes only
  // if that part is empty.
  std::string Outline() { return test::Outline(document_->Pdf()) + test::LostWaysBack(document_->Pdf()); }

  test::TemporaryFolder folder_;
  test::Editor editor_;
  // Uses folder_ and editor_ in its initializer, so it must stay declared after them.
  QN_Document* document_ = editor_.Open(folder_.Write("tagged.pdf", test::TaggedFile(test::UsualStructure())));
  std::shared_ptr<EditListener> listener_ = std::make_shared<EditListener>();
};

TEST_F(TagEdits, AreAnnouncedAndUndone) {
  const struct {
    std::function<void()> edit;
    std::string outline;
    std::string heard;
  } cases[] = {
      {[&] {
         Tree().CreateNode({{At(kDocument), At(kHeading), nullptr}, u"Summary", u"Note"});
       },
       "Document(H1(0) Note P(1 form:0 Link) Sect(P(0@2) P(1@2)))", "+Document +Note."},
      {[&] {
         Tree().DeleteNodes({At(kParagraph), At(kThird)});
       },
       "Document(H1(0) Sect(P(1@2)))", "-P -P. -P -P."},
      {[&] {
         // The third paragraph lies inside the section and goes with it, so only the section is
         // announced.
         Tree().DeleteNodes({At(kSection), At(kThird)});
       },
       "Document(H1(0) P(1 form:0 Link))", "-Sect -Sect."},
      // All behind the same anchor, so that the last one comes first.
      {[&] {
         Tree().MoveNodes({At(kHeading), At(kParagraph)}, At(kSection), At(kThird));
       },
       "Document(Sect(P(0@2) P(1 form:0 Link) H1(0) P(1@2)))", ">H1 >H1. >P >P."},
      {[&] {
         // Without an anchor a node becomes the first child. The section goes to the front, then
         // the heading goes before it, which gives H1, Sect, Document.
         Tree().MoveNodes({At(kSection), At(kHeading)}, Tree().GetRoot(), nullptr);
       },
       "H1(0) Sect(P(0@2) P(1@2)) Document(P(1 form:0 Link))", ">Sect >Sect. >H1 >H1."},
      // Within the parent the places shift by the node itself.
      {[&] { Tree().MoveNode(At(kHeading), At(kDocument), At(kSection)); },
       "Document(P(1 form:0 Link) Sect(P(0@2) P(1@2)) H1(0))", ">H1 >H1."},
      // The content keeps its order; what held it goes, up to what holds more.
      {[&] { Tree().MergeNodesInto(At(kSection), At(kParagraph), Content(kParagraph, 0)); },
       "Document(H1(0) P(1 0@2 1@2 form:0 Link))", ">content >content. >content >content. -P -P. -Sect -Sect."},
      {[&] { Tree().MergeNodesInto(At(kSection), At(kSection), nullptr); },
       "Document(H1(0) P(1 form:0 Link) Sect(0@2 1@2))", ">content >content. >content >content. -P -P. -P -P."},
      {[&] { Tree().MergeNodesInto(Content(kParagraph, 2), Content(kHeading, 0), Content(kHeading, 0)); },
       "Document(H1(0 Link) P(1 form:0) Sect(P(0@2) P(1@2)))", ">content >content."},
  };
  for (const auto& [edit, outline, heard] : cases) {
    // Undo and redo are heard as well, so the notes of the case before must go first.
    listener_->heard.clear();
    edit();
    EXPECT_EQ(listener_->heard, heard);
    EXPECT_EQ(Outline(), outline);
    // Stays at 1 in each round, because the round before ended with an undo and the new edit takes
    // the place of what could be redone.
    EXPECT_EQ(document_->Undo().CountUndo(), 1) << "one step: " << outline;
    document_->Undo().Undo();
    EXPECT_EQ(Outline(), kUsual) << "without " << outline;
    document_->Undo().Redo();
    EXPECT_EQ(Outline(), outline);
    // The second undo shows that redo left a state from which the way back still works.
    document_->Undo().Undo();
    EXPECT_EQ(Outline(), kUsual) << "without " << outline;
  }
}

TEST_F(TagEdits, ThatMakeNoTreeDoNothing) {
  const Node detached = At(kThird);
  // Done without undo, so that the count of 0 at the end speaks for the refused edits alone. The
  // handle stays valid, but its node is no longer in the tree.
  Tree().DeleteNodesNoUndo({detached});
  const std::string before = Outline();
  listener_->heard.clear();

  EXPECT_FALSE(Tree().MoveNode(At(kHeading), At(kDocument), At(kHeading))) << "behind itself";
  EXPECT_FALSE(Tree().MoveNode(At(kSection), At(kFourth), nullptr)) << "below itself";
  EXPECT_FALSE(Tree().MoveNode(Content(kHeading, 0), Tree().GetRoot(), nullptr)) << "content at the top";
  EXPECT_FALSE(Tree().MoveNode(At(kHeading), detached, nullptr));
  EXPECT_FALSE(Tree().MoveNode(Tree().GetRoot(), At(kSection), nullptr));
  EXPECT_FALSE(Tree().DeleteNodes({detached, nullptr}));
  EXPECT_FALSE(Tree().CreateNode({{detached, nullptr, nullptr}, u"", u"P"}));
  EXPECT_FALSE(Tree().CreateNode({{nullptr, nullptr, nullptr}, u"", u"P"}));
  detached->SetText(kStructTitle, u"Lost");
  // True here does not mean that something moved: the section cannot go below its own child, as
  // MoveNode showed above by returning false.
  EXPECT_TRUE(Tree().MoveNodes({At(kSection)}, At(kFourth), nullptr)) << "the list was processed";

  EXPECT_EQ(listener_->heard, "");
  EXPECT_EQ(Outline(), before);
  EXPECT_EQ(document_->Undo().CountUndo(), 0);
}

TEST_F(TagEdits, DeletedNodeHasItsPlaceUntilAllWereTold) {
  Tree().DeleteNodes({At(kSection)});
  // The section was the third child of the document, after H1 at 0 and P at 1.
  EXPECT_EQ(listener_->placeOfDeleted, 2);
  EXPECT_EQ(At(kSection)->GetIndex(), -1);
  // Having no parent is not enough to be the root.
  EXPECT_FALSE(At(kSection)->IsRoot());
}

TEST_F(TagEdits, UndoFindsItsNodesInATreeThatWasReadAnew) {
  Tree().MoveNode(At(kParagraph), At(kSection), At(kThird));
  Tree().DeleteNodes({At(kHeading)});
  // Not taken back by the two undos below, which reach the deletion and the move. The content
  // therefore stays one page further on: 0 becomes 0@2 and 0@2 becomes 0@3.
  document_->InsertBlankPages(0, 1);
  document_->Undo().Undo();
  document_->Undo().Undo();
  EXPECT_EQ(Outline(), "Document(H1(0@2) P(1@2 form:0@2 Link@2) Sect(P(0@3) P(1@3)))");
  EXPECT_EQ(At(kSection)->GetPrevSibling(), At(kParagraph));
}

TEST_F(TagEdits, WholeStructureGoesAndComesBack) {
  const auto isTagged = [&] {
    // The entry may be missing altogether, which counts as untagged.
    const QPD_Dictionary* marks = document_->Pdf()->Catalog()->GetDictionary("MarkInfo");
    return marks && marks->GetBoolean("Marked");
  };
  const Node heading = At(kHeading);
  Tree().MoveNode(heading, At(kSection), nullptr);
  listener_->heard.clear();
  EXPECT_TRUE(Tree().DeleteNodes({Tree().GetRoot()}));
  EXPECT_FALSE(heading->GetParent());
  EXPECT_FALSE(document_->Pdf()->Catalog()->Has("StructTreeRoot"));
  EXPECT_FALSE(GetExistingTagTree(document_->Pdf()));
  EXPECT_FALSE(isTagged());

  document_->Undo().Undo();
  EXPECT_TRUE(isTagged());
  // Nothing was cleared since the deletion, so this holds both the deletion and its undo, which is
  // told as an insertion of the root.
  EXPECT_EQ(listener_->heard, "-root -root. +root +root.");
  EXPECT_EQ(heading->GetParent(), At(kSection)) << "a node that somebody has kept serves again";
  document_->Undo().Undo();
  EXPECT_EQ(Outline(), kUsual);
  document_->Undo().Redo();
  document_->Undo().Redo();
  EXPECT_EQ(Outline(), "no structure");
}

TEST_F(TagEdits, EmptyElementsGo) {
  // Leaves both paragraphs of the section empty. This is the starting point, so it adds no step
  // for undo.
  Tree().DeleteNodesNoUndo({Content(kThird, 0), Content(kFourth, 0)});
  const Node table = Tree().CreateNode({{At(kDocument), nullptr, nullptr}, u"", u"Table"});
  for (int i = 0; i < 3; ++i) {
    const Node row = Tree().CreateNode({{table, nullptr, nullptr}, u"", u"TR"});
    Tree().CreateNode({{row, nullptr, nullptr}, u"", u"TD"});
    Tree().CreateNode({{row, nullptr, nullptr}, u"", u"TD"});
  }
  const std::string rest = "H1(0) P(1 form:0 Link)";
  EXPECT_TRUE(Tree().DeleteNodesInTreeOrder({table->GetChild(0)}));
  EXPECT_EQ(Outline(), "Document(Table(TR(TD TD) TR(TD TD)) " + rest + " Sect(P P))") << "with its cells";
  EXPECT_TRUE(Tree().DeleteNodesInTreeOrder({Tree().GetRoot()}));
  EXPECT_EQ(Outline(), "Document(Table " + rest + ")") << "the table stays for its rows to come";
  // The first pass removed the rows but kept the table that had held them. Now the table is empty
  // from the start, so this pass takes it.
  EXPECT_TRUE(Tree().DeleteNodesInTreeOrder({Tree().GetRoot()}));
  EXPECT_EQ(Outline(), "Document(" + rest + ")");
  EXPECT_FALSE(Tree().DeleteNodesInTreeOrder({At(kDocument)}));
  // Two undos lead back over the two passes. The call that returned false had nothing to remove
  // and left no step.
  document_->Undo().Undo();
  document_->Undo().Undo();
  EXPECT_EQ(Outline(), "Document(Table(TR(TD TD) TR(TD TD)) " + rest + " Sect(P P))");

  Tree().DeleteNodes({At(kHeading), At(kParagraph)});
  // With the heading and the paragraph gone, no element holds content any more, so the whole
  // structure goes, including the table with its rows.
  EXPECT_TRUE(Tree().DeleteNodesInTreeOrder({Tree().GetRoot()}));
  EXPECT_EQ(Outline(), "no structure");
}

TEST_F(TagEdits, EmptyElementsStayWhenTheyStandForAPicture) {
  const auto add = [&](const char16_t* type) {
    // Without an anchor each new element goes to the front of the section, so the outline lists
    // them in the reverse of the order they were added.
    return Tree().CreateNode({{At(kSection), nullptr, nullptr}, u"", type});
  };
  const Node spoken = add(u"Figure"), replaced = add(u"Span"), placed = add(u"Figure");
  add(u"Figure");
  spoken->SetText(kStructAlternateText, u"A sail");
  // Alternate text keeps an empty figure but not an empty paragraph, so this one goes, like the
  // figure above that has no properties.
  add(u"P")->SetText(kStructAlternateText, u"What a paragraph said");
  replaced->SetText(kStructActualText, u"&");
  QPD_Array* box = PDFArrayNew();
  for (const float side : {10.f, 10.f, 60.f, 40.f}) PDFArrayAddNumber(box, side);
  placed->SetAttribute("Layout", "BBox", AsObject(box));
  EXPECT_TRUE(Tree().DeleteNodesInTreeOrder({Tree().GetRoot()}));
  EXPECT_EQ(Outline(), "Document(H1(0) P(1 form:0 Link) Sect(Figure Span Figure P(0@2) P(1@2)))");
}

TEST_F(TagEdits, NotesHaveAnIdFromTheBeginning) {
  EXPECT_EQ(Tree().CreateNode({{At(kDocument), nullptr, nullptr}, u"", u"Note"})->GetID(), u"Note1");
  const Node element = At(kSection);
  element->SetType(u"Note");
  EXPECT_EQ(element->GetID(), u"Note2");
  document_->Undo().Undo();
  // The ID came with the change of type, so the same single undo takes both back.
  EXPECT_EQ(element->GetID(), u"");
}

TEST_F(TagEdits, ObjectHasOneReference) {
  QPD_Page* page = document_->Page(0)->Content();
  QPD_Dictionary* link = document_->Pdf()->Object(8)->Dictionary();
  const Node reference = Content(kParagraph, 2);
  EXPECT_EQ(Tree().GetNodesOfObjects({{link, page}}), ITagTree::Nodes{reference});

  // The link already has a reference in the paragraph, so that one is moved to the front of the
  // heading instead of a second being made.
  EXPECT_EQ(Tree().AddContentItems({{link, page}}, At(kHeading), nullptr), ITagTree::Nodes{reference});
  EXPECT_EQ(Outline(), "Document(H1(Link 0) P(1 form:0) Sect(P(0@2) P(1@2)))");
  EXPECT_EQ(Tree().AddContentItems({{link, page}}, At(kHeading), reference), ITagTree::Nodes{reference});
  EXPECT_EQ(Outline(), "Document(H1(Link 0) P(1 form:0) Sect(P(0@2) P(1@2)))");
  document_->Undo().Undo();
  EXPECT_EQ(Outline(), kUsual);
  // The second call placed the reference behind itself, which changed nothing and added no step.
  // One undo was therefore enough.
  EXPECT_EQ(document_->Undo().CountUndo(), 0);

  Tree().AddContentItemsNoGroup({{link, page}}, At(kHeading), nullptr);
  EXPECT_EQ(document_->Undo().CountUndo(), 0);
}

TEST_F(TagEdits, ContentHasOneReferenceHoweverItIsAskedFor) {
  QPD_Page* loaded = document_->Page(0)->Content();
  QPD_Dictionary* page = PDFPageGetDict(loaded);
  QPD_PageObjectHolder* list = PDFPageGetObjectHolder(loaded);
  QPD_PageObject* text = PDFPageGetObjectByIndex(loaded, 1);
  QPD_Dictionary* link = document_->Pdf()->Object(8)->Dictionary();
  const Node ofText = Content(kParagraph, 0), ofLink = Content(kParagraph, 2);
  EXPECT_EQ(Tree().FindObjectContentRefRawEx(page, list, nullptr, text), ofText);
  EXPECT_EQ(Tree().FindObjRefRawAlt1(page, AsObject(link)), ofLink);
  EXPECT_EQ(Tree().FindObjRefRawAlt2(page, AsObject(link)), ofLink);

  // Despite its name this returns the existing reference, moved from the paragraph to the heading.
  // The next call does the same for the link and puts it behind the text.
  EXPECT_EQ(Tree().CreateObjectContentRefNode({At(kHeading), nullptr, page}, list, text), ofText);
  EXPECT_EQ(Tree().CreateObjectRefNode({At(kHeading), ofText, page}, link), ofLink);
  EXPECT_EQ(Outline(), "Document(H1(1 Link 0) P(form:0) Sect(P(0@2) P(1@2)))");
}

TEST_F(TagEdits, ReferenceGoesWithTheElementsThatHoldNothingElse) {
  QPD_Page* page = document_->Page(1)->Content();
  const auto remove = [&](int mcid, const Node& stop) {
    return Tree().DeleteMarkedContentNode(PDFPageGetDict(page), PDFPageGetObjectHolder(page), mcid,
                                          stop ? stop->GetHostNode() : nullptr);
  };
  // The paragraph given as the stop is kept, though it is now empty.
  EXPECT_TRUE(remove(0, At(kThird)));
  EXPECT_EQ(Outline(), "Document(H1(0) P(1 form:0 Link) Sect(P P(1@2)))");
  // Without a stop the emptied paragraph goes with its content. The section stays because it still
  // holds the other paragraph, empty as that is.
  EXPECT_TRUE(remove(1, nullptr));
  EXPECT_EQ(Outline(), "Document(H1(0) P(1 form:0 Link) Sect(P))");
  EXPECT_FALSE(remove(1, nullptr));
}

TEST_F(TagEdits, PropertiesComeBackOneByOne) {
  const Node heading = At(kHeading);
  heading->SetText(kStructAlternateText, u"Приве́т");
  EXPECT_TRUE(heading->SetID(u"first"));
  // Adds no step for undo, so the undos below pass from the text straight to the ID.
  heading->SetAttribute("Layout", "SpaceAfter", PDFNumberNewInteger(12));
  heading->SetText(kStructAlternateText, u"Hello");
  EXPECT_FALSE(At(kParagraph)->SetID(u"first")) << "taken";
  EXPECT_FALSE(heading->SetID(u"first")) << "unchanged";
  EXPECT_EQ(heading->GetAttributeInteger("SpaceAfter"), 12);

  document_->Undo().Undo();
  EXPECT_EQ(heading->GetText(kStructAlternateText), u"Приве́т");
  document_->Undo().Undo();
  EXPECT_EQ(heading->GetID(), u"");
  EXPECT_TRUE(At(kParagraph)->SetID(u"first")) << "free again";
  document_->Undo().Undo();
  document_->Undo().Undo();
  // The entry itself must be gone, not just empty, because the heading had none at first.
  EXPECT_FALSE(PDFDictionaryKeyExist(heading->GetNodeDict(), "Alt"));
  EXPECT_EQ(heading->GetAttributeInteger("SpaceAfter"), 12) << "written without undo, so it stays";
  EXPECT_EQ(Outline(), kUsual);
}

}  // namespace
}  // namespace lumarch
