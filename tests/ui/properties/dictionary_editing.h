// Works the editors of raw objects as a person does, and reads from the saved file what became of it.
#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <sstream>
#include <string>
#include <vector>

#include "platform/host/pdf/document.h"
#include "platform/kivra/combo_box.h"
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
    tree->ExpandItem(tree->GetRootItem());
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

  static bool IsEnabled(Kivra::Person& person, const char16_t* control) {
    return person.GetDialog().GetElementByName(control)->IsEnabled();
  }

  using Fields = std::vector<std::pair<const char16_t*, std::u16string>>;
  /// Presses the button, fills in the dialog that comes up and confirms it. With a refusal, a part of the message that
  /// must answer; the dialog is cancelled then.
  void Enter(Kivra::Person& person, const char16_t* button, const Fields& fields, const char16_t* refusal = nullptr) {
    if (refusal) editor_.Expect(refusal);
    editor_.Script().Then([&](Kivra::Person& inner) {
      for (const auto& [name, text] : fields) {
        const auto list = inner.GetDialog().GetElement<Kivra::ComboBox>(name);
        list && !list->IsEditable() ? inner.Pick(name, text) : inner.Type(name, text);
      }
      inner.Click(u"buttonBox:OK");
      if (refusal) inner.Click(u"buttonBox:Cancel");
    });
    person.Click(button);
  }
  void Change(Kivra::Person& person, const std::u16string& value, const char16_t* refusal = nullptr) {
    Enter(person, u"pushButtonChangeItem", {{u"lineEditValue", value}}, refusal);
  }
  void Add(Kivra::Person& person, const Fields& fields, const char16_t* refusal = nullptr) {
    Enter(person, u"pushButtonNewItem", fields, refusal);
  }
  void Delete(Kivra::Person& person, const std::u16string& line) {
    Select(person, line);
    editor_.Expect(line);
    person.Click(u"pushButtonDeleteItem");
  }

  test::TemporaryFolder folder_;
  test::Editor editor_;
  QN_Document* document_;
  const std::string original_ = Objects();
};

}  // namespace accessibility_plugin
