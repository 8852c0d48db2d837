// The host program as a person calls it.

#include <gtest/gtest.h>

#include "tests/support/files.h"

namespace {

// Runs the editor through the shell on a small PDF of one page and checks its exit status, its
// output and the files it leaves. Each test gets a folder of its own with a.pdf in it, and the
// editor starts there, so that relative names work. Arguments pass through the shell as written,
// quotes included.
const std::string kFile = test::Pdf({
    "<< /Type /Catalog /Pages 2 0 R >>",
    "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
    "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 200 300] >>",
});

class Program : public testing::Test {
 protected:
  std::string Run(const std::string& arguments, int* status) {
    return test::Output("cd " + folder_.Path("") + " && '" EDITOR "' --plugin '" RECORDING_PLUGIN "' " + arguments,
                        status);
  }

  test::TemporaryFolder folder_;
  // Stands below folder_ because members are initialized in the order of their declaration, and
  // the file is written into that folder.
  const std::string path_ = folder_.Write("a.pdf", kFile);
};

TEST_F(Program, RunsACommandAndSaves) {
  int status = -1;
  EXPECT_EQ(Run("run Record_Action a.pdf --output b.pdf", &status), "");
  EXPECT_EQ(status, 0);
  EXPECT_EQ(test::Read(path_), kFile);
  test::Output("qpdf --check " + folder_.Path("b.pdf"), &status);
  EXPECT_EQ(status, 0);
}

TEST_F(Program, SaysInOneLineWhatIsWrong) {
  folder_.Write("text.pdf", "no PDF");
  const struct {
    const char* arguments;
    int status;
    // The escape and the line break in one file name are expected back as spaces; printed as they
    // are, the break would split the message.
    const char* part;
  } cases[] = {
      {"list", 0, "Record_Action"},
      {"--help", 0, "Exit codes"},
      {"", 2, "task"},
      {"fly a.pdf", 2, "fly"},
      {"run Record_Action", 2, "file"},
      {"run Record_Action a.pdf Language", 2, "NAME=VALUE"},
      {"run Record_Action a.pdf --wrong", 2, "--wrong"},
      {"run Record_Action a.pdf -o", 2, "-o"},
      {"run Record_Action a.pdf -o ''", 2, "-o"},
      {"open a.pdf -o b.pdf", 2, "-o"},
      {"list --settings a.pdf/settings", 1, "a.pdf/settings"},
      {"run Nothing a.pdf", 1, "Nothing"},
      {"run Record_Action absent.pdf", 1, "absent.pdf"},
      {"run Record_Action text.pdf", 1, "text.pdf"},
      {"run Record_Action '\x1B[2Jabsent\n.pdf'", 1, " [2Jabsent .pdf"},
      {"run Record_Action a.pdf -o a.pdf/b.pdf", 1, "b.pdf"},
      {"list --plugin absent.so", 1, "absent.so"},
      {"check a.pdf report.html", 1, "check"},
      {"export", 0, "rec      Record (*.rec)\n"},
      {"export rec a.pdf", 2, "output"},
      {"export fax a.pdf a.fax", 1, "fax"},
      {"export rec absent.pdf a.rec", 1, "absent.pdf"},
      {"export rec a.pdf ./a.pdf", 1, "itself"},
      {"export rec a.pdf a.rec", 0, ""},
      {"export rec a.pdf a.rec", 1, "a.rec was not written"},
  };
  // The cases share one folder and run in order: the first export writes a.rec, and the same
  // command must fail the second time.
  for (const auto& [arguments, expected, part] : cases) {
    int status = -1;
    const std::string output = Run(arguments, &status);
    EXPECT_EQ(status, expected) << arguments;
    EXPECT_NE(output.find(part), std::string::npos) << arguments << ": " << output;
    if (expected != 0) {
      // The first line break has to be the last character. For empty output both sides are npos,
      // so there it is the search for part that fails.
      EXPECT_EQ(output.find('\n'), output.size() - 1) << arguments << ": " << output;
    }
  }
}

}  // namespace
