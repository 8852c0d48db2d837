/*
 * Passes a question's text and check box to the script and returns its answer; the other calls do
 * nothing.
 */
#include "platform/host/application/user.h"

#include "platform/kivra/script.h"

namespace host {

int User::Answer(Question& question) { return Kivra::Script::Instance().Ask(question.text, &question.checked); }

void User::Read(std::u16string_view) {}

void User::Watch(QN_ProgressBar&) {}

void User::EndWatch(QN_ProgressBar&) {}

void User::ShowProperties(std::u16string_view, std::u16string_view) {}

}  // namespace host
