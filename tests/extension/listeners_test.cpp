// Other plug-ins follow the structure, and act while they are told.
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/document.h"
#include "tests/extension/extension_test.h"

namespace lumarch_extension {
namespace {

// A key has two characters for each level, counted from 10: the Document is 10, its heading 1010
// and its paragraph 1011.
const Sample kTwoBlocks = {{Text("One", 10, 100, 0) + Text("Two", 10, 80, 1)},
                           "/K " + Element("Document", Element("H1", "0") + Element("P", "1"))};

/// Writes down what it hears, then acts.
struct Listener : ExtTagEventListener {
  Listener() {
    clientData = this;
    OnBeforeDeleteNode = Hear<'d', const char*>;
    OnBeforeMoveNode = Hear<'m', const char*, const char*>;
    OnAfterMoveNode = Hear<'M', const char*, const char*>;
    OnBeforeModifyNode = Hear<'c', const char*>;
    OnAfterModifyNode = Hear<'C', const char*>;
    OnTagTreeRebuilt = Hear<'R'>;
    OnAfterInsertNode = Hear<'I', const char*>;
    // Registration comes last, when the slots are filled. It passes the object's own address, so a
    // Listener must stay where it is until its destructor removes it.
    Call(kAddTagEventListener, this);
  }
  ~Listener() { Call(kRemoveTagEventListener, this); }

  template <char kEvent, typename... Keys>
  static void Hear(void* self, QPD_Document*, Keys... keys) {
    auto& listener = *static_cast<Listener*>(self);
    // The event and its keys become text such as d(1012). This has to precede act, after which the
    // listener may be gone.
    listener.heard += (std::string(1, kEvent) + ... + ("(" + std::string(keys) + ")"));
    // It may end this listener.
    if (const auto act = listener.act) act();
  }

  std::string heard;
  std::function<void()> act;
};

/// One edit of each kind.
void Edit(QPD_Document* document) {
  // Nothing is checked between the steps, so when a listener closes the document during the first
  // one, the others still run on the closed tree through the handles held here.
  const auto tree = lumarch::GetExistingTagTree(document);
  const auto top = tree->GetRoot()->GetChild(0);
  top->GetChild(0)->SetType(u"H2");
  tree->MoveNodes({top->GetChild(0)}, top, top->GetChild(1));
  tree->DeleteNodes({tree->CreateNode({{top, top->GetLastChild()}, u"", u"Div"})});
}

using Listeners = ExtensionTest;

TEST_F(Listeners, HearOfEveryChangeWithTheKeysOfThatMoment) {
  QPD_Document* pdf = Open(kTwoBlocks)->Pdf();
  Listener listener;
  ExtTagEventListener deaf;
  Call(kAddTagEventListener, &deaf);
  Edit(pdf);
  // A move tells where the node was before and where it is after: the heading goes behind the
  // paragraph, from 1010 to 1011. The new Div is the third child, hence 1012.
  EXPECT_EQ(std::exchange(listener.heard, ""), "c(1010)C(1010)m(1010)()M()(1011)I(1012)d(1012)");

  // Added twice, the listener hears a rebuild twice. One removal takes away one of the two
  // registrations, so the runs give two R and then one.
  Call(kAddTagEventListener, &listener);
  EXPECT_TRUE(Call(kAutoTagDocument, pdf));
  Call(kRemoveTagEventListener, &listener);
  EXPECT_TRUE(Call(kAutoTagDocument, pdf));
  EXPECT_EQ(listener.heard, "RRR");
  Call(kRemoveTagEventListener, &deaf);
}

TEST_F(Listeners, MayRemoveThemselvesAndOthers) {
  QPD_Document* pdf = Open(kTwoBlocks)->Pdf();
  auto first = std::make_unique<Listener>();
  auto second = std::make_unique<Listener>();
  Listener third;
  // The first listener drops itself and the second during the first event. The second must then
  // hear nothing, while the third still gets that same event.
  first->act = [&] {
    first.reset();
    second.reset();
  };
  second->act = [] { ADD_FAILURE() << "It was removed."; };
  Edit(pdf);
  EXPECT_TRUE(third.heard.starts_with("c(1010)C(1010)"));
}

TEST_F(Listeners, MayCloseTheDocumentAtAnyEvent) {
  const TemplateTagRegion region = {0, kTextRegion, {0, 0, 200, 200}};
  const std::function<void(QN_Document*, QN_Document*)> works[] = {
      [](QN_Document* document, QN_Document*) {
        Edit(document->Pdf());
        // A close during an undo ends the loop, as does running out of steps.
        while (document->IsOpen() && document->Undo().Undo()) {
        }
      },
      [&](QN_Document* document, QN_Document*) { EXPECT_TRUE(Call(kTagPageRegion, document->Pdf(), &region)); },
      [](QN_Document* document, QN_Document*) { Call(kAutoTagDocument, document->Pdf()); },
      [](QN_Document* document, QN_Document* other) {
        EXPECT_TRUE(Call(kApplyTemplateTags, other->Pdf(), document->Pdf(), nullptr, nullptr));
      }};
  for (const auto& work : works) {
    // Each round closes the document one event later than the round before. The count in left
    // starts at event and falls with each event heard; if it is still above 0 after the work,
    // there were fewer events than that and the loop ends. With three events, rounds 1 to 3 close
    // the document and round 4 leaves it open with left at 1.
    for (int event = 1, left = 0; left <= 0; ++event) {
      QN_Document* other = Open(kTwoBlocks);
      QN_Document* document = Open(kTwoBlocks);
      for (const char* panel : {"ShowHideOrder", "ShowHideAccContent", "ShowHideTags"}) editor_.ShowPanel(panel);
      Listener listener;
      left = event;
      listener.act = [&] {
        if (--left != 0) return;
        DocumentClose(document, 0, 0, 0);
        // The template, where there is one.
        if (&work == std::end(works) - 1) DocumentClose(other, 0, 0, 0);
        editor_.Paint();
      };
      work(document, other);
      editor_.Paint();
      EXPECT_EQ(document->IsOpen(), left > 0);
      EXPECT_TRUE(event > 1 || left <= 0) << "Nothing was heard.";
      editor_.Application().CloseDocuments();
    }
  }
}

}  // namespace
}  // namespace lumarch_extension
