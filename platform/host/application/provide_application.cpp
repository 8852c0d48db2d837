/*
 * Connects the application-wide operations of the host interface to the object that
 * Application::Get() returns. ProvideApplication hands one FunctionTables to a helper for each
 * group, from names and tools to themes and published tables, and adds the few operations that
 * belong to no group. The lambdas capture nothing, so what they know comes from their arguments
 * and from Application at the time of the call. Texts go out through Answer, and yes-or-no results
 * leave as int. Where an operation takes numbers or names that have no meaning here, they are
 * accepted and ignored.
 */
#include "platform/host/application/application.h"
#include "platform/host/application/provide.h"
#include "platform/host/base/strings.h"
#include "platform/interface/application.h"
#include "platform/interface/function_tables.h"
#include "platform/interface/panel_manager.h"
#include "platform/interface/theme.h"
#include "platform/interface/tool.h"
#include "platform/kivra/script.h"
#include "platform/text/paths.h"
#include "platform/text/text.h"
#include "platform/windows/gdi.h"

namespace host {
namespace {

void ProvideNames(FunctionTables& tables) {
  tables.Provide(AppGetName, [](QS_ByteString** out) { Answer(out, "editor"); });
  tables.Provide(AppGetVersion, [](QS_WideString** out) { Answer(out, u"1.0.0.0"); });
  tables.Provide(AppGetTitle, [](QS_WideString** out) { Answer(out, u"PDF Editor"); });
  tables.Provide(AppGetProducerText, [](QS_ByteString** out) { Answer(out, "PDF Editor 1.0"); });
  tables.Provide(AppGetUILanguage, [](QS_WideString** out) { Answer(out, Application::Get().language); });
  tables.Provide(AppIsRightToLeftUI, []() -> int { return Application::Get().rightToLeft; });
  // The font is static because the caller gets a pointer to it that must stay valid after the
  // call. A negative lfHeight means the height of the characters and not of the whole cell; the
  // members not named here are zero.
  tables.Provide(AppGetUIFont, []() -> const LOGFONTW* {
    static const LOGFONTW font{.lfHeight = -12, .lfFaceName = u"Sans"};
    return &font;
  });
  // Callers expect paths in the Windows form, so the real path is converted on its way out.
  tables.Provide(AppGetUserDataFolder,
                 [](QS_WideString** out) { Answer(out, text::WindowsPath(Application::Get().userFolder.Path())); });
  // Colour profiles lie below it, in "icc".
  tables.Provide(AppGetDataFolder, [](QS_WideString** out) { Answer(out, text::WindowsPath("/usr/share/color")); });
  tables.Provide(LocaleGetLanguageName, [](QS_WideString** out) { Answer(out, Application::Get().language); });
  // Each call makes a new QS_WideString and keeps no pointer to it, so it belongs to the caller. A
  // null format gives an empty text instead of reaching text::Format.
  tables.Provide(LocaleFormatCounts, [](const char16_t* format, int current, int total) {
    return new QS_WideString{format ? text::Format(format, current, total) : std::u16string()};
  });
}

void ProvideTools(FunctionTables& tables) {
  // The tool joins the application's collection here, before it is registered. The pointer
  // returned is the handle that the other tool operations take, until ToolDestroy removes it.
  tables.Provide(ToolNew, [](const char* name, const _qn_tool_callbacks_* record) {
    return Application::Get().tools.Add(View(name), record);
  });
  tables.Provide(ToolDestroy, [](QN_Tool* tool) { Application::Get().tools.Remove(tool); });
  // Only sets a mark on the tool, which ToolNew has already added to the collection.
  tables.Provide(AppRegisterTool, [](QN_Tool* tool) { tool->registered = true; });
  tables.Provide(AppGetToolByName, [](const char* name) { return Application::Get().tools.Find(View(name)); });
  // The result is read back after the attempt: it is 1 only if the given tool is the active one
  // afterwards. A caller that passes null thus gets 1 when no tool is active in the end.
  tables.Provide(AppSetActiveTool, [](QN_Tool* tool, int) -> int {
    Application::Get().tools.Activate(tool);
    return Application::Get().tools.Active() == tool;
  });
  tables.Provide(AppGetActiveTool, [] { return Application::Get().tools.Active(); });
  // Reports nothing to the caller, who has to ask AppGetActiveTool to learn whether the name led
  // to a tool.
  tables.Provide(AppSetActiveToolByName, [](const char* name, int) {
    Application::Get().tools.Activate(Application::Get().tools.Find(View(name)));
  });
}

void ProvideRegistrations(FunctionTables& tables) {
  // Each kind of event has its own list in Application::events, and the record's type decides
  // which one it joins. The lists for documents, page views, pages and messages return a result to
  // the caller; this one does not.
  tables.Provide(AppRegisterAppEventCallbacks,
                 [](const _qn_app_event_callbacks_* record) { Application::Get().events.application.Add(record); });
  tables.Provide(AppRegisterDocEventCallbacks, [](_qn_doc_event_callbacks_* record) -> int {
    return Application::Get().events.documents.Add(record);
  });
  tables.Provide(AppRegisterNotifyCallbacks, [](_qn_pageview_event_callbacks_* record) -> int {
    return Application::Get().events.pageViews.Add(record);
  });
  tables.Provide(AppRegisterPageEventCallbacks,
                 [](_qn_page_event_callbacks_* record) -> int { return Application::Get().events.pages.Add(record); });
  tables.Provide(AppRegisterWinMsgCallbacks,
                 [](_qn_winmsg_callbacks_* record) -> int { return Application::Get().events.messages.Add(record); });
  // This record and the one for a panel are passed on by reference, so neither may be null.
  tables.Provide(AppRegisterSaveAsTypeHandler,
                 [](const SaveAsTypeHandlerRecord* record) { Application::Get().saveAsTypes.Add(*record); });
  // The pointer returned is what AppUnregisterPanel later needs to remove the panel.
  tables.Provide(AppRegisterPanel, [](_qn_panel_callbacks_* record) { return Application::Get().AddPanel(*record); });
  tables.Provide(AppUnregisterPanel, [](QN_Panel* panel) -> int { return Application::Get().RemovePanel(panel); });
}

void ProvideOpenDocuments(FunctionTables& tables) {
  tables.Provide(AppCountDocuments, [] { return static_cast<int>(Application::Get().Documents().size()); });
  tables.Provide(AppGetDocument, [](int index) -> QN_Document* {
    const std::vector<QN_Document*>& documents = Application::Get().Documents();
    // The size is cast to int so that a negative index is compared as a negative number. With
    // three documents, 0 to 2 give a document, while -1 and 3 give null.
    return index >= 0 && index < static_cast<int>(documents.size()) ? documents[index] : nullptr;
  });
  tables.Provide(AppGetActiveDocument, [] { return Application::Get().ActiveDocument(); });
  tables.Provide(AppSetActiveDocument, [](QN_Document* document) { Application::Get().Activate(document); });
  // The caller hands over the item together with its record. When there is no open document to
  // hold the step, the item is released here at once, since nobody else would do it; a record
  // without a release function is simply dropped.
  tables.Provide(AppAddUndoItem, [](const char16_t* title, QN_Document* document, int, HostUndoRecord* record) {
    if (!record) return;
    if (!document || !document->IsOpen()) {
      if (record->release) record->release(record->item);
      return;
    }
    // Comes before the push, so the document counts as changed even when Push refuses the step.
    document->SetChanged();
    if (!document->Undo().Push(std::u16string(View(title)), *record))
      Kivra::Script::Instance().ReportProblem(u"An undo step was added while another one was running.");
  });
}

void ProvidePanels(FunctionTables& tables) {
  // Looks through the open documents for the one with this frame, since the panels belong to a
  // document and not to the application. A frame of no open document gives null.
  tables.Provide(PanelManagerFromFrame, [](QN_Window* frame) -> QN_PanelManager* {
    for (QN_Document* document : Application::Get().Documents())
      if (document->Frame() == frame) return &document->Panels();
    return nullptr;
  });
  // Shared by both operations below; being static, it can be used in their lambdas without a
  // capture. Hiding reports 1 whether or not the panel was shown, while showing reports what the
  // manager answers.
  static constexpr auto show = [](QN_PanelManager* manager, const char* name, int show, int activate) -> int {
    if (show) return manager->Show(View(name), activate);
    manager->Hide(View(name));
    return 1;
  };
  tables.Provide(PanelManagerShowPanel, [](QN_PanelManager* manager, const char* name, int isShown) {
    return show(manager, name, isShown, 1);
  });
  tables.Provide(PanelManagerShowPanelEx, [](QN_PanelManager* manager, const char* name, int isShown, int activate) {
    return show(manager, name, isShown, activate);
  });
  // A manager shows one panel at a time, so every name but that of the shown panel counts as
  // hidden, also a name that no panel has. The null check must come first, since the name is read
  // through the pointer.
  tables.Provide(PanelManagerIsPanelHidden, [](QN_PanelManager* manager, const char* name) -> int {
    return !manager->Shown() || manager->Shown()->name != View(name);
  });
}

void ProvideTheme(FunctionTables& tables) {
  tables.Provide(ThemeManagerGetCurrent, [] { return &Application::Get().theme; });
  // Does nothing, since a window's own colours are never seen.
  tables.Provide(ThemeApplyToWindow, [](QN_Theme*, QN_Window*) {});
  tables.Provide(ThemeGetKind, [](QN_Theme* theme) { return theme->kind; });
  tables.Provide(ThemeGetHighlightTextColor, [](QN_Theme* theme) { return theme->highlightTextColor; });
  // The name and number of the wanted colour are ignored: each request gets the background colour.
  tables.Provide(ThemeGetColor, [](QN_Theme* theme, const char16_t*, int) { return theme->Background(); });
}

void ProvidePublishedTables(FunctionTables& tables) {
  tables.Provide(HFTManagerNewTable, [](int entryCount) { return Application::Get().tables.New(entryCount); });
  tables.Provide(HFTManagerRegisterTable, [](const char* name, int version, QN_HFT* table) -> int {
    return Application::Get().tables.Publish(table, View(name), version);
  });
  tables.Provide(HFTManagerFindTable,
                 [](const char* name, int version) { return Application::Get().tables.Find(View(name), version); });
  // The last text has no influence, so this finds the same table as HFTManagerFindTable.
  tables.Provide(HFTManagerFindTableFor, [](const char* name, int version, const char16_t*) {
    return Application::Get().tables.Find(View(name), version);
  });
  // The table keeps its size: an index outside it is ignored, and HFTManagerGetEntry answers null
  // for it. In a table of four entries, 3 is stored, while 4 and -1 are not.
  tables.Provide(HFTManagerSetEntry, [](QN_HFT* table, int index, void* procedure) {
    if (index >= 0 && index < static_cast<int>(table->entries.size())) table->entries[index] = procedure;
  });
  tables.Provide(HFTManagerGetEntry, [](QN_HFT* table, int index) -> void* {
    return index >= 0 && index < static_cast<int>(table->entries.size()) ? table->entries[index] : nullptr;
  });
  tables.Provide(PluginLoaderLoad, [](const char16_t* name) { Application::Get().tables.Load(View(name)); });
}

}  // namespace

void ProvideApplication(FunctionTables& tables) {
  ProvideNames(tables);
  ProvideTools(tables);
  ProvideRegistrations(tables);
  ProvideOpenDocuments(tables);
  ProvidePanels(tables);
  ProvideTheme(tables);
  ProvidePublishedTables(tables);
  tables.Provide(AppGetMainFrame, [] { return Application::Get().MainFrame(); });
  tables.Provide(AppGetRibbonBar, [](int) { return &Application::Get().ribbon; });
  // Both ways to keep a text use one store.
  tables.Provide(AppSetProfileString, [](const char16_t* section, const char16_t* key, const char16_t* text) {
    // The text is stored as std::u16string, the very type that AppGetProfileString asks for. A
    // number or a block of bytes under the same section and key would be read there as absent.
    Application::Get().preferences.Set(View(section), View(key), std::u16string(View(text)));
  });
  tables.Provide(AppGetProfileString, [](const char16_t* section, const char16_t* key, QS_WideString** out) -> int {
    const std::u16string* text = Application::Get().preferences.Get<std::u16string>(View(section), View(key));
    // The caller gets a text in any case. Only the result tells a stored empty text, which gives
    // 1, from a missing one, which gives 0.
    Answer(out, text ? *text : std::u16string());
    return text != nullptr;
  });
  tables.Provide(AppShowPropertiesPage, [](const char16_t* page, const char16_t* dialog) -> int {
    Application::Get().user.ShowProperties(View(page), View(dialog));
    return 1;
  });
  // Does nothing, since the save dialog is the platform's own.
  tables.Provide(AppInitFileDialog, [](MFC_CFileDialog*, int) {});
  tables.Provide(AppFileDialogItemSelected,
                 [](const char16_t*, MFC_CFileDialog*, IFileDialog*, uint32_t, uint32_t, int, int) {});
}

}  // namespace host
