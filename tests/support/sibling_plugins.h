// Stand-ins for the editor's other plug-ins.
//
//   test::SiblingPlugins siblings(editor.Application());
//   siblings.title = u"Handbook";      // what the user types when the title is repaired
//
// Without this object all of them are absent. Those for bookmarks and sensitivity labels are there at once, the others
// are loaded on demand. The plug-in looks for the bookmarks only when it starts: call `FindSiblingTables` for these.
#pragma once

#include <string>
#include <vector>

#include "platform/host/application/application.h"

namespace test {

/// One at a time, for as long as the plug-in may call them.
class SiblingPlugins {
 public:
  explicit SiblingPlugins(host::Application& application);
  SiblingPlugins(const SiblingPlugins&) = delete;
  SiblingPlugins& operator=(const SiblingPlugins&) = delete;

  // What the user enters in their dialogs; empty cancels. Title, language and bookmarks are written by the plug-in's
  // own repairs, which the stand-ins reach through its function table.
  std::u16string title;
  std::u16string language;
  /// The structure type whose elements get bookmarks.
  std::u16string bookmarkType;
  /// For all fields at the top of the form.
  std::u16string fieldDescription;
  /// The content that text recognition gives the first page.
  std::string recognisedContent;

  bool mayExtractPages = true;
  bool hasSensitivityLabel = false;

  // What they were asked to show.
  std::vector<QPD_Stream*> shownMetadata;
  struct Audit {
    /// Empty for the document's own file.
    std::u16string path;
    /// What lay at that path then.
    std::string bytes;
  };
  std::vector<Audit> audits;
};

}  // namespace test
