// How many bytes the streams of a document may unfold to, each for itself and once more for each page and form that
// reads it.
#pragma once

#include <string>

#include "platform/host/pdf/budget.h"
#include "platform/host/pdf/document.h"

namespace host {

class ByteBudget final : public DocumentPart {
 public:
  explicit ByteBudget(QPD_Document* document);
  explicit ByteBudget(int64_t most) : budget_(most) {}

  /// Calls `load` with the most bytes that the reader may have, and returns what it gives. Empty, and `isWhole` false,
  /// when that is more.
  template <typename Load>
  std::string Take(const void* reader, bool* isWhole, const Load& load) {
    const int64_t most = budget_.For(reader);
    std::string data = most > 0 ? load(static_cast<size_t>(most) + 1) : std::string();
    // When it is too much, all that is left is taken, so that nothing more is unfolded in vain.
    budget_.Note(reader, std::min(std::ssize(data), most));
    if (most > 0 && std::ssize(data) <= most) return data;
    if (isWhole) *isWhole = false;
    return {};
  }

 private:
  Budget budget_;
};

}  // namespace host
