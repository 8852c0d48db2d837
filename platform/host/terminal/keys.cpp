/*
 * Translates key names into the numbers that the UI library and Windows use. Names are matched by
 * `FindLabel`, so case does not matter and a beginning is enough: "del" gives Delete.
 */
#include "platform/host/terminal/keys.h"

#include "platform/host/terminal/lines.h"
#include "platform/kivra/key_codes.h"

namespace host::terminal {

uint32_t ReadModifiers(const std::vector<std::u16string>& names) {
  uint32_t modifiers = 0;
  // Index 0 is Shift, and both other spellings mean Control. A name given twice does no harm,
  // since the bits are only combined.
  for (const std::u16string& name : names)
    modifiers |= FindLabel({u"Shift", u"Control", u"Ctrl"}, name, u"key to hold") == 0 ? Kivra::kModifierShift
                                                                                       : Kivra::kModifierControl;
  return modifiers;
}

int ReadKey(const std::u16string& name) {
  using namespace Kivra;
  constexpr struct {
    const char16_t* name;
    Key key;
  } kNamed[] = {{u"Return", kKeyReturn},    {u"Enter", kKeyReturn},  {u"Escape", kKeyEscape},
                {u"Tab", kKeyTab},          {u"Space", kKeySpace},   {u"Backspace", kKeyBackspace},
                {u"Delete", kKeyDelete},    {u"Insert", kKeyInsert}, {u"Left", kKeyLeft},
                {u"Right", kKeyRight},      {u"Up", kKeyUp},         {u"Down", kKeyDown},
                {u"Home", kKeyHome},        {u"End", kKeyEnd},       {u"PageUp", kKeyPageUp},
                {u"PageDown", kKeyPageDown}};
  constexpr int kFunctionKeys = 24;
  // Comes before the function keys, so that a lone "F" is the letter.
  if (name.size() == 1 && KeyOf(name[0]) != kKeyNone) return VirtualKeyOf(KeyOf(name[0]));
  // "F12" gives 12 and so `kKeyF1` + 11, which needs the function keys to be numbered in a row.
  // "Foo" gives 0 and "F25" is too large; both go on to the table, which refuses them.
  const int function = name.starts_with(u'F') || name.starts_with(u'f') ? ReadOrdinal(name.substr(1)) : 0;
  if (function >= 1 && function <= kFunctionKeys) return VirtualKeyOf(static_cast<Key>(kKeyF1 + function - 1));
  std::vector<std::u16string> names;
  for (const auto& named : kNamed) names.push_back(named.name);
  // `names` has the order of `kNamed`, so the index fits both. "Page" fits two keys and gives
  // PageUp, the earlier one.
  return VirtualKeyOf(kNamed[FindLabel(names, name, u"key")].key);
}

}  // namespace host::terminal
