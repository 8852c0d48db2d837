/*
 * Holds the fixed list of tag types that dialogs offer, for all callers to share.
 */
#include "common/standard_tag_types.h"

namespace accessibility_plugin {

const std::vector<std::u16string>& CGeneralUtils::GetStandardTagTypes() {
  // Made in the first call. A type put in between shifts all behind it, so the translated names
  // must shift too.
  static const std::vector<std::u16string> types = {
      u"Art",    u"Annot", u"BibEntry", u"BlockQuote", u"Caption",   u"Code", u"Div",  u"Document",
      u"Figure", u"Form",  u"Formula",  u"H",          u"H1",        u"H2",   u"H3",   u"H4",
      u"H5",     u"H6",    u"Index",    u"Lbl",        u"Link",      u"L",    u"LI",   u"LBody",
      u"Note",   u"P",     u"Part",     u"Quote",      u"Reference", u"Sect", u"Span", u"Table",
      u"TD",     u"TH",    u"TOC",      u"TOCI",       u"TR"};
  return types;
}

}  // namespace accessibility_plugin
