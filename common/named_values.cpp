#include "common/named_values.h"

#include <algorithm>

#include "common/standard_tag_types.h"
#include "common/text_pieces.h"
#include "common/translation.h"

namespace accessibility_plugin {

NamedValues NamedValues::GetTagTypes() {
  return {CGeneralUtils::SplitText(Translate(u"IDS_STR_TAG_TYPE"), u'|'), CGeneralUtils::GetStandardTagTypes()};
}

NamedValues NamedValues::GetLanguages() {
  return {CGeneralUtils::SplitText(Translate(u"IDS_STR_TAG_LANG"), u'|'),
          CGeneralUtils::SplitText(u"PT-BR|ZH|DA|NL|EN|EN-GB|EN-US|FI|FR|DE|IT|JA|KO|NO|ES|SV", u'|')};
}

std::u16string NamedValues::GetValue(const std::u16string& text) const {
  const size_t index = std::ranges::find(names, text) - names.begin();
  return index < std::min(names.size(), values.size()) ? values[index] : text;
}

int NamedValues::FindValue(const std::u16string& value) const {
  const size_t index = std::ranges::find(values, value) - values.begin();
  return index < std::min(names.size(), values.size()) ? static_cast<int>(index) : -1;
}

}  // namespace accessibility_plugin
