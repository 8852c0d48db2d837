// Some writers, TeX above all, print an accented letter as a letter and an accent over each other.
#pragma once

#include <string>
#include <string_view>

namespace host {

bool IsAccent(std::u16string_view text);
/// Returns the accented letter; empty when the texts are no letter and accent.
std::u16string Accented(std::u16string_view letter, std::u16string_view accent);

}  // namespace host
