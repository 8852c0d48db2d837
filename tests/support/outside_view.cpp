#include "tests/support/outside_view.h"

#include <algorithm>
#include <cctype>
#include <cstdlib>
#include <filesystem>

namespace test {

namespace {

/// Samples in which anybody would see a difference; all when the sizes differ.
size_t CountDifferences(const std::string& a, const std::string& b) {
  constexpr int kVisible = 24;
  if (a.size() != b.size()) return std::max(a.size(), b.size());
  size_t count = 0;
  for (size_t i = 0; i < a.size(); ++i)
    count += std::abs(static_cast<unsigned char>(a[i]) - static_cast<unsigned char>(b[i])) > kVisible;
  return count;
}

}  // namespace

void OutsideView::Look() { before_ = Take(); }

OutsideView::View OutsideView::Take() {
  View view;
  const std::string file = folder_.Path("seen.pdf");
  if (!document_.SaveAs(file)) return view;
  // The first pages are enough for the edits of a series. Without "-raw" text that is painted twice is read once or
  // twice, as it happens to be cut.
  view.characters = Output("pdftotext -raw -q -l 4 " + file + " -");
  std::erase_if(view.characters, [](unsigned char character) { return std::isspace(character); });
  std::ranges::sort(view.characters);
  Output("pdftoppm -l 4 -r 40 " + file + " " + folder_.Path("page"));
  std::vector<std::filesystem::path> pictures;
  for (const auto& entry : std::filesystem::directory_iterator(folder_.Path("")))
    if (entry.path().extension() == ".ppm") pictures.push_back(entry.path());
  std::ranges::sort(pictures);
  for (const auto& picture : pictures) {
    view.pictures.push_back(Read(picture.string()));
    std::filesystem::remove(picture);
  }
  return view;
}

std::string OutsideView::FindDifference() {
  constexpr size_t kFew = 30;
  const View now = Take();
  std::string found;
  if (now.characters != before_.characters) found += "Other programs read other words. ";
  if (now.pictures.size() != before_.pictures.size()) return found + "Other programs see other pages. ";
  for (size_t i = 0; i < now.pictures.size(); ++i)
    if (const size_t count = CountDifferences(now.pictures[i], before_.pictures[i]); count > kFew)
      found += "Other programs see page " + std::to_string(i + 1) + " change: " + std::to_string(count) + " samples. ";
  return found;
}

}  // namespace test
