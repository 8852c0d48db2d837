// The cursors of the page tools, which are resources of the plug-in.
#pragma once

#include "platform/windows/types.h"

namespace accessibility_plugin {

/// Makes the windows and cursors of the plug-in come from its own resources.
void UseOwnResources();

namespace CGeneralUtils {

/// The cursor that was loaded first under the key; null when there is no such resource.
HCURSOR LoadCachedCursor(int key, int resourceId);

}  // namespace CGeneralUtils

/// The cursors of the page tools, with their resource ids.
enum ToolCursor : int { kFrameCursor = 101, kAddingCursor = 103, kRemovingCursor = 104, kOverBoxCursor = 21001 };

inline HCURSOR LoadToolCursor(ToolCursor cursor) { return CGeneralUtils::LoadCachedCursor(cursor, cursor); }

void DestroyCachedCursors();

}  // namespace accessibility_plugin
