#include "platform/kivra/key_codes.h"

#include "platform/windows/user.h"

namespace Kivra {
namespace {

/// Keys that follow each other in both numberings.
struct KeyRange {
  Key first;
  int count;
  int virtualKey;
};

constexpr KeyRange kRanges[] = {
    {kKeyBackspace, 2, 8},    {kKeyReturn, 1, VK_RETURN}, {kKeyShift, 3, VK_SHIFT},   {kKeyEscape, 1, VK_ESCAPE},
    {kKeySpace, 9, VK_SPACE}, {kKeyPrint, 1, 0x2A},       {kKeyInsert, 2, 0x2D},      {kKey0, 10, u'0'},
    {kKeyA, 26, u'A'},        {kKeyPad0, 10, 0x60},       {kKeyPadAsterisk, 6, 0x6A}, {kKeyF1, 24, 0x70},
    {kKeySlash, 1, 0xBF},     {kKeyAsterisk, 1, 0xDF},
};

}  // namespace

int VirtualKeyOf(Key key) {
  for (const KeyRange& range : kRanges)
    if (key >= range.first && key < range.first + range.count) return range.virtualKey + key - range.first;
  return 0;
}

Key KeyOfVirtualKey(int virtualKey) {
  for (const KeyRange& range : kRanges)
    if (virtualKey >= range.virtualKey && virtualKey < range.virtualKey + range.count)
      return static_cast<Key>(range.first + virtualKey - range.virtualKey);
  return kKeyNone;
}

Key KeyOf(char16_t character) {
  if (character >= u'0' && character <= u'9') return static_cast<Key>(kKey0 + character - u'0');
  if (character >= u'a' && character <= u'z') return static_cast<Key>(kKeyA + character - u'a');
  if (character >= u'A' && character <= u'Z') return static_cast<Key>(kKeyA + character - u'A');
  switch (character) {
    case u' ':
      return kKeySpace;
    case u'\n':
      return kKeyReturn;
    case u'\t':
      return kKeyTab;
    case u'/':
      return kKeySlash;
    case u'*':
      return kKeyAsterisk;
  }
  return kKeyNone;
}

std::u16string TextOf(Key key) {
  const int virtualKey = VirtualKeyOf(key);
  if (key >= kKeyA && key <= kKeyZ) return {static_cast<char16_t>(virtualKey - u'A' + u'a')};
  if (key >= kKeyPad0 && key < kKeyPad0 + 10) return {static_cast<char16_t>(virtualKey - 0x60 + u'0')};
  switch (key) {
    case kKeySlash:
    case kKeyPadSlash:
      return u"/";
    case kKeyAsterisk:
    case kKeyPadAsterisk:
      return u"*";
    case kKeyBackspace:
    case kKeyTab:
    case kKeyReturn:
    case kKeyEscape:
    case kKeySpace:
      return {static_cast<char16_t>(virtualKey)};
    default:
      return key >= kKey0 && key < kKey0 + 10 ? std::u16string{static_cast<char16_t>(virtualKey)} : std::u16string();
  }
}

}  // namespace Kivra
