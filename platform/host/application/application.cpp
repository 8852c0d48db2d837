/*
 * Holds the one editor of the process, with its documents, panels, events and registries. Open
 * puts a document into documents_, which owns it, and into open_, from which Forget takes it
 * again. A closed document stays in documents_ until the next Open or the end of the editor.
 * Activate is where the active document changes hands and listeners are told.
 */
#include "platform/host/application/application.h"

#include <cstdio>
#include <cstdlib>

#include "platform/interface/message_box.h"
#include "platform/windows/desktop.h"
#include "platform/windows/user.h"

namespace host {
namespace {

Application* current = nullptr;

User& Nobody() {
  static User nobody;
  return nobody;
}

}  // namespace

Application::Application(const std::string& folder, User* person)
    : user(person ? *person : Nobody()),
      userFolder(folder),
      preferences(userFolder.Path() + "/settings"),
      mainFrame_(windows::CreateWindow({.rect = {0, 0, 1280, 800}, .style = WS_VISIBLE, .procedure = {}})) {
  if (current) {
    std::fputs("Only one editor can exist at a time.\n", stderr);
    std::abort();
  }
  current = this;
  AddStandardRibbon(ribbon);
  windows::OnQuestion([this](const std::u16string& text) {
    Question question{.text = text, .title = {}, .buttons = Question::kYesNo, .checkBox = {}};
    return user.Answer(question) == kAnswerYes;
  });
}

Application::~Application() {
  // Documents close while listeners are still there to hear of it, since ForgetPlugins empties the
  // events. The main frame goes after the documents that were given it.
  CloseDocuments();
  ForgetPlugins();
  documents_.clear();
  DestroyWindow(mainFrame_);
  // The handler captured this editor, so it must not stay behind.
  windows::OnQuestion(nullptr);
  current = nullptr;
}

Application& Application::Get() {
  if (!current) {
    std::fputs("An operation of the editor was called while there is none.\n", stderr);
    std::abort();
  }
  return *current;
}

QN_Document* Application::Open(const std::string& path, const std::string& password, std::string* message) {
  std::unique_ptr<QPD_Document> pdf = QPD_Document::Open(path, password, nullptr, message);
  if (!pdf) return nullptr;
  std::erase_if(documents_, [](const auto& one) { return !one->IsOpen(); });
  QN_Document* document = documents_.emplace_back(new QN_Document(std::move(pdf), mainFrame_)).get();
  open_.push_back(document);
  // Brings in the panels added so far; AddPanel serves the documents that are already open.
  for (const auto& panel : panels_) document->Panels().Add(panel.get());
  return document;
}

void Application::CloseDocuments() {
  // With nothing active, Forget does not activate another document after each one that closes.
  Activate(nullptr);
  while (!open_.empty()) open_.back()->Close();
}

void Application::Activate(QN_Document* document) {
  if (document == active_ || (document && !document->IsOpen())) return;
  // Listeners are told before active_ changes, so during this call the old document is still the
  // active one.
  if (active_) events.documents.Tell(&_qn_doc_event_callbacks_::deactivated, active_);
  active_ = document;
  if (active_) events.documents.Tell(&_qn_doc_event_callbacks_::activated, active_);
}

QN_Document* Application::DocumentOf(const QPD_Document* pdf) const {
  if (!pdf) return nullptr;
  for (QN_Document* document : open_)
    if (document->Pdf() == pdf) return document;
  return nullptr;
}

void Application::Forget(QN_Document* document) {
  std::erase(open_, document);
  if (active_ != document) return;
  // Cleared first, so that Activate sends no deactivated event for the forgotten document. The
  // most recently opened one that remains takes over.
  active_ = nullptr;
  if (!open_.empty()) Activate(open_.back());
}

QN_Panel* Application::AddPanel(const _qn_panel_callbacks_& callbacks) {
  QN_Panel* panel = panels_.emplace_back(std::make_unique<QN_Panel>(callbacks)).get();
  for (QN_Document* document : open_) document->Panels().Add(panel);
  return panel;
}

bool Application::RemovePanel(QN_Panel* panel) {
  // The panel has to leave the open documents before the next line frees it.
  for (QN_Document* document : open_) document->Panels().Remove(panel);
  return std::erase_if(panels_, [&](const auto& one) { return one.get() == panel; }) > 0;
}

void Application::SetInFront(bool inFront) {
  events.documents.Tell(inFront ? &_qn_doc_event_callbacks_::resumed : &_qn_doc_event_callbacks_::suspended);
}

void Application::SetTheme(int kind) {
  theme.kind = kind;
  events.application.Tell(&_qn_app_event_callbacks_::themeChanged);
}

void Application::ShowFullScreen() { events.application.Tell(&_qn_app_event_callbacks_::floatingWindowsHidden); }

void Application::RenewExportEntries() { events.application.Tell(&_qn_app_event_callbacks_::exportTypesChanged); }

void Application::Send(MSG message) {
  // A message goes on to its window only when no listener has handled it.
  if (!events.messages.Tell(&_qn_winmsg_callbacks_::handle, &message)) DispatchMessageW(&message);
}

void Application::HandleMessages() {
  // Runs over a copy, since closing can call listeners that change documents_. The shared pointers
  // keep each document alive meanwhile.
  for (const std::shared_ptr<QN_Document>& document : std::vector(documents_))
    if (document->WaitsToClose()) document->Close();
  for (MSG message; windows::NextMessage(&message);) Send(message);
}

void Application::ForgetPlugins() {
  // Listeners go first, so that nothing below can still reach them through the events.
  events = {};
  while (!panels_.empty()) RemovePanel(panels_.back().get());
  tools.Reset();
  actions.Reset();
  saveAsTypes.Reset();
  htmlViews.Reset();
  ribbon = {};
  AddStandardRibbon(ribbon);
}

}  // namespace host
