// What the engine learns from the running editor, and what it has done there.

#include <gtest/gtest.h>

#include <filesystem>

#include "core/page_events.h"
#include "engine/content/provider_proxy.h"
#include "engine/document/edit_scope.h"
#include "platform/host/pdf/document.h"
#include "platform/text/paths.h"
#include "platform/text/text.h"
#include "tests/support/blank_pages.h"
#include "tests/support/editor.h"

namespace {

using lumarch::CProviderProxy;
using lumarch::GetProviderProxy;

class Provider : public testing::Test {
 protected:
  test::TemporaryFolder folder_;
  test::Editor editor_;
  QN_Document* document_ = editor_.Open(folder_.Write("three pages.pdf", test::Pages(3)));
  QPD_Document* pdf_ = document_->Pdf();
  lumarch::IPDF_Provider& provider_ = lumarch::GetProvider();
};

TEST_F(Provider, LendsThePagesOfTheEditor) {
  EXPECT_EQ(GetProviderProxy()->GetPageProxy(pdf_, 1).GetPage(), document_->Page(1)->Content());
  EXPECT_EQ(provider_.GetPage(pdf_, 3), nullptr);
  EXPECT_EQ(GetProviderProxy()->GetPageProxy(pdf_, 3).GetPage(), nullptr);
  EXPECT_EQ(provider_.GetDocumentFileName(pdf_), u"three pages.pdf");
  EXPECT_EQ(provider_.GetDocumentFileName(nullptr), u"");
}

// Without the editor's page the engine reads one of its own.
TEST(ProviderProxy, WorksAlone) {
  test::Editor editor(nullptr);
  test::TemporaryFolder folder;
  QN_Document* document = editor.Open(folder.Write("a.pdf", test::Pages(1)));
  CProviderProxy proxy;
  const auto page = proxy.GetPageProxy(document->Pdf(), 0);
  EXPECT_TRUE(page.GetPage());
  EXPECT_NE(page.GetPage(), document->Page(0)->Content());
  EXPECT_TRUE(proxy.GetAnnotListProxy(document->Pdf(), 0).GetAnnotList());
  EXPECT_EQ(proxy.GetProvider().GetPathSeparator(), u'/');
  EXPECT_EQ(proxy.GetProvider().GetTempFilePath(), "");
}

TEST_F(Provider, NamesKindsOfContent) {
  EXPECT_EQ(provider_.GetContentLabel(2), u"Image (%d): w:%d h:%d");
  EXPECT_EQ(provider_.GetContentLabel(4), provider_.GetContentLabel(7));
  for (const int unknown : {-1, 8}) EXPECT_EQ(provider_.GetContentLabel(unknown), u"");
}

TEST_F(Provider, MakesTemporaryFiles) {
  const std::string first = provider_.GetTempFilePath();
  const std::string second = provider_.GetTempFilePath();
  EXPECT_NE(first, second);
  for (const std::string& path : {first, second}) {
    const std::filesystem::path real = text::RealPath(text::FromUtf8(path));
    EXPECT_TRUE(std::filesystem::exists(real)) << path;
    std::filesystem::remove(real);
  }
}

TEST_F(Provider, MovesAPage) {
  QPD_Dictionary* last = pdf_->Page(2);
  EXPECT_TRUE(provider_.MovePage(pdf_, 0, 2));
  EXPECT_EQ(pdf_->Page(0), last);
  document_->Close();
  EXPECT_FALSE(provider_.MovePage(pdf_, 0, 2));
}

TEST_F(Provider, KnowsWhichDocumentsMayNotBeRead) {
  for (const auto& [state, restricted] : {std::pair(0, false), {1, true}, {2, false}}) {
    document_->restrictionState = state;
    EXPECT_EQ(provider_.IsDocumentRestricted(pdf_), restricted) << state;
  }
}

TEST_F(Provider, RefreshingAPageMarksTheDocumentChanged) {
  EXPECT_FALSE(document_->IsChanged());
  provider_.RefreshPage(pdf_, 0, false);
  EXPECT_TRUE(document_->IsChanged());
  EXPECT_TRUE(accessibility_plugin::pageViewSyncEnabled);
}

// The proxy answers whether it had to write the page's content itself.
TEST_F(Provider, LeavesPagesToTheEngineThatTheEditorDoesNotShow) {
  const auto hidden = QPD_Document::Open(folder_.Write("hidden.pdf", test::Pages(1)), "");
  EXPECT_TRUE(GetProviderProxy()->NotifyPageContentChanged(hidden.get(), 0));
  EXPECT_FALSE(GetProviderProxy()->NotifyPageContentChanged(pdf_, 0));
}

class Step : public lumarch::IUndoItem {
 public:
  explicit Step(std::string& calls) : calls_(calls) {}
  void Undo() override { calls_ += "undo "; }
  void Redo() override { calls_ += "redo "; }
  void Release() override {
    calls_ += "release ";
    delete this;
  }

 private:
  std::string& calls_;
};

TEST_F(Provider, StepsOfTheEngineGoToTheUndoStackOfTheEditor) {
  std::string calls;
  lumarch::EditScope(pdf_).Record(std::make_unique<Step>(calls));
  document_->Undo().Undo();
  document_->Undo().Redo();
  document_->Close();
  EXPECT_EQ(calls, "undo redo release ");
}

}  // namespace
