/*
 * Answers how a path is painted, and gives its outline and box. The path is kept as operator bytes
 * and parsed on each call, while the paint operator alone decides on filling, stroking and
 * closing.
 */
#include "platform/host/content/path_object.h"

#include <utility>

#include "platform/host/base/boxes.h"

namespace host {

PathObject::PathObject(StatePtr state, ContentBytes path, Operator paint)
    : CopiedPageObject(std::move(state)), path_(std::move(path)), paint_(paint) {}

// Decided by exclusion, so that operators which both fill and stroke answer true here and in
// IsStroked.
bool PathObject::IsFilled() const { return paint_ != Operator::kStroke && paint_ != Operator::kCloseStroke; }

bool PathObject::IsStroked() const { return paint_ != Operator::kFill && paint_ != Operator::kFillEvenOdd; }

bool PathObject::IsEvenOdd() const {
  return paint_ == Operator::kFillEvenOdd || paint_ == Operator::kFillStrokeEvenOdd ||
         paint_ == Operator::kCloseFillStrokeEvenOdd;
}

Path PathObject::Outline() const {
  Path path = ReadPath(path_.View());
  const bool closes = paint_ == Operator::kCloseStroke || paint_ == Operator::kCloseFillStroke ||
                      paint_ == Operator::kCloseFillStrokeEvenOdd;
  // These operators close the path without a closing among its own bytes, so one is added.
  if (closes && !path.empty()) path.push_back({PathSegment::kClose, {}});
  return path;
}

FloatRect PathObject::Measure() const {
  const Matrix user = state->UserMatrix();
  // Half of the line lies on each side of the path: a width of 4 widens the box by 2 in user
  // space.
  return Widened(BoxOf(ReadPath(path_.View()), user), IsStroked() ? state->lineWidth / 2 : 0, user);
}

}  // namespace host
