/*
 * Tracks where text stands, but keeps the last shown operand unmeasured: a move or a new matrix
 * drops it, and a further show or `Place` measures it.
 */
#include "platform/host/content/text_cursor.h"

#include <utility>

#include "platform/host/content/shown_text.h"
#include "platform/host/fonts/font.h"

namespace host {

void TextCursor::Reset(const Matrix& matrix) {
  place_ = {matrix};
  unmeasuredState_ = nullptr;
}

void TextCursor::MoveLine(double x, double y) {
  place_.lineX += x;
  place_.lineY += y;
  place_.shiftX = place_.shiftY = 0;
  unmeasuredState_ = nullptr;
}

void TextCursor::Show(StatePtr state, ContentBytes operand) {
  // Counts the text shown before, whose width would be lost once the new text takes its place.
  Place();
  unmeasuredState_ = std::move(state);
  unmeasured_ = std::move(operand);
}

const TextPlace& TextCursor::Place() {
  if (!unmeasuredState_) return place_;
  const TextState& text = unmeasuredState_->text;
  const double width = MeasureShownText(unmeasured_.View(), text);
  if (text.font && text.font->IsVertical())
    place_.shiftY += width;
  else
    place_.shiftX += width * text.horizontalScale;
  // Cleared last, since `text` refers into this state.
  unmeasuredState_ = nullptr;
  return place_;
}

}  // namespace host
