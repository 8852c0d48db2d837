/*
 * Replaces the operator of each cut text by one operator per part and returns the content with its
 * object places brought up to date. FindCutTexts picks the texts whose parts are complete and in
 * sequence, sorted by their begin; CutTexts then copies the bytes between them in one pass and
 * lets AppendParts write the replacements. Afterwards the remaining objects are shifted, and all
 * are sorted by look again, the order that the search in FindCutTexts depends on.
 */
#include "platform/host/content/cut_texts.h"

#include <algorithm>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "platform/host/content/content_lexer.h"
#include "platform/host/content/content_syntax.h"
#include "platform/host/content/list_resources.h"
#include "platform/host/content/text_object.h"

namespace host {
namespace {

// A text as it was read, with the objects in the list that now show its pieces, in order.
struct CutText {
  ReadContent::Object whole;
  std::vector<const TextObject*> parts;
};

// Gives null for whatever is not a part, which also ends the search for a run. FindCutTexts may
// ask for the index just behind the last object.
const TextPart* PartAt(const QPD_PageObjectHolder& list, int index) {
  const QPD_PageObject* object = list.At(index);
  return object && object->Type() == kPageObjectText ? static_cast<const TextObject*>(object)->AsPart() : nullptr;
}

/// Finds the texts whose parts stand together in the order of the content.
std::vector<CutText> FindCutTexts(const QPD_PageObjectHolder& list, const ReadContent& read) {
  std::vector<CutText> texts;
  for (int i = 0; i < list.Count(); ++i) {
    const TextPart* first = PartAt(list, i);
    // A run is entered only at part 0, so each is looked at once.
    if (!first || first->index != 0) continue;
    const auto whole = std::ranges::lower_bound(read.objects, first->whole, {}, &ReadContent::Object::look);
    // The whole must have a place in the content, or there is no operator to replace.
    if (whole == read.objects.end() || whole->look != first->whole) continue;
    CutText text{*whole, {}};
    // Parts must follow each other without a gap. If part 0 stands at 4 in the list, part 1 must
    // stand at 5 and part 2 at 6.
    for (const TextPart* part = first; part && part->whole == first->whole && part->index == int(text.parts.size());
         part = PartAt(list, i + part->index + 1))
      text.parts.push_back(static_cast<const TextObject*>(list.At(i + part->index)));
    // With one part deleted or moved away the sizes differ, and the text is left as it is.
    if (static_cast<int>(text.parts.size()) == first->count) texts.push_back(std::move(text));
  }
  // The single copying pass and the binary searches in CutTexts need this order.
  std::ranges::sort(texts, {}, [](const CutText& text) { return text.whole.begin; });
  return texts;
}

/// Finds the operators that set a font. Words and the blanks between them ask for the same ones time and again.
class FontOperators {
 public:
  explicit FontOperators(QPD_PageObjectHolder* list) : names_(list) {}

  // The key holds the address of the font, so the resource must live as long as this object.
  // References returned earlier stay valid, since a std::map does not move its entries.
  const std::string& Of(const Resource& font, double size) {
    std::string& known = operators_[{&font, size}];
    if (known.empty()) {
      AppendName(&known, names_.NameOf("Font", font));
      AppendNumber(&known, size);
      AppendWord(&known, "Tf\n");
    }
    return known;
  }

 private:
  ListResources names_;
  std::map<std::pair<const Resource*, double>, std::string> operators_;
};

/// Appends the operators of the parts, and notes the place of each. Behind them font and mode are those of the whole
/// text again.
void AppendParts(const CutText& text, FontOperators& fonts, std::string* out,
                 std::vector<ReadContent::Object>* places) {
  const TextObject& first = *text.parts.front();
  const Resource* inForce = first.AsPart()->font.get();
  const auto setFont = [&](const Resource* font) {
    // A part without a font resource keeps the font in force. Otherwise an operator is written
    // only on a change, with the size of the first part.
    if (font && std::exchange(inForce, font) != font) *out += fonts.Of(*font, first.State().size);
  };
  int mode = first.State().renderMode;
  const auto setMode = [&](int next) {
    // For the modes 0, 0, 3 this writes "3 Tr" before the third part, and the reset after the loop
    // writes "0 Tr".
    if (std::exchange(mode, next) == next) return;
    AppendNumber(out, next);
    AppendWord(out, "Tr\n");
  };
  for (const TextObject* part : text.parts) {
    setFont(part->State().resource.get());
    setMode(part->State().renderMode);
    // Noted after font and mode are set, so the place covers the show operator alone. It counts
    // from the start of the new content, as `out` holds all of it.
    const auto begin = static_cast<uint32_t>(out->size());
    part->AppendShow(out);
    places->push_back({part->Look(), begin, static_cast<uint32_t>(out->size())});
    *out += '\n';
  }
  // The copied operators behind the text rely on its font and mode, not on those of the last part.
  setFont(first.AsPart()->font.get());
  setMode(first.State().renderMode);
}

}  // namespace

ReadContent CutTexts(QPD_PageObjectHolder& list, const ReadContent& read) {
  const std::vector<CutText> texts = FindCutTexts(list, read);
  if (texts.empty()) return read;

  ReadContent cut = read;
  std::string bytes;
  uint32_t copied = 0;
  // The wholes give way to their parts. An object with an empty range that begins at the same
  // place is kept.
  std::erase_if(cut.objects, [&](const ReadContent::Object& object) {
    return std::ranges::binary_search(texts, object.begin, {}, [](const CutText& text) { return text.whole.begin; }) &&
           object.end > object.begin;
  });
  std::vector<ReadContent::Object> parts;
  FontOperators fonts(&list);
  for (const CutText& text : texts) {
    bytes.append(*read.bytes, copied, text.whole.begin - copied);
    const std::string_view whole =
        std::string_view(*read.bytes).substr(text.whole.begin, text.whole.end - text.whole.begin);
    ContentLexer lexer(whole);
    lexer.NextOperator();
    // If the old operator also moved to the next line, that move is written separately, since the
    // parts only show text.
    AppendLineMove(&bytes, lexer);
    AppendParts(text, fonts, &bytes, &parts);
    copied = text.whole.end;
    // The shift is the sum up to here: if a text at 100 to 120 becomes 35 bytes, the output ends
    // at 135 and the shift is 15. Entry i belongs to text i, provided that `read` brings no moves
    // of its own.
    cut.moves.push_back({static_cast<uint32_t>(bytes.size()), static_cast<int64_t>(bytes.size()) - copied});
  }
  bytes.append(*read.bytes, copied);

  for (ReadContent::Object& object : cut.objects) {
    const auto after =
        std::ranges::upper_bound(texts, object.begin, {}, [](const CutText& text) { return text.whole.begin; });
    // Objects before the first cut text keep their place. With texts at 100 and 300, an object at
    // 200 takes the shift of the first.
    if (after == texts.begin()) continue;
    const int64_t shift = cut.moves[after - texts.begin() - 1].shift;
    object.begin = static_cast<uint32_t>(object.begin + shift);
    object.end = static_cast<uint32_t>(object.end + shift);
  }
  cut.objects.insert(cut.objects.end(), parts.begin(), parts.end());
  std::ranges::sort(cut.objects, {}, &ReadContent::Object::look);
  cut.bytes = std::make_shared<const std::string>(std::move(bytes));
  return cut;
}

}  // namespace host
