// Fonts made of pictures, as old TeX documents have them: they say neither how large their letters are nor how heavy,
// but show it.
#pragma once

#include "platform/host/fonts/font.h"
#include "platform/host/pdf/document.h"

namespace host {

class PicturedLetters {
 public:
  explicit PicturedLetters(const QPD_Font& font);

  /// How large the letters are at the font size 1, judged by their height; 0 without any.
  double Em() const { return em_; }
  /// True for upright strokes as thick as those of bold letters.
  bool AreBold(QPD_Document* document) const;

 private:
  const QPD_Font& font_;
  double em_ = 0;
  /// Otherwise their codes mean something else.
  bool areLetters_ = false;
};

}  // namespace host
