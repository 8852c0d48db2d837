#include "tests/support/outside_view.h"

#include <algorithm>
#include <cctype>
#include <cstdlib>
#include <filesystem>
#include <regex>

namespace test {

namespace {

// At a round resolution many coordinates lie right between two pixels, and their last digit decides.
constexpr double kSmall = 40.37;
constexpr double kLarge = 150.37;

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

void OutsideView::Save(const std::string& name) {
  // Where the document cannot be saved, nothing is seen.
  std::filesystem::remove(folder_.Path(name));
  document_.SaveAs(folder_.Path(name));
}

void OutsideView::Look() {
  Save("before.pdf");
  before_ = Read("before.pdf", kSmall);
}

OutsideView::View OutsideView::Read(const std::string& name, double resolution) const {
  View view;
  const std::string file = folder_.Path(name);
  // The first pages are enough for the edits of a series. Without "-raw" text that is painted twice is read once or
  // twice, as it happens to be cut.
  view.characters = Output("pdftotext -raw -q -l 4 " + file + " -");
  // Poppler puts marks of direction around each run of Arabic or Hebrew, whichever runs it finds.
  static const std::regex kDirections("\u202A|\u202B|\u202C");
  view.characters = std::regex_replace(view.characters, kDirections, "");
  std::erase_if(view.characters, [](unsigned char character) { return std::isspace(character); });
  std::ranges::sort(view.characters);
  Output("pdftoppm -l 4 -r " + std::to_string(resolution) + " " + file + " " + folder_.Path("page"));
  std::vector<std::filesystem::path> pictures;
  for (const auto& entry : std::filesystem::directory_iterator(folder_.Path("")))
    if (entry.path().extension() == ".ppm") pictures.push_back(entry.path());
  std::ranges::sort(pictures);
  for (const auto& picture : pictures) {
    view.pictures.push_back(test::Read(picture.string()));
    std::filesystem::remove(picture);
  }
  return view;
}

std::string OutsideView::FindDifference() {
  Save("now.pdf");
  std::string found = Compare(before_, Read("now.pdf", kSmall));
  // In small pictures neighbours share pixels. And now and then poppler draws fonts that are not embedded otherwise.
  constexpr int kMoreLooks = 2;
  for (int i = 0; i < kMoreLooks && !found.empty(); ++i)
    found = Compare(Read("before.pdf", kLarge), Read("now.pdf", kLarge));
  return found;
}

std::string OutsideView::Compare(const View& before, const View& now) {
  constexpr size_t kFew = 30;
  std::string found;
  if (now.characters != before.characters) found += "Other programs read other words. ";
  if (now.pictures.size() != before.pictures.size()) return found + "Other programs see other pages. ";
  for (size_t i = 0; i < now.pictures.size(); ++i)
    if (const size_t count = CountDifferences(now.pictures[i], before.pictures[i]); count > kFew)
      found += "Other programs see page " + std::to_string(i + 1) + " change: " + std::to_string(count) + " samples. ";
  return found;
}

}  // namespace test
