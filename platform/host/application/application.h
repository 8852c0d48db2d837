// The editor: its documents, and what plug-ins added to it. There is one at a time; a program may make one after the
// other.
//
// A document that was closed leaves its handles behind, which answer neutrally until another one is opened.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "platform/host/application/actions.h"
#include "platform/host/application/document.h"
#include "platform/host/application/events.h"
#include "platform/host/application/html_views.h"
#include "platform/host/application/panels.h"
#include "platform/host/application/preferences.h"
#include "platform/host/application/published_tables.h"
#include "platform/host/application/ribbon.h"
#include "platform/host/application/save_as_types.h"
#include "platform/host/application/tools.h"
#include "platform/host/application/user.h"
#include "platform/host/application/user_folder.h"

struct QN_Theme {
  static constexpr int kLight = 1;
  static constexpr int kDark = 2;

  int kind = kLight;
  // The colour as ARGB.
  uint32_t highlightTextColor = 0xFFFFFFFF;
  uint32_t Background() const { return kind == kDark ? 0xFF2D2D2D : 0xFFF5F5F5; }
};

namespace host {

struct HelpLink {
  std::u16string address;
  std::u16string caller;
};

class Application {
 public:
  /// Makes the editor. `userFolder` (a real path) keeps settings and other files of the user; without one they go with
  /// the editor. `user` must outlive the editor; null means that nobody is there.
  explicit Application(const std::string& userFolder = "", User* user = nullptr);
  ~Application();
  Application(const Application&) = delete;
  Application& operator=(const Application&) = delete;

  /// The editor. Stops the program when there is none.
  static Application& Get();

  /// Opens a file (a real path) without making it the active document. Null, with a text for people, when it cannot be
  /// opened.
  QN_Document* Open(const std::string& path, const std::string& password = "", std::string* message = nullptr);
  /// Closes all documents without saving.
  void CloseDocuments();
  /// Open documents in the order of opening.
  const std::vector<QN_Document*>& Documents() const { return open_; }
  QN_Document* ActiveDocument() const { return active_; }
  /// Makes the document the active one. With null no document is active.
  void Activate(QN_Document* document);
  /// The open document that shows the PDF document; null for any other value.
  QN_Document* DocumentOf(const QPD_Document* pdf) const;

  QN_Panel* AddPanel(const _qn_panel_callbacks_& callbacks);
  /// False when there is no such panel.
  bool RemovePanel(QN_Panel* panel);
  const std::vector<std::unique_ptr<QN_Panel>>& Panels() const { return panels_; }

  /// Called when the application loses the front to another one, and when it has it again.
  void SetInFront(bool inFront);
  void SetTheme(int kind);
  /// Shows the documents full-screen, without floating windows.
  void ShowFullScreen();
  /// Called when the user has changed what the ribbon offers for export.
  void RenewExportEntries();
  /// Gives the message to plug-ins first, then to its window.
  void Send(MSG message);
  /// Handles all waiting messages, painting included.
  void HandleMessages();

  /// Takes back everything that plug-ins registered, but for their published tables. All documents must be closed.
  void ForgetPlugins();

  QN_Window* MainFrame() const { return mainFrame_; }

  User& user;
  const UserFolder userFolder;
  Events events;
  Preferences preferences;
  QN_RibbonBar ribbon;
  Tools tools;
  Actions actions;
  SaveAsTypes saveAsTypes;
  HtmlViews htmlViews;
  PublishedTables tables;
  QN_Theme theme;
  bool highContrast = false;
  bool rightToLeft = false;
  /// The language in which the editor speaks to its user.
  std::u16string language = u"en-US";
  char16_t decimalSign = u'.';
  bool helpDisabled = false;
  bool pagesNamedByLabels = false;
  // The mode of the running export: 0 normal, 1 or 2 plain texts.
  int exportMode = 0;
  bool exportIgnoresStructure = false;
  /// The links to the help that were made; none is ever opened.
  std::vector<HelpLink> helpLinks;

 private:
  friend struct ::QN_Document;
  void Forget(QN_Document* document);

  QN_Window* mainFrame_;
  std::vector<std::unique_ptr<QN_Panel>> panels_;
  std::vector<std::shared_ptr<QN_Document>> documents_;  // closed ones too
  std::vector<QN_Document*> open_;
  QN_Document* active_ = nullptr;
};

}  // namespace host
