// The lines that the terminal reads and writes.
#pragma once

#include <initializer_list>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace host::terminal {

/// A step that cannot be done, with one line that says why.
struct Refusal : std::runtime_error {
  explicit Refusal(std::u16string_view why);
};

/// The text as UTF-8 without control characters. It may quote a document, which must not steer the terminal.
std::string OneLine(std::u16string_view text);

/// Prints a line, indented by `depth` levels.
void Say(std::u16string_view text, int depth = 0);

/// Joins the parts that are not empty with commas.
std::u16string Join(std::initializer_list<std::u16string_view> parts);
std::u16string Quoted(std::u16string_view text);
std::u16string_view Trimmed(std::u16string_view text);
/// Splits a text at the separators and trims the pieces.
std::vector<std::u16string> Split(std::u16string_view text, char16_t separator);

/// A label as it is read aloud: without the mark of its key and without a colon or dots at its end.
std::u16string Spoken(std::u16string_view label);

/// The index of the label that the person means: the first that reads so, else the first that begins so, else the first
/// in which a word begins so, whatever the case. "Color#2" is the second of those. Of texts any part will do: a panel
/// may write them right behind a word of its own. Refuses when there is none; `what` names the kind of thing.
size_t FindLabel(const std::vector<std::u16string>& labels, std::u16string_view wanted, std::u16string_view what,
                 bool areTexts = false);

/// Reads `count` numbers. Refuses anything else.
std::vector<float> ReadNumbers(std::u16string_view text, size_t count);
/// Reads a whole number from 1 on; 0 for anything else.
int ReadOrdinal(std::u16string_view text);

/// The Windows path by which the plug-in knows a real one.
std::u16string PathForPlugin(const std::string& path);

}  // namespace host::terminal
