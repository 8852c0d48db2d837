/*
 * Loads a tool cursor once per key and keeps the handle in a shared map. `UseOwnResources` has to
 * run before the first load.
 */
#include "common/page_tools/cursors.h"

#include <map>
#include <utility>

#include "platform/windows/mfc.h"

namespace accessibility_plugin {

namespace {

HINSTANCE__ resources = {.cursors = {kFrameCursor, kAddingCursor, kRemovingCursor, kOverBoxCursor}};

std::map<int, HCURSOR> cursors;

}  // namespace

void UseOwnResources() { AfxSetResourceHandle(&resources); }

HCURSOR CGeneralUtils::LoadCachedCursor(int key, int resourceId) {
  const auto [cursor, isNew] = cursors.try_emplace(key);
  // A failed load stays in the map as null and is not repeated.
  if (isNew) cursor->second = LoadCursorW(AfxGetResourceHandle(), resourceId);
  return cursor->second;
}

void DestroyCachedCursors() {
  // Emptying the map makes later requests load anew instead of returning destroyed handles.
  for (const auto& [key, cursor] : std::exchange(cursors, {})) {
    if (cursor) DestroyCursor(cursor);
  }
}

}  // namespace accessibility_plugin
