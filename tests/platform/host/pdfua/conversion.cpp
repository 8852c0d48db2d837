/*
 * Lets tests ask which conditions a file breaks and run the fixer on it step by step until it
 * ends.
 */
#include "tests/platform/host/pdfua/conversion.h"

#include <gtest/gtest.h>

#include "platform/host/pdf/metadata.h"
#include "platform/host/pdfua/fixer.h"
#include "platform/host/pdfua/profile.h"

namespace test {

using host::Condition;

namespace {

std::set<Condition> AllBut(const std::set<Condition>& without) {
  std::set<Condition> wanted = host::ConditionProfile(true).conditions;
  for (const Condition condition : without) wanted.erase(condition);
  return wanted;
}

}  // namespace

// The set sorts the numbers and drops repeats, so two failures of 8197 and one of 8195 give "8195
// 8197".
std::string BrokenConditions(const std::string& path, const std::set<Condition>& without) {
  std::set<uint32_t> numbers;
  const std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
  for (const host::Failure& failure : host::Examine(document.get(), AllBut(without)))
    if (failure.condition != Condition::kNoMetadata && failure.condition != Condition::kNoIdentification)
      numbers.insert(static_cast<uint32_t>(failure.condition));
  std::string text;
  for (const uint32_t number : numbers) text += (text.empty() ? "" : " ") + std::to_string(number);
  return text;
}

bool ConvertToPdfUa(const std::string& path, const std::set<Condition>& without) {
  const std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
  QPD_PDFUAFixer fixer(document.get(), AllBut(without));
  // Starts as kGoesOn so that Continue runs at least once.
  QPD_PDFUAFixer::Status status = QPD_PDFUAFixer::kGoesOn;
  for (int step = 0; status == QPD_PDFUAFixer::kGoesOn; ++step) {
    status = fixer.Continue();
    EXPECT_LT(step, 200);
    EXPECT_LE(fixer.Position(), 100);
  }
  const bool isDone = status == QPD_PDFUAFixer::kDone;
  // The claim must stand exactly when the fixer is done, so a failed conversion may not leave part
  // 1 behind.
  EXPECT_EQ(document->Part<QPD_Metadata>().UaPart() == 1, isDone);
  // Saved after a failure too, so that callers can examine what is left.
  EXPECT_TRUE(document->Save(path));
  return isDone;
}

}  // namespace test
