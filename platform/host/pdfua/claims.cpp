#include "platform/host/pdfua/claims.h"

#include <algorithm>
#include <string_view>

#include "platform/host/pdf/key_tree.h"
#include "platform/host/pdf/metadata.h"
#include "platform/host/pdf/stream_filters.h"
#include "platform/host/pdfua/conditions.h"
#include "platform/host/pdfua/elements.h"
#include "platform/host/pdfua/entries.h"
#include "platform/host/structure/role_map.h"

namespace host {
namespace {

/// The longest array that the first archives allow. The structure of a document with thousands of pages or links needs
/// longer ones.
constexpr int kLongestArrayOfFirstArchives = 8191;

std::vector<NameTree::Entry> AttachedFiles(QPD_Document& document) {
  return NameTree(document.Catalog()->GetDictionary("Names"), "EmbeddedFiles").Entries();
}

bool IsPdfFile(const NameTree::Entry& attached) {
  const QPD_Dictionary* specification = attached.second->Dictionary();
  const QPD_Dictionary* files = specification ? specification->GetDictionary("EF") : nullptr;
  QPD_Stream* file = files ? files->GetStream("F") : nullptr;
  return !file || DecodeBeginning(*file, 5).starts_with("%PDF-");
}

/// True when the document has an information dictionary that archives of PDF 2.0 may not have, since all is in their
/// metadata.
bool HasOldInformation(QPD_Document& document) {
  const QPD_Dictionary* information = document.Info();
  return information && (!document.Catalog()->Has("PieceInfo") || information->Count() > information->Has("ModDate"));
}

/// True when the document uses element types that came after PDF 1.4, on which the first archives stand.
bool HasLaterTypes(QPD_Document& document) {
  constexpr std::string_view kTypes[] = {"Annot", "RB",    "RP", "RT", "Ruby",   "TBody",
                                         "TFoot", "THead", "WP", "WT", "Warichu"};
  const QPD_StructTree* tree = QPD_StructTree::Of(&document);
  if (!tree) return false;
  bool isFound = false;
  ForAllElements(tree->Kids(), [&](const QPD_StructElement* element) {
    isFound |= std::ranges::find(kTypes, MapType(tree->Root(), element->Type())) != std::end(kTypes);
  });
  return isFound;
}

/// True when the document is marked as tagged and keeps that part of the standard. The mark is no condition of its own,
/// since a conversion writes it together with the claim.
bool IsPdfUa(QPD_Document& document, int part) {
  const QPD_Dictionary* marking = document.Catalog()->GetDictionary("MarkInfo");
  return marking && marking->GetBoolean("Marked") && KeepsPdfUa(&document, part);
}

bool IsArchive(QPD_Document& document, const std::string& level) {
  switch (level[0]) {
    case '1':
      return AttachedFiles(document).empty() && document.LongestChangedArray() <= kLongestArrayOfFirstArchives &&
             (level != "1a" || !HasLaterTypes(document));
    case '2':
      return std::ranges::all_of(AttachedFiles(document), IsPdfFile);
    case '4':
      return IsAfterPdf17(document) && !HasOldInformation(document) &&
             (level != "4" || std::ranges::all_of(AttachedFiles(document), IsPdfFile));
    default:
      return true;
  }
}

}  // namespace

std::vector<std::u16string> DropFalseClaims(QPD_Document& document) {
  QPD_Metadata& metadata = document.Part<QPD_Metadata>();
  std::vector<std::u16string> dropped;
  if (const int part = metadata.ClaimedUaPart(); part != 0 && !IsPdfUa(document, part)) {
    metadata.SetUaPart(0);
    dropped.emplace_back(u"The document does not keep the rules of PDF/UA, and no longer says that it does.");
  }
  if (const std::string level = metadata.ArchiveLevel(); !level.empty() && !IsArchive(document, level)) {
    metadata.DropArchiveLevel();
    dropped.emplace_back(u"The document does not keep the rules of PDF/A, and no longer says that it does.");
  }
  return dropped;
}

}  // namespace host
