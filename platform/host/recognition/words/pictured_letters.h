// Fonts made of pictures, as old TeX documents have them: they say neither how large their letters are nor how heavy,
// but show it.
#pragma once

#include "platform/host/fonts/font.h"
#include "platform/host/pdf/document.h"

namespace host {

class PicturedLetters {
 public:
  explicit PicturedLetters(const QPD_Font& font);

  /// Returns how large the letters are at font size 1, judged by their height; 0 if there are none.
  double Em() const { return em_; }
  /// Whether the upright strokes are as thick as those of bold letters.
  bool AreBold(QPD_Document* document) const;

 private:
  const QPD_Font& font_;
  double em_ = 0;
  bool isUpsideDown_ = false;
  /// Whether the glyphs are as high as letters should be. Otherwise their codes mean something else.
  bool areLetters_ = false;
};

}  // namespace host
