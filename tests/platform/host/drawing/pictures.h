// Pictures that the host draws, and those of other programs to hold against them.
#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <fstream>
#include <string>
#include <utility>

#include "platform/host/drawing/bitmap.h"
#include "platform/host/pdf/document.h"
#include "platform/interface/bitmap.h"
#include "platform/interface/drawing.h"
#include "platform/interface/pdf_annotation.h"
#include "platform/interface/pdf_page.h"

namespace test {

/// A page as callers draw it: over the whole of a white bitmap, with its annotations.
inline QS_Bitmap DrawPage(QPD_Document* document, int index, int width, int height) {
  QPD_Page* page = PDFPageCreate();
  PDFPageLoad(page, document, document->Page(index), 1);
  QS_Bitmap bitmap;
  BitmapCreate(&bitmap, width, height, 24, 0, 0);
  BitmapClear(&bitmap, 0x00FFFFFF);
  QPD_RenderDevice* device = RenderDeviceNew();
  BitmapDeviceAttach(device, &bitmap, 0);
  const FloatMatrix matrix = PDFPageGetDisplayMatrix(page, 0, 0, width, height, 0);
  QPD_RenderContext* context = PDFRenderContextNew(page, 1);
  PDFRenderContextAddPage(context, page, matrix);
  QPD_AnnotList* annotations = PDFAnnotListNew(page);
  QPD_RenderOptions* options = PDFRenderOptionsNew();
  PDFAnnotListDisplay(annotations, page, context, 0, matrix, 1, options);
  PDFRenderContextRender(context, device, options, 0);
  PDFAnnotListRelease(annotations);
  RenderDeviceDestroy(device);
  PDFPageDestroy(page);
  return bitmap;
}

/// A portable pixmap, graymap or bitmap as other programs write it; empty when there is none.
inline QS_Bitmap ReadPixmap(const std::string& path) {
  QS_Bitmap picture;
  std::ifstream file(path, std::ios::binary);
  std::string kind;
  int width = 0;
  int height = 0;
  int highest = 1;
  file >> kind >> width >> height;
  if (kind != "P4") file >> highest;
  file.get();
  const int bits = kind == "P6" ? 24 : kind == "P5" ? 8 : 1;
  if (!file || !picture.Create(width, height, bits)) return {};
  if (bits == 1) picture.palette = {0xFFFFFFFF, 0xFF000000};
  for (int y = 0; y < height; ++y) {
    uint8_t* row = picture.Row(y);
    file.read(reinterpret_cast<char*>(row), (width * bits + 7) / 8);
    for (int x = 0; bits == 24 && x < width; ++x) std::swap(row[3 * x], row[3 * x + 2]);
  }
  return picture;
}

/// How much the mean colours of a square of 10 by 10 pixels differ at most, from 0 to 255. Programs smooth edges in
/// different ways: a row of pixels that an edge runs through counts for a tenth of a square. Infinite for different
/// sizes.
inline double LargestDifference(const QS_BitmapSource& one, const QS_BitmapSource& other) {
  constexpr int kSquare = 10;
  if (one.width != other.width || one.height != other.height) return INFINITY;
  // For each square of a row the sums of red, green and blue.
  std::vector<std::array<int, 3>> sums(one.width / kSquare + 1);
  std::vector<uint32_t> ours(one.width);
  std::vector<uint32_t> theirs(one.width);
  int largest = 0;
  for (int y = 0; y < one.height; ++y) {
    if (y % kSquare == 0) std::fill(sums.begin(), sums.end(), std::array<int, 3>{});
    one.ReadRow(y, ours.data());
    other.ReadRow(y, theirs.data());
    for (int x = 0; x < one.width; ++x)
      for (int i = 0; i < 3; ++i) sums[x / kSquare][i] += int(ours[x] >> 8 * i & 0xFF) - int(theirs[x] >> 8 * i & 0xFF);
    if (y % kSquare != kSquare - 1) continue;
    for (const std::array<int, 3>& sum : sums)
      for (const int channel : sum) largest = std::max(largest, std::abs(channel));
  }
  return double(largest) / (kSquare * kSquare);
}

}  // namespace test
