/*
 * Examines pages one by one, the content before the annotations. Findings about a place are
 * reported at once, while flags that only turn from false to true are kept for the rules about the
 * whole document. Forms are not walked by recursion: each waits on a stack with its matrix and
 * with what it inherits from the objects around it. The set of examined dictionaries keeps a page
 * from being walked twice and lets IsPresent tell missing content from content that nobody has
 * looked at.
 */
#include "platform/host/validation/page_rules.h"

#include <algorithm>

#include "platform/host/base/boxes.h"
#include "platform/host/content/form.h"
#include "platform/host/content/form_object.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/fonts/font.h"
#include "platform/host/pdf/document.h"
#include "platform/host/validation/actions.h"
#include "platform/host/validation/annotations.h"
#include "platform/host/validation/shown_content.h"
#include "platform/host/validation/texts.h"

namespace host {

namespace {

bool IsMultimedia(std::string_view subtype) {
  return subtype == "Screen" || subtype == "Movie" || subtype == "Sound" || subtype == "RichMedia" || subtype == "3D";
}

/// True for a tab or the end of a line, since some fonts say that their space is one.
bool IsSpacingControl(const std::u16string& text) {
  // The search gives npos for an empty text too, so without the first test a character that has no
  // text would pass for spacing.
  return !text.empty() && text.find_first_not_of(u"\t\n\r") == text.npos;
}

/// The box of a text, also when its glyphs are empty.
FloatRect LineBox(const TextObject& text) {
  const FloatRect box = text.Box();
  // The substitute spans the width of the text and its font size, so that a finding about empty
  // glyphs still has a place to show.
  return IsEmpty(box) ? text.PreciseMatrix().Box(0, 0, text.Width(), text.State().size) : box;
}

}  // namespace

void PageRules::Examine(QPD_Dictionary* page) {
  if (!page || !examined_.insert(page).second) return;
  // Counted apart from the set, which also takes in the forms that pages paint.
  ++examinedPages_;
  // Must be set before the content and the annotations are examined, since their findings carry
  // it.
  pageIndex_ = document_->PageIndex(page->number);
  const SeenContent content(document_, page);
  ExamineContent(*content);
  ExamineAnnotations(*page, *content);
  hasScripts_ = hasScripts_ || HasScript(*page);
}

void PageRules::ExamineAnnotations(QPD_Dictionary& page, const QPD_PageObjectHolder& content) {
  // Scripts are sought in all annotations, visible or not. The loop ends at the first one, so the
  // assignment can't turn the flag back.
  if (const QPD_Array* all = page.GetArray("Annots"))
    for (int i = 0; i < all->Count() && !hasScripts_; ++i)
      if (QPD_Object* annotation = all->Value(i); annotation && annotation->Dictionary())
        hasScripts_ = HasScript(*annotation->Dictionary());

  const std::vector<QPD_Dictionary*> annotations = VisibleAnnotations(&page);
  std::vector<QPD_Dictionary*> links;
  for (QPD_Dictionary* annotation : annotations) {
    const std::string_view subtype = annotation->GetBytes("Subtype");
    const bool isMultimedia = IsMultimedia(subtype);
    // Noted before tagged annotations are skipped, since tagged multimedia may flicker just as
    // well.
    hasMultimedia_ = hasMultimedia_ || isMultimedia;
    if (subtype == "Link") links.push_back(annotation);
    // Form fields are left out, since they have a rule of their own.
    if (subtype == "Widget" || (tree_ && tree_->FindObject(annotation))) continue;
    findings_.Fail(isMultimedia ? kTaggedMultimediaRule : kTaggedAnnotationsRule,
                   QPD_ValidatorObjectLocation{annotation});
  }
  // Reported once for a page, and only when something visible is on it. Form fields count here,
  // although they were skipped above.
  if (!annotations.empty() && !page.IsName("Tabs", "S"))
    findings_.Fail(kTabOrderRule, QPD_ValidatorPageLocation{&page, pageIndex_});
  // Collecting the links means parsing the text of the page, which is spared when nobody wants the
  // rule.
  if (findings_.Wants(kNavigationLinksRule)) links_.Add(content, links);
}

void PageRules::ExamineContent(const QPD_PageObjectHolder& page) {
  waiting_.push_back({.content = &page, .toPage = {}});
  while (!waiting_.empty()) {
    // A copy, not a reference: the entry is removed at once, and examining a form adds to the
    // vector, which may move its memory.
    const Place place = waiting_.back();
    waiting_.pop_back();
    // A form painted twice is walked twice, since each time it may lie elsewhere or be tagged
    // differently.
    examined_.insert(place.content->Dict());
    for (const QPD_PageObject* object : place.content->Objects()) ExamineObject(*object, place);
  }
}

void PageRules::ExamineObject(const QPD_PageObject& object, const Place& place) {
  // Leaves before the numbers are noted, so that a number with nothing but an empty mark under it
  // is not taken for present.
  if (object.Type() == kPageObjectEmptyMark) return;
  if (object.marks)
    for (const MarkItem& item : *object.marks)
      if (item->Mcid() >= 0) present_.insert({place.content->Dict(), item->Mcid()});

  const bool isCovered = place.isCovered || HasTag(object.marks, "Artifact") || FindReference(object, place);
  if (object.Type() == kPageObjectForm) {
    const auto& form = static_cast<const FormObject&>(object);
    const QPD_Form* inner = form.Seen();
    if (!inner) return;
    const bool isReferenced = tree_ && tree_->FindObject(inner->Dict());
    // The form's own matrix comes first, then that of its surroundings: a form moved by 100 inside
    // one moved by 50 lies at 150 on the page. What covers or replaces the form holds for
    // everything inside it.
    waiting_.push_back(
        {inner, form.PreciseMatrix() * place.toPage, isCovered || isReferenced, IsReplaced(object, place)});
    return;
  }
  // Text and images are noted even when they are tagged, since the rules about encoding and about
  // pages of mere images concern them too.
  if (object.Type() == kPageObjectText) ExamineText(static_cast<const TextObject&>(object), place);
  hasImages_ = hasImages_ || object.Type() == kPageObjectImage || object.Type() == kPageObjectInlineImage;
  if (isCovered || ShowsNothing(object)) return;
  // Set whether or not the rule below is wanted, because the rule about a tagged document reads
  // it.
  hasUntagged_ = true;
  if (findings_.Wants(kTaggedContentRule))
    findings_.Fail(kTaggedContentRule, QPD_ValidatorContentLocation{pageIndex_, place.toPage.Box(object.Box())});
}

const QPD_MarkedContentRef* PageRules::FindReference(const QPD_PageObject& object, const Place& place) const {
  if (!tree_ || !object.marks) return nullptr;
  for (const MarkItem& item : *object.marks)
    if (const QPD_MarkedContentRef* reference = tree_->FindMarkedContent(place.content->Dict(), item->Mcid()))
      return reference;
  return nullptr;
}

void PageRules::ExamineText(const TextObject& text, const Place& place) {
  // Comes before the early return, since other rules need to know of text when encoding is not
  // wanted.
  hasText_ = hasText_ || !HasOnlySpaces(text);
  if (!findings_.Wants(kCharacterEncodingRule)) return;
  const TextClarity clarity = ClarityOf(text);
  if (clarity == TextClarity::kClear || IsReplaced(text, place)) return;
  const QPD_ValidatorContentLocation location{pageIndex_, place.toPage.Box(LineBox(text))};
  if (clarity == TextClarity::kNone) findings_.Fail(kCharacterEncodingRule, location);
  if (clarity == TextClarity::kDoubtful) findings_.Ask(kCharacterEncodingRule, location);
}

// A replacement may come from a form further up, from the marks of the object or from any
// structure element above it, up to the root.
bool PageRules::IsReplaced(const QPD_PageObject& object, const Place& place) const {
  if (place.isReplaced) return true;
  if (object.marks && std::ranges::any_of(*object.marks, [](const MarkItem& item) { return item->ReplacesText(); }))
    return true;
  const QPD_MarkedContentRef* reference = FindReference(object, place);
  for (const QPD_StructElement* above = reference ? reference->Parent() : nullptr; above; above = above->Parent())
    if (!above->Text(kStructActualText).empty()) return true;
  return false;
}

TextClarity PageRules::ClarityOf(const TextObject& text) {
  const QPD_Font* font = text.State().font;
  std::unordered_map<uint32_t, TextClarity>& known = clarities_[font];
  // Taking the least relies on the order of the enumerators, from kNone up to kClear. A text
  // without any character stays clear.
  TextClarity least = TextClarity::kClear;
  for (const TextEntry& entry : text.Entries()) {
    if (entry.IsKerning()) continue;
    // Each code is judged once for each font, however often it appears.
    const auto [code, isNew] = known.try_emplace(entry.code);
    if (isNew) {
      // A text derived from the font program is accepted here, so that it ends up doubtful and not
      // missing. Only a known origin can make it clear.
      const std::u16string character = font->UnicodeFrom(TextOrigin::kDerived, entry.code);
      const bool isClear =
          HasMeaning(character) || (IsSpacingControl(character) && IsEmpty(font->GlyphBox(entry.code)));
      const bool isKnown = font->OriginOfText(entry.code) >= TextOrigin::kKnown;
      code->second = !IsUnicode(character) ? TextClarity::kNone
                     : isClear && isKnown  ? TextClarity::kClear
                                           : TextClarity::kDoubtful;
    }
    least = std::min(least, code->second);
  }
  return least;
}

// Content that was not examined gets the benefit of the doubt: when only the first page was, a
// reference to the fifth counts as present.
bool PageRules::IsPresent(const QPD_MarkedContentRef& reference) const {
  const QPD_Dictionary* content = reference.Content();
  return content && (!IsExamined(content) || present_.contains({content, reference.Mcid()}));
}

}  // namespace host
