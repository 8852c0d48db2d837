// Damaged variants of a file, the same ones in every run.
#pragma once

#include <random>
#include <string>

namespace test {

/// Cuts the file short, overwrites a few bytes, or repeats a piece of it somewhere else.
inline std::string Damaged(std::string file, unsigned variant) {
  std::minstd_rand random(variant + 1);
  const auto place = [&] { return file.empty() ? 0 : random() % file.size(); };
  switch (variant % 4) {
    case 0:
      file.resize(place());
      break;
    case 1:
      file.insert(place(), file.substr(place(), random() % 200));
      break;
    default:
      // Digits and delimiters do more harm than other bytes: they move offsets and open what is never closed.
      for (unsigned count = 1 + random() % 20; count > 0 && !file.empty(); --count)
        file[place()] = random() % 2 ? "0123456789<>[]()/R \n"[random() % 20] : static_cast<char>(random());
  }
  return file;
}

}  // namespace test
