// What the library tells a widget's event procedure. Every record begins with its type, so that a procedure gets an
// `Event*` and looks at the type first.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "platform/kivra/values/api.h"
#include "platform/kivra/values/key.h"
#include "platform/kivra/values/point.h"
#include "platform/kivra/values/size.h"

namespace Kivra {

enum EventType : uint32_t {
  kTimer = 1,
  kMousePress = 2,
  kMouseRelease = 3,
  kMouseDoubleClick = 4,
  kMouseMove = 5,
  kKeyPress = 6,
  kKeyRelease = 7,
  kFocusIn = 8,
  kFocusOut = 9,
  /// The pointer left the widget: a MouseEvent whose point lies outside.
  kMouseLeave = 11,
  /// A dialog is about to be shown for the first time.
  kShow = 17,
  kContextMenu = 82,
};

// Bits of the mouse buttons that are down.
inline constexpr uint32_t kLeftButton = 1;
inline constexpr uint32_t kRightButton = 2;

/// The assignments are members of the library like all others, and handed out by name.
#define KIVRA_ASSIGNABLE(Record)    \
  Record(const Record&) = default;  \
  Record(Record&&) = default;       \
  Record& operator=(const Record&); \
  Record& operator=(Record&&)

struct KIVRA_API Event {
  explicit Event(uint32_t eventType) : type(eventType) {}
  KIVRA_ASSIGNABLE(Event);

  uint32_t GetType() const;

  uint32_t type;
};

// Records that add nothing to the type.
#define KIVRA_PLAIN_EVENT(Record)   \
  struct KIVRA_API Record : Event { \
    using Event::Event;             \
    KIVRA_ASSIGNABLE(Record);       \
  }

KIVRA_PLAIN_EVENT(ApplicationPaletteChangeEvent);
KIVRA_PLAIN_EVENT(ContextMenuEvent);
KIVRA_PLAIN_EVENT(HideEvent);
KIVRA_PLAIN_EVENT(LayoutsUpdatedEvent);
KIVRA_PLAIN_EVENT(MouseLeaveEvent);
KIVRA_PLAIN_EVENT(PaintEvent);
KIVRA_PLAIN_EVENT(PostPaintEvent);
KIVRA_PLAIN_EVENT(ShowEvent);
KIVRA_PLAIN_EVENT(WindowActivateEvent);
KIVRA_PLAIN_EVENT(WindowDeactivateEvent);
#undef KIVRA_PLAIN_EVENT

struct KIVRA_API FocusEvent : Event {
  using Event::Event;
  KIVRA_ASSIGNABLE(FocusEvent);

  bool GotFocus() const;
  bool LostFocus() const;
};

struct KIVRA_API ResizeEvent : Event {
  ResizeEvent(uint32_t eventType, const Size& before, const Size& now)
      : Event(eventType), oldSize(before), newSize(now) {}
  KIVRA_ASSIGNABLE(ResizeEvent);

  const Size& OldSize() const;
  const Size& NewSize() const;

  Size oldSize;
  Size newSize;
};

/// The point lies in the widget's own coordinates. A release tells the buttons that are still down.
struct KIVRA_API MouseEvent : Event {
  MouseEvent(uint32_t eventType, Point point, uint32_t buttonBits, uint32_t modifierBits)
      : Event(eventType), x(point.x), y(point.y), buttons(buttonBits), modifiers(modifierBits) {}
  KIVRA_ASSIGNABLE(MouseEvent);

  int32_t GetX() const;
  int32_t GetY() const;
  uint32_t GetButtons() const;
  uint32_t GetModifiers() const;

  int32_t x;
  int32_t y;
  uint32_t buttons;
  uint32_t modifiers;
};

struct KIVRA_API MouseWheelEvent : Event {
  MouseWheelEvent(uint32_t eventType, int16_t turned, Point point, uint32_t buttonBits, uint32_t modifierBits)
      : Event(eventType), delta(turned), position(point), buttons(buttonBits), modifiers(modifierBits) {}
  KIVRA_ASSIGNABLE(MouseWheelEvent);

  int16_t GetDelta() const;
  Point GetPos() const;
  uint32_t GetButtons() const;
  uint32_t GetModifiers() const;

  int16_t delta;
  Point position;
  uint32_t buttons;
  uint32_t modifiers;
};

struct KIVRA_API TimerEvent : Event {
  TimerEvent(uint32_t eventType, int32_t timer) : Event(eventType), timerId(timer) {}
  KIVRA_ASSIGNABLE(TimerEvent);

  int32_t TimerId() const;

  int32_t timerId;
};

/// The words are always copied as a whole. Only the sender knows what they mean.
struct KIVRA_API MovingEvent : Event {
  using Event::Event;
  KIVRA_ASSIGNABLE(MovingEvent);

  uint32_t payload[3] = {};
};

struct KIVRA_API DropEvent : Event {
  DropEvent(Point point, std::vector<std::u16string> files, uint32_t eventType);
  DropEvent(const DropEvent&);
  DropEvent(DropEvent&&);
  DropEvent& operator=(const DropEvent&);
  DropEvent& operator=(DropEvent&&);
  ~DropEvent();

  Point GetPosition() const;
  std::vector<std::u16string> GetFilePaths() const;

  Point position;
  std::vector<std::u16string> filePaths;
};

struct KIVRA_API KeyEvent : Event {
  KeyEvent(uint32_t eventType, Key pressed, uint32_t modifierBits, uint32_t platformKey, std::u16string typed)
      : Event(eventType), key(pressed), modifier(modifierBits), keyOrigPlatform(platformKey), text(std::move(typed)) {}
  KeyEvent(const KeyEvent&);
  KeyEvent(KeyEvent&&);
  KeyEvent& operator=(const KeyEvent&);
  KeyEvent& operator=(KeyEvent&&);

  Key GetKey() const;
  uint32_t GetModifier() const;
  /// The key's number in Windows.
  uint32_t GetKeyOrigPlatform() const;
  /// The text that the key types; empty for keys that only do something.
  const std::u16string& GetText() const;

  Key key;
  uint32_t modifier;
  uint32_t keyOrigPlatform;
  std::u16string text;
};

}  // namespace Kivra

struct KIVRA_API DpiChangeEvent : Kivra::Event {
  DpiChangeEvent(uint32_t eventType, int32_t dpi) : Event(eventType), currentDpi(dpi) {}
  KIVRA_ASSIGNABLE(DpiChangeEvent);

  int32_t GetCurDpi() const;

  int32_t currentDpi;
};

#undef KIVRA_ASSIGNABLE
