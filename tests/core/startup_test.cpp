// The plug-in comes into the editor and leaves it again.

#include <gtest/gtest.h>

#include "core/application.h"
#include "platform/interface/plugin_records.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"
#include "ui/table/table_editor_tool_handler.h"

namespace {

using accessibility_plugin::theApp;
using Names = std::vector<std::string>;

Names PanelNames(host::Application& application) {
  Names names;
  for (const auto& panel : application.Panels()) names.push_back(panel->name);
  return names;
}

Names CommandNames(host::Application& application) {
  Names names;
  for (const auto& command : application.actions.Commands()) {
    if (command->registered) names.push_back(command->name + " / " + command->alias);
  }
  return names;
}

/// Panels with their buttons, as "panel: button button".
Names CategoryContent(host::Application& application) {
  Names content;
  const QN_RibbonCategory* category = application.ribbon.Category("Ribbon_Category_Accessibility");
  if (!category) return content;
  for (const auto& panel : category->panels) {
    content.push_back(panel->name + ":");
    for (const auto& element : panel->elements) content.back() += " " + element->name;
  }
  return content;
}

Names ExportEntries(host::Application& application) {
  Names names;
  const QN_RibbonElement* button = application.ribbon.Find("Home_Export_RichText");
  if (!button) return names;
  for (const auto& item : button->items) names.push_back(item->name);
  return names;
}

void ExpectEverythingOnce(host::Application& application) {
  EXPECT_EQ(PanelNames(application), (Names{"ShowHideAccChecker", "ShowHideReport", "ShowHideAccContent",
                                            "ShowHideOrder", "ShowHideTags", "ShowHideAuTagReort"}));
  EXPECT_EQ(CommandNames(application),
            (Names{"Edit_Alt_Text / SetAlternateText", "Accessibility_Check_FullCheck / AccCheck:DoCheck",
                   "Accessibility_AutoTag_AutoDoc / Adobe:MakeAccessible",
                   "Accessibility_Setup_ReadOrder / TouchUpLayoutTool",
                   "Accessibility_Check_MakePDFUA / Convert to PDF/UA-1"}));
  EXPECT_EQ(CategoryContent(application),
            (Names{"Accessibility_Panel_AutoTag: Accessibility_AutoTag_AutoDoc Accessibility_AutoTag_AutoForm",
                   "Accessibility_Panel_Check: Accessibility_Check_FullCheck Accessibility_Check_Report",
                   "Accessibility_Panel_Setup: Accessibility_Setup_ReadOrder",
                   "Accessibility_Panel_AText: Accessibility_AText_AText",
                   "Accessibility_Panel_Area: Accessibility_Area_SetArea Accessibility_Area_SetOrder "
                   "Accessibility_Area_SetApply"}));
  EXPECT_EQ(ExportEntries(application), (Names{"Home_Export_ToAccbleText", "Home_Export_XML"}));
  for (const char* tool : {"FinderEle", "AccessibilityOrderTool", "AccessibilityAreaTool"}) {
    EXPECT_TRUE(application.tools.Find(tool)) << tool;
  }
}

TEST(Startup, TheLibraryComesAndGoes) {
  test::Editor editor(nullptr);
  host::Application& application = editor.Application();
  std::string message;
  for (int i = 0; i < 2; ++i) {
    auto plugin = host::PluginLibrary::Load(LUMARCH, &message);
    ASSERT_TRUE(plugin) << message;
    EXPECT_EQ(plugin->Name(), "VeltoInnerPluginLumarch");
    EXPECT_EQ(plugin->DisplayName(), u"Lumarch");
    EXPECT_EQ(plugin->Version(), "2026.2.0");
    const QN_HFT* table = application.tables.Find("Lumarch Extension HFT", 1);
    ASSERT_TRUE(table);
    EXPECT_EQ(table->entries.size(), 51u);
    EXPECT_EQ(table->entries[34], nullptr);
    ExpectEverythingOnce(application);
  }
  EXPECT_FALSE(application.tables.Find("Lumarch Extension HFT", 1));
}

TEST(Startup, TheLibraryShowsOnlyItsEntryAndSharedValueTypes) {
  const std::string names = test::Output("nm -DC --defined-only '" LUMARCH
                                         "' | cut -d' ' -f3- | "
                                         "grep -vE '^(Kivra::|KivraUtils::|TSTranslationUnit::|DpiChangeEvent::)'");
  EXPECT_EQ(names, "PlugInMain\nVeltoGetPluginSDKVersion\n");
}

TEST(Startup, AnotherInterfaceVersionIsRefused) {
  test::Editor editor(nullptr);
  uint32_t version = 0;
  HandshakeProcedure handshake = nullptr;
  ASSERT_EQ(PlugInMain(&version, &handshake), 1);
  EXPECT_EQ(version, 0x10000u);
  QN_HFTManager* manager = GetHostManager();
  HandshakeRecord record;  // calling any of its procedures would crash
  EXPECT_EQ(handshake(0x0FFFF, &record), 0);
  EXPECT_EQ(GetHostManager(), manager);
}

TEST(Startup, ASecondInitialisationReplacesTheFirst) {
  test::Editor editor;
  theApp.Init();
  theApp.CreateUI();
  ExpectEverythingOnce(editor.Application());
}

TEST(Startup, ToolsTellWhetherAPersonMayPickThem) {
  test::Editor editor;
  const auto ask = [](int (*procedure)(void*), void* tool) { return procedure ? procedure(tool) : -1; };
  std::string answers;
  for (const auto& tool : editor.Application().tools.All()) {
    const _qn_tool_callbacks_& calls = tool->callbacks;
    if (!calls.clientData) continue;
    answers += tool->name + " " + std::to_string(ask(calls.isAvailable, calls.clientData)) + " " +
               std::to_string(ask(calls.reserved120, calls.clientData)) + "\n";
  }
  EXPECT_EQ(answers,
            "FinderEle -1 0\nAccessibilityOrderTool 0 0\nAccessibilityAreaTool 0 0\nAccessibilityTableEditor 1 1\n");
}

TEST(Startup, BringsItsOwnExportButtonWhereTheEditorHasNone) {
  test::Editor editor(nullptr);
  host::Application& application = editor.Application();
  for (const auto& category : application.ribbon.categories) category->panels.clear();
  const auto plugin = host::PluginLibrary::Start(PlugInMain, nullptr);
  ExpectEverythingOnce(application);
  const QN_RibbonElement* button = application.ribbon.Find("Home_Export_RichText");
  ASSERT_TRUE(button);
  EXPECT_FALSE(button->title.empty() || button->tooltip.empty());
}

// The editor itself forgets a plug-in that leaves; the plug-in doesn't count on it.
TEST(Startup, TheCleanUpWithdrawsWhatCanBeWithdrawn) {
  test::Editor editor;
  host::Application& application = editor.Application();
  QN_Tool* tableTool = theApp.GetTableEditorToolHandler()->GetTool();
  EXPECT_STREQ(tableTool->name.c_str(), "AccessibilityTableEditor");
  EXPECT_EQ(application.saveAsTypes.All().size(), 2u);
  theApp.Cleanup();
  EXPECT_TRUE(application.saveAsTypes.All().empty());
  EXPECT_EQ(PanelNames(application), Names());
  EXPECT_EQ(CommandNames(application), Names());
  for (const char* tool : {"FinderEle", "AccessibilityOrderTool", "AccessibilityAreaTool"}) {
    EXPECT_FALSE(application.tools.Find(tool)) << tool;
  }
  EXPECT_EQ(tableTool->callbacks.clientData, nullptr);
  EXPECT_TRUE(application.events.callbackObjects.empty());
  // Events still arrive, and nobody minds.
  test::TemporaryFolder folder;
  editor.Open(
      folder.Write("a.pdf", test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
                                       "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 9 9] >>"})));
  application.SetTheme(QN_Theme::kDark);
  application.ActiveDocument()->Close();
}

}  // namespace
