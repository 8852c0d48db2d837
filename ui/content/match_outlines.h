// Shows on the page what the element finder has found. The matches lie on one page; nothing happens without any.
#pragma once

#include <vector>

#include "engine/find/find.h"
#include "platform/windows/types.h"

namespace accessibility_plugin {

/// Outlines the matches. Called whenever a view of their document was painted.
void DrawMatches(QN_DocView* view, HDC deviceContext, const std::vector<lumarch::FindInfo>& matches);

/// Has the place of the matches painted anew in all views.
void InvalidateMatches(QN_Document* document, const std::vector<lumarch::FindInfo>& matches);

/// Scrolls to the matches in the active document, unless a part of them is in view.
void ScrollToMatches(QN_Document* document, const std::vector<lumarch::FindInfo>& matches);

}  // namespace accessibility_plugin
