#include <cstring>

#include "platform/host/application/application.h"
#include "platform/host/application/attachments.h"
#include "platform/host/application/provide.h"
#include "platform/host/base/arrays.h"
#include "platform/host/base/strings.h"
#include "platform/interface/action.h"
#include "platform/interface/application_extension.h"
#include "platform/interface/html_view.h"
#include "platform/interface/preferences.h"
#include "platform/text/paths.h"
#include "platform/text/text.h"

/// The object of the message service. It holds nothing, since its texts go to the user at once.
struct QN_MessageDialog {};

namespace host {
namespace {

QPD_Document* ActivePdf() {
  QN_Document* document = Application::Get().ActiveDocument();
  return document ? document->Pdf() : nullptr;
}

void ProvideActionCommands(FunctionTables& tables) {
  tables.Provide(AppExtNewActionCommand,
                 [](_qn_action_callbacks_* record) { return Application::Get().actions.Add(record); });
  tables.Provide(AppExtReleaseActionCommand,
                 [](QN_ActionCommand* command) { Application::Get().actions.Remove(command); });
  tables.Provide(AppExtRegisterActionCommand, [](QN_ActionCommand* command) { command->registered = true; });
}

void ProvideActionParameters(FunctionTables& tables) {
  tables.Provide(ActionDataNew, [] { return Application::Get().actions.NewStore(); });
  tables.Provide(ActionDataLoad, [](QN_ActionData* store, void* actionData) {
    store->step = static_cast<ActionStep*>(actionData);
    store->dictionaries = store->step ? store->step->parameters : decltype(store->dictionaries)();
  });
  tables.Provide(ActionDataSave, [](QN_ActionData* store, QS_WideStringArray* keyPath) -> int {
    if (!store->step || !keyPath) return 0;
    const auto dictionary = store->dictionaries.find(keyPath->values);
    if (dictionary == store->dictionaries.end()) return 0;
    store->step->parameters[keyPath->values] = dictionary->second;
    return 1;
  });
  tables.Provide(ActionDataGetDict, [](QN_ActionData* store, QS_WideStringArray* keyPath) -> QN_ActionDict* {
    return keyPath ? &store->dictionaries[keyPath->values] : nullptr;
  });

  static constexpr auto set = [](QN_ActionDict* dictionary, QS_ByteString* key, QN_ActionDict::Value value) {
    if (dictionary && key) dictionary->values[key->bytes] = std::move(value);
  };
  tables.Provide(ActionDictSetBool,
                 [](QN_ActionDict* dictionary, QS_ByteString* key, int value) { set(dictionary, key, value != 0); });
  tables.Provide(ActionDictSetInt,
                 [](QN_ActionDict* dictionary, QS_ByteString* key, int value) { set(dictionary, key, value); });
  static constexpr auto setText = [](QN_ActionDict* dictionary, QS_ByteString* key, const char16_t* text, int kind) {
    set(dictionary, key, QN_ActionDict::Text{std::u16string(View(text)), kind});
  };
  tables.Provide(ActionDictSetText, setText);
  tables.Provide(ActionDictSetString, setText);
  tables.Provide(ActionDictGetInt, [](QN_ActionDict* dictionary, QS_ByteString* key, int otherwise) {
    const int* value = dictionary ? dictionary->Get<int>(View(key)) : nullptr;
    return value ? *value : otherwise;
  });
  tables.Provide(ActionDictGetBool, [](QN_ActionDict* dictionary, QS_ByteString* key, int otherwise) -> int {
    const bool* value = dictionary ? dictionary->Get<bool>(View(key)) : nullptr;
    return value ? *value : otherwise;
  });
  tables.Provide(
      ActionDictGetString,
      [](QN_ActionDict* dictionary, QS_ByteString* key, const char16_t* otherwise, QS_WideString** out) -> int {
        const auto* value = dictionary ? dictionary->Get<QN_ActionDict::Text>(View(key)) : nullptr;
        const int* number = dictionary ? dictionary->Get<int>(View(key)) : nullptr;
        Answer(out, value ? value->text : number ? text::Format(u"%d", *number) : std::u16string(View(otherwise)));
        return value || number;
      });
}

void ProvideCallbackObjects(FunctionTables& tables) {
  tables.Provide(CallbackObjectNew, [](_qn_hostobj_callbacks_* record) -> QN_CallbackObject* {
    return Application::Get().events.callbackObjects.emplace_back(new QN_CallbackObject{*record}).get();
  });
  tables.Provide(CallbackObjectDestroy, [](QN_CallbackObject* object) {
    std::erase_if(Application::Get().events.callbackObjects, [&](const auto& one) { return one.get() == object; });
  });
}

void ProvidePreferences(FunctionTables& tables) {
  tables.Provide(PreferencesSetInt, [](const char16_t* section, const char16_t* key, int value) {
    Application::Get().preferences.Set(View(section), View(key), value);
  });
  tables.Provide(
      PreferencesSetBinary, [](const char16_t* section, const char16_t* key, const void* data, uint32_t size) {
        if (!data) size = 0;
        Application::Get().preferences.Set(View(section), View(key), std::string(static_cast<const char*>(data), size));
      });
  tables.Provide(PreferencesSetString, [](const char16_t* section, const char16_t* key, const char16_t* text) {
    Application::Get().preferences.Set(View(section), View(key), std::u16string(View(text)));
  });
  tables.Provide(PreferencesGetInt, [](const char16_t* section, const char16_t* key, int otherwise) {
    const int* value = Application::Get().preferences.Get<int>(View(section), View(key));
    return value ? *value : otherwise;
  });
  tables.Provide(PreferencesGetBinary,
                 [](const char16_t* section, const char16_t* key, void** buffer, uint32_t* size) -> int {
                   const std::string* bytes = Application::Get().preferences.Get<std::string>(View(section), View(key));
                   if (!bytes || !buffer || !size) return 0;
                   char* copy = new char[bytes->size()];
                   std::memcpy(copy, bytes->data(), bytes->size());
                   *buffer = copy;
                   *size = static_cast<uint32_t>(bytes->size());
                   return 1;
                 });
  tables.Provide(
      PreferencesGetString,
      [](const char16_t* section, const char16_t* key, QS_WideString** out, const char16_t* otherwise) -> int {
        const auto* text = Application::Get().preferences.Get<std::u16string>(View(section), View(key));
        Answer(out, text ? *text : std::u16string(View(otherwise)));
        return text != nullptr;
      });
}

void ProvideHtmlViews(FunctionTables& tables) {
  tables.Provide(HtmlViewNew, [](const char16_t* path, QN_Window* window, const QN_HtmlViewCallbacks* record) {
    return Application::Get().htmlViews.Show(window, View(path), record);
  });
  tables.Provide(HtmlViewResize, [](QN_Window* window, int width, int height) {
    QN_HtmlView* view = Application::Get().htmlViews.Find(window);
    if (!view) return;
    view->width = width;
    view->height = height;
  });
  tables.Provide(HtmlViewShow, [](QN_Window* window, int show) {
    if (QN_HtmlView* view = Application::Get().htmlViews.Find(window)) view->visible = show != 0;
  });
}

// The message service takes texts only while nobody is there to read a message box.
void ProvideMessageService(FunctionTables& tables) {
  tables.Provide(AppExtNewMessageDialog, [] { return new QN_MessageDialog; });
  tables.Provide(AppExtDestroyMessageDialog, [](QN_MessageDialog* dialog) { delete dialog; });
  tables.Provide(AppExtShowMessageDialog, [](QN_MessageDialog*) -> int {
    return Application::Get().actions.IsUnattended() || Application::Get().saveAsTypes.IsExportingQuietly();
  });
  tables.Provide(AppExtSetMessageDialogText,
                 [](QN_MessageDialog*, int, QS_WideString* text) { Application::Get().user.Read(View(text)); });
}

void ProvideExportSettings(FunctionTables& tables) {
  tables.Provide(AppExtGetExportMode, [] { return Application::Get().exportMode; });
  tables.Provide(AppExtGetIgnoreStructure, []() -> int { return Application::Get().exportIgnoresStructure; });
  tables.Provide(AppExtProcessExportedFile, [](const char16_t*) { return 1; });
  tables.Provide(AppGetSaveFolder, [](QS_WideString** out) { Answer(out, std::u16string()); });
}

void ProvideHelp(FunctionTables& tables) {
  tables.Provide(AppExtGetLinkBase, [](const char16_t* key, QS_WideString** out) {
    const auto* address = Application::Get().preferences.Get<std::u16string>(u"LinkBases", View(key));
    Answer(out, address ? *address : std::u16string());
  });
  tables.Provide(AppExtOpenLink, [](const char16_t* link, const char16_t* caller) {
    Application::Get().helpLinks.push_back({std::u16string(View(link)), std::u16string(View(caller))});
    return 1;
  });
  tables.Provide(AppExtIsHelpDisabled, [](int) -> int { return Application::Get().helpDisabled; });
}

}  // namespace

void ProvideServices(FunctionTables& tables) {
  ProvideActionCommands(tables);
  ProvideActionParameters(tables);
  ProvideCallbackObjects(tables);
  ProvidePreferences(tables);
  ProvideHtmlViews(tables);
  ProvideMessageService(tables);
  ProvideExportSettings(tables);
  ProvideHelp(tables);
  tables.Provide(AppExtNormalizeNumber, [](const char16_t* text, int, int, QS_WideString** out) {
    std::u16string number(View(text));
    const size_t sign = number.find(Application::Get().decimalSign);
    if (sign != std::u16string::npos) number[sign] = u'.';
    Answer(out, std::move(number));
  });
  tables.Provide(AppExtIsHighContrast, []() -> int { return Application::Get().highContrast; });
  tables.Provide(AppExtNotifyDocumentChanged, [](QN_Document* document) { document->SetChanged(); });
  tables.Provide(AppExtTestDocument, [](QN_Document*) { return 0; });
  tables.Provide(AppExtHasAttachment, [](const char* name) -> int {
    QPD_Document* pdf = ActivePdf();
    return pdf && HasAttachment(*pdf, text::FromUtf8(View(name)));
  });
  tables.Provide(AppExtAttachFile, [](const char16_t* path, const char16_t* description, int) -> int {
    QPD_Document* pdf = ActivePdf();
    return pdf && AttachFile(*pdf, text::RealPath(View(path)), View(description));
  });
  tables.Provide(AppExtSelectTool, [](QN_Tool* tool, int) { Application::Get().tools.Activate(tool); });
}

}  // namespace host
