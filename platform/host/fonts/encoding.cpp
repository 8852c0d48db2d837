/*
 * Translates between the one-byte codes of simple fonts and characters, in both directions. Each
 * table holds 224 characters for the codes from 0x20 on, and U+FFFD marks a code without one. The
 * constructor takes an array of exactly 225 units, terminator included, so a table of another
 * length does not compile. At indexes the table, while CodeOf searches it from the front.
 */
#include "platform/host/fonts/encoding.h"

#include <algorithm>

namespace host {

namespace {

// The characters of the codes 0x20 to 0xFF.
constexpr char16_t kStandard[] =
    u" !\"#$%&’()*+,-./0123456789:;<=>?@ABCDEFGHIJKLMNOPQRSTUVWXYZ[\\]^_"
    u"‘abcdefghijklmnopqrstuvwxyz{|}~���������������������������������"
    u"�¡¢£⁄¥ƒ§¤'“«‹›ﬁﬂ�–†‡·�¶•‚„”»…‰�¿�`´ˆ˜¯˘˙¨�˚¸�˝˛ˇ—���������������"
    u"�Æ�ª����ŁØŒº�����æ���ı��łøœß����";
constexpr char16_t kWinAnsi[] =
    u" !\"#$%&'()*+,-./0123456789:;<=>?@ABCDEFGHIJKLMNOPQRSTUVWXYZ[\\]^_"
    u"`abcdefghijklmnopqrstuvwxyz{|}~•€•‚ƒ„…†‡ˆ‰Š‹Œ•Ž••‘’“”•–—˜™š›œ•žŸ"
    u"\u00A0¡¢£¤¥¦§¨©ª«¬\u00AD®¯°±²³´µ¶·¸¹º»¼½¾¿ÀÁÂÃÄÅÆÇÈÉÊËÌÍÎÏÐÑÒÓÔÕÖ×ØÙÚÛÜÝÞß"
    u"àáâãäåæçèéêëìíîïðñòóôõö÷øùúûüýþÿ";
constexpr char16_t kMacRoman[] =
    u" !\"#$%&'()*+,-./0123456789:;<=>?@ABCDEFGHIJKLMNOPQRSTUVWXYZ[\\]^_"
    u"`abcdefghijklmnopqrstuvwxyz{|}~�ÄÅÇÉÑÖÜáàâäãåçéèêëíìîïñóòôöõúùûü"
    u"†°¢£§•¶ß®©™´¨≠ÆØ∞±≤≥¥µ∂∑∏π∫ªºΩæø¿¡¬√ƒ≈∆«»…\u00A0ÀÃÕŒœ–—“”‘’÷◊ÿŸ⁄¤‹›ﬁﬂ"
    u"‡·‚„‰ÂÊÁËÈÍÎÏÌÓÔ�ÒÚÛÙıˆ˜¯˘˙˚¸˝˛ˇ";
constexpr char16_t kSymbol[] =
    u" !∀#∃%&∋()∗+,−./0123456789:;<=>?≅ΑΒΧΔΕΦΓΗΙϑΚΛΜΝΟΠΘΡΣΤΥςΩΞΨΖ[∴]⊥_"
    u"‾αβχδεφγηιϕκλμνοπθρστυϖωξψζ{|}∼���������������������������������"
    u"€ϒ′≤⁄∞ƒ♣♦♥♠↔←↑→↓°±″≥×∝∂•÷≠≡≈…⏐⎯↵ℵℑℜ℘⊗⊕∅∩∪⊃⊇⊄⊂⊆∈∉∠∇®©™∏√⋅¬∧∨⇔⇐⇑⇒⇓"
    u"◊〈®©™∑⎛⎜⎝⎡⎢⎣⎧⎨⎩⎪�〉∫⌠⎮⌡⎞⎟⎠⎤⎥⎦⎫⎬⎭�";
constexpr char16_t kDingbats[] =
    u" ✁✂✃✄☎✆✇✈✉☛☞✌✍✎✏✐✑✒✓✔✕✖✗✘✙✚✛✜✝✞✟✠✡✢✣✤✥✦✧★✩✪✫✬✭✮✯✰✱✲✳✴✵✶✷✸✹✺✻✼✽✾✿"
    u"❀❁❂❃❄❅❆❇❈❉❊❋●❍■❏❐❑❒▲▼◆❖◗❘❙❚❛❜❝❞�❨❩❪❫❬❭❮❯❰❱❲❳❴❵������������������"
    u"�❡❢❣❤❥❦❧♣♦♥♠①②③④⑤⑥⑦⑧⑨⑩❶❷❸❹❺❻❼❽❾❿➀➁➂➃➄➅➆➇➈➉➊➋➌➍➎➏➐➑➒➓➔→↔↕➘➙➚➛➜➝➞➟"
    u"➠➡➢➣➤➥➦➧➨➩➪➫➬➭➮➯�➱➲➳➴➵➶➷➸➹➺➻➼➽➾�";

}  // namespace

// The constructor and the tables are constexpr, so these objects are ready before the dynamic
// initialization of other static objects begins.
const Encoding Encoding::standard(kStandard);
const Encoding Encoding::winAnsi(kWinAnsi);
const Encoding Encoding::macRoman(kMacRoman);
const Encoding Encoding::symbol(kSymbol);
const Encoding Encoding::dingbats(kDingbats);

// The symbol and dingbats encodings are not found by a name; code that needs them uses the members
// directly.
const Encoding* Encoding::Find(std::string_view name) {
  if (name == "WinAnsiEncoding") return &winAnsi;
  if (name == "MacRomanEncoding") return &macRoman;
  if (name == "StandardEncoding") return &standard;
  return nullptr;
}

char16_t Encoding::At(uint8_t code) const {
  // Code 0x41 reads index 0x21, which is A in kWinAnsi.
  const char16_t character = code < kFirst ? kNone : characters_[code - kFirst];
  return character == kNone ? 0 : character;
}

int Encoding::CodeOf(char16_t character) const {
  const char16_t* end = characters_ + kCount;
  // The lowest code wins when a character stands more than once: the bullet of kWinAnsi gives
  // 0x7F, not 0x95.
  const char16_t* found = std::find(characters_, end, character);
  return found == end ? -1 : static_cast<int>(found - characters_) + kFirst;
}

}  // namespace host
