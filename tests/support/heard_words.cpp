/*
 * Collects the words a document's tags speak in tag order, and finds those that a later state
 * tears apart or runs together. The constructor works in a fixed order: it finds the places the
 * tags refer to, fills them with the text painted there, and then reads them out along the tags.
 * Words of the page text are kept beside them, to tell a torn word from one that is no longer
 * shown.
 */
#include "tests/support/heard_words.h"

#include <algorithm>
#include <iterator>

#include "engine/content/marked_content.h"
#include "platform/host/content/form.h"
#include "platform/host/content/form_object.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/text_page/text_page.h"
#include "platform/interface/blank_text.h"
#include "platform/text/text.h"

namespace test {

namespace {

// Elements of these types do not end a word, so a Span around half a word leaves it whole.
bool IsWithinLine(const std::string& type) {
  constexpr const char* kTypes[] = {"Span", "Link", "Quote", "Reference", "Code", "Annot", "NonStruct"};
  return std::ranges::find(kTypes, type) != std::end(kTypes);
}

template <typename Words>
void AddWords(std::u16string_view text, Words& words) {
  std::u16string word;
  const auto finish = [&] {
    if (!word.empty()) words.insert(std::exchange(word, {}));
  };
  for (const char16_t character : text) {
    // ASCII signs are dropped without ending the word: "well-known" becomes "wellknown", and a
    // lone dash gives no word. Moved punctuation thus does not look like a torn word.
    const bool isSign = character < 128 && !std::isalnum(character);
    if (IsSpace(character)) finish();
    if (!IsSpace(character) && !isSign) word += character;
  }
  finish();
}

}  // namespace

HeardWords::HeardWords(QPD_Document* document) {
  std::vector<const QPD_StructElement*> tops;
  if (const QPD_StructTree* tree = QPD_StructTree::Of(document))
    for (const QPD_StructNode* top : tree->Kids())
      if (const auto* element = const_cast<QPD_StructNode*>(top)->Element()) tops.push_back(element);
  for (const QPD_StructElement* top : tops) FindPlaces(*top);
  for (int i = 0; i < document->PageCount(); ++i) {
    QPD_Dictionary* page = document->Page(i);
    const QPD_PageObjectHolder* content = page ? host::PageContent(document, page) : nullptr;
    if (!content) continue;
    // Starts with a place that stands for no tag; a mark that the tags refer to replaces it.
    Note(*content, page, {nullptr, -1});
    QPD_TextPage text(*content);
    text.Parse();
    AddWords(text.Text(0, -1), shown_);
  }
  std::u16string spoken, pictured;
  for (const QPD_StructElement* top : tops) Speak(*top, spoken, pictured);
  AddWords(spoken, heard_);
  AddWords(pictured, pictured_);
}

void HeardWords::FindPlaces(const QPD_StructElement& element) {
  for (QPD_StructNode* kid : element.Kids()) {
    if (kid->Element()) {
      FindPlaces(*kid->Element());
    } else if (kid->Kind() != kStructObjectReference) {
      const auto& content = static_cast<const host::ContentReference&>(*kid);
      // Only creates the empty entry. Note() adds text to entries that exist, so text outside the
      // tags is left out.
      texts_[{content.Named(), content.Mcid()}];
    }
  }
}

void HeardWords::Note(const QPD_PageObjectHolder& list, const QPD_Dictionary* owner, const Place& outer) {
  for (QPD_PageObject* object : list.Objects()) {
    Place place = outer;
    bool isReversed = false;
    for (const host::MarkItem& item : object->marks ? *object->marks : host::MarkItems()) {
      // Later marks overwrite earlier ones, so the innermost place that the tags know gets the
      // text. Marks they do not know leave the outer place standing.
      if (texts_.contains({owner, item->Mcid()})) place = {owner, item->Mcid()};
      isReversed |= item->tag == "ReversedChars";
    }
    if (const auto* form = dynamic_cast<const host::FormObject*>(object); form && form->Form())
      Note(*form->Form(), form->Form()->Dict(), place);
    if (object->Type() != kPageObjectText) continue;
    // Pieces of a place are joined with nothing between them: "Hel" and "lo" make "Hello", so
    // spaces must come with the text itself.
    std::u16string text = lumarch::GetUntrimmedText(object);
    // Text under this mark is stored back to front, so it is turned round to match the words as
    // read.
    if (isReversed) std::ranges::reverse(text);
    // Nothing can be put between words that other places paint, too.
    if (const QPD_Form* form = object->holder->Form(); form && form->IsShared()) text = u' ' + text + u' ';
    if (const auto said = texts_.find(place); said != texts_.end()) said->second += text;
  }
}

void HeardWords::Speak(const QPD_StructElement& element, std::u16string& spoken, std::u16string& pictured) const {
  const bool isApart = !IsWithinLine(element.MappedType());
  if (isApart) spoken += u' ';
  // Everything in a figure goes to the other string. Passing that one twice makes the comparison
  // false on the second entry, which stops the recursion here and keeps nested figures in the same
  // string.
  if (element.MappedType() == "Figure" && &spoken != &pictured) return Speak(element, pictured, pictured);
  for (QPD_StructNode* kid : element.Kids()) {
    if (kid->Element()) {
      Speak(*kid->Element(), spoken, pictured);
    } else if (kid->Kind() != kStructObjectReference) {
      const auto& content = static_cast<const host::ContentReference&>(*kid);
      if (const auto text = texts_.find({content.Named(), content.Mcid()}); text != texts_.end())
        spoken += text->second;
    }
  }
  if (isApart) spoken += u' ';
}

// If "together" is now heard as "to" and "gether", it is lost and those two are added. The page
// still shows it, so the message says it became "gether", the first added word in sort order.
std::string HeardWords::FindTornSince(const HeardWords& before) const {
  std::multiset<std::u16string> lost, added;
  std::ranges::set_difference(before.heard_, heard_, std::inserter(lost, lost.end()));
  std::ranges::set_difference(heard_, before.heard_, std::inserter(added, added.end()));
  // What had no tag is heard for the first time.
  if (added.empty()) return {};
  // A word that the page text no longer has, or that is now spoken within a figure, was not torn.
  for (const std::u16string& word : lost)
    if (shown_.contains(word) && !pictured_.contains(word))
      return "\"" + text::ToUtf8(word) + "\" became \"" + text::ToUtf8(*added.begin()) + "\". ";
  return {};
}

}  // namespace test
