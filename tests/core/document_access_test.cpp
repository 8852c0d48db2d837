// What the plug-in may do with a document, and what the ribbon shows of it.
#include "common/document_access.h"

#include <gtest/gtest.h>

#include <functional>

#include "core/application.h"
#include "platform/interface/pdf_document.h"
#include "tests/support/blank_pages.h"
#include "tests/support/editor.h"
#include "tests/support/host_calls.h"
#include "tests/support/sibling_plugins.h"
#include "ui/order/reading_order_area_tool_handler.h"

namespace {

using namespace accessibility_plugin;

// One way to protect a document and the answers expected for it. The protection is put into the
// file by qpdf, into its information dictionary, or onto the open document by protect.
struct Case {
  const char* what;
  bool readable;
  bool editable;
  bool exportable;
  /// The plug-in may change it right now.
  bool free;
  std::function<void(QN_Document&)> protect = [](QN_Document&) {};
  /// Options for qpdf.
  const char* encryption = nullptr;
  const char* information = "";
};

// qpdf heeds --accessibility=n only with the old 128-bit RC4 encryption, and refuses to write that
// without --allow-weak-crypto. The 256-bit encryption of the other cases would leave the document
// readable.
constexpr char kAllowNothing[] =
    "--allow-weak-crypto --encrypt '' owner 128 --modify=none --extract=n --accessibility=n --";

// Editable is about rights, free about this moment: the two locks take away only the second.
// Export is judged apart from both, so a document may be editable and still not exportable. A
// sensitivity label counts when the key starts with MSIP_LABEL_; the last case has that text in
// the middle of one key and lacks the final underscore in the other.
const Case kCases[] = {
    {"plain", true, true, true, true},
    {"not to be read", false, false, false, false, [](QN_Document& document) { document.restrictionState = 1; }},
    {"not to be edited", true, false, true, false, [](QN_Document& document) { document.restrictionState = 2; }},
    {"locked against edits", true, true, true, false, [](QN_Document& document) { document.editLocked = true; }},
    {"locked against changes", true, true, true, false, [](QN_Document& document) { document.modifyLocked = true; }},
    {"encrypted", true, true, true, true, {}, "--encrypt '' owner 256 --"},
    {"only forms may be filled in", true, false, true, false, {}, "--encrypt '' owner 256 --modify=form --"},
    {"nothing may be changed", true, false, true, false, {}, "--encrypt '' owner 256 --modify=none --"},
    {"nothing is allowed", false, false, false, false, {}, kAllowNothing},
    {"nothing may be taken out", true, true, false, true, {}, "--encrypt '' owner 256 --extract=n --"},
    {"rights managed", true, true, false, true,
     [](QN_Document& document) { document.securityHandler = u"RMS Encryption"; }},
    {"another security handler", true, true, true, true,
     [](QN_Document& document) { document.securityHandler = u"Standard"; }},
    {"sensitivity label", true, true, false, true, {}, nullptr, "/MSIP_LABEL_1f2e_Enabled (true)"},
    {"no sensitivity label", true, true, true, true, {}, nullptr, "/My_MSIP_LABEL_ (true) /MSIP_LABEL (true)"},
};

TEST(DocumentAccess, FollowsWhatProtectsTheDocument) {
  test::Editor editor;
  test::TemporaryFolder folder;
  for (const Case& one : kCases) {
    SCOPED_TRACE(one.what);
    std::string path = folder.Write("plain.pdf", test::Pages(1, one.information));
    if (one.encryption) {
      const std::string encrypted = folder.Path("encrypted.pdf");
      // Starts as a failure, so that a command which sets no status does not pass for a success.
      int status = -1;
      const std::string output = test::Output("qpdf " + path + " " + one.encryption + " " + encrypted, &status);
      ASSERT_EQ(status, 0) << output;
      path = encrypted;
    }
    QN_Document* document = editor.Open(path);
    ASSERT_TRUE(document);
    // Cases that give {} hold an empty function, and calling that would throw.
    if (one.protect) one.protect(*document);
    // This has no column in the table: it is expected to follow the restriction state alone,
    // whatever the encryption allows.
    EXPECT_EQ(IsActiveDocumentCheckable(), document->restrictionState != kRestrictedFromReading);
    EXPECT_EQ(IsActiveDocumentReadable(), one.readable);
    EXPECT_EQ(IsActiveDocumentEditable(), one.editable);
    EXPECT_EQ(IsExportAllowed(), one.exportable);
    // The editor's document and the PDF document inside it must give the same answer.
    EXPECT_EQ(CGeneralUtils::CanEditDocument(document), one.free);
    EXPECT_EQ(CGeneralUtils::CanEditPdfDocument(document->Pdf()), one.free);
    // The next case writes to the same file names, so the document must let go of them first.
    document->Close();
  }
}

TEST(DocumentAccess, AsksThePluginForSensitivityLabels) {
  test::Editor editor;
  test::TemporaryFolder folder;
  editor.Open(folder.Write("a.pdf", test::Pages(1)));
  // The label is known only to the other plug-in here. The file has none, so the refusal below can
  // come only from asking that plug-in.
  test::SiblingPlugins siblings(editor.Application());
  EXPECT_TRUE(IsExportAllowed());
  siblings.hasSensitivityLabel = true;
  EXPECT_FALSE(IsExportAllowed());
}

// No free program writes such a file, so the information dictionary stands in for the trailer.
TEST(DocumentAccess, KeepsDocumentsForCertainPeopleFromExport) {
  test::Editor editor;
  test::TemporaryFolder folder;
  test::HostCalls calls;
  // The /Encrypt entry written into the information dictionary is thus read as if it stood in the
  // trailer. The document has to be the active one, since it is looked up anew on each call.
  calls.Answer(ParserGetTrailer, [](QPD_Parser*) { return host::Application::Get().ActiveDocument()->Pdf()->Info(); });
  // Adobe.PubSec encrypts for the holders of certain certificates, while Standard works with
  // passwords and does not stop the export by itself.
  for (const auto& [handler, allowed] : {std::pair("Standard", true), std::pair("Adobe.PubSec", false)}) {
    editor.Open(folder.Write("a.pdf", test::Pages(1, "/Encrypt << /Filter /" + std::string(handler) + " >>")));
    EXPECT_EQ(IsExportAllowed(), allowed) << handler;
  }
}

TEST(DocumentAccess, RibbonShowsTheModeOfTheAreaTool) {
  test::Editor editor;
  test::TemporaryFolder folder;
  editor.Open(folder.Write("a.pdf", test::Pages(1)));
  QN_RibbonBar& ribbon = editor.Application().ribbon;
  // Looks the button up on each call, so it reports the state of that moment.
  const auto checked = [&](const char* name) { return ribbon.Find(name)->IsChecked(); };
  EXPECT_FALSE(checked("Accessibility_Area_SetArea"));
  // The text is announced before the tool is activated, since activating it is what brings the
  // text up.
  editor.Expect(u"Draw a rectangle");
  editor.Application().tools.Activate(theApp.GetAreaTool()->GetTool());
  EXPECT_TRUE(checked("Accessibility_Area_SetArea"));
  EXPECT_FALSE(checked("Accessibility_Area_SetOrder"));
  EXPECT_FALSE(checked("Accessibility_Area_SetApply"));
}

}  // namespace
