/*
 * Writes the content of two pages and of a form they share as plain strings, then lists the
 * objects of the file in the order of their numbers and has `Pdf` join them. The objects refer to
 * each other by fixed numbers, so a place in the list is an object's identity: 1 to 10 are the
 * frame, 11 to 19 the elements, 20 and 21 the layers, 22 the font. An object put in between shifts
 * all that follow, and the numbers in the strings must then shift too.
 */
#include "tests/support/mixed_pdf.h"

#include <vector>

#include "tests/support/files.h"

namespace test {

namespace {

// `state` stands between "q" and "Q", so a colour or painting mode ends with the line. The text
// goes in as it is and must hold no backslash or unpaired parenthesis.
std::string Line(const std::string& text, int y, const std::string& state = "") {
  return "q BT " + state + " /F 12 Tf 10 " + std::to_string(y) + " Td (" + text + ") Tj ET Q\n";
}

// The content must end with a line break, since "EMC" follows it directly.
std::string Marked(const std::string& tag, int mcid, const std::string& content) {
  return "/" + tag + " <</MCID " + std::to_string(mcid) + ">> BDC\n" + content + "EMC\n";
}

// The name is a key of "/Properties" in the shared resources, which leads to object 20 or 21.
std::string InLayer(const std::string& name, const std::string& content) {
  return "/OC /" + name + " BDC\n" + content + "EMC\n";
}

// The parent is always object 10, so these elements can only be direct kids of the "Document".
std::string Element(const std::string& type, const std::string& kids) {
  return "<< /S /" + type + " /P 10 0 R /K [" + kids + "] >>";
}

}  // namespace

std::string MixedPdf() {
  // The watermark is an artifact and has no MCID. Both titles lie at the same place, filled in red
  // and then outlined in blue, each with an element of its own. In both layers the line "and this"
  // stands behind the "EMC" of its neighbour: it belongs to the layer but to no element.
  const std::string first = "/Artifact BMC q BT 0.8 g /F 50 Tf 5 110 Td (DRAFT) Tj ET Q EMC\n" +
                            Marked("H1", 0, Line("Title", 180, "1 0 0 rg")) +
                            Marked("H1", 1, Line("Title", 180, "1 Tr 0 0 1 RG")) +
                            InLayer("On", Marked("P", 2, Line("A layer shows this", 160)) + Line("and this", 145)) +
                            InLayer("Off", Marked("P", 3, Line("A layer hides this", 130)) + Line("and this", 115)) +
                            Marked("P", 4, Line("The last paragraph", 100) + Line("has two lines", 85)) + "/Fm Do\n";
  const std::string second =
      "/Fm Do\n" + Marked("P", 0, Line("Second page", 160)) + Marked("P", 1, Line("goes on", 140));
  // MCIDs count within one stream, so the form can begin at 0 again, as the second page does.
  const std::string form = Marked("P", 0, Line("Both pages", 40)) + Marked("P", 1, Line("have this", 20));

  // The pages are 3 and 4, the form is 5; the elements follow the "Document", which is 10.
  const std::string inForm = "<< /Type /MCR /Pg 3 0 R /Stm 5 0 R /MCID ";
  std::vector<std::string> elements;
  for (int mcid = 0; mcid < 5; ++mcid)
    elements.push_back(Element(mcid < 2 ? "H1" : "P", "<< /Type /MCR /Pg 3 0 R /MCID " + std::to_string(mcid) + " >>"));
  // "/Stm" tells that the MCID counts in the form. "/Pg" can name just one page, here the first,
  // though both paint the form.
  for (int mcid = 0; mcid < 2; ++mcid) elements.push_back(Element("P", inForm + std::to_string(mcid) + " >>"));
  for (int mcid = 0; mcid < 2; ++mcid)
    elements.push_back(Element("P", "<< /Type /MCR /Pg 4 0 R /MCID " + std::to_string(mcid) + " >>"));
  // Numbers of the elements from `begin` up to but without `end`: 5 and 7 give "16 0 R 17 0 R ",
  // the two of the form. The parent tree depends on the order in which the elements were made.
  const auto references = [](int begin, int end) {
    std::string numbers;
    for (int i = begin; i < end; ++i) numbers += std::to_string(11 + i) + " 0 R ";
    return numbers;
  };

  std::vector<std::string> objects = {
      "<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 9 0 R /MarkInfo << /Marked true >> "
      "/OCProperties << /OCGs [20 0 R 21 0 R] /D << /OFF [21 0 R] >> >> >>",
      "<< /Type /Pages /Kids [3 0 R 4 0 R] /Count 2 /MediaBox [0 0 200 200] /Resources 6 0 R >>",
      "<< /Type /Page /Parent 2 0 R /Contents 7 0 R /StructParents 0 >>",
      "<< /Type /Page /Parent 2 0 R /Contents 8 0 R /StructParents 2 >>",
      Stream(form,
             "/Type /XObject /Subtype /Form /BBox [0 0 200 200] /StructParents 1 /Resources << /Font << /F 22 0 R "
             ">> >>"),
      "<< /Font << /F 22 0 R >> /XObject << /Fm 5 0 R >> /Properties << /On 20 0 R /Off 21 0 R >> >>",
      Stream(first),
      Stream(second),
      "<< /Type /StructTreeRoot /K 10 0 R /ParentTree << /Nums [0 [" + references(0, 5) + "] 1 [" + references(5, 7) +
          "] 2 [" + references(7, 9) + "]] >> >>",
      "<< /S /Document /P 9 0 R /K [" + references(0, 9) + "] >>"};
  objects.insert(objects.end(), elements.begin(), elements.end());
  objects.insert(objects.end(), {"<< /Type /OCG /Name (On) >>", "<< /Type /OCG /Name (Off) >>",
                                 "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>"});
  return Pdf(objects);
}

}  // namespace test
