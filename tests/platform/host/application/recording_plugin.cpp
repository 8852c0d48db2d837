/*
 * Registers callbacks of many kinds with the host and turns nearly every call into a line of text
 * in one shared list. PlugInMain hands out Handshake, which stores the host's manager and
 * registers Setup; Setup in turn names the procedures for exporting, initialising, building the
 * user interface and unloading. The callbacks pass their arguments to Hear, which uses the Text
 * overloads to write them and checks that the client data is right. Take hands the collected lines
 * to a test and empties the list, so a test usually calls it once to clear the past and again
 * after the action under test.
 */
#include "tests/platform/host/application/recording_plugin.h"

#include <memory>
#include <sstream>
#include <utility>

#include "platform/interface/action.h"
#include "platform/interface/annotation.h"
#include "platform/interface/application.h"
#include "platform/interface/application_extension.h"
#include "platform/interface/arrays.h"
#include "platform/interface/byte_string.h"
#include "platform/interface/document.h"
#include "platform/interface/file.h"
#include "platform/interface/function_tables.h"
#include "platform/interface/holders.h"
#include "platform/interface/page.h"
#include "platform/interface/records.h"
#include "platform/interface/ribbon.h"
#include "platform/interface/selection.h"
#include "platform/interface/tool.h"
#include "platform/interface/view.h"
#include "platform/interface/wide_string.h"
#include "platform/text/text.h"

namespace recording_plugin {
namespace {

// All callbacks append here in the order in which they are called, so a test can compare the order
// of events as well as their content. There is no lock.
std::vector<std::string> heard;
// Only the address counts: records carry it as client data and Hear compares it. The value is not
// read.
int clientData;

// The host fills a string that the plug-in owns, so the text is copied out before the string is
// destroyed.
std::string Text(QN_Document* document) {
  QS_WideString* name = WideStringNew();
  DocumentGetName(document, &name);
  const std::string text = text::ToUtf8(WideStringGetCStr(name));
  WideStringDestroy(name);
  return text;
}
std::string Text(QPD_Document* document) { return Text(DocumentFromPDFDocument(document)); }
std::string Text(QN_PageView* view) { return "page " + std::to_string(PageViewGetPageIndex(view)); }
std::string Text(QN_Page* page) { return "page " + std::to_string(PageGetIndex(page)); }
// The page is asked for at the moment of the call, so the line tells where the annotation is then.
std::string Text(QN_Annot* annotation) { return "annotation on " + Text(AnnotGetPage(annotation)); }
// The array functions come in as arguments, so one template serves arrays of words and of double
// words. The values 3 and 5 give "[3 5]": the bracket stands before the first value and a space
// before each later one.
template <typename Array, typename Size, typename At>
std::string List(Array* values, const Size& size, const At& at) {
  std::ostringstream text;
  for (int i = 0; i < size(values); ++i) text << (i ? ' ' : '[') << at(values, i);
  text << ']';
  return text.str();
}
std::string Text(QS_WordArray* values) { return List(values, WordArrayGetSize, WordArrayGetAt); }
std::string Text(QS_DWordArray* values) { return List(values, DWordArrayGetSize, DWordArrayGetAt); }
// A null array means that no single changes are known and gives "everywhere". Changes at positions
// 0 and 3 give "at 0 3".
std::string Text(QS_PtrArray* changes) {
  std::string text = changes ? "at" : "everywhere";
  for (int i = 0; changes && i < PtrArrayGetSize(changes); ++i) {
    text += ' ';
    text += std::to_string(PageObjectChangeGetPosition(static_cast<QN_PageObjectChange*>(PtrArrayGetAt(changes, i))));
  }
  return text;
}
std::string Text(IntPoint point) { return std::to_string(point.x) + "," + std::to_string(point.y); }
std::string Text(int value) { return std::to_string(value); }
std::string Text(uint32_t value) { return std::to_string(value); }
std::string Text(const char* text) { return text; }
// This takes the pointers without an overload of their own, such as windows, device contexts and
// void*. Their addresses differ from run to run, so the line tells only whether there was one.
template <typename Pointee>
std::string Text(Pointee* pointer) {
  return pointer ? "something" : "nothing";
}

/// Every procedure must get its record's client data first.
template <typename... Values>
void Hear(void* data, const char* event, Values... values) {
  // The line is put together from left to right, with a space before each value: Hear(data, "key",
  // 65u) gives "key 65".
  std::ostringstream line;
  // A wrong pointer spoils the line instead of stopping the run, so a comparison with the expected
  // text fails and shows which event was affected.
  if (data != &clientData) line << "WRONG CLIENT DATA ";
  line << event;
  ((line << ' ' << Text(values)), ...);
  heard.push_back(line.str());
}

// The records here are local variables or freed before the function ends. Their callbacks capture
// nothing, which lets them convert to plain function pointers; all they need comes through the
// client data.
void RegisterEvents() {
  const _qn_app_event_callbacks_ application{
      .clientData = &clientData,
      .themeChanged = [](void* data) { Hear(data, "theme changed"); },
      .floatingWindowsHidden = [](void* data) { Hear(data, "floating windows hidden"); },
      .exportTypesChanged = [](void* data) { Hear(data, "export types changed"); },
      .windowDestroyed = [](void* data, QN_Window* window) { Hear(data, "window destroyed", window); },
  };
  AppRegisterAppEventCallbacks(&application);

  // Freed at once: the host must keep a copy.
  auto documents = std::make_unique<_qn_doc_event_callbacks_>();
  documents->clientData = &clientData;
  documents->beforeSave = [](void* data, QN_Document* document) { Hear(data, "before save", document); };
  documents->closing = [](void* data, QN_Document* document) { Hear(data, "closing", document); };
  // The device context is written as "something" or "nothing", so the line shows whether one was
  // passed.
  documents->viewPainted = [](void* data, QN_DocView* view, HDC dc) {
    Hear(data, "painted", DocViewGetDocument(view), dc);
  };
  documents->reloaded = [](void* data, QN_Document* document) { Hear(data, "reloaded", document); };
  documents->securityChanged = [](void* data, QN_Document* document) { Hear(data, "security changed", document); };
  documents->contentReplaced = [](void* data) {
    Hear(data, "content replaced");
    return 0;
  };
  documents->pagesRenumbered = [](void* data) { Hear(data, "pages renumbered"); };
  documents->suspended = [](void* data) { Hear(data, "suspended"); };
  documents->resumed = [](void* data) { Hear(data, "resumed"); };
  // The line has the index as the host counts it, without adding one: index 3 gives "turned to
  // page 3".
  documents->pageViewChanged = [](void* data, QN_PageView* view) {
    Hear(data, "turned to", view);
    return 0;
  };
  documents->activated = [](void* data, QN_Document* document) { Hear(data, "activated", document); };
  documents->deactivated = [](void* data, QN_Document* document) {
    // The host is asked during the callback, so the line records whether the document still counts
    // as active at the moment it is told.
    Hear(data, "deactivated", document, AppGetActiveDocument() == document ? "still active" : "no longer active");
  };
  documents->annotationRemoved = [](void* data, QN_Document* document, QN_Annot* annotation, int kind) {
    Hear(data, "removed", document, annotation, kind);
  };
  documents->annotationAdded = [](void* data, QN_Document* document, QN_Annot* annotation, int kind) {
    Hear(data, "added", document, annotation, kind);
  };
  // The annotation is described by the page it is on now and followed by the page it left, for
  // example "moved a.pdf annotation on page 1 from page 0".
  documents->annotationMoved = [](void* data, QN_Document* document, QN_Annot* annotation, QN_Page* from) {
    Hear(data, "moved", document, annotation, "from", from);
  };
  AppRegisterDocEventCallbacks(documents.get());

  // The content callback gets the page view, the list of changes, which may be null, and a kind
  // that is written as a bare number.
  _qn_pageview_event_callbacks_ pageViews{
      .clientData = &clientData,
      .contentChanged = [](void* data, QN_PageView* view, QS_PtrArray* changes,
                           int kind) { Hear(data, "content changed on", view, changes, kind); },
  };
  AppRegisterNotifyCallbacks(&pageViews);

  _qn_winmsg_callbacks_ messages{
      .clientData = &clientData,
      .handle =
          [](void* data, MSG* message) {
            // Ordinary window messages leave no line, as they would drown the rest; only a call
            // without a message is noted. The answer is 0 in both cases.
            if (!message) Hear(data, "no message");
            return 0;
          },
  };
  AppRegisterWinMsgCallbacks(&messages);

  _qn_hostobj_callbacks_ object{
      .clientData = &clientData,
      .formFieldAdded = [](void* data, QN_Annot* annotation) { Hear(data, "form field added:", annotation); },
  };
  // Unlike the records above, this one is first wrapped in a callback object, and the object is
  // what gets registered.
  DocumentRegisterCallbackObject(CallbackObjectNew(&object));
}

// The callbacks that come before a change write only their name, those that come after it also the
// document and the pages. One page inserted at 2 gives "before insert" and then "inserted a.pdf 2
// 1". Replacing leaves its untyped argument out of the line, and the exchange of pairs has no
// callback before it.
void RegisterPageEvents() {
  _qn_page_event_callbacks_ pages{
      .clientData = &clientData,
      .beforeInsert = [](void* data, QN_Document*) { Hear(data, "before insert"); },
      .inserted = [](void* data, QN_Document* document, uint32_t first,
                     int count) { Hear(data, "inserted", document, first, count); },
      .beforeDelete = [](void* data, QN_Document*) { Hear(data, "before delete"); },
      .deleted = [](void* data, QN_Document* document, QS_WordArray* pages) { Hear(data, "deleted", document, pages); },
      .beforeReplace = [](void* data, QN_Document*) { Hear(data, "before replace"); },
      .replaced = [](void* data, QN_Document* document, uint32_t first, void*,
                     QS_WordArray* pages) { Hear(data, "replaced", document, first, pages); },
      .beforeExchange = [](void* data, QN_Document*) { Hear(data, "before exchange"); },
      .exchanged = [](void* data, QN_Document* document, uint32_t from,
                      uint32_t to) { Hear(data, "exchanged", document, from, to); },
      .beforeReload = [](void* data, QN_Document*) { Hear(data, "before reload"); },
      .reloaded = [](void* data, QN_Document* document, uint32_t page) { Hear(data, "page reloaded", document, page); },
      .beforeLoad = [](void* data, QN_Document*) { Hear(data, "before load"); },
      .loaded = [](void* data, QN_Document* document, uint32_t page) { Hear(data, "loaded", document, page); },
      .beforeMove = [](void* data, QN_Document*) { Hear(data, "before move"); },
      .moved = [](void* data, QN_Document* document, uint32_t destination,
                  QS_WordArray* pages) { Hear(data, "pages moved", document, destination, pages); },
      .exchangedPairs = [](void* data, QN_Document* document, QS_DWordArray* from,
                           QS_DWordArray* to) { Hear(data, "pairs exchanged", document, from, to); },
  };
  AppRegisterPageEventCallbacks(&pages);
}

// The tool, the panel and the action share the one client data. Those of their callbacks that only
// supply a name write no line, so the list does not depend on how often the host asks for it.
void RegisterServices() {
  const _qn_tool_callbacks_ tool{
      .clientData = &clientData,
      .activate = [](void* data) { Hear(data, "tool activated"); },
      .deactivate = [](void* data) { Hear(data, "tool deactivated"); },
      .keyDown =
          [](void* data, uint32_t key) {
            // The key and mouse callbacks of the tool all answer 1. The 64-bit argument of the
            // mouse callbacks is left out of the lines.
            Hear(data, "key", key);
            return 1;
          },
      .buttonDown =
          [](void* data, QN_PageView* view, uint64_t, IntPoint point) {
            Hear(data, "button down on", view, point);
            return 1;
          },
      .buttonUp =
          [](void* data, QN_PageView* view, uint64_t, IntPoint point) {
            Hear(data, "button up on", view, point);
            return 1;
          },
      .click =
          [](void* data, QN_PageView* view, uint64_t, IntPoint point) {
            Hear(data, "click on", view, point);
            return 1;
          },
      .mouseMove =
          [](void* data, QN_PageView* view, uint64_t, IntPoint point) {
            Hear(data, "pointer on", view, point);
            return 1;
          },
      .draw =
          [](void* data, QN_DocView* view, ToolPaintRecord* paint, QPD_RenderDevice* device) {
            // Both the device context in the paint record and the render device are noted, each as
            // "something" or "nothing", so a test can see which of them the host supplied.
            Hear(data, "tool draws", DocViewGetDocument(view), paint->deviceContext, device);
          },
  };
  // The name given here is the one by which the host's tools are searched, as in Find("Recorder").
  AppRegisterTool(ToolNew("Recorder", &tool));

  _qn_panel_callbacks_ panel{
      .clientData = &clientData,
      .createView = [](void* data, QPD_Document* document,
                       QN_Window* parent) { Hear(data, "create panel view", document, parent); },
      .destroyView = [](void* data, void*, QPD_Document* document) { Hear(data, "destroy panel view", document); },
      .showView =
          [](void* data, QPD_Document* document) {
            // The panel has no window of its own and gives the main frame as its view.
            Hear(data, "show panel", document);
            return AppGetMainFrame();
          },
      .hideView = [](void* data, QPD_Document* document) { Hear(data, "hide panel", document); },
      .writeName = [](void*, QS_ByteString* out) { ByteStringSetText(out, "ShowRecorder"); },
      .tabKey =
          [](void* data, int backward) {
            // The direction is returned as the answer, so a test can bring about either answer by
            // the direction it tabs in.
            Hear(data, "tab in panel", backward);
            return backward;
          },
  };
  AppRegisterPanel(&panel);

  // The action has a name, "Record_Action", and a different alias, "Record", so that a mix-up of
  // the two can be noticed.
  _qn_action_callbacks_ action{
      .clientData = &clientData,
      .name = [](void*, QS_ByteString* out) { ByteStringSetText(out, "Record_Action"); },
      .alias = [](void*, QS_ByteString* out) { ByteStringSetText(out, "Record"); },
      .execute =
          [](void* data, void* actionData, int interactive, uint32_t* status) {
            // The status and the return value are separate results: the status tells how the
            // action ended and is set on each run.
            Hear(data, "action", actionData, interactive);
            *status = kActionDone;
            return 1;
          },
      .afterRun = [](void* data) { Hear(data, "after action"); },
  };
  AppExtRegisterActionCommand(AppExtNewActionCommand(&action));
}

// One type is offered, so the procedures for its key, text and extension ignore which one is asked
// for and give fixed answers.
void RegisterSaveAsType() {
  const SaveAsTypeHandlerRecord type{
      .clientData = &clientData,
      .typeCount = [](void*) -> int64_t { return 1; },
      .typeKey =
          [](void*, int, QS_ByteString* out) {
            ByteStringSetText(out, "Record");
            return 1;
          },
      .displayText =
          [](void*, const char*, QS_WideString* out) {
            // The label for the user and the file pattern are parted by a bar, as in the filters
            // of Windows file dialogs.
            WideStringSetText(out, u"Record (*.rec)|*.rec");
            return 1;
          },
      .extension =
          [](void*, const char*, QS_WideString* out) {
            // The extension is given without its dot, unlike in the pattern above.
            WideStringSetText(out, u"rec");
            return 1;
          },
      .exportToFile =
          [](void* data, const char* type, const char16_t* path, uint32_t, uint32_t quiet) {
            // The key of the type and the quiet flag are written down, but not the path, which
            // differs from run to run when a test uses a temporary folder.
            Hear(data, "export", type, quiet);
            // It refuses to replace a file, and has the editor say so.
            QS_FileStream* old = FileStreamOpenRead(path);
            if (!old) {
              const HostHolder<FileAccessRelease> made(FileAccessNewForPath(path));
              FileAccessTakePlace(made);
            }
            FileStreamClose(old);
            return 1;
          },
  };
  AppRegisterSaveAsTypeHandler(&type);
}

// This registers all callbacks that need no user interface. The save type is left to
// CreateUserInterface.
int Initialise() {
  RegisterEvents();
  RegisterPageEvents();
  RegisterServices();
  return 1;
}

// The table is registered under a name and a version, and both are needed to find it again:
// Find("Recorder HFT", 1).
int Export() { return HFTManagerRegisterTable("Recorder HFT", 1, HFTManagerNewTable(3)); }

// The pieces are built from the outside in, as each call needs the result of the one before:
// category, panel, button and then the button's element, which takes the procedures.
void CreateUserInterface() {
  RegisterSaveAsType();
  QN_RibbonCategory* category = RibbonBarAddCategory(AppGetRibbonBar(0), "Recorder", u"Recorder");
  QN_RibbonPanel* panel = RibbonCategoryAddPanel(category, "RecorderPanel", u"Recorder", 0, -1);
  QN_RibbonElement* element = RibbonButtonGetElement(RibbonPanelAddButton(panel, 0, "RecorderButton", u"Record", -1));
  // The second procedure is called when the host lets go of the client data. It makes the line
  // "button released" that stands before "unload" when the plug-in leaves.
  RibbonElementSetClientData(element, &clientData, [](void* data) { Hear(data, "button released"); });
  RibbonElementSetClickProc(element, [](void* data) { Hear(data, "button clicked"); });
  // The state is worked out anew at each question: the button is enabled as long as some document
  // is active.
  RibbonElementSetEnabledProc(element, [](void*) -> int { return AppGetActiveDocument() != nullptr; });
}

// The host passes no client data here, so the line is added directly and not through Hear.
int Unload() {
  heard.push_back("unload");
  return 1;
}

// Nothing is registered with the editor yet. The record only receives the procedures, which the
// host calls when their turn comes.
int Setup(uint32_t, SetupRecord* record) {
  record->setName(record, "RecordingPlugin", u"Recorder");
  record->registerExport(record, Export);
  record->registerInitialise(record, Initialise);
  const _qn_ui_callbacks_ userInterface{.createUserInterface = CreateUserInterface};
  record->registerUserInterface(record, &userInterface);
  record->registerUnload(record, Unload);
  return 1;
}

// The manager and the plug-in's id are stored before Setup is registered, so they are in place for
// everything that Setup leads to. The manager is requested for the version that the host passed
// in.
int Handshake(uint32_t version, HandshakeRecord* record) {
  SetHostManager(record->getManager(version, record), record->getPluginId(record));
  record->registerSetup(record, Setup);
  record->declareVersionText(record, "1.0");
  return 1;
}

}  // namespace

// Only the two results are filled in and the host is not touched, so a caller can still turn the
// plug-in down after this call without anything to undo.
int PlugInMain(uint32_t* version, HandshakeProcedure* handshake) {
  *version = kInterfaceVersion;
  *handshake = Handshake;
  return 1;
}

// The list is moved out and replaced by an empty one in a single step, so a second call with no
// event in between gives an empty list.
std::vector<std::string> Take() { return std::exchange(heard, {}); }

}  // namespace recording_plugin
