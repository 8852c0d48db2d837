// What tools and dialogs ask before they work on a document.
#include <gtest/gtest.h>

#include "common/document_access.h"
#include "common/drawing/page_views.h"
#include "common/page_tools/cursors.h"
#include "platform/windows/desktop.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"

namespace {

using namespace accessibility_plugin;
using namespace accessibility_plugin::CGeneralUtils;

struct DocumentTools : testing::Test {
  test::TemporaryFolder folder;
  test::Editor editor;
  QN_Document* document = editor.Open(folder.Write(
      "page.pdf", test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
                             "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 100 200] >>"})));
};

TEST_F(DocumentTools, LeaveProtectedDocumentsAlone) {
  const auto canEdit = [&] {
    EXPECT_EQ(CanEditDocument(document), CanEditPdfDocument(document->Pdf()));
    return CanEditDocument(document);
  };
  EXPECT_TRUE(canEdit());
  for (document->restrictionState = 2; document->restrictionState > 0; --document->restrictionState) {
    EXPECT_FALSE(canEdit()) << document->restrictionState;
  }
  for (bool* lock : {&document->editLocked, &document->modifyLocked}) {
    *lock = true;
    EXPECT_FALSE(canEdit());
    *lock = false;
  }
  EXPECT_TRUE(canEdit());
  EXPECT_FALSE(CanEditDocument(nullptr));
  EXPECT_FALSE(CanEditPdfDocument(nullptr));
  const auto unseen = QPD_Document::Open(folder.Path("page.pdf"), "");
  EXPECT_TRUE(CanEditPdfDocument(unseen.get())) << "nobody else works on what the editor does not show";
}

TEST_F(DocumentTools, FindPlacesOnThePage) {
  QN_PageView* pageView = FindPageView(document, 0);
  const IntRect page = pageView->Rect();
  IntPoint device;
  ASSERT_TRUE(PagePointToDevice(pageView, {10.7f, 180.2f}, &device));
  EXPECT_EQ(device.x, page.left + 10);
  EXPECT_EQ(device.y, page.top + 19) << "cut off, not rounded";
  FloatPoint point;
  ASSERT_TRUE(DevicePointToPage(pageView, device, &point));
  EXPECT_NEAR(point.x, 10, 0.01);
  EXPECT_NEAR(point.y, 181, 0.01);
  EXPECT_FALSE(PagePointToDevice(nullptr, point, &device));
  EXPECT_TRUE(RectContainsPoint(page, device));
  EXPECT_FALSE(RectContainsPoint(page, {page.right + 1, device.y}));
}

TEST_F(DocumentTools, KeepCursors) {
  EXPECT_EQ(windows::CursorId(LoadCachedCursor(11, 101)), 101);
  EXPECT_EQ(windows::CursorId(LoadCachedCursor(11, 103)), 101);
  EXPECT_EQ(LoadCachedCursor(12, 7), nullptr);
}

}  // namespace
