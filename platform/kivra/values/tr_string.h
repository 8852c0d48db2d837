// A text in the user's language.
#pragma once

#include <string>

#include "platform/kivra/values/api.h"

namespace Kivra {

class KIVRA_API TrString {
 public:
  /// Looks the key up in a translation unit, which is loaded when it isn't yet. `fallback` stands in for a missing
  /// text.
  TrString(const std::u16string& unit, const std::u16string& key, const std::u16string& fallback);
  TrString(const TrString& other);
  TrString& operator=(const TrString& other);

  operator const std::u16string&() const;

 private:
  std::u16string key_;
  std::u16string text_;
};

}  // namespace Kivra
