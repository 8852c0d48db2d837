// Editing the properties of marked content, which lie in the content of a page or a form.
#include "engine/content/content_mgr.h"
#include "platform/interface/application.h"
#include "tests/ui/properties/dictionary_editing.h"
#include "ui/properties/edit_container_dictionary_dialog.h"

namespace accessibility_plugin {
namespace {

using Item = std::shared_ptr<lumarch::IPDF_ContentItem>;

// Two sequences on the page share the named properties /Shared, and the one in the form has its
// properties written in place. That lets the test see whether a change to one sequence reaches
// another that uses the same name.
const std::string kFileWithContainers = test::Pdf({
    "<< /Type /Catalog /Pages 2 0 R >>",
    "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
    "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /Resources << /XObject << /Fm 5 0 R >> /Properties << /Shared "
    "<< /Lang (de) >> >> >> >>",
    test::Stream("/P /Shared BDC 0 0 9 9 re f 20 0 9 9 re f EMC /Fm Do /H1 /Shared BDC 40 0 9 9 re f EMC"),
    test::Stream("/P << /Lang (de) >> BDC 0 20 9 9 re f EMC", "/Type /XObject /Subtype /Form /BBox [0 0 200 200]"),
});

class EditContainerDictionary : public DictionaryEditing {
 protected:
  EditContainerDictionary() : DictionaryEditing(kFileWithContainers) {}
};

/// The first container on the page, then the one in the form, then the other one with the first one's properties.
void FindContainers(const Item& item, std::vector<Item>& containers) {
  // A container is added before its children are visited, which gives the order that the test
  // relies on when it picks containers by index.
  if (item->GetType() == lumarch::kContentContainer) containers.push_back(item);
  for (uint32_t i = 0; i < item->GetChildCount(); ++i) FindContainers(item->GetChild(i), containers);
}

TEST_F(EditContainerDictionary, WritesThePropertiesIntoTheContent) {
  const auto content = lumarch::GetContentMgr().GetDocContent(document_->Pdf(), true);
  const Item page = content->GetRootItem()->GetChild(0);
  // The items of the page have to be loaded before the walk can find any containers.
  content->LoadPageItems(page);
  std::vector<Item> containers;
  FindContainers(page, containers);
  // Stops the test here if the count differs, since the lines below take out the last container
  // and read the first.
  ASSERT_EQ(containers.size(), 3u);
  // The /H1 sequence is left out of the editing, to serve as the untouched user of /Shared.
  containers.pop_back();
  for (const Item& container : containers) {
    editor_.Script().Then([&](Kivra::Person& person) {
      Select(person, u"/Lang");
      // Different values tell in the saved file which of the two sequences received which edit.
      Change(person, container == containers[0] ? u"en" : u"fr");
      person.Click(u"buttonBox:OK");
    });
    EXPECT_TRUE(CDlgEditContainerDictionary(document_, container, false, AppGetMainFrame()).Run());
  }
  const std::string objects = Objects();
  // The name /Shared gives way to a dictionary in the content itself. Changing the shared resource
  // instead would have changed the language of the /H1 sequence as well.
  EXPECT_NE(objects.find("/P<</Lang(en)>>BDC"), objects.npos) << objects;
  // The form is written with the string in hexadecimal: 66 is f and 72 is r.
  EXPECT_NE(objects.find("/P<</Lang<6672>>>BDC"), objects.npos) << objects;
  for (const char* untouched : {"/H1/Shared BDC", "/Lang (de)"})
    EXPECT_NE(objects.find(untouched), objects.npos) << untouched << objects;
}

}  // namespace
}  // namespace accessibility_plugin
