// A person at the terminal works the real library, as the editor loads it. What became of it is read from the saved
// file.
#include <gtest/gtest.h>

#include <filesystem>
#include <regex>

#include "tests/support/files.h"

namespace {

// PROJECT and EDITOR are macros with string literals, a folder and a program, that have to be
// defined when this is compiled.
const std::string kProject = PROJECT;
const std::string kSample = test::Read(kProject + "/resources/samples/harbour-library.pdf");

// Gives each test a folder of its own with a fresh copy of the sample as a.pdf. Commands run in
// that folder through the shell, and their exit status is left in status_.
class Terminal : public testing::Test {
 protected:
  std::string Run(const std::string& command) {
    // HOME is the temporary folder, so whatever a program keeps there does not touch the account
    // of the person who runs the tests.
    return test::Output("cd " + folder_.Path("") + " && export HOME=$PWD && " + command, &status_);
  }
  std::string Work(const std::string& steps) {
    // The steps go through a file to the standard input of the editor, so quotes and control
    // characters in them never meet the shell.
    folder_.Write("steps", steps);
    return Run("'" EDITOR "' open a.pdf < steps");
  }
  /// The file's structure with its texts, in one line.
  std::string Structure(const std::string& file) {
    // Line breaks and indentation become single spaces, which lets a test look for an element
    // together with the text that follows it.
    return std::regex_replace(Run("pdfinfo -struct-text " + file), std::regex("\\s+"), " ");
  }

  // Has to stand before path_, whose initializer writes into it.
  test::TemporaryFolder folder_;
  const std::string path_ = folder_.Write("a.pdf", kSample);
  int status_ = -1;
};

TEST_F(Terminal, RunsTheExampleOfTheReadme) {
  const std::string readme = test::Read(kProject + "/README.md");
  // Takes the text from the first call of the editor up to the end of its code block. The example
  // in the readme must keep that beginning to be found.
  const size_t start = readme.find("build/bin/editor open");
  folder_.Write("example", readme.substr(start, readme.find("```", start) - start));
  std::filesystem::create_directory(folder_.Path("build"));
  // The example uses paths relative to the project. These links make them work in the temporary
  // folder, so what it saves does not land in the project.
  std::filesystem::create_directory_symlink(std::filesystem::path(EDITOR).parent_path(), folder_.Path("build/bin"));
  std::filesystem::create_directory_symlink(kProject + "/resources", folder_.Path("resources"));
  const std::string printed = Run("bash example");
  ASSERT_EQ(status_, 0) << printed;
  // The qdf form of qpdf has streams uncompressed, so the alternate texts and the metadata can be
  // found as plain text.
  const std::string saved = Run("qpdf --qdf accessible.pdf -");
  for (const char* part : {"/Alt (A white sail on blue water)", "/Alt (The sea, from blue to green)", "pdfuaid:part"})
    EXPECT_NE(saved.find(part), saved.npos) << part;
}

TEST_F(Terminal, WorksEachPanelAndTool) {
  const struct {
    // One step per line, as a person would type them. The test adds the step that saves to b.pdf.
    const char* steps;
    /// Each is nothing, or what the saved file has and the sample has not.
    const char* inStructure;
    // Looked for in the objects as qpdf writes them, for what pdfinfo does not show in the
    // structure.
    const char* inObjects;
  } cases[] = {
      {"press Full Check\nclick Start Checking\nopen Alternate Text\nopen Figures\nmenu Figure 1\npick Fix\n"
       "type A sail\nclick Save\n",
       "", "/Alt (A sail)"},
      {"panel Tags\nselect Tags | <Document> | <H1>\nrename <H3>\ndrag behind <P>\nundo\nredo\n",
       "Staﬀ\" H3 (block) NonStruct \"Visiting", ""},
      {"panel Content\nmenu a.pdf | Page 1 | Opening\npick Create Artifact\nclick OK\n", "", "/Artifact"},
      {"press Reading Order\nframe 50 626 520 592\nclick Heading 3\n", "", "/S /H3"},
      {"run ReadOrder\nframe 50 626 520 592\nclick Heading 4\n", "", "/S /H4"},
      {"panel Order\nselect a.pdf | Page 1 | Visiting\ndrag behind Opening\n",
       "hours\" H1 (block) NonStruct \"Visiting", ""},
      {"panel Tags\nmenu Tags | <Document> | <H1>\npick Properties\ntype Title = Welcome\n", "", "/T (Welcome)"},
      {"panel Tags\nmenu Tags | <Document> | <Table>\npick Table Editor\npoint 100 550\ncontext 100 550\n"
       "pick Cell Properties\nclick Header cell\npick Scope = Row\nclick OK\n",
       "/Scope /Row", ""},
  };
  // An empty string is found in anything, so a row is decided by the part that it fills in.
  const auto holds = [&](const auto& one, const std::string& file) {
    return Structure(file).find(one.inStructure) != std::string::npos &&
           Run("qpdf --qdf " + file + " -").find(one.inObjects) != std::string::npos;
  };
  for (const auto& one : cases) {
    const std::string printed = Work(one.steps + std::string("save b.pdf\n"));
    ASSERT_EQ(status_, 0) << one.steps << printed;
    // The sample must lack the result. Otherwise the check of b.pdf would pass without the steps
    // having done anything.
    EXPECT_FALSE(holds(one, "a.pdf")) << one.steps;
    EXPECT_TRUE(holds(one, "b.pdf")) << one.steps << Structure("b.pdf");
  }
}

TEST_F(Terminal, SelectsWordsBehindALigature) {
  // Replaces the sample. The code for "1" stands for the two letters "fi", so "1ve " reads "five "
  // and the text is one letter longer than its codes. Whoever counts letters as codes marks the
  // wrong part of the words behind it.
  folder_.Write("a.pdf",
                test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>",
                           "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
                           "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /Resources << /Font << /F 5 0 R >> >> >>",
                           test::Stream("BT /F 10 Tf 20 100 Td (1ve ) Tj (red) Tj ( flowers) Tj ET"),
                           "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /ToUnicode 6 0 R >>",
                           test::Stream("1 begincodespacerange <00> <FF> endcodespacerange "
                                        "1 beginbfchar <31> <00660069> endbfchar "
                                        "1 beginbfrange <20> <30> <0020> endbfrange "
                                        "1 beginbfrange <32> <7A> <0032> endbfrange")}));
  // The file has no structure, so a root is made first. The tag then gets the word that was
  // selected by its text.
  Work(
      "panel Tags\nmenu Tags\npick Create Tags Root\ntext red\nmenu Tags\npick Create Tag from Selection\n"
      "pick Type = Paragraph\nclick OK\nsave b.pdf\n");
  EXPECT_NE(Structure("b.pdf").find("\"red\""), std::string::npos) << Structure("b.pdf");
  const std::string printed = Work("panel Content\nopen 1\nopen 2\nselect five\nshow\n");
  // The three pieces that the page paints one after the other have to appear as one text, with the
  // ligature spelled out.
  EXPECT_NE(printed.find("Textfive red flowers, closed, selected"), std::string::npos) << printed;
}

TEST_F(Terminal, SaysInOneLineWhyAStepCannotBeDoneAndSavesNothing) {
  const struct {
    const char* steps;
    // A step that fails gives 1. The rows with 0 end with all steps done but nothing saved, and
    // the last line says what was left open.
    int status;
    // Just a part of the line. In the second row the escape character must come out as a space, so
    // that a name from the input cannot control the terminal.
    const char* lastLine;
  } cases[] = {
      {"fly\nsave\n", 1, "line 1: there is no step \"fly\""},
      {"press \x1b[2JNothing\n", 1, "there is no button \" [2JNothing\""},
      {"press Tag Form Fields\n", 1, "is disabled"},
      {"press Full Check\nclick OK\n", 1, "there is no button \"OK\""},
      {"show\n", 1, "no panel or dialog"},
      {"undo\n", 1, "nothing to undo"},
      {"page 2\n", 1, "no page"},
      {"frame 1 2 three\n", 1, "is not 4 numbers"},
      {"save a.pdf/b.pdf\n", 1, "cannot be written"},
      {"press To Accessible Text\ntype a.pdf/a.txt\n", 1, "a message waits"},
      {"press Full Check\nsave\n", 1, "line 2: what is in front waits"},
      {"panel Tags\nmenu 2\npick Fly\n", 1, "no entry \"Fly\""},
      {"panel Tags\nselect 2\nrename <Part>\n", 0, "changes that were not saved"},
      {"press Set Alternate Text\nclick OK\ntype Left open\n", 0, "Cancel, button"},
  };
  for (const auto& [steps, status, lastLine] : cases) {
    const std::string printed = Work(steps);
    EXPECT_EQ(status_, status) << steps;
    // The search starts before the final line break and so finds the one ahead of the last line.
    // If there is none, npos plus one is 0 and the whole output is taken.
    EXPECT_NE(printed.substr(printed.rfind('\n', printed.size() - 2) + 1).find(lastLine), printed.npos) << printed;
    // Some rows go on to a save after the step that fails or is refused. The file must still be
    // the sample, byte for byte.
    EXPECT_EQ(test::Read(path_), kSample) << steps;
  }
}

TEST_F(Terminal, SaysWhichButtonsAreChecked) {
  // The last step is press without a name, which lists the buttons and their state.
  const std::string printed = Work("press Draw Areas\nclick OK\npress\n");
  EXPECT_NE(printed.find("Accessibility_Area_SetArea, checked\n"), printed.npos) << printed;
}

TEST_F(Terminal, SaysWhatAFieldMakesOfTheTypedText) {
  // The field is expected to show 1 after 7 was typed, so the output has to tell what the field
  // holds and not repeat the input.
  const std::string printed = Work("press Full Check\nclick Options\nclick Pages\ntype 7\ncancel\n");
  EXPECT_NE(printed.find("choice, \"1\"\n"), printed.npos) << printed;
}

TEST_F(Terminal, TakesAnythingThatIsTyped) {
  // The tool gets the editor and the sample and tries input of its own. It reports by its exit
  // status, and what it printed is shown if that is not 0.
  const std::string printed = Run("'" + kProject + "/tests/tools/use_at_random' '" EDITOR "' 1 5 a.pdf");
  EXPECT_EQ(status_, 0) << printed;
}

}  // namespace
