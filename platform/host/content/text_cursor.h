// Where the next character of a text object stands, while its operators are followed.
#pragma once

#include "platform/host/content/content_bytes.h"
#include "platform/host/content/graphics_state.h"
#include "platform/host/content/text_place.h"

namespace host {

class TextCursor {
 public:
  /// Goes to the start of a text object, or to where a matrix puts it.
  void Reset(const Matrix& matrix = {});
  /// Goes to another line, seen from the start of the present one.
  void MoveLine(double x, double y);
  /// Shows the operand of a show operator here, and goes behind it.
  void Show(StatePtr state, ContentBytes operand);

  const TextPlace& Place();

 private:
  TextPlace place_;
  /// Text whose width `place_` does not count yet: most text is followed by a move that makes measuring needless.
  StatePtr unmeasuredState_;
  ContentBytes unmeasured_;
};

}  // namespace host
