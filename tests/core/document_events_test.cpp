// What the plug-in remembers of a document follows the user's edits.

#include <gtest/gtest.h>

#include <functional>

#include "common/drawing/highlights.h"
#include "core/application.h"
#include "engine/document/document_record.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/interface/page.h"
#include "platform/interface/pdf_array.h"
#include "tests/support/blank_pages.h"
#include "tests/support/editor.h"
#include "tests/support/host_calls.h"

namespace {

using namespace accessibility_plugin;
using Indexes = std::vector<int>;

/// A link on the first of two pages, tagged.
const std::string kTaggedLink = test::Pdf({
    "<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R /MarkInfo << /Marked true >> >>",
    "<< /Type /Pages /Kids [3 0 R 4 0 R] /Count 2 /MediaBox [0 0 200 300] >>",
    "<< /Type /Page /Parent 2 0 R /Annots [7 0 R] >>",
    "<< /Type /Page /Parent 2 0 R >>",
    "<< /Type /StructTreeRoot /K 6 0 R /ParentTree << /Nums [0 6 0 R] >> /ParentTreeNextKey 1 >>",
    "<< /Type /StructElem /S /Link /P 5 0 R /K << /Type /OBJR /Obj 7 0 R /Pg 3 0 R >> >>",
    "<< /Type /Annot /Subtype /Link /Rect [10 10 50 20] /StructParent 0 /P 3 0 R >>",
});

// Filled by the replaced PageRefreshContent, whose lambda captures nothing, and cleared before
// each save.
Indexes writtenPages;

class DocumentEvents : public testing::Test {
 protected:
  // Declared before the editor and so destroyed after it: the files are still there while the
  // editor shuts down.
  test::TemporaryFolder folder_;
  test::Editor editor_;

  QN_Document* Open(const std::string& name, int pages) {
    return editor_.Open(folder_.Write(name, test::Pages(pages)));
  }

  /// The pages whose changed objects the plug-in has written when the document is saved.
  Indexes WrittenOnSave(QN_Document& document) {
    writtenPages.clear();
    test::HostCalls calls;
    // Only notes the page's index at the time of saving, so the numbers are those after all
    // insertions and deletions. The content itself is not written.
    calls.Answer(PageRefreshContent, [](QN_Page* page, QS_PtrArray*) { writtenPages.push_back(PageGetIndex(page)); });
    document.SetChanged();
    EXPECT_TRUE(document.Save());
    return writtenPages;
  }
};

TEST_F(DocumentEvents, ModifiedPagesMoveWithInsertionsAndDeletions) {
  theApp.Init();  // events must not arrive twice now
  QN_Document* document = Open("a.pdf", 8);
  const auto mark = [&] {
    for (const int page : {2, 5}) theApp.MarkPageModified(document->Pdf(), page);
  };
  mark();
  document->InsertBlankPages(3, 1);
  // Page 2 lies before the new page and stays, while 5 becomes 6. If the events arrived twice, it
  // would be 7.
  EXPECT_EQ(WrittenOnSave(*document), (Indexes{2, 6}));
  // The first save used up the marks, so a second one has nothing to write.
  EXPECT_EQ(WrittenOnSave(*document), Indexes());
  mark();
  // Of the marked pages 2 and 5, the first is deleted, and the other moves down by two because
  // both deleted pages lie before it.
  document->DeletePages({0, 2});
  EXPECT_EQ(WrittenOnSave(*document), Indexes{3}) << "a deleted page is written no more";
}

struct Edit {
  const char* what;
  std::function<void(QN_Document&)> edit;
};

// The highlight lies on page 1, but not every edit touches that page: exchanging 0 and 3 leaves it
// where it is, and the highlights are still expected to go.
const Edit kPageEdits[] = {
    {"insert", [](QN_Document& document) { document.InsertBlankPages(0, 2); }},
    {"delete", [](QN_Document& document) { document.DeletePages({1}); }},
    {"replace", [](QN_Document& document) { document.ReplacePages({1}); }},
    {"exchange", [](QN_Document& document) { document.ExchangePages(0, 3); }},
    {"exchange several",
     [](QN_Document& document) {
       document.ExchangePages({0, 1}, {3, 4});
     }},
    {"move",
     [](QN_Document& document) {
       document.MovePages(0, {2, 3});
     }},
    {"reload",
     [](QN_Document& document) {
       // The two events are told by hand after the reload, first the one for the pages and then
       // the one for the document.
       const host::Events& events = host::Application::Get().events;
       document.Reload(1);
       events.pages.Tell(&_qn_page_event_callbacks_::reloaded, &document, 1u);
       events.documents.Tell(&_qn_doc_event_callbacks_::contentReplaced);
     }},
};

TEST_F(DocumentEvents, HighlightsGoWhenTheirPlacesAreWrong) {
  QN_Document* document = Open("a.pdf", 6);
  for (const Edit& one : kPageEdits) {
    SCOPED_TRACE(one.what);
    // The edit before has removed the highlights, so each round sets them anew. Without this
    // check, finding none afterwards would prove nothing.
    ASSERT_EQ(CGeneralUtils::HighlightItems(1, {{10, 10, 50, 20}}, true, 0, 0xFF0000FF, true), kHighlightDone);
    one.edit(*document);
    EXPECT_TRUE(GetHighlights(document).empty());
  }
}

TEST_F(DocumentEvents, AClosedDocumentLeavesNothingBehind) {
  QN_Document* first = Open("first.pdf", 2);
  theApp.UpdateFormTagState(kFormFieldsTagged, first);
  // Takes no document and works on the one in front, so it has to be called before the second
  // document is opened.
  CGeneralUtils::HighlightItems(0, {{10, 10, 50, 20}}, false, 0, 0xFF0000FF, false);
  QN_Document* second = Open("second.pdf", 2);
  EXPECT_TRUE(GetHighlights(first).empty()) << "they go with the document's front place";
  CGeneralUtils::HighlightItems(1, {{10, 10, 50, 20}}, false, 0, 0xFF0000FF, false);
  theApp.UpdateFormTagState(kFormFieldsTagged, second);

  // Taken before closing, since first cannot be asked afterwards. The pointer then serves only to
  // look for a leftover record.
  QPD_Document* firstPdf = first->Pdf();
  first->Close();
  EXPECT_FALSE(lumarch::DocumentRecord::Find(firstPdf));
  // Closing a document in the background must not take the highlights or the form state of the one
  // in front.
  EXPECT_FALSE(GetHighlights(second).empty());
  EXPECT_EQ(theApp.GetFormTagState(second), kFormFieldsTagged);
}

TEST_F(DocumentEvents, TheTagTreeIsReadAgainWhenPagesChange) {
  QN_Document* document = editor_.Open(folder_.Write("a.pdf", kTaggedLink));
  lumarch::ITagTreeManager& manager = lumarch::GetTagTreeManager();
  // A weak pointer watches the tree without keeping it alive, so it expires as soon as the manager
  // lets go. Holding a shared pointer here would make the checks below fail.
  const auto findTree = [&] { return std::weak_ptr(manager.GetTagTree(document->Pdf(), false, true)); };
  std::weak_ptr<lumarch::ITagTree> tree = findTree();
  ASSERT_FALSE(tree.expired());
  document->InsertBlankPages(0, 1);
  EXPECT_TRUE(tree.expired());
  // The old pointer stays expired for good, so the tree has to be fetched again before the next
  // edit can be judged.
  tree = findTree();
  document->DeletePages({0});
  EXPECT_TRUE(tree.expired());
  tree = findTree();
  document->Close();
  EXPECT_TRUE(tree.expired());
}

TEST_F(DocumentEvents, AMovedAnnotationKeepsItsTag) {
  QN_Document* document = editor_.Open(folder_.Write("a.pdf", kTaggedLink));
  QPD_Dictionary* annotation = PDFArrayGetDict(document->Pdf()->Page(0)->GetArray("Annots"), 0);
  // Leads from the structure root to the link element and on to its object reference, which names
  // both the annotation and its page.
  QPD_Dictionary* reference =
      document->Pdf()->Catalog()->GetDictionary("StructTreeRoot")->GetDictionary("K")->GetDictionary("K");
  ASSERT_EQ(reference->GetDictionary("Pg"), document->Pdf()->Page(0));
  document->MoveAnnotation(*document->Page(0)->Annotation(annotation), *document->Page(1));
  // The annotation must stay the same object when it moves, or the reference would point to
  // something no longer on a page. Only the page in the reference changes.
  EXPECT_EQ(reference->GetDictionary("Obj"), annotation);
  EXPECT_EQ(reference->GetDictionary("Pg"), document->Pdf()->Page(1));
}

TEST_F(DocumentEvents, ANewFormFieldWantsToBeTagged) {
  QN_Document* document = editor_.Open(folder_.Write("a.pdf", kTaggedLink));
  const QN_RibbonElement& button = *editor_.Application().ribbon.Find("Accessibility_AutoTag_AutoForm");
  // The document has a link but no form field yet, so there is nothing for this command to tag.
  EXPECT_FALSE(button.IsEnabled());
  QPD_Dictionary* widget = host::NewDictionary();
  widget->Set("Subtype", host::NewName("Widget"));
  document->AddAnnotation(*document->Page(1), widget);
  EXPECT_TRUE(button.IsEnabled());
}

TEST_F(DocumentEvents, TheFinderStepsAsideWithTheEditor) {
  QN_Document* document = Open("a.pdf", 1);
  host::Application& application = editor_.Application();
  // Counts any dialog, which is enough as long as the finder is the only one open.
  const auto isShown = [&] { return !editor_.ShownDialogs().empty(); };
  theApp.ShowElementFinder();
  application.SetInFront(false);
  EXPECT_FALSE(isShown());
  application.SetInFront(true);
  EXPECT_TRUE(isShown());
  application.SetTheme(QN_Theme::kDark);
  EXPECT_TRUE(editor_.ShownDialogs().at(0)->IsDark());
  // The editor is still in front here, so full screen must hide the finder by itself.
  application.ShowFullScreen();
  EXPECT_FALSE(isShown());

  // Shown anew, as full screen has hidden it. The document is then closed while the finder is
  // merely out of sight, so coming back to the front is the moment at which it could wrongly
  // reappear.
  theApp.ShowElementFinder();
  application.SetInFront(false);
  document->Close();
  application.SetInFront(true);
  EXPECT_FALSE(isShown()) << "its document has gone meanwhile";
}

}  // namespace
