// Works the editors of raw objects as a person does, and reads from the saved file what became of it.
#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <sstream>
#include <string>
#include <vector>

#include "platform/host/pdf/document.h"
#include "platform/kivra/tree_view.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"

namespace accessibility_plugin {

class DictionaryEditing : public ::testing::Test {
 protected:
  explicit DictionaryEditing(const std::string& pdf) : document_(editor_.Open(folder_.Write("odd.pdf", pdf))) {}

  /// The objects of the saved file in readable form.
  std::string Objects() {
    document_->SetChanged();
    document_->Save();
    return test::Output("qpdf --qdf --static-id " + document_->Path() + " - | strings -n 1 | sed '/^xref/,$d'");
  }
  /// The lines that the first version of the file did not have.
  std::string Changes() {
    std::istringstream lines(Objects());
    std::string changes;
    for (std::string line; std::getline(lines, line);)
      if (original_.find(line + "\n") == original_.npos) changes += line + "\n";
    return changes;
  }

  static Kivra::TreeItem Find(Kivra::Person& person, const std::u16string& line) {
    const auto tree = person.GetDialog().GetElement<Kivra::TreeView>(u"treeViewKeyValue");
    std::vector<Kivra::TreeItem> waiting{tree->GetRootItem()};
    while (!waiting.empty()) {
      const Kivra::TreeItem item = waiting.back();
      waiting.pop_back();
      if (tree->GetItemText(item).starts_with(line)) return item;
      for (auto kid = tree->GetChildItem(item); kid; kid = tree->GetNextItem(kid)) waiting.push_back(kid);
    }
    ADD_FAILURE() << "no such line";
    return nullptr;
  }
  static void Select(Kivra::Person& person, const std::u16string& line) {
    person.Click(*person.GetDialog().GetElement<Kivra::TreeView>(u"treeViewKeyValue"), Find(person, line));
  }
  static void Expand(Kivra::Person& person, const std::u16string& line) {
    person.GetDialog().GetElement<Kivra::TreeView>(u"treeViewKeyValue")->ExpandItem(Find(person, line));
  }

  test::TemporaryFolder folder_;
  test::Editor editor_;
  QN_Document* document_;
  const std::string original_ = Objects();
};

}  // namespace accessibility_plugin
