// The ribbon: categories of panels of elements, each found by its name. An element is a button, and one with items has
// a menu.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/interface/types.h"

struct QN_RibbonElement;

struct QN_RibbonButton {
  QN_RibbonElement* element;
  int option = 0;
};

struct QN_RibbonMenu {
  QN_RibbonElement* element;
};

struct QN_RibbonElement {
  QN_RibbonElement(std::string_view name, std::u16string_view title);
  ~QN_RibbonElement();
  QN_RibbonElement(const QN_RibbonElement&) = delete;
  QN_RibbonElement& operator=(const QN_RibbonElement&) = delete;

  const std::string name;
  std::u16string title;
  std::u16string tooltip;
  std::u16string keyTip;
  std::u16string largeIcon;
  std::u16string smallIcon;
  int option = 0;
  /// The letter of the shortcut, a capital one; 0 without one.
  int accelerator = 0;
  /// The state of an element without a procedure that tells it.
  bool enabled = true;

  void (*click)(void* clientData) = nullptr;
  int (*isEnabled)(void* clientData) = nullptr;
  int (*isChecked)(void* clientData) = nullptr;

  QN_RibbonButton button{this};
  QN_RibbonMenu menu{this};
  std::vector<std::unique_ptr<QN_RibbonElement>> items;

  /// Sets the value that the three procedures get. `release` is called when it is replaced or the element goes.
  void SetClientData(void* data, void (*release)(void* data));

  bool IsEnabled() const { return isEnabled ? isEnabled(clientData_) != 0 : enabled; }
  bool IsChecked() const { return isChecked && isChecked(clientData_) != 0; }
  /// Clicks the element; false when it is disabled.
  bool Click();

  QN_RibbonElement* AddItem(std::string_view itemName, std::u16string_view itemTitle);
  /// The element itself or one of its items; null when none has the name.
  QN_RibbonElement* Find(std::string_view wanted);

 private:
  void* clientData_ = nullptr;
  void (*release_)(void* data) = nullptr;
};

struct QN_RibbonPanel {
  const std::string name;
  std::u16string title;
  std::vector<std::unique_ptr<QN_RibbonElement>> elements;

  QN_RibbonElement* Element(std::string_view wanted) const;
  /// Adds an element at the position; at the end when that is out of range.
  QN_RibbonElement* AddElement(std::string_view elementName, std::u16string_view elementTitle, int position = -1);
};

struct QN_RibbonCategory {
  const std::string name;
  std::u16string title;
  std::vector<std::unique_ptr<QN_RibbonPanel>> panels;

  QN_RibbonPanel* Panel(std::string_view wanted) const;
  QN_RibbonPanel* AddPanel(std::string_view panelName, std::u16string_view panelTitle, int position = -1);
};

struct QN_RibbonBar {
  std::vector<std::unique_ptr<QN_RibbonCategory>> categories;

  QN_RibbonCategory* Category(std::string_view wanted) const;
  QN_RibbonCategory* AddCategory(std::string_view name, std::u16string_view title);
  /// The element or menu item of that name, wherever it is; null when there is none.
  QN_RibbonElement* Find(std::string_view name) const;
};

namespace host {

/// Adds the editor's own commands that plug-ins look for: the export entries of the File and Convert categories.
void AddStandardRibbon(QN_RibbonBar& bar);

}  // namespace host
