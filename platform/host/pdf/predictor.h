// Undoes what a predictor did to rows of samples before they were compressed.
#pragma once

#include <qpdf/Pipeline.hh>
#include <vector>

namespace host {

class Predictor final : public Pipeline {
 public:
  /// The form of the rows, as "DecodeParms" has it.
  struct Layout {
    int predictor = 1;
    int columns = 1;
    int colors = 1;
    int bits = 8;
  };
  static bool Knows(const Layout& layout);

  Predictor(const Layout& layout, Pipeline* next);

  void write(const unsigned char* data, size_t length) override;
  /// Ends the data. A last row that is cut off counts as if zeros followed.
  void finish() override;

 private:
  bool IsPng() const { return layout_.predictor >= 10; }
  void PassRow();
  /// Undoes the prediction of a PNG row, which says first what it was predicted from.
  void UndoPng();
  /// Undoes the prediction of a TIFF row, where each sample was predicted from the one to the left.
  void UndoTiff();

  const Layout layout_;
  /// The number of bytes from one sample to the same one of the next column.
  const size_t step_;
  std::vector<unsigned char> row_;
  std::vector<unsigned char> above_;
  size_t filled_ = 0;
};

}  // namespace host
