// What of a page is seen, and which way up.
#pragma once

#include "platform/host/base/matrix.h"
#include "platform/interface/types.h"

namespace host {

/// The greatest width and height in which a page is shown. With it pixel positions stay within their type.
inline constexpr float kLongestSide = 200000;

/// The crop box inside the media box, inherited ones included; a letter page when there is no usable one.
FloatRect VisibleBox(QPD_Document& document, QPD_Dictionary* page);
/// The rotation of the page, clockwise: 0, 90, 180 or 270.
int PageRotation(QPD_Document& document, QPD_Dictionary* page);
/// The matrix from page space to the turned page, with its upper left corner at (0, 0) and y downwards.
Matrix UprightMatrix(const FloatRect& box, int rotation);

}  // namespace host
