#include "platform/host/pdfua/language_conditions.h"

#include <algorithm>
#include <array>
#include <functional>
#include <map>
#include <set>

#include "platform/host/base/editor_language.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/pdf/metadata.h"
#include "platform/host/pdfua/elements.h"
#include "platform/host/pdfua/painted_objects.h"
#include "platform/host/text_page/text_page.h"
#include "platform/host/validation/annotations.h"
#include "platform/host/validation/texts.h"
#include "platform/text/text.h"

namespace host {

namespace {

/// Small words that make up a good part of every text in the language, and mean nothing in the others.
struct Words {
  const char* language;
  std::set<std::u16string_view> words;
};
const Words kWords[] = {
    {"de", {u"der", u"und", u"ist", u"nicht", u"mit", u"eine", u"auf", u"sich", u"wird", u"auch"}},
    {"en", {u"the", u"and", u"of", u"to", u"is", u"that", u"for", u"with", u"this", u"are"}},
    {"es", {u"el", u"los", u"una", u"por", u"las", u"del", u"con", u"como", u"pero", u"su"}},
    {"fr", {u"le", u"les", u"et", u"des", u"est", u"une", u"dans", u"pour", u"qui", u"sur"}},
    {"it", {u"il", u"di", u"che", u"è", u"gli", u"della", u"sono", u"non", u"per", u"nel"}},
    {"nl", {u"het", u"een", u"van", u"zijn", u"niet", u"voor", u"ook", u"wordt", u"bij", u"dat"}},
    {"pt", {u"o", u"os", u"não", u"uma", u"em", u"ao", u"mais", u"são", u"pela", u"com"}},
};

bool HasWrongLanguage(const QPD_Dictionary* owner) {
  return owner && owner->Has("Lang") && !IsLanguage(owner->GetText("Lang"));
}

bool HasAnyText(const QPD_Dictionary& owner) {
  return std::ranges::any_of(std::initializer_list<const char*>{"ActualText", "Alt", "E"},
                             [&](const char* key) { return !owner.GetText(key).empty(); });
}

const std::vector<QPD_StructNode*>& TopOf(const QPD_StructTree* tree) {
  static const std::vector<QPD_StructNode*> none;
  return tree ? tree->Kids() : none;
}

/// Languages that are none are wrong wherever they stand.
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
      if (!hasLanguage && !painted.hasLanguage && HasAnyText(*properties))
        examination.Fail(Condition::kLanguageOfAlternateText, nullptr, place);
    }
    const bool isText = painted.object->Type() == kPageObjectText && !painted.isArtifact;
    if (isText && !hasLanguage && !painted.hasLanguage) examination.Fail(Condition::kLanguageOfText, nullptr, place);
  });
}

void ExamineAnnotationLanguages(Examination& examination) {
  QPD_Document& document = examination.Document();
  for (int i = 0; i < document.PageCount(); ++i) {
    for (QPD_Dictionary* annotation : VisibleAnnotations(document, document.Page(i))) {
      const QPD_ObjectRef* reference = examination.Tree() ? examination.Tree()->FindObject(annotation) : nullptr;
      if (HasLanguage(reference ? reference->Parent() : nullptr)) continue;
      const QPD_ValidatorObjectLocation place{annotation};
      if (!annotation->GetText("Contents").empty())
        examination.Fail(Condition::kLanguageOfAnnotation, annotation, place);
      if (!annotation->GetText("TU").empty()) examination.Fail(Condition::kLanguageOfField, annotation, place);
    }
  }
}

std::string NamedLanguage(QPD_Document& document) {
  std::map<std::string, int> counts;
  ForAllElements(TopOf(QPD_StructTree::Of(&document)), [&](QPD_StructElement* element) {
    const std::u16string language = element->Dict()->GetText("Lang");
    if (IsLanguage(language)) ++counts[text::ToUtf8(language)];
  });
  const auto most = std::ranges::max_element(counts, {}, [](const auto& entry) { return entry.second; });
  return most == counts.end() ? std::string() : most->first;
}

/// By the small words of the first pages. Empty when they don't decide.
std::string LanguageOfWords(QPD_Document& document) {
  constexpr int kPages = 10;
  constexpr int kFewest = 5;
  std::array<std::pair<int, const char*>, std::size(kWords)> counts;
  for (size_t i = 0; i < counts.size(); ++i) counts[i] = {0, kWords[i].language};
  for (int i = 0; i < std::min(document.PageCount(), kPages); ++i) {
    QPD_TextPage page(PageOf(&document, document.Page(i)), nullptr);
    page.Parse();
    std::u16string text(page.Text(0, -1));
    std::ranges::transform(text, text.begin(), [](char16_t c) { return c >= u'A' && c <= u'Z' ? c + 32 : c; });
    for (size_t at = 0; at < text.size();) {
      const size_t end = std::min(text.find_first_of(u" \r\n\t.,;:()", at), text.size());
      const std::u16string_view word = std::u16string_view(text).substr(at, end - at);
      for (size_t k = 0; k < counts.size(); ++k) counts[k].first += kWords[k].words.contains(word);
      at = end + 1;
    }
  }
  std::ranges::sort(counts, std::greater<>(), [](const auto& entry) { return entry.first; });
  const bool isClear = counts[0].first >= kFewest && counts[0].first > counts[1].first;
  return isClear ? counts[0].second : std::string();
}

/// What was meant by "en_US".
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
    if (HasAnyText(*element->Dict()) && !HasLanguage(element))
      examination.Fail(Condition::kLanguageOfAlternateText, element);
  });
  const QPD_Dictionary* outlines = examination.Catalog().GetDictionary("Outlines");
  if (outlines && outlines->GetDictionary("First")) examination.Fail(Condition::kLanguageOfBookmarks);
  ExamineAnnotationLanguages(examination);
  if (!examination.Document().Part<QPD_Metadata>().NamesLanguage()) examination.Fail(Condition::kLanguageOfMetadata);
}

void RepairLanguages(QPD_Document& document, const std::vector<Failure>& failures) {
  QPD_Dictionary& catalog = *document.Catalog();
  for (const Failure& failure : failures) {
    if (!HasWrongLanguage(failure.subject)) continue;
    const std::u16string meant = Mended(failure.subject->GetText("Lang"));
    if (meant.empty()) {
      // The properties of marked content belong to no document.
      Release(failure.subject->Remove("Lang"));
    } else {
      failure.subject->Set("Lang", NewText(meant));
    }
  }
  if (catalog.Has("Lang")) return;
  std::string language = NamedLanguage(document);
  if (language.empty()) language = LanguageOfWords(document);
  catalog.Set("Lang", language.empty() ? NewText(kEditorLanguage) : NewString(language));
}

}  // namespace host
