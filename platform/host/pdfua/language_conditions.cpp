#include "platform/host/pdfua/language_conditions.h"

#include <algorithm>
#include <map>
#include <set>
#include <utility>

#include "platform/host/content/page_contents.h"
#include "platform/host/pdf/metadata.h"
#include "platform/host/pdfua/elements.h"
#include "platform/host/pdfua/painted_objects.h"
#include "platform/host/pdfua/text_language.h"
#include "platform/host/text_page/text_page.h"
#include "platform/host/validation/texts.h"
#include "platform/text/text.h"

namespace host {

namespace {

bool HasWrongLanguage(const QPD_Dictionary* owner) {
  return owner && owner->Has("Lang") && !IsLanguage(owner->GetText("Lang"));
}

bool HasAnyText(const QPD_Dictionary& owner) {
  return std::ranges::any_of(std::initializer_list<const char*>{"ActualText", "Alt", "E"}, [&](const char* key) {
    // The length of a short text, which may be no more than the mark of an encoding.
    constexpr size_t kShort = 8;
    return owner.GetBytes(key).size() > kShort || !owner.GetText(key).empty();
  });
}

const std::vector<QPD_StructNode*>& TopOf(const QPD_StructTree* tree) {
  static const std::vector<QPD_StructNode*> none;
  return tree ? tree->Kids() : none;
}

/// Fails all languages whose names are wrong, wherever they stand.
void ExamineNames(Examination& examination) {
  if (HasWrongLanguage(&examination.Catalog())) examination.Fail(Condition::kLanguageOfText, &examination.Catalog());
  ForAllElements(TopOf(examination.Tree()), [&](QPD_StructElement* element) {
    if (HasWrongLanguage(element->Dict()))
      examination.Fail(Condition::kLanguageOfText, element->Dict(), QPD_ValidatorElementLocation{element});
  });
}

void ExamineContentLanguages(Examination& examination, bool hasLanguage) {
  std::set<const QPD_ContentMarkItem*> seen;
  ForAllObjects(examination.Document(), examination.Tree(), [&](const PaintedObject& painted) {
    const QPD_ValidatorContentLocation place{painted.pageIndex, painted.toPage.Box(painted.object->Box())};
    for (const MarkItem& item : painted.object->marks ? *painted.object->marks : MarkItems()) {
      QPD_Dictionary* properties = seen.insert(item.get()).second ? item->Properties() : nullptr;
      if (!properties) continue;
      if (HasWrongLanguage(properties)) examination.Fail(Condition::kLanguageOfText, properties, place);
      // The text of an artifact does not count, since nobody reads it.
      if (!hasLanguage && !painted.hasLanguage && item->tag != "Artifact" && HasAnyText(*properties))
        examination.Fail(Condition::kLanguageOfAlternateText, nullptr, place);
    }
    const bool isText = painted.object->Type() == kPageObjectText;
    if (isText && !hasLanguage && !painted.hasLanguage) examination.Fail(Condition::kLanguageOfText, nullptr, place);
  });
}

/// Examines annotations, also hidden ones, since readers may list their texts.
void ExamineAnnotationLanguages(Examination& examination) {
  QPD_Document& document = examination.Document();
  for (int i = 0; i < document.PageCount(); ++i) {
    const QPD_Array* annotations = document.Page(i)->GetArray("Annots");
    for (int k = 0; annotations && k < annotations->Count(); ++k) {
      QPD_Object* object = annotations->Value(k);
      QPD_Dictionary* annotation = object ? object->Dictionary() : nullptr;
      if (!annotation) continue;
      const QPD_ObjectRef* reference = examination.Tree() ? examination.Tree()->FindObject(annotation) : nullptr;
      if (!LanguageOf(reference ? reference->Parent() : nullptr).empty()) continue;
      const QPD_ValidatorObjectLocation place{annotation};
      if (!annotation->GetText("Contents").empty())
        examination.Fail(Condition::kLanguageOfAnnotation, annotation, place);
      if (!annotation->GetText("TU").empty()) examination.Fail(Condition::kLanguageOfField, annotation, place);
    }
  }
}

/// The language that tags name for most of the content that has one. It is clear when that is most of all content.
TextLanguage NamedLanguage(QPD_Document& document) {
  std::map<std::string, int> counts;
  ForAllElements(TopOf(QPD_StructTree::Of(&document)), [&](QPD_StructElement* element) {
    const auto content = std::ranges::count_if(element->Kids(), [](QPD_StructNode* kid) { return !kid->Element(); });
    counts[text::ToUtf8(LanguageOf(element))] += static_cast<int>(content);
  });
  const int unnamed = std::exchange(counts[""], 0);
  const auto most = std::ranges::max_element(counts, {}, [](const auto& entry) { return entry.second; });
  return {most->first, most->second > unnamed};
}

std::u16string TextOfFirstPages(QPD_Document& document) {
  constexpr int kPages = 10;
  std::u16string text;
  for (int i = 0; i < std::min(document.PageCount(), kPages); ++i) {
    QPD_TextPage page(PageOf(&document, document.Page(i)), nullptr);
    page.Parse();
    (text += page.Text(0, -1)) += u'\n';
  }
  return text;
}

/// The text that is heard of the document. When the pages show no words, these are the texts that people have written
/// for the pictures.
std::u16string SpokenText(QPD_Document& document) {
  std::u16string text = TextOfFirstPages(document);
  if (!IsBlank(text)) return text;
  ForAllElements(TopOf(QPD_StructTree::Of(&document)),
                 [&](QPD_StructElement* element) { (text += element->Dict()->GetText("Alt")) += u'\n'; });
  return text;
}

/// Finds the language of the document. When elements name one for a few words only, these are mostly foreign ones. Such
/// a name only counts when it says more about the language of the text, as "en-GB" does.
TextLanguage FindLanguage(QPD_Document& document) {
  TextLanguage named = NamedLanguage(document);
  if (named.isClear) return named;
  TextLanguage found = LanguageOfText(SpokenText(document));
  const bool agree = !found.name.empty() && named.name.substr(0, named.name.find('-')) == found.name;
  return agree ? TextLanguage{named.name, true} : found;
}

/// The right name for one such as "en_US".
std::u16string Mended(std::u16string language) {
  std::ranges::replace(language, u'_', u'-');
  return IsLanguage(language) ? language : std::u16string();
}

}  // namespace

void ExamineLanguages(Examination& examination) {
  const bool hasLanguage = IsLanguage(examination.Catalog().GetText("Lang"));
  ExamineNames(examination);
  ExamineContentLanguages(examination, hasLanguage);
  if (hasLanguage) return;
  ForAllElements(TopOf(examination.Tree()), [&](QPD_StructElement* element) {
    if (HasAnyText(*element->Dict()) && LanguageOf(element).empty())
      examination.Fail(Condition::kLanguageOfAlternateText, element);
  });
  const QPD_Dictionary* outlines = examination.Catalog().GetDictionary("Outlines");
  if (outlines && outlines->GetDictionary("First")) examination.Fail(Condition::kLanguageOfBookmarks);
  ExamineAnnotationLanguages(examination);
  if (!examination.Document().Part<QPD_Metadata>().NamesLanguage()) examination.Fail(Condition::kLanguageOfMetadata);
}

bool IsLanguageUnknown(QPD_Document& document) { return !FindLanguage(document).isClear; }

void RepairLanguages(QPD_Document& document, const std::vector<Failure>& failures) {
  QPD_Dictionary& catalog = *document.Catalog();
  for (const Failure& failure : failures) {
    if (!HasWrongLanguage(failure.subject)) continue;
    const std::u16string meant = Mended(failure.subject->GetText("Lang"));
    if (meant.empty()) {
      // Freed here, since the properties of marked content belong to no document.
      Release(failure.subject->Remove("Lang"));
    } else {
      failure.subject->Set("Lang", NewText(meant));
    }
  }
  if (catalog.Has("Lang")) return;
  const std::string language = FindLanguage(document).name;
  if (!language.empty()) catalog.Set("Lang", NewString(language));
}

}  // namespace host
