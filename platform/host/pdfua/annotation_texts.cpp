#include "platform/host/pdfua/annotation_texts.h"

#include <algorithm>
#include <functional>
#include <map>
#include <optional>
#include <utility>

#include "platform/host/annotations/interactive_form.h"
#include "platform/host/annotations/link_target.h"
#include "platform/host/base/boxes.h"
#include "platform/host/base/xml_element.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/pdfua/annotation_conditions.h"
#include "platform/host/pdfua/content_boxes.h"
#include "platform/host/pdfua/elements.h"
#include "platform/host/recognition/forms/field_descriptions.h"
#include "platform/host/structure/struct_tree.h"
#include "platform/host/tagging/text_places.h"
#include "platform/host/text_page/text_page.h"
#include "platform/host/validation/texts.h"
#include "platform/text/text.h"

namespace host {

namespace {

/// Finds the text that lies under annotations. The text of a page is read once, since its annotations come one after
/// another.
class TextsUnder {
 public:
  explicit TextsUnder(QPD_Document& document) : document_(document), pages_(PagesOfAnnotations(document)) {}

  std::u16string Of(const QPD_Dictionary& annotation) {
    QPD_Dictionary* page = pages_[&annotation];
    if (!page) return {};
    if (page != page_) {
      text_.emplace(PageOf(&document_, page), nullptr);
      text_->Parse();
      page_ = page;
    }
    std::u16string under;
    for (const auto& [first, count] : text_->RangesIn(Ordered(annotation.GetRect("Rect"))))
      under += text_->Text(first, count);
    return OnOneLine(under);
  }

 private:
  QPD_Document& document_;
  AnnotationPages pages_;
  QPD_Dictionary* page_ = nullptr;
  std::optional<QPD_TextPage> text_;
};

/// The text of a rich-text string, without its formats.
std::u16string RichText(const QPD_Dictionary& annotation) {
  struct Reader : pugi::xml_tree_walker {
    std::string text;
    bool for_each(pugi::xml_node& node) override {
      const bool isParagraph = std::string_view(node.name()) == "p";
      if (isParagraph && !text.empty()) text += ' ';
      text += node.value();
      return true;
    }
  } reader;
  pugi::xml_document document;
  const std::string source = text::ToUtf8(annotation.GetText("RC"));
  if (document.load_buffer(source.data(), source.size(), pugi::parse_default, pugi::encoding_utf8) &&
      !IsNestedTooDeep(document))
    document.traverse(reader);
  return OnOneLine(text::FromUtf8(reader.text));
}

std::u16string WordsOfAppearance(QPD_Document& document, const QPD_Dictionary& annotation) {
  const QPD_Form* shown = Appearance(document, annotation);
  if (!shown) return {};
  QPD_TextPage text(*shown);
  text.Parse();
  return OnOneLine(text.Text(0, -1));
}

/// The text of an entry in a dictionary that the annotation names.
std::u16string TextOf(const QPD_Dictionary& annotation, std::string_view owner, std::string_view key) {
  const QPD_Dictionary* named = annotation.GetDictionary(owner);
  return named ? named->GetText(key) : std::u16string();
}

/// The text under the other parts of a link that goes on in the next line or on the next page. Browsers leave a thin
/// part behind where no word fits on a page any more.
std::u16string TextOfOtherParts(QPD_Document& document, const QPD_Dictionary& annotation, TextsUnder& texts) {
  const QPD_ObjectRef* reference = QPD_StructTree::Of(&document)->FindObject(&annotation);
  if (!reference) return {};
  for (QPD_StructNode* kid : reference->Parent()->Kids())
    if (const QPD_ObjectRef* part = kid->ObjectReference(); part && part != reference && part->Target())
      if (std::u16string text = texts.Of(*part->Target()); !IsBlank(text)) return text;
  return {};
}

/// The text that somebody gave to the element of the link, or to the pictures in it.
std::u16string TextOfElement(QPD_Document& document, const QPD_Dictionary& annotation) {
  const QPD_ObjectRef* reference = QPD_StructTree::Of(&document)->FindObject(&annotation);
  if (!reference) return {};
  std::u16string said = OnOneLine(reference->Parent()->Text(kStructAlternateText));
  if (!IsBlank(said)) return said;
  ForAllElements(reference->Parent()->Kids(), [&](QPD_StructElement* element) {
    const std::u16string text = element->Text(kStructAlternateText);
    if (!IsBlank(text)) said += (said.empty() ? u"" : u" ") + OnOneLine(text);
  });
  return said;
}

/// Finds the words beside form fields. A page is read once, since its fields come one after another.
class WordsBeside {
 public:
  explicit WordsBeside(QPD_Document& document)
      : document_(document), pages_(PagesOfAnnotations(document)), boxes_(document) {}

  std::u16string Of(const QPD_Dictionary& widget) {
    QPD_Dictionary* page = pages_[&widget];
    if (page && std::exchange(page_, page) != page)
      words_ = DescribeFields(PageText(&document_, page, nullptr),
                              [this](const QPD_Dictionary& field) { return LabelOf(field); });
    const auto words = words_.find(&widget);
    return !page || words == words_.end() ? std::u16string() : words->second;
  }

 private:
  /// The box of the words that the author has put beside the field: in a row of two cells, the field has one for
  /// itself.
  FloatRect LabelOf(const QPD_Dictionary& widget) {
    QPD_ObjectRef* reference = QPD_StructTree::Of(&document_)->FindObject(&widget);
    QPD_StructNode* cell = reference ? PartOf("TR", reference) : nullptr;
    if (!cell || cell->Parent()->Kids().size() != 2 || !IsEmpty(boxes_.Around(*cell->Element())) ||
        !StandsOn(pages_[&widget], *cell->Parent()))
      return {};
    return boxes_.Around(*cell->Parent());
  }

  /// True when nothing of the element stands on another page.
  static bool StandsOn(const QPD_Dictionary* page, QPD_StructElement& element) {
    return std::ranges::all_of(element.Kids(), [&](QPD_StructNode* kid) {
      return kid->Element() ? StandsOn(page, *kid->Element()) : kid->Page() == page;
    });
  }

  QPD_Document& document_;
  AnnotationPages pages_;
  ContentBoxes boxes_;
  QPD_Dictionary* page_ = nullptr;
  std::map<const QPD_Dictionary*, std::u16string> words_;
};

std::u16string FirstNotBlank(const std::vector<std::function<std::u16string()>>& texts) {
  for (const auto& text : texts)
    if (const std::u16string found = text(); !IsBlank(found)) return found;
  return {};
}

/// A text that describes a field: by what the author or the page says, since names of fields are for programs.
std::u16string TextOfField(QPD_Document& document, const QPD_Dictionary& widget, WordsBeside& words,
                           TextsUnder& texts) {
  const QPD_FormControl* control = QPD_InteractiveForm::Of(&document)->Control(&widget);
  const auto none = [] { return std::u16string(); };
  if (!control) return FirstNotBlank({[&] { return widget.GetText("TU"); }, [&] { return words.Of(widget); }});
  const QPD_Dictionary& field = *control->Field()->Dict();
  const bool isPushButton = control->Field()->Type() == kFieldPushButton;
  const bool isSigned = control->Field()->Type() == kFieldSignature && field.GetDictionary("V");
  return FirstNotBlank({// The author's words may stand where readers don't look for them.
                        [&] { return widget.GetText("TU"); }, [&] { return field.GetText("TU"); },
                        [&] { return isPushButton ? control->Caption() : none(); },
                        // Word processors print the words of a button on the page.
                        [&] { return isPushButton ? texts.Of(widget) : none(); },
                        // For a signature, the words of its picture are tried first, and its name later.
                        [&] { return isSigned ? WordsOfAppearance(document, widget) : none(); },
                        [&] { return words.Of(widget); },
                        [&] { return isSigned ? TextOf(field, "V", "Name") : none(); }});
}

bool IsButton(const QPD_FormField& field) {
  const int type = field.Type();
  return type == kFieldPushButton || type == kFieldRadioButton || type == kFieldCheckBox;
}

void DescribeField(QPD_Document& document, QPD_Dictionary& widget, WordsBeside& words, TextsUnder& texts) {
  const FloatRect box = Ordered(widget.GetRect("Rect"));
  if (box.left == box.right || box.bottom == box.top) {
    // The field is hidden, since only programs use it.
    return widget.Set("F", NewInteger(widget.GetInteger("F") | kHidden));
  }
  const std::u16string text = TextOfField(document, widget, words, texts);
  if (text.empty()) return;
  const QPD_FormControl* control = QPD_InteractiveForm::Of(&document)->Control(&widget);
  // A field has one text wherever it shows, but each button of a group has words of its own.
  const bool isGroup = !control || (IsButton(*control->Field()) && control->Field()->Controls().size() > 1);
  QPD_Dictionary* field = FieldOf(widget);
  if (field == &widget || (field && !isGroup)) return field->Set("TU", NewText(text));
  const QPD_ObjectRef* reference = QPD_StructTree::Of(&document)->FindObject(&widget);
  if (reference) reference->Parent()->SetText(kStructAlternateText, text);
}

}  // namespace

void RepairAnnotationTexts(QPD_Document& document, const std::vector<Failure>& failures) {
  TextsUnder texts(document);
  WordsBeside words(document);
  std::vector<QPD_Dictionary*> popups;
  for (const Failure& failure : failures) {
    QPD_Dictionary& annotation = *failure.subject;
    if (failure.condition == Condition::kFieldWithoutText) {
      DescribeField(document, annotation, words, texts);
      continue;
    }
    if (annotation.IsName("Subtype", "Popup")) {
      popups.push_back(&annotation);
      continue;
    }
    const std::u16string text = FirstNotBlank(
        {[&] { return RichText(annotation); }, [&] { return WordsOfAppearance(document, annotation); },
         [&] { return texts.Of(annotation); }, [&] { return TextOfElement(document, annotation); },
         [&] { return TextOfOtherParts(document, annotation, texts); }, [&] { return TextOf(annotation, "A", "URI"); },
         [&] { return TargetInDocument(document, annotation); }, [&] { return TextOf(annotation, "FS", "UF"); }});
    if (!text.empty()) annotation.Set("Contents", NewText(text));
  }
  // The pop-ups come last, since their notes have a text by now.
  for (QPD_Dictionary* popup : popups)
    if (const std::u16string text = TextOf(*popup, "Parent", "Contents"); !IsBlank(text))
      popup->Set("Contents", NewText(text));
}

}  // namespace host
