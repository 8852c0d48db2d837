// Documents of blank pages.
#pragma once

#include <string>

#include "tests/support/files.h"

namespace test {

/// Blank pages of 200 by 300 points. `information` is the content of the document's information dictionary.
inline std::string Pages(int count, const std::string& information = "") {
  std::string kids;
  for (int i = 0; i < count; ++i) kids += std::to_string(i + 4) + " 0 R ";
  std::vector<std::string> objects = {
      "<< /Type /Catalog /Pages 2 0 R >>",
      "<< /Type /Pages /Kids [" + kids + "] /Count " + std::to_string(count) + " /MediaBox [0 0 200 300] >>",
      "<< " + information + " >>",
  };
  for (int i = 0; i < count; ++i) objects.push_back("<< /Type /Page /Parent 2 0 R >>");
  return Pdf(objects, "/Info 3 0 R");
}

}  // namespace test
