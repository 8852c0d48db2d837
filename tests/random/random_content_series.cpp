/*
 * Adds five Content panel commands to the shared random steps and judges each document by its
 * rows. Three of them must change nothing for other programs, so a view from outside is taken
 * right before each and its finding kept for FindFaults().
 */
#include "tests/random/random_content_series.h"

#include <utility>

#include "core/application.h"
#include "platform/text/text.h"
#include "tests/support/content_panel_user.h"
#include "ui/content/content_panel.h"

namespace test {

using namespace accessibility_plugin;

RandomContentSeries::RandomContentSeries(Editor& editor, unsigned seed)
    : RandomPanelSeries(editor, CContentPanelToolHandler::kCommand, seed) {
  // Zero turns off the looks at pictures and from outside in Run().
  stepsBetweenPictures = 0;
  const auto confirm = [](Kivra::Person& person) { person.Click(u"buttonBox:OK"); };
  for (const char16_t* entry : {u"Paste Child", u"Delete"})
    AddStep(text::ToUtf8(entry), 6, [this, entry, confirm] { TryCommand(entry, confirm); });
  for (const char16_t* entry : {u"New Container...", u"Create Artifact...", u"Remove Artifact"}) {
    AddStep(text::ToUtf8(entry), 6, [this, entry, confirm] {
      OutsideView outside(*document_);
      TryCommand(entry, confirm);
      difference_ = outside.FindDifference();
    });
  }
}

std::string RandomContentSeries::FindFaults(QN_Document& document) {
  // Emptied as it is read, so only the first document asked reports it.
  return FindWrongContentRow(*theApp.GetContentPanel()->FindView(document.Pdf())) + std::exchange(difference_, "");
}

}  // namespace test
