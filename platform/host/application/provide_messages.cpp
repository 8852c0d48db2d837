#include "platform/host/application/application.h"
#include "platform/host/application/provide.h"
#include "platform/host/base/strings.h"
#include "platform/interface/message_box.h"
#include "platform/interface/progress_bar.h"

namespace host {
namespace {

int Ask(Question question, MessageBoxCheckBox* check) {
  const int answer = Application::Get().user.Answer(question);
  if (check && check->show) check->checked = question.checked;
  return answer;
}

void ProvideProgressBar(FunctionTables& tables) {
  tables.Provide(ProgressBarNew, [](QN_Window*, int) {
    auto* bar = new QN_ProgressBar;
    Application::Get().user.Watch(*bar);
    return bar;
  });
  tables.Provide(ProgressBarSetText, [](QN_ProgressBar* bar, const char16_t* text) { bar->text = View(text); });
  tables.Provide(ProgressBarSetRange, [](QN_ProgressBar* bar, int low, int high) {
    bar->low = low;
    bar->high = high;
  });
  tables.Provide(ProgressBarSetPos, [](QN_ProgressBar* bar, int position) { bar->position = position; });
  tables.Provide(ProgressBarUpdate, [](QN_ProgressBar* bar) { Application::Get().user.Watch(*bar); });
  tables.Provide(ProgressBarIsCancelled, [](QN_ProgressBar* bar) -> int { return bar->cancelled; });
  tables.Provide(ProgressBarDestroy, [](QN_ProgressBar* bar) {
    Application::Get().user.EndWatch(*bar);
    delete bar;
  });
  tables.Provide(ProgressBarAcknowledgeCancel, [](QN_ProgressBar*, int) {});
  tables.Provide(CancelCheckIsCancelled, [](QS_CancelCheck* cancel) -> int { return cancel->cancelled; });
}

}  // namespace

void ProvideMessages(FunctionTables& tables) {
  tables.Provide(MessageBoxShow, [](const char16_t* text, int buttons, int, const char16_t* title,
                                    MessageBoxCheckBox* check, QN_Window*) {
    Question question{
        .text = std::u16string(View(text)), .title = std::u16string(View(title)), .buttons = buttons, .checkBox = {}};
    if (check && check->show) {
      question.checkBox = View(check->label);
      question.checked = check->checked != 0;
    }
    return Ask(std::move(question), check);
  });
  ProvideProgressBar(tables);
}

}  // namespace host
