// The tolerance for places on a page. What measures something else has a name and a value of its own.
#pragma once

/// A distance in points. A smaller one parts nothing: programs round places, and letters hang out of their boxes.
inline constexpr float kHair = 1;
