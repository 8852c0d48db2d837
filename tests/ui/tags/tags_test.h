// A small tagged document with a person at its Tags panel.
#pragma once

#include <gtest/gtest.h>

#include <optional>

#include "common/drawing/highlights.h"
#include "core/application.h"
#include "tests/random/random_tag_series.h"
#include "tests/support/panel_user.h"
#include "tests/support/tagged_file.h"
#include "ui/tags/tag_panel.h"

namespace test {

class TagsTest : public testing::Test {
 protected:
  static constexpr char kUsual[] = "Document(H1(0) P(1 form:0 Link) Sect(P(0@2) P(1@2)))";

  void Open(const std::string& file = TaggedFile(UsualStructure())) {
    document_ = editor_.Open(folder_.Write("tags" + std::to_string(++files_) + ".pdf", file));
    tags_.emplace(editor_, "ShowHideTags");
  }

  /// Below "Document".
  Kivra::TreeItem Row(std::vector<std::u16string> texts = {}) {
    texts.insert(texts.begin(), {u"Tags", u"<Document>"});
    return tags_->Row(texts);
  }
  Kivra::TreeItem Root() { return tags_->Tree().GetRootItem(); }
  accessibility_plugin::CTagPanelView& View() {
    return *accessibility_plugin::theApp.GetTagPanel()->FindView(document_->Pdf());
  }

  /// The structure in short, once the rows were seen to agree with it.
  std::string Structure() {
    EXPECT_EQ(FindStaleTagRows(*document_), "");
    return Outline(document_->Pdf());
  }
  /// What a command prints of the saved file.
  std::string Saved(const std::string& command, const std::string& more = "") {
    const std::string path = folder_.Path("saved.pdf");
    EXPECT_TRUE(document_->SaveAs(path));
    return Output(command + " " + path + " " + more);
  }
  /// The number of highlighted boxes on each page that has any: "1:2 2:1 ".
  std::string Highlights() {
    std::string counts;
    for (const auto& [page, boxes] : accessibility_plugin::GetHighlights(document_))
      counts += std::to_string(page + 1) + ':' + std::to_string(boxes.size()) + ' ';
    return counts;
  }

  void AnswerNewTag(std::u16string type, std::u16string title = u"") {
    editor_.Script().Then([=](Kivra::Person& person) {
      person.Type(u"comboBoxType", type);
      person.Type(u"lineEditTitle", title);
      person.Click(u"buttonBox:OK");
    });
  }

  TemporaryFolder folder_;
  Editor editor_;
  QN_Document* document_ = nullptr;
  std::optional<PanelUser> tags_;

 private:
  int files_ = 0;
};

/// The usual file with these entries in the root of its structure, and these in place of "/S /H1".
inline std::string WithHeading(const std::string& rootEntries, const std::string& headingEntries) {
  std::vector<std::string> structure = UsualStructure();
  structure[0].insert(2, rootEntries);
  structure[2].replace(structure[2].find("/S /H1"), 6, headingEntries);
  return TaggedFile(structure);
}

}  // namespace test
