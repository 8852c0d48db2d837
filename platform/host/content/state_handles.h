// The graphics state, clip and text state of a page object as the plug-in holds them. They live as long as the object
// keeps its state.
#pragma once

#include "platform/host/content/graphics_state.h"
#include "platform/host/content/text_object.h"

namespace host {

inline QPD_GraphState* HandleOf(const GraphicsState* state) {
  return reinterpret_cast<QPD_GraphState*>(const_cast<GraphicsState*>(state));
}
inline GraphicsState* StateOf(QPD_GraphState* handle) { return reinterpret_cast<GraphicsState*>(handle); }

inline QPD_ClipPath* HandleOf(const Frame* frame) { return reinterpret_cast<QPD_ClipPath*>(const_cast<Frame*>(frame)); }
inline const Frame* FrameOf(QPD_ClipPath* handle) { return reinterpret_cast<const Frame*>(handle); }

/// The handle for the state of a text. It is the text object itself, since some answers depend on its matrix.
inline QPD_TextState* TextStateHandleOf(TextObject* text) { return reinterpret_cast<QPD_TextState*>(text); }
inline const TextObject* TextOf(QPD_TextState* handle) { return reinterpret_cast<const TextObject*>(handle); }

}  // namespace host
