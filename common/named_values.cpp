/*
 * Pairs translated names with file format values and looks up one by the other. Both getters split
 * texts at "|", and Find does the searching for both directions.
 */
#include "common/named_values.h"

#include <algorithm>

#include "common/standard_tag_types.h"
#include "common/text_pieces.h"
#include "common/translation.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

NamedValues NamedValues::GetTagTypes() {
  return {CGeneralUtils::SplitText(Translate(u"IDS_STR_TAG_TYPE"), u'|'), CGeneralUtils::GetStandardTagTypes()};
}

NamedValues NamedValues::GetLanguages() {
  return {CGeneralUtils::SplitText(Translate(u"IDS_STR_TAG_LANG"), u'|'),
          CGeneralUtils::SplitText(u"PT-BR|ZH|DA|NL|EN|EN-GB|EN-US|FI|FR|DE|IT|JA|KO|NO|ES|SV", u'|'), true};
}

int NamedValues::Find(const std::vector<std::u16string>& texts, const std::u16string& text) const {
  const auto isSame = [&](const std::u16string& one) { return ignoresCase ? EqualsNoCase(one, text) : one == text; };
  const size_t index = std::ranges::find_if(texts, isSame) - texts.begin();
  // A failed search gives texts.size(), which also ends as -1. With 5 names and 7 values, a match
  // at index 6 is -1 too, so GetValue stays within both lists.
  return index < std::min(names.size(), values.size()) ? static_cast<int>(index) : -1;
}

std::u16string NamedValues::GetValue(const std::u16string& text) const {
  const int index = Find(names, text);
  return index < 0 ? text : values[index];
}

int NamedValues::FindValue(const std::u16string& value) const { return Find(values, value); }

}  // namespace accessibility_plugin
