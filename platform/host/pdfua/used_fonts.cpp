/*
 * Records for each font dictionary which codes are shown with it, which of them visibly, and where
 * it came up first. The constructor does all the work: it goes through the painted objects, then
 * through the content streams of each page and the appearances of its annotations. That order
 * spares work, since a page's content stream is read again only when a font in its resources has
 * not been seen in visible text. Patterns, nested forms and Type 3 glyphs lead back into the same
 * methods, and `streams_` ends such rounds.
 */
#include "platform/host/pdfua/used_fonts.h"

#include <algorithm>

#include "platform/host/content/content_lexer.h"
#include "platform/host/content/form_object.h"
#include "platform/host/content/page_content.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/pdfua/painted_objects.h"

namespace host {

namespace {

// Text render mode 3 of PDF neither fills nor strokes the glyphs.
constexpr int kInvisible = 3;

}  // namespace

bool IsEmbedded(const QPD_Dictionary* descriptor) {
  // PDF keeps a Type 1 program under FontFile, a TrueType one under FontFile2, and others such as
  // CFF under FontFile3. No descriptor means not embedded.
  return descriptor && (descriptor->Has("FontFile") || descriptor->Has("FontFile2") || descriptor->Has("FontFile3"));
}

UsedFonts::UsedFonts(QPD_Document* document) : document_(document), reader_(document) {
  ForAllObjects(*document, nullptr, [&](const PaintedObject& painted) {
    const QPD_ValidatorContentLocation place{painted.pageIndex, painted.toPage.Box(painted.object->Box())};
    AddPatterns(*painted.object, place);
    if (painted.object->Type() == kPageObjectText) AddText(static_cast<const TextObject&>(*painted.object), place);
    const QPD_Form* form =
        painted.object->Type() == kPageObjectForm ? static_cast<const FormObject*>(painted.object)->Form() : nullptr;
    // Only the fonts of empty texts are looked up here. The insertion also keeps AddStream from
    // going through this form later.
    if (form && streams_.insert(form->Stream()).second) AddEmptyTexts(*form, place);
  });
  for (int i = 0; i < document->PageCount(); ++i) {
    const QPD_Dictionary* page = document->Page(i);
    // Called only if AddEmptyTexts finds a font that is not shown yet, so other pages are not read
    // a second time.
    const auto readPage = [&, isWhole = true]() mutable { return ReadPageStreams(document, page, &isWhole); };
    AddEmptyTexts(PageContent(document, document->Page(i))->Resources(), readPage,
                  QPD_ValidatorPageLocation{document->Page(i), i});
    const QPD_Array* annotations = page->GetArray("Annots");
    for (int k = 0; annotations && k < annotations->Count(); ++k)
      if (QPD_Object* annotation = annotations->Value(k); annotation && annotation->Dictionary())
        AddAppearances(annotation->Dictionary()->Value("AP"), 0, QPD_ValidatorPageLocation{document->Page(i), i});
  }
}

void UsedFonts::AddAppearances(QPD_Object* appearances, int depth, const Failure::Place& place) {
  // AP is depth 0, its entry N is 1, and a state of it such as Off is 2. A stream is taken at each
  // of these depths, but a dictionary at depth 2 is not followed, which also ends circular ones.
  constexpr int kDeepest = 2;  // by what the pointer does, then by state
  if (!appearances) return;
  if (QPD_Stream* stream = appearances->Stream()) {
    const QPD_Dictionary* form = document_->Catalog()->GetDictionary("AcroForm");
    return AddStream(stream, form ? form->GetDictionary("DR") : nullptr, place);
  }
  if (!appearances->Dictionary() || depth == kDeepest) return;
  for (const auto& [key, value] : appearances->Dictionary()->Entries())
    AddAppearances(value->Resolve(), depth + 1, place);
}

void UsedFonts::AddStream(QPD_Stream* stream, QPD_Dictionary* resources, const Failure::Place& place) {
  // The stream is noted before its content is read, so a form that paints itself ends here at the
  // second visit.
  const QPD_Form* content = streams_.insert(stream).second ? FormContent(document_, stream, resources) : nullptr;
  if (!content) return;
  AddEmptyTexts(*content, place);
  for (const QPD_PageObject* object : content->Objects()) {
    AddPatterns(*object, place);
    if (const auto* text = dynamic_cast<const TextObject*>(object)) AddText(*text, place);
    if (const auto* form = AsForm(object)) AddStream(form->Stream(), content->Resources(), place);
  }
}

void UsedFonts::AddPatterns(const QPD_PageObject& object, const Failure::Place& place) {
  // Each of the two colours may be absent. A tiling pattern has resources of its own, so none are
  // handed on.
  for (const Color* color : {object.state->fill.get(), object.state->stroke.get()})
    if (color && color->pattern.value) AddStream(color->pattern.value->Stream(), nullptr, place);
}

UsedFont& UsedFonts::Add(QPD_Dictionary* dictionary, const Failure::Place& place) {
  // The reference outlasts the fonts that AddGlyphs may add below, as an unordered_map does not
  // move its elements when it grows.
  UsedFont& used = fonts_[dictionary];
  if (!used.font) {
    dictionaries_.push_back(dictionary);
    // Set before AddGlyphs, so that a glyph showing text in its own font finds the entry filled
    // and does not start over.
    used.font = reader_.Of(dictionary);
    used.place = place;
    AddGlyphs(dictionary, place);
  }
  return used;
}

/// Adds the fonts with which the glyphs of a Type 3 font show text. Most are pictures, and need none.
void UsedFonts::AddGlyphs(const QPD_Dictionary* font, const Failure::Place& place) {
  const QPD_Dictionary* glyphs = font ? font->GetDictionary("CharProcs") : nullptr;
  QPD_Dictionary* resources = font ? font->GetDictionary("Resources") : nullptr;
  // Glyphs find their fonts in the resources of the Type 3 font; if those name none, the glyph
  // streams need not be read.
  if (!glyphs || !resources || !resources->Has("Font")) return;
  for (const QPD_Dictionary::Entry& glyph : glyphs->Entries())
    AddStream(glyphs->GetStream(glyph.key), resources, place);
}

// Adds fonts that are set for a text without letters. Such a text is no object, and yet its font is used: a field that
// nobody has filled in yet will show its value in it.
void UsedFonts::AddEmptyTexts(const QPD_Dictionary* resources, const std::function<std::string()>& read,
                              const Failure::Place& place) {
  const QPD_Dictionary* fonts = resources ? resources->GetDictionary("Font") : nullptr;
  // A font known only from invisible text counts as unused, too. The lookup uses find, so that
  // asking adds no entry.
  const auto isUnused = [&](const QPD_Dictionary::Entry& entry) {
    const auto used = fonts_.find(entry.value->Dictionary());
    return used == fonts_.end() || !used->second.isShown;
  };
  if (!fonts || std::ranges::none_of(fonts->Entries(), isUnused)) return;
  const std::string bytes = read();
  ContentLexer lexer(bytes);
  QPD_Dictionary* font = nullptr;
  double mode = 0;
  // Follows the font and the render mode up to each operator that shows text. "/F1 12 Tf () Tj"
  // marks F1 as shown without adding a code; with "3 Tr" in front it adds nothing. A name that the
  // resources lack makes the font null, and its text is passed over.
  while (lexer.NextOperator()) {
    if (lexer.Code() == Operator::kRenderMode) lexer.ReadNumbers(&mode, 1);
    if (lexer.Code() == Operator::kFont && !lexer.Operands().empty())
      font = fonts->GetDictionary(lexer.NameOf(lexer.Operands().front()));
    if (font && mode != kInvisible && IsShow(lexer.Code())) Add(font, place).isShown = true;
  }
}

void UsedFonts::AddEmptyTexts(const QPD_Form& content, const Failure::Place& place) {
  AddEmptyTexts(
      content.Resources(), [&] { return content.Stream()->Decoded(); }, place);
}

void UsedFonts::AddText(const TextObject& text, const Failure::Place& place) {
  UsedFont& used = Add(text.State().font->Dict(), place);
  used.texts.push_back(&text);
  const bool isVisible = text.State().renderMode != kInvisible;
  // Once true it stays true, whatever invisible text follows. Visible code 65 and invisible code
  // 66 give codes {65, 66} and visibleCodes {65}.
  used.isShown |= isVisible;
  for (const TextEntry& entry : text.Entries()) {
    // A kerning entry only moves the next glyph and has no code to record.
    if (entry.IsKerning()) continue;
    used.codes.insert(entry.code);
    if (isVisible) used.visibleCodes.insert(entry.code);
  }
}

}  // namespace host
