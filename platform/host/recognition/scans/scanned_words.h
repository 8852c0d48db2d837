// Lays out anew the words that a program has read off a scanned page, as far as they run one way. The program placed
// each word by the ink that it saw, and the sheet may have lain aslant on the glass.
#pragma once

#include <vector>

#include "platform/host/recognition/scans/scanned_word.h"

namespace host {

class ScannedWords {
 public:
  /// `center` is the point that stays where it is when the page is laid straight.
  ScannedWords(std::vector<ScannedWord> words, const FloatPoint& center);

  const std::vector<ScannedWord>& All() const { return words_; }
  /// How far the sheet lies aslant, against the clock.
  double Slant() const { return slant_; }
  /// Whether the letters were stretched together with the blank behind them.
  bool coversBlank() const { return coversBlank_; }

 private:
  bool CoversBlank();
  bool StandOnInk();
  std::vector<ScannedRow> Lines();
  std::vector<ScannedRow> Rows();
  std::vector<ScannedRow> Parts(const std::vector<ScannedRow>& rows) const;
  void Straighten(const FloatPoint& center);
  void Turn(double slant, const FloatPoint& center);
  void Align(const std::vector<ScannedRow>& parts) const;
  void Widen(const std::vector<ScannedRow>& rows) const;

  std::vector<ScannedWord> words_;
  bool coversBlank_ = false;
  double slant_ = 0;
};

}  // namespace host
