// Side panels: what plug-ins registered, and which panel each document frame shows.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/interface/records.h"

struct QN_Panel {
  explicit QN_Panel(const _qn_panel_callbacks_& callbacks);

  _qn_panel_callbacks_ callbacks;
  /// The command name.
  std::string name;

  std::u16string Title() const;
};

/// The panels of one document. At most one is shown at a time.
struct QN_PanelManager {
  QN_PanelManager(QPD_Document* document, QN_Window* frame) : document_(document), frame_(frame) {}

  /// Makes a place for the panel in the frame and has its view created.
  void Add(QN_Panel* panel);
  /// Hides the panel when it is shown, and has its view destroyed.
  void Remove(QN_Panel* panel);
  void RemoveAll();

  /// Shows the panel, or shows it anew: its view looks at the document again. False when there is no such panel or it
  /// has nothing to show.
  bool Show(std::string_view name, bool activate);
  void Hide(std::string_view name);
  /// The shown panel; null when none is.
  QN_Panel* Shown() const { return shown_; }

  /// Presses Tab in the shown panel; false when the focus leaves it.
  bool PressTab(bool backward);

 private:
  struct Place {
    QN_Panel* panel;
    QN_Window* window;
  };

  const Place* Find(std::string_view name) const;
  void HideShown();

  QPD_Document* document_;
  QN_Window* frame_;
  std::vector<Place> places_;
  QN_Panel* shown_ = nullptr;
};
