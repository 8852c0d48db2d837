/*
 * Keeps the facts that a document tells in both its information dictionary and its XMP packet in
 * step, and reads or edits the packet's claims to PDF/UA and PDF/A. No parsed packet is kept
 * between calls: each query decodes the catalog's "Metadata" stream and parses it anew. An edit
 * does the same, changes properties in that local copy and stores it through SetPacket. A packet
 * that cannot be read is left alone, so Create has to come first where there is none. SetText and
 * SetDate write the dictionary before the packet.
 */
#include "platform/host/pdf/metadata.h"

#include <algorithm>
#include <cctype>
#include <cstdlib>

#include "platform/host/base/xml_element.h"
#include "platform/host/pdf/xmp_packet.h"
#include "platform/text/text.h"

using namespace host;

namespace {

constexpr char kDublinCore[] = "http://purl.org/dc/elements/1.1/";
constexpr char kPdf[] = "http://ns.adobe.com/pdf/1.3/";
constexpr char kXmp[] = "http://ns.adobe.com/xap/1.0/";

// Pairs a key of the information dictionary, without slash, with the property that carries the
// same fact in the packet.
struct Counterpart {
  std::string_view key;
  XmpProperty property;
};

// A key that is not listed lives in the information dictionary alone. "Title" has to stay, because
// NamesLanguage uses its row without a test for null.
constexpr Counterpart kCounterparts[] = {
    {"Title", {kDublinCore, "dc:title", XmpForm::kAlternatives}},
    {"Author", {kDublinCore, "dc:creator", XmpForm::kSequence}},
    {"Subject", {kDublinCore, "dc:description", XmpForm::kAlternatives}},
    {"Format", {kDublinCore, "dc:format", XmpForm::kSimple}},
    {"Keywords", {kPdf, "pdf:Keywords", XmpForm::kSimple}},
    {"Producer", {kPdf, "pdf:Producer", XmpForm::kSimple}},
    {"Creator", {kXmp, "xmp:CreatorTool", XmpForm::kSimple}},
    {"CreationDate", {kXmp, "xmp:CreateDate", XmpForm::kSimple}},
    {"ModDate", {kXmp, "xmp:ModifyDate", XmpForm::kSimple}},
};

constexpr char kPdfUa[] = "http://www.aiim.org/pdfua/ns/id/";
// The one property that carries the number. The others are checked for their prefix and removed
// together with it.
constexpr XmpProperty kUaPart{kPdfUa, "pdfuaid:part", XmpForm::kSimple};
/// All properties that say something of PDF/UA. The standard fixes their prefix, too.
constexpr XmpProperty kUaProperties[] = {kUaPart,
                                         {kPdfUa, "pdfuaid:amd", XmpForm::kSimple},
                                         {kPdfUa, "pdfuaid:corr", XmpForm::kSimple},
                                         {kPdfUa, "pdfuaid:rev", XmpForm::kSimple}};

// PDF/A wants properties outside its predefined schemas described in the packet itself. The
// fragment declares each prefix it uses, and describes only `part`, the one property that
// SetUaPart writes.
constexpr char kPdfUaDescription[] =
    "<rdf:li rdf:parseType=\"Resource\" xmlns:rdf=\"http://www.w3.org/1999/02/22-rdf-syntax-ns#\""
    " xmlns:pdfaSchema=\"http://www.aiim.org/pdfa/ns/schema#\""
    " xmlns:pdfaProperty=\"http://www.aiim.org/pdfa/ns/property#\">"
    "<pdfaSchema:schema>PDF/UA identification</pdfaSchema:schema>"
    "<pdfaSchema:namespaceURI>http://www.aiim.org/pdfua/ns/id/</pdfaSchema:namespaceURI>"
    "<pdfaSchema:prefix>pdfuaid</pdfaSchema:prefix>"
    "<pdfaSchema:property><rdf:Seq><rdf:li rdf:parseType=\"Resource\">"
    "<pdfaProperty:name>part</pdfaProperty:name>"
    "<pdfaProperty:valueType>Integer</pdfaProperty:valueType>"
    "<pdfaProperty:category>internal</pdfaProperty:category>"
    "<pdfaProperty:description>The part of ISO 14289 that the document keeps</pdfaProperty:description>"
    "</rdf:li></rdf:Seq></pdfaSchema:property></rdf:li>";

constexpr char kPdfA[] = "http://www.aiim.org/pdfa/ns/id/";
constexpr XmpProperty kArchivePart{kPdfA, "pdfaid:part", XmpForm::kSimple};
constexpr XmpProperty kArchiveConformance{kPdfA, "pdfaid:conformance", XmpForm::kSimple};
// These go together: if only the part went, a conformance of "B" left behind would make
// ArchiveLevel answer "b".
constexpr XmpProperty kArchiveProperties[] = {kArchivePart,
                                              kArchiveConformance,
                                              {kPdfA, "pdfaid:amd", XmpForm::kSimple},
                                              {kPdfA, "pdfaid:corr", XmpForm::kSimple},
                                              {kPdfA, "pdfaid:rev", XmpForm::kSimple}};

const Counterpart* FindCounterpart(std::string_view key) {
  const auto* found = std::ranges::find(kCounterparts, key, &Counterpart::key);
  return found == std::end(kCounterparts) ? nullptr : found;
}

// One property under a foreign prefix voids the whole claim: "ua:part" with 1 gives 0 here, though
// ClaimedUaPart, which skips this test, gives 1. A missing part gives 0 too, as atoi does for
// empty text.
int NamedUaPart(const XmpPacket& packet) {
  for (const XmpProperty& property : kUaProperties)
    if (const std::string name = packet.NameOf(property); !name.empty() && name != property.name) return 0;
  return std::atoi(packet.Get(kUaPart).c_str());
}

}  // namespace

std::string QPD_Metadata::Packet() const {
  QPD_Dictionary* catalog = document_->Catalog();
  QPD_Stream* stream = catalog ? catalog->GetStream("Metadata") : nullptr;
  return stream ? stream->Decoded() : std::string();
}

bool QPD_Metadata::Exists() const { return XmpPacket().Read(Packet()); }

std::u16string QPD_Metadata::PacketText(std::string_view key) const {
  const Counterpart* counterpart = FindCounterpart(key);
  XmpPacket packet;
  // An unknown key ends the test before the stream is decoded.
  return counterpart && packet.Read(Packet()) ? text::FromUtf8(packet.Get(counterpart->property)) : std::u16string();
}

bool QPD_Metadata::NamesLanguage() const {
  const XmpProperty& title = FindCounterpart("Title")->property;
  XmpPacket packet;
  // Without a readable packet or a title there is no text whose language could be missing, so the
  // answer is true.
  return !packet.Read(Packet()) || packet.Get(title).empty() || packet.NamesLanguage(title);
}

int QPD_Metadata::UaPart() const {
  XmpPacket packet;
  // Mend tells whether it had to repair something, and a packet that needs repair makes no valid
  // claim. The repair stays in the local copy. IsNamed comes after Read because it needs the
  // stream to exist.
  return packet.Read(Packet()) && !packet.Mend() && IsNamed() ? NamedUaPart(packet) : 0;
}

int QPD_Metadata::ClaimedUaPart() const {
  XmpPacket packet;
  return packet.Read(Packet()) ? std::atoi(packet.Get(kUaPart).c_str()) : 0;
}

void QPD_Metadata::SetUaPart(int part) {
  XmpPacket packet;
  if (!packet.Read(Packet())) return;
  // Mend has to stand first: behind a true `!IsNamed()` it would be skipped, and the faults would
  // be written back below.
  const bool hadFaults = packet.Mend() || !IsNamed();
  const bool isRight = part == 0 ? packet.Get(kUaPart).empty() : NamedUaPart(packet) == part;
  // A packet that is already right is not stored again, so the stream does not count as changed.
  // With faults it is rewritten even when the part stays the same.
  if (isRight && !hadFaults) return;
  // Everything goes first, since a single leftover with another prefix would still make
  // NamedUaPart answer 0. Amendment and revision go with the old claim.
  for (const XmpProperty& property : kUaProperties) packet.Set(property, "");
  if (part != 0) {
    packet.Set(kUaPart, std::to_string(part));
    // The description matters only to PDF/A, so a packet without such a claim does without it.
    if (!packet.Get(kArchivePart).empty()) packet.DescribeNameSpace(kPdfUa, kPdfUaDescription);
  }
  SetPacket(packet);
}

std::string QPD_Metadata::ArchiveLevel() const {
  XmpPacket packet;
  if (!packet.Read(Packet())) return {};
  // Part "2" and conformance "B" give "2b"; part "4" without conformance gives "4".
  std::string level = packet.Get(kArchivePart) + packet.Get(kArchiveConformance);
  // The parameter is unsigned because tolower is undefined for negative values, which bytes above
  // 127 can be as plain char.
  std::ranges::transform(level, level.begin(), [](unsigned char c) { return std::tolower(c); });
  return level;
}

void QPD_Metadata::DropArchiveLevel() {
  XmpPacket packet;
  if (!packet.Read(Packet())) return;
  for (const XmpProperty& property : kArchiveProperties) packet.Set(property, "");
  SetPacket(packet);
}

// Needs a catalog with a "Metadata" stream, so callers read the packet successfully first.
bool QPD_Metadata::IsNamed() const {
  const QPD_Dictionary* dictionary = document_->Catalog()->GetStream("Metadata")->Dict();
  return dictionary->IsName("Type", "Metadata") && dictionary->IsName("Subtype", "XML");
}

// Has the same precondition as IsNamed. The stream object stays and only its data is replaced, so
// references to it hold.
void QPD_Metadata::SetPacket(const XmpPacket& packet) {
  QPD_Stream* stream = document_->Catalog()->GetStream("Metadata");
  stream->SetData(packet.Write());
  // The two names are set only when one is missing or wrong, which spares needless changes to the
  // dictionary.
  if (IsNamed()) return;
  stream->Dict()->Set("Type", NewName("Metadata"));
  stream->Dict()->Set("Subtype", NewName("XML"));
}

// Nothing is copied from the information dictionary: the properties stay empty until SetText or
// SetDate is called for each key.
bool QPD_Metadata::Create() {
  QPD_Dictionary* catalog = document_->Catalog();
  if (!catalog) return false;
  QPD_Dictionary* dictionary = NewDictionary();
  dictionary->Set("Type", NewName("Metadata"));
  dictionary->Set("Subtype", NewName("XML"));
  catalog->Set("Metadata", NewStream(XmpPacket().Write(), dictionary));
  return true;
}

// Takes `value` in either case: it is stored, or released when the key is empty. Callers must not
// touch it afterwards.
bool QPD_Metadata::SetInfo(std::string_view key, QPD_Object* value) {
  if (key.empty()) {
    Release(value);
    return false;
  }
  document_->Info(true)->Set(key, value);
  return true;
}

bool QPD_Metadata::SetText(std::string_view key, std::u16string_view text) {
  // An empty key stops here, before the packet is touched. Empty text is still stored as an empty
  // string in the dictionary, while the property is removed from the packet.
  if (!SetInfo(key, NewText(text))) return false;
  SetProperty(key, XmlText(text));
  return true;
}

bool QPD_Metadata::SetDate(std::string_view key, const QS_DateTime& time) {
  if (!SetInfo(key, NewString(time.Pdf()))) return false;
  // Both places get the same moment, each in its own notation.
  SetProperty(key, time.Xmp());
  return true;
}

void QPD_Metadata::SetProperty(std::string_view key, const std::string& value) {
  const Counterpart* counterpart = FindCounterpart(key);
  XmpPacket packet;
  // The entry of the information dictionary is already stored by now and stands alone if this
  // returns early.
  if (!counterpart || !packet.Read(Packet())) return;
  packet.Set(counterpart->property, value);
  SetPacket(packet);
}
