// The content tree follows what others do to the document.
#include <functional>

#include "engine/content/content_subscription.h"
#include "platform/host/pdf/object.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/view.h"
#include "tests/engine/content/content_test.h"

namespace lumarch {
namespace {

class ContentSync : public ContentTest {
 protected:
  // Each page carries its first index as its text, so a string of digits shows where the pages
  // have gone.
  ContentSync() {
    std::vector<TaggedPage> pages;
    for (int i = 0; i < 5; ++i) pages.push_back({Text(std::to_string(i), 100), {}});
    Open(TaggedPdf(pages));
  }

  /// The texts of the pages in their order; every item must be up to date.
  std::string Pages() const {
    std::string texts;
    for (int i = 0; const Item page = GetPage(i); ++i) {
      EXPECT_EQ(page->GetPageIndex(), i);
      // New and replaced pages have not been read yet, and without this they would have no items
      // to compare.
      content_->LoadPageItems(page);
      const std::string tree = Tree(i);
      const size_t text = tree.find("Text ");
      // The digit follows the five characters of "Text "; a page without text gives a dash.
      texts += text == tree.npos ? '-' : tree[text + 5];
    }
    return texts;
  }
};

TEST_F(ContentSync, FollowsPages) {
  // Each call works on the result of the one before, so the order matters. Two blank pages go in
  // at index 1.
  document_->InsertBlankPages(1, 2);
  EXPECT_EQ(Pages(), "0--1234");
  // Indices 1 and 4 hold a blank page and "2"; both are counted before anything is deleted.
  document_->DeletePages({1, 4});
  EXPECT_EQ(Pages(), "0-134");
  // The target is counted before the move as well: 5 is the end of five pages, so "0" and "1" go
  // behind the rest.
  document_->MovePages(5, {0, 2});
  EXPECT_EQ(Pages(), "-3401");
  document_->MovePages(1, {3, 4});
  EXPECT_EQ(Pages(), "-0134");
  document_->ExchangePages(0, 4);
  EXPECT_EQ(Pages(), "4013-");
  // The page with "0" is replaced by one without text.
  document_->ReplacePages({1});
  EXPECT_EQ(Pages(), "4-13-");
  // The lists are taken in pairs: 0 with 3, then 1 with 2. So 4-13- becomes 31-4-.
  document_->ExchangePages({0, 1}, {3, 2});
  EXPECT_EQ(Pages(), "31-4-");
}

TEST_F(ContentSync, FollowsAnnotations) {
  // The same dictionary finds the annotation again on whichever page it is on.
  QPD_Dictionary* link = host::NewDictionary();
  link->Set("Type", host::NewName("Annot"));
  link->Set("Subtype", host::NewName("Link"));
  document_->AddAnnotation(*document_->Page(0), link);
  // Annotations hang in the page's Group, in front of the content.
  EXPECT_EQ(Tree(), "Page\n  Group\n    Annotation\n  TextGroup\n    Text 0\n");
  EXPECT_EQ(Find("Annotation")->GetDisplayText(), u"Link");
  document_->MoveAnnotation(*document_->Page(0)->Annotation(link), *document_->Page(1));
  EXPECT_EQ(Tree(0).find("Annotation"), std::string::npos);
  EXPECT_NE(Tree(1).find("Annotation"), std::string::npos);
  document_->RemoveAnnotation(*document_->Page(1)->Annotation(link));
  EXPECT_EQ(Tree(1).find("Annotation"), std::string::npos);
}

/// Writes down what it hears, with the first line of each item's description.
struct Listener : IPDF_ContentEventHandler {
  // Describes the item during the call, so a listener told of a removal must still be given an
  // item that can be read.
  void Note(const std::string& event, const Item& item) {
    const std::string text = test::Describe(*item);
    heard += event + " " + text.substr(0, text.find('\n')) + ", ";
  }
  void OnItemAdded(QPD_Document*, const Item& item) override { Note("added", item); }
  // Writes down the first item of the list; the cases below do not tell how many there were.
  void OnBeforeItemsRemoved(QPD_Document*, const Items& items) override { Note("removing", items.front()); }
  void OnItemsRemoved(QPD_Document*, const Items& items) override { Note("removed", items.front()); }
  void OnBeforeItemReset(QPD_Document*, const Item& item) override { Note("resetting", item); }
  void OnItemReset(QPD_Document*, const Item& item) override { Note("reset", item); }
  // Left out on purpose of the record, so the expected strings below do not list this event.
  void OnPageContentChanged(QPD_Document*, int) override {}
  void OnItemUpdated(QPD_Document*, const Item& item) override { Note("updated", item); }
  void OnItemChildrenLoaded(QPD_Document*, const Item& item) override { Note("loaded", item); }

  std::string heard;
};

TEST_F(ContentSync, ListenersHearBeforeAnyItemGoes) {
  // The cases run on one document and build on each other: the second renames the container that
  // the first inserts. Deleting the only text takes its group with it, so the group is reported. A
  // moved page is heard as removed and then added, and a replaced one as reset and then loaded.
  const std::pair<std::function<void()>, std::string> cases[] = {
      {[&] { content_->InsertContainer(GetPage(), "Span"); }, "added Container Span, "},
      {[&] { Find("Container Span")->SetProperty(kContentTag, u"P"); }, "updated Container P, "},
      {[&] { content_->SyncPageObject(GetPage(), nullptr, Find("Text 0")->GetObjectPosition(), kContentChanged); },
       "updated Text 0, "},
      {[&] { content_->DeleteItems({Find("Text 0")}); }, "removing TextGroup, removed TextGroup, "},
      {[&] { document_->ReplacePages({1}); }, "resetting Page, reset Page, loaded Page, "},
      {[&] { document_->MovePages(0, {2}); }, "removing Page, removed Page, added Page, "},
      {[&] { document_->DeletePages({2}); }, "removing Page, removed Page, "},
  };
  for (const auto& [change, events] : cases) {
    Listener listener;
    // Declared after the listener and so destroyed before it: no event can reach a listener that
    // is gone.
    const ContentSubscription subscription(document_->Pdf(), listener);
    change();
    EXPECT_EQ(listener.heard, events);
  }
}

TEST_F(ContentSync, FollowsObjects) {
  const Item text = Find("Text 0");
  QPD_Page* page = document_->Page(0)->Content();
  // Inserted through the page interface, past the content tree, which has to find the copy by
  // itself. The position returned is used below to remove it.
  const uint64_t copy =
      PDFPageInsertObject(page, PDFPageGetFirstObjectPosition(page), PageObjectClone(text->GetPageObject()));
  // The change is looked for after a redraw of the page.
  PageViewRedraw(document_->View().PageView(0), 0, 0, 0);
  EXPECT_EQ(Tree(), "Page\n  Group\n  TextGroup\n    Text 0\n    Text 0\n");
  // The item for the old object must be kept and not made anew, and it still comes before the
  // copy.
  EXPECT_EQ(Find("Text 0"), text);
  PDFPageRemoveObjectAt(page, copy);
  PageViewRedraw(document_->View().PageView(0), 0, 0, 0);
  EXPECT_EQ(Tree(), "Page\n  Group\n  TextGroup\n    Text 0\n");
}

}  // namespace
}  // namespace lumarch
