/*
 * Writes the structure tree of a document as XML, in steps that the caller repeats until one
 * finishes or fails. Begin sets up the root with the metadata, has the document tagged if needed,
 * and sorts the marked content references by page. ExportPage then fills texts_ and pictures_, and
 * AddElement and AddKids walk the tree again and look up both. Callbacks may close the document,
 * so isOpen_ is asked after those for tagging and page progress, before the work goes on.
 */
#include "engine/export/xml_exporter.h"

#include <algorithm>
#include <utility>

#include "engine/content/content_limits.h"
#include "engine/content/marked_content.h"
#include "engine/content/marked_objects.h"
#include "engine/content/provider_proxy.h"
#include "engine/export/field_values.h"
#include "engine/export/page_texts.h"
#include "engine/export/structured_text.h"
#include "engine/export/xml_metadata.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/interface/file.h"
#include "platform/interface/inline_types.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/scripts.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"
#include "platform/interface/web_address.h"

namespace lumarch {

namespace {

constexpr char16_t kSpace = u' ';
constexpr char16_t kNoBreakSpace = u'\u00A0';

bool IsSpace(char16_t character) { return character == kSpace || character == kNoBreakSpace; }

/// Whether a line's end stands within a word, a web address, or a text without blanks.
bool GoesOnInNextLine(std::u16string_view before, std::u16string_view behind) {
  constexpr std::u16string_view kHyphens = u"-\u2010";
  // A hyphen behind a blank is taken for a dash, not for a divided word: "well-" goes on in the
  // next line, "well -" does not. NeedsSpace makes sure that neither side is empty, as back and
  // front need a character.
  const bool hasHyphen =
      before.size() > 1 && kHyphens.find(before.back()) != kHyphens.npos && !IsSpace(before[before.size() - 2]);
  return hasHyphen || DividesWebAddress(before, behind) ||
         (IsIdeographic(before.back()) && IsIdeographic(behind.front()));
}

/// True where a gap on the page stands for a space.
bool NeedsSpace(std::u16string_view before, std::u16string_view gap, std::u16string_view behind) {
  // The checks for empty text come first, because back and front must not be called on it. At the
  // start of a flow nothing stands before, so no space is added there.
  if (gap.empty() || before.empty() || behind.empty() || IsSpace(before.back()) || IsSpace(behind.front()))
    return false;
  return !gap.ends_with(kLineEnd) || !GoesOnInNextLine(before, behind);
}

/// Takes the line ends of the page out of the text. Where words would run together, a space takes their place.
std::u16string PutIntoOneLine(std::u16string text) {
  constexpr std::u16string_view kEnd = kLineEnd;
  // The search goes on at the same place, since at most one space was put in. Of two line ends
  // between "a" and "b", the first becomes a space; the second then has a space before it and
  // vanishes, which gives "a b". The view is taken anew in each turn, because replace changes the
  // string beneath it.
  for (size_t end = text.find(kEnd); end != text.npos; end = text.find(kEnd, end)) {
    const std::u16string_view all = text;
    const bool needsSpace = NeedsSpace(all.substr(0, end), kEnd, all.substr(end + kEnd.size()));
    text.replace(end, kEnd.size(), needsSpace ? u" " : u"");
  }
  return text;
}

/// Makes spaces at the ends of the text unbreakable. Readers of XML drop other ones there.
void KeepOuterSpaces(std::u16string& text) {
  // Needs a text that is not empty. ExportPage stores no others.
  if (text.front() == kSpace) text.front() = kNoBreakSpace;
  if (text.back() == kSpace) text.back() = kNoBreakSpace;
}

void AddContent(QS_XMLElement* element, const std::u16string& text) {
  XMLElementAddContent(element, WideStringHolder(WideStringNewFromText(text.c_str(), static_cast<int>(text.size()))),
                       0);
}

void SetAttribute(QS_XMLElement* element, const char* name, const std::u16string& value) {
  if (value.empty()) return;
  XMLElementSetAttrValue(element, name,
                         WideStringHolder(WideStringNewFromText(value.c_str(), static_cast<int>(value.size()))));
}

void SetAttributes(QS_XMLElement* target, QPD_StructElement* element) {
  constexpr std::pair<const char*, StructTextKind> kTexts[] = {{"xml:lang", kStructLanguage},
                                                               {"Alt", kStructAlternateText},
                                                               {"ActualText", kStructActualText},
                                                               {"Title", kStructTitle}};
  for (const auto& [name, kind] : kTexts) SetAttribute(target, name, HostText(StructElementGetText, element, kind));
  SetAttribute(target, "ID", GetElementID(element));
}

/// Whether the element is read apart from the text around it.
bool IsBlock(const std::string& type) {
  constexpr std::string_view kTypes[] = {"LI", "LBody", "TOCI", "TH", "TD"};
  return IsTextType(type) || std::ranges::find(kTypes, type) != std::end(kTypes);
}

/// Whether there is text right in the element, perhaps in links, spans and the like.
bool HasOwnText(QPD_StructElement* element) {
  // Looks through inline elements and NonStruct, but stops at other types, whose text does not
  // count as the element's own.
  const int count = StructElementCountKids(element);
  for (int i = 0; i < count; ++i) {
    QPD_StructNode* kid = StructElementGetKid(element, i);
    if (StructNodeGetKind(kid) == kStructMarkedContent) return true;
    QPD_StructElement* inner = StructNodeGetElement(kid);
    const std::string type = GetMappedType(inner);
    if ((IsInlineType(type) || type == "NonStruct") && HasOwnText(inner)) return true;
  }
  return false;
}

}  // namespace

bool CXMLExporter::SetXmlCallback(CallBack_XML* callback) {
  callback_ = callback;
  return true;
}

// Each call does one piece of work, and the members keep the place: without root_ it is Begin,
// then nextPage_ runs over the pages, then nextTopElement_ over the top elements. All pages have
// to be read before the first element is built, as AddElement just looks up what they gave.
ExportStepResult CXMLExporter::ExportStep(void* handle) {
  if (!document_ || !callback_) return ExportStepResult::kFailed;
  if (!root_) return Begin() ? ExportStepResult::kGoesOn : ExportStepResult::kFailed;
  if (!isTagged_) return WriteDocument();
  if (nextPage_ < PDFDocumentGetPageCount(document_)) {
    ExportPage(nextPage_++, static_cast<QPD_Pause*>(handle));
    // The user is told only now that the page has been let go, because the document may be closed meanwhile.
    for (const uint32_t neededMB : figurePictures_->TakeTooBig()) callback_->ReportImageTooBig(neededMB);
    return ExportStepResult::kGoesOn;
  }
  QPD_StructElement* element = StructTreeGetKid(GetTree(), nextTopElement_++);
  if (!element) return WriteDocument();
  AddElement(element, root_, nullptr);
  return ExportStepResult::kGoesOn;
}

QPD_StructTree* CXMLExporter::GetTree() const {
  const std::shared_ptr<ITagTree> tree = GetExistingTagTree(document_);
  return tree ? tree->GetStructTreeHandle() : nullptr;
}

bool CXMLExporter::Begin() {
  root_.Reset(XMLElementNewTag("TaggedPDF-doc"));
  if (!root_) return false;
  if (QS_XMLElement* metadata = ExportMetadata(document_, *callback_)) XMLElementAddChild(root_, metadata);
  if (NeedsTags(document_)) {
    GetTagTreeManager().ReleaseTagTree(document_);
    // The document may be gone after this call, so isOpen_ is tested before the tree is touched.
    const bool isTagged = callback_->EnsureTagged();
    // Without any structure the file would be empty.
    if (!isOpen_ || (!isTagged && StructTreeCountKids(GetTree()) == 0)) return false;
  }
  // Fetched after the tagging, which may have made the tree.
  QPD_StructTree* tree = GetTree();
  isTagged_ = tree != nullptr;
  std::vector<QPD_StructElement*> figures;
  const int count = StructTreeCountKids(tree);
  for (int i = 0; i < count; ++i) CollectContent(StructTreeGetKid(tree, i), figures);
  figurePictures_.emplace(*callback_);
  return true;
}

// Gives the entry of the figure on this page and makes it on first use. The reference holds until
// another figure is added to the same page, so callers use it at once.
FigureOnPage& CXMLExporter::GetFigure(QPD_StructElement* figure, QPD_Dictionary* page) {
  std::vector<FigureOnPage>& figures = pages_[page].figures;
  const auto known = std::ranges::find(figures, figure, &FigureOnPage::figure);
  return known != figures.end() ? *known : figures.emplace_back(FigureOnPage{figure});
}

// The list holds the figures that are open around the element, outermost first. Content of a
// figure within a figure is noted for both, and a figure with content on two pages gets an entry
// for each page.
void CXMLExporter::CollectContent(QPD_StructElement* element, std::vector<QPD_StructElement*>& figures) {
  const bool isFigure = GetMappedType(element) == "Figure";
  if (isFigure) {
    figures.push_back(element);
    // A figure may have nothing below it but say where it lies.
    if (QPD_Dictionary* page = StructNodeGetPage(StructNodeFromElement(element))) GetFigure(element, page);
  }
  const int count = StructElementCountKids(element);
  for (int i = 0; i < count; ++i) {
    QPD_StructNode* kid = StructElementGetKid(element, i);
    if (QPD_StructElement* inner = StructNodeGetElement(kid)) CollectContent(inner, figures);
    QPD_MarkedContentRef* reference = StructNodeGetMCR(kid);
    if (!reference) continue;
    QPD_Dictionary* page = StructNodeGetPage(kid);
    pages_[page].references.push_back(reference);
    for (QPD_StructElement* figure : figures) GetFigure(figure, page).references.push_back(reference);
  }
  // Has to match the push above, or content behind the figure would count as part of it.
  if (isFigure) figures.pop_back();
}

void CXMLExporter::ExportPage(int pageIndex, QPD_Pause* pause) {
  callback_->SetProgress(pageIndex);
  if (!isOpen_) return;
  // Pages that the structure does not refer to are not loaded.
  const auto content = pages_.find(PDFDocumentGetPage(document_, pageIndex));
  if (content == pages_.end()) return;
  const CQPD_PageProxy page = LoadPrivatePage(document_, pageIndex);
  const MarkedObjects marked(page.GetPage());
  if (!CanEditPage(page.GetPage())) NoteDamagedPage(pageIndex);
  const PageTexts texts(page.GetPage());
  for (QPD_MarkedContentRef* reference : content->second.references) {
    // All objects of one reference are joined into one text. A reference without text gets no
    // entry in texts_, and AddMarkedText skips it.
    std::vector<TextPiece> pieces;
    for (const PlacedObject& object : marked.Find(reference))
      pieces.push_back({.object = object.object, .sequence = reference});
    std::u16string text = PutIntoOneLine(texts.Join(pieces));
    if (!text.empty()) texts_[reference] = {std::move(text), std::u16string(texts.GetGapBefore(pieces))};
  }
  for (const FigureOnPage& figure : content->second.figures)
    for (std::u16string& picture : figurePictures_->ExportFigureImages(figure, marked, page.GetPage(), pause))
      pictures_[figure.figure].push_back(std::move(picture));
  if (figurePictures_->TakeUnread()) NoteDamagedPage(pageIndex);
}

void CXMLExporter::AddElement(QPD_StructElement* element, QS_XMLElement* parent, TextFlow* flow) {
  std::string type = GetMappedType(element);
  // An element without a type is left out, but its content is written.
  if (type.empty()) return AddKids(element, parent, flow);
  // What stands before a colon would be taken for a namespace that nobody has declared.
  std::ranges::replace(type, ':', '_');
  QS_XMLElement* target = XMLElementNewTag(type.c_str());
  XMLElementAddChild(parent, target);
  SetAttributes(target, element);
  // The list has the pictures from all pages of the figure, in page order, because ExportPage
  // appends to it. They go in front of the kids.
  if (const auto pictures = pictures_.find(element); pictures != pictures_.end()) {
    for (const std::u16string& picture : pictures->second) {
      QS_XMLElement* data = XMLElementNewTag("ImageData");
      XMLElementAddChild(target, data);
      SetAttribute(data, "src", picture);
    }
  }
  // A block gets null, so AddKids begins a new flow and the text before the block cannot cause a
  // space in it. Other elements hand on the flow around them, so that a gap at their edge can
  // still become a space.
  AddKids(element, target, IsBlock(type) ? nullptr : flow);
}

void CXMLExporter::AddKids(QPD_StructElement* element, QS_XMLElement* target, TextFlow* flow) {
  TextFlow ownFlow;
  // This flow lives as long as the call and is shared with the inline elements below.
  // AddMarkedText takes a reference, so the flow must be set before marked content is reached;
  // HasOwnText sees to that.
  if (!flow && HasOwnText(element)) flow = &ownFlow;
  const int count = StructElementCountKids(element);
  for (int i = 0; i < count; ++i) {
    QPD_StructNode* kid = StructElementGetKid(element, i);
    if (QPD_StructElement* inner = StructNodeGetElement(kid)) {
      AddElement(inner, target, flow);
    } else if (QPD_MarkedContentRef* reference = StructNodeGetMCR(kid)) {
      AddMarkedText(reference, target, *flow);
    } else {
      AddFieldValue(StructNodeGetObjectRef(kid), target, i > 0);
    }
  }
}

void CXMLExporter::AddMarkedText(QPD_MarkedContentRef* reference, QS_XMLElement* target, TextFlow& flow) {
  const auto found = texts_.find(reference);
  if (found == texts_.end()) return;
  auto& [text, gap] = found->second;
  // The space goes to the later text, since the earlier one is already in the XML. With "Hello"
  // written last, a gap of one space and the text "world", the text becomes " world", and
  // KeepOuterSpaces then makes that space unbreakable.
  if (NeedsSpace(flow.last, gap, text)) text.insert(0, 1, kSpace);
  KeepOuterSpaces(text);
  // Points into texts_, which outlives the flow. It is set after the last change to the text, as
  // an insertion could move the characters.
  flow.last = text;
  AddContent(target, text);
}

void CXMLExporter::AddFieldValue(QPD_ObjectRef* reference, QS_XMLElement* target, bool isParted) {
  if (ObjectRefGetKind(reference) != kStructAnnotation) return;
  const std::u16string value = GetWidgetValue(ObjectRefGetObject(reference));
  if (!value.empty()) AddContent(target, isParted ? u" " + value : value);
}

// The whole XML is put together in memory and appended as one block. The finished page is reported
// only when the flush has succeeded too.
ExportStepResult CXMLExporter::WriteDocument() {
  const std::string xml = R"(<?xml version="1.0" encoding="UTF-8"?>)" + HostBytes(XMLElementOutputStream, root_.Get());
  QS_FileWriteStream* stream = FileAccessGetWriteStream(callback_->OpenOutputFile());
  if (!FileWriteStreamAppendBlock(stream, xml.data(), xml.size()) || !FileWriteStreamFlush(stream))
    return ExportStepResult::kFailed;
  callback_->SetProgress(CallBack_XML::kFinishedPage);
  return ExportStepResult::kFinished;
}

}  // namespace lumarch
