/*
 * Keeps track of which drawing objects exist, and supplies the stock objects, pens and brushes.
 * The base class constructor and destructor enter and remove each object, so every derived kind is
 * covered without code of its own. IsLive answers from that record, and DeleteObject asks it
 * before it touches a handle.
 */
#include "platform/windows/drawing_objects.h"

#include <unordered_set>

#include "platform/windows/desktop.h"

namespace windows {
namespace {

struct Registry {
  std::unordered_set<const void*> objects;
  int ofCallers = 0;
};

// All objects that callers have to give back. The registry is never destroyed, since stock objects and static holders
// go later.
Registry& TheRegistry() {
  static Registry* registry = new Registry;
  return *registry;
}

}  // namespace

DrawingObject::DrawingObject(Ownership ownership) : ownership_(ownership) {
  TheRegistry().objects.insert(this);
  // Adds 1 for a caller's object and 0 for a system one. System objects are in the set as well, so
  // their handles count as live, but they never show up as leaks.
  TheRegistry().ofCallers += !BelongsToSystem();
}

DrawingObject::~DrawingObject() {
  TheRegistry().objects.erase(this);
  TheRegistry().ofCallers -= !BelongsToSystem();
}

// Only the address is looked up and the object is not read, so a pointer to a destroyed object can
// be passed.
bool IsLive(const DrawingObject* object) { return TheRegistry().objects.count(object) > 0; }

int LiveDrawingObjects() { return TheRegistry().ofCallers; }

}  // namespace windows

using namespace windows;

HGDIOBJ GetStockObject(int index) {
  constexpr auto kSystem = DrawingObject::Ownership::kSystem;
  // The stock objects are never destroyed, like all that the system owns.
  static GdiObject* whiteBrush = new Brush(RGB(255, 255, 255), true, kSystem);
  static GdiObject* blackBrush = new Brush(RGB(0, 0, 0), true, kSystem);
  static GdiObject* nullBrush = new Brush(RGB(0, 0, 0), false, kSystem);
  static GdiObject* blackPen = new Pen(PS_SOLID, 1, RGB(0, 0, 0), kSystem);
  static GdiObject* systemFont = new Font(16, kSystem);
  static GdiObject* guiFont = new Font(-11, kSystem);
  switch (index) {
    case WHITE_BRUSH:
      return whiteBrush;
    case BLACK_BRUSH:
      return blackBrush;
    case NULL_BRUSH:
      return nullBrush;
    case BLACK_PEN:
      return blackPen;
    case SYSTEM_FONT:
      return systemFont;
    case DEFAULT_GUI_FONT:
      return guiFont;
  }
  return nullptr;
}

bool DeleteObject(HGDIOBJ object) {
  // A selected object is refused, since a context still points to it; the caller has to select
  // another one first.
  if (!IsLive(object) || object->selections > 0) return false;
  // Deleting a system object reports success but leaves it in place, as other code shares it.
  if (!object->BelongsToSystem()) delete object;
  return true;
}

HPEN CreatePen(int style, int width, COLORREF color) { return new Pen(style, width, color); }

HBRUSH CreateSolidBrush(COLORREF color) { return new Brush(color); }
