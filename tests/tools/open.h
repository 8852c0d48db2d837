// How the programs of this folder open the file that they are about.
#pragma once

#include <cstdio>
#include <cstdlib>
#include <memory>
#include <string>

#include "platform/host/pdf/document.h"

/// Ends the program with this code, and a line that says why, when the file cannot be opened.
constexpr int kRefused = 3;

inline std::unique_ptr<QPD_Document> OpenOrExit(const std::string& path) {
  std::string message;
  std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "", nullptr, &message);
  if (!document) {
    std::fprintf(stderr, "refused: %s\n", message.c_str());
    std::exit(kRefused);
  }
  return document;
}
