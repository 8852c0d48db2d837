// The editor as a program without a screen.

#include <sys/auxv.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <charconv>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <optional>
#include <stdexcept>

#include "platform/host/application/application.h"
#include "platform/host/application/plugin_library.h"
#include "platform/host/program/arguments.h"
#include "platform/host/terminal/session.h"
#include "platform/interface/extension_entries.h"
#include "platform/text/text.h"

namespace {

using host::terminal::OneLine;
using host::terminal::PathForPlugin;
using host::terminal::Session;
using host::terminal::TerminalUser;

constexpr int kDone = 0;
constexpr int kFailed = 1;
constexpr int kWrongUsage = 2;

int Fail(const std::string& message, int code = kFailed) {
  std::fprintf(stderr, "editor: %s\n", OneLine(text::FromUtf8(message)).c_str());
  return code;
}

QN_ActionDict::Value ParameterValue(const std::string& text) {
  if (text == "true" || text == "false") return text == "true";
  int number = 0;
  const std::errc error = std::from_chars(text.data(), text.data() + text.size(), number).ec;
  // Only a number that is spelt as usual counts as one, so that "007" stays a text.
  if (error == std::errc() && std::to_string(number) == text) return number;
  return QN_ActionDict::Text{.text = text::FromUtf8(text)};
}

/// Opens the file; throws when that is not possible.
QN_Document* OpenFile(host::Application& editor, const Arguments& arguments) {
  std::string message;
  QN_Document* document = editor.Open(arguments.file, arguments.password, &message);
  if (!document) throw std::runtime_error(message);
  editor.Activate(document);
  return document;
}

/// The likely reason when a plug-in refuses a file without a word.
std::string NoteOnProtection(const QN_Document& document) {
  if (document.modifyLocked) return "; its author has certified it and allows no changes";
  return document.HasPermission(~0u) ? "" : "; it is protected, and the owner's password (-p) lifts that";
}

int List(host::Application& editor) {
  for (const auto& command : editor.actions.Commands())
    std::printf("%-32s %s\n", command->name.c_str(), text::ToUtf8(command->Title()).c_str());
  return kDone;
}

int Run(host::Application& editor, const TerminalUser& user, const Arguments& arguments) {
  if (!editor.actions.Find(arguments.command))
    return Fail("the plug-in has no command " + arguments.command + " (editor list shows them)");
  QN_Document* document = OpenFile(editor, arguments);

  host::ActionStep step{arguments.command, {}};
  for (const auto& [name, value] : arguments.parameters)
    (name == "DIText" ? step.parameters[{u"", u"ChosenPath"}] : step.Parameters()).values[name] = ParameterValue(value);
  const std::optional<ActionStatus> status = editor.actions.Run(step, false);
  if (!status) return Fail(arguments.command + " is not possible for " + arguments.file + NoteOnProtection(*document));
  if (*status == kActionOpened) return Fail(arguments.command + " needs a person: use editor open");
  std::string message;
  if (*status != kActionDone) {
    // The document is saved also after a failure, since a conversion that did not reach its standard may have come
    // nearer to it.
    if (!arguments.output.empty() && document->IsChanged() && !document->SaveAs(arguments.output, &message))
      return Fail(message);
    return user.HasHeard() ? kFailed
                           : Fail(arguments.command + " failed for " + arguments.file + NoteOnProtection(*document));
  }

  const bool saved = arguments.output.empty() ? document->Save(&message) : document->SaveAs(arguments.output, &message);
  return saved ? kDone : Fail(message);
}

int ListExportTypes(host::Application& editor) {
  for (const auto& type : editor.saveAsTypes.All()) {
    const std::string text = text::ToUtf8(type.displayText);
    // The pattern of the file dialog, which stands behind the line, is cut off.
    std::printf("%-8s %s\n", text::ToUtf8(type.extension).c_str(), text.substr(0, text.find('|')).c_str());
  }
  return kDone;
}

std::optional<std::string> FindTypeKey(const std::vector<host::SaveAsTypes::Type>& types,
                                       const std::string& extension) {
  const auto type = std::ranges::find(types, text::FromUtf8(extension), &host::SaveAsTypes::Type::extension);
  return type == types.end() ? std::nullopt : std::optional(type->key);
}

int Export(host::Application& editor, const TerminalUser& user, const Arguments& arguments) {
  const std::optional<std::string> key = FindTypeKey(editor.saveAsTypes.All(), arguments.exportType);
  if (!key) return Fail("the plug-in has no type " + arguments.exportType + " (editor export shows them)");
  QN_Document* document = OpenFile(editor, arguments);
  if (std::error_code absent; std::filesystem::equivalent(arguments.file, arguments.output, absent))
    return Fail("the export would replace " + arguments.file + " itself");
  if (!FindTypeKey(editor.saveAsTypes.Offer(document), arguments.exportType))
    return Fail(arguments.file + " may not be exported" + NoteOnProtection(*document));
  if (editor.saveAsTypes.Export(*key, PathForPlugin(arguments.output), true)) return kDone;
  return user.HasHeard() ? kFailed : Fail(arguments.output + " was not written");
}

/// The function of the entry; null when the table does not have it.
template <typename Signature>
Signature* FindEntry(const QN_HFT* table, TableEntry<Signature> entry) {
  const bool isThere = table && entry.index < std::ssize(table->entries);
  return isThere ? reinterpret_cast<Signature*>(table->entries[entry.index]) : nullptr;
}

int Check(host::Application& editor, const Arguments& arguments) {
  using namespace lumarch_extension;
  const auto check = FindEntry(editor.tables.Find(kTableName, kTableVersion), kRunCommandLineCheck);
  if (!check) return Fail("the plug-in has no check");
  const bool done = check(PathForPlugin(arguments.file).c_str(), text::FromUtf8(arguments.password).c_str(),
                          PathForPlugin(arguments.output).c_str());
  if (done) return kDone;
  // Opened here to say why it cannot be opened, which the check does not.
  OpenFile(editor, arguments);
  const std::filesystem::path folder = std::filesystem::absolute(arguments.output).parent_path();
  if (access(folder.c_str(), W_OK) != 0) return Fail(arguments.output + " cannot be written: " + std::strerror(errno));
  return Fail("the check of " + arguments.file + " with the report " + arguments.output + " failed");
}

/// The folder of the program, by the path that it was started with, since a bare system has no /proc.
std::filesystem::path FindProgramFolder() {
  return std::filesystem::canonical(reinterpret_cast<const char*>(getauxval(AT_EXECFN))).parent_path();
}

int Start(const Arguments& arguments) {
  const bool isTyped = arguments.isInteractive || isatty(STDIN_FILENO);
  const std::unique_ptr<TerminalUser> user =
      arguments.task == Arguments::kOpen ? std::make_unique<Session>(isTyped) : std::make_unique<TerminalUser>();
  host::Application editor(arguments.userFolder, user.get());
  const std::string library =
      arguments.plugin.empty() ? (FindProgramFolder() / "lumarch.so").string() : arguments.plugin;
  std::string message;
  const std::unique_ptr<host::PluginLibrary> plugin = host::PluginLibrary::Load(library, &message);
  if (!plugin) return Fail(message);
  switch (arguments.task) {
    case Arguments::kList:
      return List(editor);
    case Arguments::kOpen:
      // Said now, since otherwise only buttons that do nothing would tell it.
      if (OpenFile(editor, arguments)->modifyLocked)
        user->Read(u"The author of the document has certified it and allows no changes.");
      return static_cast<Session&>(*user).Run() ? kDone : kFailed;
    case Arguments::kRun:
      return Run(editor, *user, arguments);
    case Arguments::kExport:
      return arguments.exportType.empty() ? ListExportTypes(editor) : Export(editor, *user, arguments);
    default:
      return Check(editor, arguments);
  }
}

}  // namespace

int main(int count, char** values) {
  try {
    const Arguments arguments = Arguments::Parse(count, values);
    if (arguments.task == Arguments::kHelp) {
      std::fputs(kUsage, stdout);
      return kDone;
    }
    const int code = Start(arguments);
    return code == kDone && (std::fflush(stdout) != 0 || std::ferror(stdout)) ? Fail("the output cannot be written")
                                                                              : code;
  } catch (const std::invalid_argument& problem) {
    return Fail(std::string(problem.what()) + " (editor --help shows the usage)", kWrongUsage);
  } catch (const std::exception& problem) {
    return Fail(problem.what());
  }
}
