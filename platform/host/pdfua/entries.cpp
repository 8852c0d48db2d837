/*
 * Examines and repairs the metadata, catalog flags, layer settings, embedded file names, XFA form
 * and encryption of a document. The Examine functions report to an Examination, and the Repair
 * functions get the failures found. Repairs of layers and file names change the dictionary that a
 * failure has as its subject, while those of metadata, catalog and form ignore the list and work
 * on the document as a whole. Identify writes or withdraws the claim to PDF/UA-1, which
 * RepairMetadata leaves alone. Encryption is examined here but not repaired.
 */
#include "platform/host/pdfua/entries.h"

#include <algorithm>
#include <filesystem>

#include "platform/host/annotations/interactive_form.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/pdf/key_tree.h"
#include "platform/host/pdf/metadata.h"
#include "platform/host/pdf/page_tree_repair.h"
#include "platform/host/pdf/qpdf_file.h"
#include "platform/host/pdfua/content_boxes.h"
#include "platform/host/pdfua/elements.h"
#include "platform/host/structure/struct_tree.h"
#include "platform/host/tagging/text_places.h"
#include "platform/host/text_page/text_page.h"
#include "platform/host/validation/element_rules.h"
#include "platform/host/validation/texts.h"
#include "platform/host/validation/written_permissions.h"
#include "platform/interface/permissions.h"
#include "platform/text/text.h"

namespace host {

namespace {

/// The settings that can take the place of the usual ones, which say which layers are on.
std::vector<QPD_Dictionary*> AlternativeLayers(const QPD_Dictionary& catalog) {
  std::vector<QPD_Dictionary*> settings;
  const QPD_Dictionary* properties = catalog.GetDictionary("OCProperties");
  const QPD_Array* all = properties ? properties->GetArray("Configs") : nullptr;
  // Entries that are not dictionaries are left out, and RepairLayers counts positions in the
  // shortened list.
  for (int i = 0; all && i < all->Count(); ++i)
    if (QPD_Object* one = all->Value(i); one && one->Dictionary()) settings.push_back(one->Dictionary());
  return settings;
}

/// The parts of an XFA form: one stream, or an array of names and streams.
std::vector<QPD_Stream*> FormPackets(QPD_Object* form) {
  if (!form) return {};
  if (QPD_Stream* whole = form->Stream()) return {whole};
  std::vector<QPD_Stream*> packets;
  const QPD_Array* parts = form->Array();
  // The names between the streams have no stream themselves and so drop out.
  for (int i = 0; parts && i < parts->Count(); ++i)
    if (QPD_Object* part = parts->Value(i); part && part->Stream()) packets.push_back(part->Stream());
  return packets;
}

/// Returns the heading of the first level that the document begins with, if it is the only one: several ones name its
/// parts, and text in front of it may be the title. Empty when there is none.
std::u16string TitleHeading(QPD_Document& document) {
  const QPD_StructTree* tree = QPD_StructTree::Of(&document);
  std::vector<QPD_StructElement*> headings;
  bool beginsWithText = false;
  const auto collect = [&](QPD_StructElement* element) {
    const std::string type = StandardType(*element);
    if (type == "H1") headings.push_back(element);
    // Only elements before the first H1 count here, since the H1 itself is already in the list.
    // Groups, empty elements and figures may precede it, but a P with content rules the heading
    // out as title.
    beginsWithText |= headings.empty() && !IsGroup(element) && !element->Kids().empty() && type != "Figure";
  };
  if (tree) ForAllElements(tree->Kids(), collect);
  if (headings.size() != 1 || beginsWithText) return {};
  QPD_StructNode* first = headings.front();
  // Goes down by first kids until it meets content, since that knows its page. An element without
  // kids ends the way with null, and then there is no title.
  while (first && first->Element())
    first = first->Element()->Kids().empty() ? nullptr : first->Element()->Kids().front();
  if (!first || !first->Page()) return {};
  QPD_TextPage page(PageOf(&document, first->Page()), nullptr);
  page.Parse();
  std::u16string words;
  // The space in front of each range keeps the last word of one from running into the first of the
  // next.
  for (const auto& [start, count] : page.RangesIn(ContentBoxes(document).Around(*headings.front())))
    (words += u' ') += page.Text(start, count);
  return OnOneLine(words);
}

bool RequiresRendering(std::string_view packet) {
  size_t at = packet.find("<dynamicRender");
  // The value must follow directly after the bracket that closes the start tag, where its 8
  // characters are compared. If one of the searches fails, the position stays npos and the
  // comparison is skipped; otherwise npos + 1 would wrap around to 0 and compare the beginning of
  // the packet.
  at = at == packet.npos ? at : packet.find('>', at);
  return at != packet.npos && packet.substr(at + 1, 8) == "required";
}

}  // namespace

bool IsAfterPdf17(QPD_Document& document) {
  const std::string_view version = document.Catalog()->GetBytes("Version");
  // Versions are compared as strings, so "2.0" is later and "1.4" is not. A catalog that says
  // exactly "1.7" overrules a file that says something later, which Identify relies on. With a
  // lower entry or none, the file decides.
  return version > "1.7" || (document.File().IsAfterPdf17() && version != "1.7");
}

void ExamineMetadata(Examination& examination) {
  const QPD_Metadata& metadata = examination.Document().Part<QPD_Metadata>();
  // Without metadata the other two conditions are not reported, so they can only show up in a
  // later look, once RepairMetadata has created it.
  if (!metadata.Exists()) return examination.Fail(Condition::kNoMetadata);
  // Part 1 is not enough in a document after PDF 1.7, because PDF/UA-1 builds on that version.
  if (metadata.UaPart() != 1 || IsAfterPdf17(examination.Document())) examination.Fail(Condition::kNoIdentification);
  if (IsBlank(metadata.PacketText("Title"))) examination.Fail(Condition::kNoTitle);
}

void RepairMetadata(QPD_Document& document, const std::vector<Failure>&) {
  QPD_Metadata& metadata = document.Part<QPD_Metadata>();
  if (!metadata.Exists()) metadata.Create();
  const QPD_Dictionary* information = document.Info();
  // The sources are tried in turn while the title is blank: the metadata, the information
  // dictionary, the only leading H1, and last the file name, where "report.pdf" gives "report". A
  // page is therefore parsed only when neither written title is of use.
  std::u16string title = metadata.PacketText("Title");
  if (IsBlank(title) && information) title = information->GetText("Title");
  if (IsBlank(title)) title = TitleHeading(document);
  if (IsBlank(title)) title = text::FromUtf8(std::filesystem::path(document.Path()).stem().string());
  metadata.SetText("Title", title);
}

void Identify(QPD_Document& document, bool isPdfUa) {
  // Without a claim, part 1 becomes 0 while part 2 stays 2. The structure tree is mended in either
  // case, the page tree and the version only for a claim.
  QPD_Metadata& metadata = document.Part<QPD_Metadata>();
  // A claim to a later part stays, since nobody has looked at what those ask for.
  if (isPdfUa || metadata.UaPart() <= 1) metadata.SetUaPart(isPdfUa ? 1 : 0);
  if (QPD_StructTree* tree = QPD_StructTree::Of(&document)) {
    tree->MendWhenSaved();
    // Marked as tagged in any case: without the mark readers ignore all tags, which say much even while a picture lacks
    // its text.
    MarkAsTagged(document);
  }
  if (!isPdfUa) return;
  MendPageTree(document);
  // After this IsAfterPdf17 returns false even if the file itself says a later version, so the
  // next examination does not reject the claim.
  if (IsAfterPdf17(document)) document.Catalog()->Set("Version", NewName("1.7"));
}

void MarkAsTagged(QPD_Document& document) {
  QPD_Dictionary& catalog = *document.Catalog();
  // Created before the second lookup, whose result is used without a null check.
  if (!catalog.GetDictionary("MarkInfo")) catalog.Set("MarkInfo", NewDictionary());
  QPD_Dictionary* marking = catalog.GetDictionary("MarkInfo");
  if (!marking->GetBoolean("Marked")) marking->Set("Marked", NewBoolean(true));
}

void ExamineCatalog(Examination& examination) {
  const QPD_Dictionary* marking = examination.Catalog().GetDictionary("MarkInfo");
  if (marking && marking->GetBoolean("Suspects")) examination.Fail(Condition::kSuspects);
  const QPD_Dictionary* preferences = examination.Catalog().GetDictionary("ViewerPreferences");
  // A missing entry and a false one are separate conditions; RepairCatalog mends both by writing
  // true.
  if (!preferences || !preferences->Has("DisplayDocTitle")) {
    examination.Fail(Condition::kTitleDisplayUnset);
  } else if (!preferences->GetBoolean("DisplayDocTitle")) {
    examination.Fail(Condition::kTitleNotDisplayed);
  }
}

void RepairCatalog(QPD_Document& document, const std::vector<Failure>&) {
  QPD_Dictionary& catalog = *document.Catalog();
  QPD_Dictionary* marking = catalog.GetDictionary("MarkInfo");
  if (marking && marking->Has("Suspects")) marking->Remove("Suspects");
  if (!catalog.GetDictionary("ViewerPreferences")) catalog.Set("ViewerPreferences", NewDictionary());
  catalog.GetDictionary("ViewerPreferences")->Set("DisplayDocTitle", NewBoolean(true));
}

void ExamineLayers(Examination& examination) {
  const QPD_Dictionary* properties = examination.Catalog().GetDictionary("OCProperties");
  if (!properties) return;
  // The default and the alternative settings get the same two tests and differ only in the
  // condition for a missing name. The settings go along as the subject, which RepairLayers then
  // changes.
  const auto examine = [&](QPD_Dictionary* settings, Condition unnamed) {
    if (settings->GetText("Name").empty()) examination.Fail(unnamed, settings);
    if (settings->Has("AS")) examination.Fail(Condition::kAutomaticLayers, settings);
  };
  if (QPD_Dictionary* usual = properties->GetDictionary("D")) examine(usual, Condition::kDefaultLayersWithoutName);
  for (QPD_Dictionary* settings : AlternativeLayers(examination.Catalog()))
    examine(settings, Condition::kLayersWithoutName);
}

void RepairLayers(QPD_Document& document, const std::vector<Failure>& failures) {
  const std::vector<QPD_Dictionary*> alternatives = AlternativeLayers(*document.Catalog());
  for (const Failure& failure : failures) {
    if (failure.condition == Condition::kAutomaticLayers) {
      failure.subject->Remove("AS");
      continue;
    }
    // Alternatives are named by their place in the list, so the third becomes "Layers 3". The
    // default settings are not found there, which gives the end of the list and the name
    // "Default"; the number is then not used.
    const auto place = std::ranges::find(alternatives, failure.subject);
    const std::string number = std::to_string(place - alternatives.begin() + 1);
    failure.subject->Set("Name",
                         NewText(place == alternatives.end() ? u"Default" : u"Layers " + text::FromUtf8(number)));
  }
}

bool LacksFileName(const QPD_Dictionary& specification) {
  // A specification without "EF" embeds nothing and needs no names here.
  return specification.Has("EF") && (specification.GetBytes("F").empty() || specification.GetText("UF").empty());
}

void ExamineFiles(Examination& examination) {
  for (const auto& [name, value] : NameTree(examination.Catalog().GetDictionary("Names"), "EmbeddedFiles").Entries())
    if (QPD_Dictionary* specification = value->Dictionary(); specification && LacksFileName(*specification))
      examination.Fail(Condition::kFileWithoutName, specification);
}

void RepairFileNames(QPD_Document&, const std::vector<Failure>& failures) {
  for (const Failure& failure : failures) {
    std::u16string name;
    // The first key with text wins, so the description serves only when all the file names are
    // empty.
    for (const char* key : {"UF", "F", "Unix", "DOS", "Mac", "Desc"})
      if (name.empty()) name = failure.subject->GetText(key);
    // Without any text there is nothing to make a name from, and the condition goes on failing.
    if (name.empty()) continue;
    if (failure.subject->GetText("UF").empty()) failure.subject->Set("UF", NewText(name));
    if (failure.subject->GetBytes("F").empty()) failure.subject->Set("F", NewText(name));
  }
}

void ExamineDynamicForm(Examination& examination) {
  const QPD_Dictionary* form = examination.Catalog().GetDictionary("AcroForm");
  // One packet that demands rendering is enough. A missing form or XFA entry gives no packets and
  // passes.
  for (QPD_Stream* packet : FormPackets(form ? form->Value("XFA") : nullptr))
    if (RequiresRendering(packet->Decoded())) return examination.Fail(Condition::kDynamicForm);
}

void RepairDynamicForm(QPD_Document& document, const std::vector<Failure>&) {
  QPD_InteractiveForm::Of(&document)->DropXfa();
}

void ExamineEncryption(Examination& examination) {
  const QPD_Dictionary* encryption = examination.Document().Trailer()->GetDictionary("Encrypt");
  if (!encryption) return;
  // Without "P" there are no permission bits to test, so this is a condition of its own. A
  // document without encryption has passed already.
  if (!encryption->Has("P")) return examination.Fail(Condition::kNoPermissions);
  if (!(WrittenPermissions(*encryption) & kPermissionExtractForAccessibility)) examination.Fail(Condition::kNoAccess);
}

}  // namespace host
