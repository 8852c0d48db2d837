// What the old structure of a document says of the objects on its pages, such as their alternate texts.
#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "platform/host/pdf/document.h"
#include "platform/interface/types.h"

struct QPD_PageObject;

namespace host {

struct OldTexts {
  OldTexts() = default;
  /// Reads the texts. It must be made while the old structure still stands.
  OldTexts(QPD_Document* document, StructTextKind kind);

  std::vector<std::u16string> texts;
  /// The index of the text for each object: that of the nearest element around it that has one.
  std::unordered_map<const QPD_PageObject*, size_t> textOf;
};

}  // namespace host
