#include "platform/kivra/values/events.h"

#define ASSIGNABLE(Record)                            \
  Record& Record::operator=(const Record&) = default; \
  Record& Record::operator=(Record&&) = default

ASSIGNABLE(DpiChangeEvent);
int32_t DpiChangeEvent::GetCurDpi() const { return currentDpi; }

namespace Kivra {

ASSIGNABLE(Event);
ASSIGNABLE(ApplicationPaletteChangeEvent);
ASSIGNABLE(ContextMenuEvent);
ASSIGNABLE(HideEvent);
ASSIGNABLE(LayoutsUpdatedEvent);
ASSIGNABLE(MouseLeaveEvent);
ASSIGNABLE(PaintEvent);
ASSIGNABLE(PostPaintEvent);
ASSIGNABLE(ShowEvent);
ASSIGNABLE(WindowActivateEvent);
ASSIGNABLE(WindowDeactivateEvent);
ASSIGNABLE(FocusEvent);
ASSIGNABLE(ResizeEvent);
ASSIGNABLE(MouseEvent);
ASSIGNABLE(MouseWheelEvent);
ASSIGNABLE(TimerEvent);
ASSIGNABLE(MovingEvent);
ASSIGNABLE(DropEvent);
ASSIGNABLE(KeyEvent);

uint32_t Event::GetType() const { return type; }

bool FocusEvent::GotFocus() const { return type == kFocusIn; }
bool FocusEvent::LostFocus() const { return type == kFocusOut; }

const Size& ResizeEvent::OldSize() const { return oldSize; }
const Size& ResizeEvent::NewSize() const { return newSize; }

int32_t MouseEvent::GetX() const { return x; }
int32_t MouseEvent::GetY() const { return y; }
uint32_t MouseEvent::GetButtons() const { return buttons; }
uint32_t MouseEvent::GetModifiers() const { return modifiers; }

int16_t MouseWheelEvent::GetDelta() const { return delta; }
Point MouseWheelEvent::GetPos() const { return position; }
uint32_t MouseWheelEvent::GetButtons() const { return buttons; }
uint32_t MouseWheelEvent::GetModifiers() const { return modifiers; }

int32_t TimerEvent::TimerId() const { return timerId; }

DropEvent::DropEvent(Point point, std::vector<std::u16string> files, uint32_t eventType)
    : Event(eventType), position(point), filePaths(std::move(files)) {}
DropEvent::DropEvent(const DropEvent&) = default;
DropEvent::DropEvent(DropEvent&&) = default;
DropEvent::~DropEvent() = default;
Point DropEvent::GetPosition() const { return position; }
std::vector<std::u16string> DropEvent::GetFilePaths() const { return filePaths; }

KeyEvent::KeyEvent(const KeyEvent&) = default;
KeyEvent::KeyEvent(KeyEvent&&) = default;
Key KeyEvent::GetKey() const { return key; }
uint32_t KeyEvent::GetModifier() const { return modifier; }
uint32_t KeyEvent::GetKeyOrigPlatform() const { return keyOrigPlatform; }
const std::u16string& KeyEvent::GetText() const { return text; }

}  // namespace Kivra
