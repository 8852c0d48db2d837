// The numbers that an image of a PDF file is made of, before they mean colours.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "platform/interface/types.h"

namespace host {

struct Samples {
  int width = 0;
  int height = 0;
  int components = 0;
  /// The bits of a sample: 1, 2, 4, 8 or 16.
  int bits = 0;
  /// The rows, each of which begins at a whole byte. Data that ends early is filled up with zeros.
  std::string data;

  /// Makes room for a picture, all samples 0. False when it is empty or out of reach.
  bool Create(int newWidth, int newHeight, int newComponents, int newBits);
  int Highest() const { return (1 << bits) - 1; }
  size_t RowBytes() const { return (size_t(width) * components * bits + 7) / 8; }
  uint8_t* Row(int y) { return reinterpret_cast<uint8_t*>(data.data()) + RowBytes() * y; }
  const uint8_t* Row(int y) const { return reinterpret_cast<const uint8_t*>(data.data()) + RowBytes() * y; }
  /// Reads one row, sample after sample.
  void ReadRow(int y, uint16_t* values) const;
};

/// The last filter of an image if it decodes pictures, such as "DCTDecode"; empty otherwise.
std::string PictureFilter(QPD_Dictionary* image);

/// Undoes the filters of an image. `components` is the number that its colour space has; some formats say it
/// themselves. False for a size that is empty or out of reach, and without data.
bool ReadSamples(QPD_Dictionary* image, std::string_view data, int components, Samples* samples);

}  // namespace host
