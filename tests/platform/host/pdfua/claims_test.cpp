/*
 * Writes a small tagged PDF for each case, lets it make one claim to PDF/UA or PDF/A in its
 * metadata and checks whether host::DropFalseClaims keeps that claim. All changes after opening
 * happen in memory on one document, which is never saved. They have to be complete before the
 * call, because the call judges the document as it then stands. Two things are compared with the
 * case: how many claims the call reports as dropped, and what the metadata still claims
 * afterwards.
 */
#include "platform/host/pdfua/claims.h"

#include <gtest/gtest.h>

#include "platform/host/pdf/key_tree.h"
#include "platform/host/pdf/metadata.h"
#include "tests/platform/host/validation/sample.h"

namespace test {
namespace {

// Embeds one file under the key "a" of the name tree EmbeddedFiles. The Names dictionary of the
// catalog is replaced, so a second call would lose the first file.
void Attach(QPD_Document& document, const std::string& content) {
  QPD_Dictionary* files = host::NewDictionary();
  files->Set("F", host::NewStream(content));
  QPD_Dictionary* specification = host::NewDictionary();
  for (const char* key : {"F", "UF"}) specification->Set(key, host::NewText(u"a"));
  specification->Set("EF", files);
  document.Catalog()->Set("Names", host::NewDictionary());
  host::NameTree(document.Catalog()->GetDictionary("Names"), "EmbeddedFiles").Set("a", specification);
}

TEST(Claims, GoOnceTheyAreFalse) {
  const struct {
    const char* name;
    const char* claim;
    const char* version;
    // Empty means that no file is attached, since the loop looks at the first character alone.
    const char* attached = "";
    /// Without its text the picture breaks PDF/UA.
    const char* element = "Figure{/Alt (Line)}";
    // Taken out of the trailer and the catalog alike. A case that names another key keeps its Info
    // dictionary.
    const char* removed = "Info";
    bool isKept = true;
    // The length of an array in the catalog. PDF/A-1 allows 8191 elements, so 8192 is the first
    // length that breaks it.
    int longestArray = 0;
  } cases[] = {
      {.name = "PDF/UA", .claim = "pdfuaid:part='1'", .version = "1.7"},
      {.name = "a picture without text",
       .claim = "pdfuaid:part='1'",
       .version = "1.7",
       .element = "Figure",
       .isKept = false},
      {.name = "no word of tags",
       .claim = "pdfuaid:part='1'",
       .version = "1.7",
       .removed = "MarkInfo",
       .isKept = false},
      {.name = "PDF/UA-1 as PDF 2.0", .claim = "pdfuaid:part='1'", .version = "2.0", .isKept = false},
      {.name = "PDF/UA-2", .claim = "pdfuaid:part='2'", .version = "2.0"},
      {.name = "a formula that is spelled out",
       .claim = "pdfuaid:part='2'",
       .version = "2.0",
       .element = "Formula{/AF 18 0 R}"},
      {.name = "a formula that nobody can read",
       .claim = "pdfuaid:part='2'",
       .version = "2.0",
       .element = "Formula",
       .isKept = false},
      {.name = "PDF/A-1", .claim = "pdfaid:part='1'", .version = "1.7", .element = "Figure"},
      {.name = "PDF/A-1 with a PDF file",
       .claim = "pdfaid:part='1'",
       .version = "1.7",
       .attached = "%PDF-1.4",
       .isKept = false},
      {.name = "PDF/A-1 with a long array",
       .claim = "pdfaid:part='1'",
       .version = "1.7",
       .isKept = false,
       .longestArray = 8192},
      {.name = "PDF/A-1a with a type of PDF 1.5",
       .claim = "pdfaid:part='1' pdfaid:conformance='A'",
       .version = "1.7",
       .element = "Annot",
       .isKept = false},
      {.name = "PDF/A-1b with one",
       .claim = "pdfaid:part='1' pdfaid:conformance='B'",
       .version = "1.7",
       .element = "Annot"},
      {.name = "PDF/A-2 with a long array", .claim = "pdfaid:part='2'", .version = "1.7", .longestArray = 8192},
      {.name = "PDF/A-2 with a PDF file", .claim = "pdfaid:part='2'", .version = "1.7", .attached = "%PDF-1.4"},
      {.name = "PDF/A-2 with a text",
       .claim = "pdfaid:part='2'",
       .version = "1.7",
       .attached = "text",
       .isKept = false},
      {.name = "PDF/A-3 with a text", .claim = "pdfaid:part='3'", .version = "1.7", .attached = "text"},
      {.name = "PDF/A-4", .claim = "pdfaid:part='4'", .version = "2.0"},
      {.name = "PDF/A-4 as PDF 1.7", .claim = "pdfaid:part='4'", .version = "1.7", .isKept = false},
      {.name = "PDF/A-4 with a text",
       .claim = "pdfaid:part='4'",
       .version = "2.0",
       .attached = "text",
       .isKept = false},
      {.name = "PDF/A-4f with a text",
       .claim = "pdfaid:part='4' pdfaid:conformance='F'",
       .version = "2.0",
       .attached = "text"},
  };
  const TemporaryFolder folder;
  for (const auto& [name, claim, version, attached, element, removed, isKept, longestArray] : cases) {
    const Sample sample{.structure = std::string(element) + "(60)",
                        .content = "/Figure <</MCID 60>> BDC 9 9 m 99 99 l S EMC"};
    // The document of one case is destroyed before the next case writes over a.pdf.
    const std::unique_ptr<QPD_Document> document = QPD_Document::Open(folder.Write("a.pdf", sample.File()), "");
    // Info belongs to the trailer and MarkInfo to the catalog, so both are asked.
    for (QPD_Dictionary* dictionary : {document->Trailer(), document->Catalog()})
      if (dictionary->Has(removed)) dictionary->Remove(removed);
    // A later version in the catalog outranks the one in the file header, so the file itself need
    // not be rewritten.
    document->Catalog()->Set("Version", host::NewName(version));
    QPD_Array* array = host::NewArray();
    for (int i = 0; i < longestArray; ++i) array->Add(host::NewInteger(i));
    document->Catalog()->Set("Order", array);
    if (*attached) Attach(*document, attached);
    QPD_Metadata& metadata = document->Part<QPD_Metadata>();
    // Creates the stream that the next statement fetches from the catalog.
    metadata.Create();
    // The claim is pasted in as attributes of rdf:Description, which is why a case can give part
    // and conformance in one string. The title is there because PDF/UA demands one.
    document->Catalog()
        ->GetStream("Metadata")
        ->SetData(std::string(
                      "<rdf:RDF xmlns:rdf='http://www.w3.org/1999/02/22-rdf-syntax-ns#'><rdf:Description rdf:about='' "
                      "xmlns:pdfuaid='http://www.aiim.org/pdfua/ns/id/' xmlns:pdfaid='http://www.aiim.org/pdfa/ns/id/' "
                      "xmlns:dc='http://purl.org/dc/elements/1.1/' ") +
                  claim +
                  "><dc:title><rdf:Alt><rdf:li xml:lang='x-default'>Lines</rdf:li></rdf:Alt></dc:title>"
                  "</rdf:Description></rdf:RDF>");
    EXPECT_EQ(host::DropFalseClaims(*document).size(), isKept ? 0 : 1) << name;
    // One test serves both standards, as a case claims either a part of PDF/UA or a level of
    // PDF/A.
    EXPECT_EQ(metadata.ClaimedUaPart() != 0 || !metadata.ArchiveLevel().empty(), isKept) << name;
  }
}

}  // namespace
}  // namespace test
