// The base of dialogs and controls: an object with a window.
//
// The window is made with the object and is hidden at first for dialogs. It may go before the object does, when the
// host ends the window that it lies in: GetPlatformHandle then answers null, and calls that need the window do nothing.
// Nothing is drawn, so settings that only a screen would show are taken and not kept.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "platform/kivra/values/events.h"
#include "platform/kivra/values/kiv_object.h"
#include "platform/kivra/values/rect.h"
#include "platform/kivra/values/rgb_color.h"
#include "platform/windows/user.h"

namespace Kivra {

class BaseGUIObject;

enum class GUIType {
  kDialog,
  kLabel,
  kButton,
  kCheckBox,
  kRadioButton,
  kGroupBox,
  kEdit,
  kMultiLineEdit,
  kRichEdit,
  kComboBox,
  kButtonBox,
  kListBox,
  kTreeView,
  kTabWidget,
  kToolBar,
};

/// Called with each event. True when the event is done with; otherwise the object acts on it too.
using EventProcedure = std::function<bool(BaseGUIObject* sender, Event* event)>;

/// The answers of a filter, which gets a message before the dialog does.
enum MessageFilterResult {
  kLeftToHost = 0,
  kHandled = 1,
  kGoOn = 2,
};
using MessageFilter = std::function<int(MSG* message)>;

class KIVRA_API BaseGUIObject : public KIVObject {
 public:
  ~BaseGUIObject() override;

  GUIType Type() const;
  const std::u16string& GetName() const { return name_; }
  void SetName(const std::u16string& name);

  HWND GetPlatformHandle() const { return window_; }
  /// The window that was given as parent. It may have gone since.
  HWND GetParentWindow() const { return parentWindow_; }

  virtual void Show(bool visible, bool redraw = true);
  /// True when the object itself is shown. The window that it lies in may be hidden.
  bool IsVisible() const;
  virtual void Enable(bool enabled, bool redraw = true);
  bool IsEnabled() const;
  virtual void Update();
  virtual void Repaint();

  /// Shows the object and everything in it dark or light.
  virtual void SetSkinMode(bool dark, bool redraw = true);
  bool IsDark() const { return isDark_; }
  void SetBackgroundColor(const RGBColor& color) { background_ = color; }
  RGBColor GetBackgroundColor() const { return background_; }

  /// The width of the text. Every character has the same width.
  int GetWidthForText(const std::u16string& text) const;
  Point ClientToScreen(Point point) const;

  /// Sets the procedure that gets every event of this object first.
  void SetEventProcedure(EventProcedure procedure);
  /// Sets the filter that gets the messages for this object's window and those in it.
  void SetPreTranslateMessage(MessageFilter filter) { messageFilter_ = std::move(filter); }
  const MessageFilter& GetPreTranslateMessage() const { return messageFilter_; }

  /// Gives the event to the event procedure, then to the object itself. True when one of them is done with it. The
  /// object may be gone afterwards.
  bool Send(Event& event);

  // Keys that the event procedure does not hear of.
  /// Takes a key that is for something in front of the object, such as an open list or a label that is being edited.
  virtual bool TakeInnerKey(const KeyEvent&) { return false; }
  /// True when Return means something to the object. Otherwise it is for the dialog.
  virtual bool WantsReturn() const { return false; }

  /// The object of the window; null for a window that no object made.
  static BaseGUIObject* FromWindow(HWND window);

 protected:
  BaseGUIObject(GUIType type, KIVObject* parent);

  /// Made before a handler runs, it tells afterwards whether the object's window is still there. Meanwhile it holds the
  /// dialog that the object lies in, if that has shared owners.
  class KIVRA_API Lifeline {
   public:
    explicit Lifeline(const BaseGUIObject& object);
    bool Holds() const { return !window_ || IsWindow(window_); }

   private:
    HWND window_;
    std::shared_ptr<void> dialog_;
  };

  /// Makes the object's window.
  bool MakeWindow(HWND parent, const Rect& place, DWORD style, DWORD extendedStyle = 0);
  void EndWindow();
  /// Separates the object from its window, which stays and is returned. The object hears no more of it.
  HWND LetGoOfWindow();

  /// Acts on an event that the event procedure left alone. True when the object is done with it.
  virtual bool OnEvent(Event& event);
  /// Called when the user or the host wants the window closed.
  virtual void OnClose() {}

 private:
  friend class Dialog;
  friend class Layout;

  LRESULT OnMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam);

  GUIType type_;
  std::u16string name_;
  HWND window_ = nullptr;
  HWND parentWindow_ = nullptr;
  std::shared_ptr<EventProcedure> procedure_;
  MessageFilter messageFilter_;
  RGBColor background_;
  bool isDark_ = false;
};

}  // namespace Kivra
