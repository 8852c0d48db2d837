// Writes small PDF files into a folder, each with something else on its pages. Programs that take a folder of files can
// begin with it.
//
// sample_files FOLDER
#include <cstdio>
#include <filesystem>
#include <fstream>

#include "tests/support/mixed_pdf.h"
#include "tests/support/outlined_pdf.h"

int main(int count, char** arguments) {
  if (count != 2) {
    std::fputs("Usage: sample_files FOLDER\n", stderr);
    return 2;
  }
  const std::pair<const char*, std::string> files[] = {
      {"table.pdf", test::OutlinedPdf("H1(Prices) Table(TR(# TH(Name) TH(Price)) TR(TD(Tea) TD(2)) | "
                                      "TR(TD(Milk) TD(_))) P(see Link(@Link here))")},
      {"form.pdf", test::OutlinedPdf("H1(Order) P(Name Form(@Widget)) L(LI(Lbl(1.) LBody(Tea Form(@Widget))) "
                                     "LI(Lbl(2.) LBody(Milk @Widget))) P(Thank you)")},
      {"layers.pdf", test::MixedPdf()}};
  for (const auto& [name, content] : files)
    if (!(std::ofstream(std::filesystem::path(arguments[1]) / name) << content).flush()) return 1;
}
