/*
 * Checks what a structure element reports about itself and what it writes, using small files built
 * from PDF source. The strings given to TaggedFile become objects from number 10 on, so the first
 * is the structure root and the second is element 11. That numbering ties the references inside
 * the strings to the calls of Element. Rows of a table pair a piece of source with the expected
 * answer, and the loops build a new file for each row, so no change reaches the next one.
 */
#include <gtest/gtest.h>

#include "tests/support/tagged_file.h"

namespace test {
namespace {

// /Vorspann leads to /Absatz and that to /P, so the role map is followed for more than one step.
// /Link stays as it is although the map names /P for it, since it is a standard type already.
// /Left and /Right name each other, and the search has to end with the type it began with.
TEST(StructElement, FindsTheStandardTypeOfARole) {
  // Becomes object 12. /Text leads to /Absatz without a namespace, so the search goes on in the
  // role map of the root and ends at /P. /Round leads back to itself in the same namespace.
  const std::string own =
      "<< /NS (http://example.com/own) /RoleMapNS << /Head [/Title 14 0 R] /Text /Absatz /Round [/Round 12 0 R] >> >>";
  const struct {
    const char* element;
    // The answer from the role map of the root alone, which ignores /NS: /Head gives H1 here but
    // Title by its namespace.
    const char* mapped;
    const char* inNamespaces;
  } cases[] = {
      {"/S /P", "P", "P"},
      {"/S /Absatz", "P", "P"},
      {"/S /Vorspann", "P", "P"},
      {"/S /Unknown", "Unknown", "Unknown"},
      {"/S /Link", "Link", "Link"},
      {"/S /Left", "Left", "Left"},
      {"/S /Half", "Nowhere", "Nowhere"},
      {"/S /Head /NS 12 0 R", "H1", "Title"},
      {"/S /Text /NS 12 0 R", "Text", "P"},
      {"/S /Round /NS 12 0 R", "Round", "Round"},
      {"/S /math /NS 13 0 R", "math", "math"},
      {"/S /H9 /NS 14 0 R", "H9", "H9"},
  };
  for (const auto& [element, mapped, inNamespaces] : cases) {
    const OpenFile file(
        TaggedFile({"<< /K 11 0 R /RoleMap << /Absatz /P /Vorspann /Absatz /Link /P /Left /Right /Right /Left /Half "
                    "/Nowhere /Head /H1 "
                    ">> >>",
                    std::string("<< /Type /StructElem ") + element + " >>", own,
                    "<< /NS (http://www.w3.org/1998/Math/MathML) >>", "<< /NS (http://iso.org/pdf2/ssn) >>"}));
    EXPECT_EQ(file.Element(11)->MappedType(), mapped) << element;
    EXPECT_EQ(file.Element(11)->MappedTypeInNamespaces(), inNamespaces) << element;
  }
}

// Namespace 12 maps Head, so Head stays in it, while H2 moves to the PDF 2.0 namespace. Absatz
// ends without a namespace, because only then does the role map of the root turn it into P.
TEST(StructElement, ChangesTheNamespaceWithATypeThatItDoesNotKnow) {
  const struct {
    const char* nameSpace;
    const char* type;
    const char* after;
    const char* meaning;
  } cases[] = {
      {"12 0 R", "Head", "http://example.com/own", "Title"},
      {"12 0 R", "H2", "http://iso.org/pdf2/ssn", "H2"},
      {"12 0 R", "Note", "", "Note"},
      {"12 0 R", "Absatz", "", "P"},
      {"13 0 R", "mi", "http://www.w3.org/1998/Math/MathML", "mi"},
      {"13 0 R", "P", "http://iso.org/pdf2/ssn", "P"},
      {"14 0 R", "H3", "http://iso.org/pdf2/ssn", "H3"},
      {"null", "P", "", "P"},
      {"null", "Em", "http://iso.org/pdf2/ssn", "Em"},
  };
  for (const auto& [nameSpace, type, after, meaning] : cases) {
    const OpenFile file(
        TaggedFile({"<< /K 11 0 R /RoleMap << /Absatz /P >> /Namespaces [12 0 R 13 0 R 14 0 R] >>",
                    std::string("<< /S /Text /NS ") + nameSpace + " >>",
                    "<< /NS (http://example.com/own) /RoleMapNS << /Head [/Title 14 0 R] /Text [/P 14 0 R] >> >>",
                    "<< /NS (http://www.w3.org/1998/Math/MathML) >>", "<< /NS (http://iso.org/pdf2/ssn) >>"}));
    QPD_StructElement* element = file.Element(11);
    element->SetType(type);
    EXPECT_EQ(element->Namespace() ? element->Namespace()->GetBytes("NS") : "", after) << type;
    EXPECT_EQ(element->MappedTypeInNamespaces(), meaning);
  }
}

// Both figures name the same string in object 13. The order of the calls matters: the first reader
// gets all 9,000,000 letters, the second gets fewer, and asking the first again must not count
// against it.
TEST(StructElement, ReadsALongTextUnlessTooManyShareIt) {
  constexpr size_t kLength = 9'000'000;
  const OpenFile file(TaggedFile({"<< /K [11 0 R 12 0 R] >>", "<< /S /Figure /Alt 13 0 R >>",
                                  "<< /S /Figure /Alt 13 0 R >>", "(" + std::string(kLength, 'a') + ")"}));
  const auto length = [&](int element) { return file.Element(element)->Text(kStructAlternateText).size(); };
  EXPECT_EQ(length(11), kLength);
  EXPECT_LT(length(12), kLength);
  EXPECT_EQ(length(11), kLength);
}

/// Two elements with the attributes of one table cell, written in different ways. Object 14 is shared.
OpenFile Cells(const std::string& attributes) {
  return OpenFile(
      TaggedFile({"<< /K [11 0 R 12 0 R] /ClassMap << /Wide [<< /O /Layout /Width 3 >> << /O /Table /ColSpan 4 >>] "
                  ">> >>",
                  "<< /S /TD " + attributes + " >>", "<< /S /TD /A 14 0 R >>", "null", "<< /O /Table /ColSpan 2 >>"}));
}

TEST(StructElement, ReadsAndWritesAttributesHoweverTheyAreStored) {
  const struct {
    const char* attributes;
    int span;
  } cases[] = {
      {"/A << /O /Table /ColSpan 2 >>", 2},
      {"/A 14 0 R", 2},
      {"/A [<< /O /Layout /ColSpan 7 >> 0 14 0 R 1]", 2},
      {"/C /Wide", 4},
      {"/A << /O /Layout >> /C [/Other 0 /Wide 1]", 4},
      {"/A << /O /Layout /ColSpan 7 >>", -1},
      {"", -1},
  };
  for (const auto& [attributes, span] : cases) {
    const OpenFile file = Cells(attributes);
    QPD_StructElement* cell = file.Element(11);
    // The owner decides, not just the key: a /ColSpan of 7 under /Layout is no answer for "Table".
    // The numbers between the dictionaries of an array are revisions and have to be skipped.
    QPD_Object* value = cell->Attribute("Table", "ColSpan");
    EXPECT_EQ(value ? value->Integer() : -1, span) << attributes;

    cell->SetAttribute("Table", "ColSpan", host::NewInteger(5));
    EXPECT_EQ(cell->Attribute("Table", "ColSpan")->Integer(), 5) << attributes;
    // Passes in the value that the cell itself holds, so it must survive while the old entry is
    // replaced.
    cell->SetAttribute("Table", "ColSpan", cell->Attribute("Table", "ColSpan"));
    EXPECT_EQ(cell->Attribute("Table", "ColSpan")->Integer(), 5) << attributes;
    // Element 12 uses object 14 too. Writing 5 into the shared dictionary would change its span of
    // 2 as well.
    EXPECT_EQ(file.Element(12)->Attribute("Table", "ColSpan")->Integer(), 2) << attributes;

    cell->SetAttribute("Table", "ColSpan", nullptr);
    EXPECT_EQ(cell->Attribute("Table", "ColSpan"), nullptr) << attributes;
    // A span of 4 marks the rows that use /Wide. Taking away ColSpan must hide that one entry of
    // the class and leave its Layout width.
    EXPECT_EQ(cell->Attribute("Layout", "Width") != nullptr, span == 4) << attributes << ": what else the class says";
  }
}

}  // namespace
}  // namespace test
