// What the program was asked to do.
#pragma once

#include <string>
#include <utility>
#include <vector>

struct Arguments {
  enum Task { kHelp, kList, kOpen, kRun, kCheck, kExport };

  Task task = kHelp;
  /// True when the steps of `open` count as typed, wherever they come from.
  bool isInteractive = false;
  std::string plugin;
  std::string userFolder;
  std::string password;
  std::string command;
  /// The type that `export` writes; without one the types are listed.
  std::string exportType;
  std::string file;
  /// The file for the result of `run`, the report of `check` or the export of `export`. Empty for the file itself.
  std::string output;
  /// The parameters of the command.
  std::vector<std::pair<std::string, std::string>> parameters;

  /// Reads the arguments. Throws std::invalid_argument with a text for people.
  static Arguments Parse(int count, char** arguments);
};

extern const char* const kUsage;
