// How the programs of this folder open a file in the small editor.
#pragma once

#include <cstdio>
#include <cstdlib>
#include <string>

#include "platform/host/application/application.h"
#include "tests/tools/open.h"

/// As the one in open.h, for a document that the editor shows.
inline QN_Document* OpenOrExit(host::Application& editor, const std::string& path) {
  std::string message;
  QN_Document* document = editor.Open(path, "", &message);
  if (!document) {
    std::fprintf(stderr, "refused: %s\n", message.c_str());
    std::exit(kRefused);
  }
  return document;
}
