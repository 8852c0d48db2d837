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
  /// To be made while the old structure still stands.
  OldTexts(QPD_Document* document, StructTextKind kind);

  std::vector<std::u16string> texts;
  /// Which of them the nearest element around each object has that has any.
  std::unordered_map<const QPD_PageObject*, size_t> textOf;
};

}  // namespace host
