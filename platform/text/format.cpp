/*
 * Formats UTF-16 text in the manner of printf. FormatArguments copies plain characters and, at
 * each percent sign, has TakeConversion parse flags, width, precision, length and letter into a
 * Conversion; AppendConversion then fetches the matching argument and appends it. Parsing and
 * appending share one argument list, so arguments must be taken in exactly the order of the
 * format. Padding for everything but a literal percent sign is done in AppendFilled.
 */
#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <cstdint>

#include "platform/text/text.h"

namespace text {
namespace {

// The greatest width of a conversion. Formats come from translations too, and a slip there must not ask for gigabytes.
constexpr int kMostFill = 4096;

// Tells which type to fetch from the argument list; a wrong one would also upset the arguments
// after it.
enum class Length { kChar, kShort, kInt, kLong, kLongLong };

struct Conversion {
  bool left = false;
  bool plus = false;
  bool space = false;
  bool zero = false;
  bool alternate = false;
  int width = 0;
  // Negative means that no precision was given, which differs from 0: reals then get six digits,
  // and strings run to their NUL.
  int precision = -1;
  Length length = Length::kInt;
  char16_t kind = 0;
};

// Each assignment yields true, which tells the caller to step on. Flags may come in any order and
// repeat.
bool TakeFlag(char16_t character, Conversion& conversion) {
  switch (character) {
    case u'-':
      return conversion.left = true;
    case u'+':
      return conversion.plus = true;
    case u' ':
      return conversion.space = true;
    case u'0':
      return conversion.zero = true;
    case u'#':
      return conversion.alternate = true;
    default:
      return false;
  }
}

int TakeNumber(const char16_t*& format) {
  int number = 0;
  // The limit is applied at every digit, so the number can't overflow however long it is: 99999
  // goes 9, 99, 999, 4096, 4096.
  for (; *format >= u'0' && *format <= u'9'; ++format) number = std::min(number * 10 + (*format - u'0'), kMostFill);
  return number;
}

Length TakeLength(const char16_t*& format) {
  const char16_t letter = *format;
  // The comparisons stop at the first mismatch, so a format that ends early isn't read beyond its
  // NUL.
  if (letter == u'I' && format[1] == u'6' && format[2] == u'4') {
    format += 3;
    return Length::kLongLong;
  }
  if (letter == u'z' || letter == u'j' || letter == u't') {
    ++format;
    return Length::kLongLong;
  }
  if (letter != u'h' && letter != u'l') return Length::kInt;
  ++format;
  // A second equal letter makes the difference between h and hh, and between l and ll.
  const bool twice = *format == letter;
  if (twice) ++format;
  if (letter == u'h') return twice ? Length::kChar : Length::kShort;
  return twice ? Length::kLongLong : Length::kLong;
}

// The arguments are handed on by the address of this struct: a procedure that takes an argument list by value may leave
// the caller's copy behind.
struct Arguments {
  va_list list;
};

int TakeNumberOrArgument(const char16_t*& format, Arguments& arguments) {
  if (*format != u'*') return TakeNumber(format);
  ++format;
  // The lower limit matters too: the caller negates a negative width, which would overflow for the
  // smallest int.
  return std::clamp(va_arg(arguments.list, int), -kMostFill, kMostFill);
}

/// Reads what stands behind a percent sign, up to and with the letter of the conversion.
Conversion TakeConversion(const char16_t*& format, Arguments& arguments) {
  Conversion conversion;
  while (TakeFlag(*format, conversion)) ++format;
  conversion.width = TakeNumberOrArgument(format, arguments);
  // A negative width from an argument means left alignment: -8 acts like the flag '-' with width
  // 8.
  if (conversion.width < 0) {
    conversion.left = true;
    conversion.width = -conversion.width;
  }
  // A dot without digits gives precision 0. A negative one from an argument counts as not given.
  if (*format == u'.') conversion.precision = TakeNumberOrArgument(++format, arguments);
  conversion.length = TakeLength(format);
  conversion.kind = *format;
  // The closing NUL is not stepped over, so a format that ends in a lone percent sign still stops
  // the loop in FormatArguments.
  if (*format) ++format;
  return conversion;
}

/// Appends a prefix (sign, "0x") and a body, filled up to the width.
void AppendFilled(std::u16string& out, const Conversion& conversion, std::u16string_view prefix,
                  std::u16string_view body, bool zeros = false) {
  const size_t used = prefix.size() + body.size();
  // Compared before subtracting, as the unsigned difference would wrap when the text is longer
  // than the width.
  const size_t fill = static_cast<size_t>(conversion.width) > used ? conversion.width - used : 0;
  if (!conversion.left && !zeros) out.append(fill, u' ');
  out.append(prefix);
  // Zeros go between prefix and body: "%06d" with -42 gives "-00042". Left alignment wins over
  // zeros and fills with spaces behind.
  if (!conversion.left && zeros) out.append(fill, u'0');
  out.append(body);
  if (conversion.left) out.append(fill, u' ');
}

std::u16string_view Sign(const Conversion& conversion, bool negative) {
  return negative ? u"-" : conversion.plus ? u"+" : conversion.space ? u" " : u"";
}

int64_t TakeSigned(Length length, Arguments& arguments) {
  if (length == Length::kLong) return va_arg(arguments.list, long);
  if (length == Length::kLongLong) return va_arg(arguments.list, long long);
  // Variadic calls promote char and short to int, so an int is read and then narrowed: "%hhd" with
  // 300 gives 44.
  const int value = va_arg(arguments.list, int);
  return length == Length::kChar    ? static_cast<signed char>(value)
         : length == Length::kShort ? static_cast<short>(value)
                                    : value;
}

uint64_t TakeUnsigned(Length length, Arguments& arguments) {
  if (length == Length::kLong) return va_arg(arguments.list, unsigned long);
  if (length == Length::kLongLong) return va_arg(arguments.list, unsigned long long);
  const unsigned value = va_arg(arguments.list, unsigned);
  return length == Length::kChar    ? static_cast<unsigned char>(value)
         : length == Length::kShort ? static_cast<unsigned short>(value)
                                    : value;
}

// The value comes without its sign, which is in the prefix. Precision is the least number of
// digits and is met before the width, so "%.5d" with -42 gives "-00042".
void AppendInteger(std::u16string& out, const Conversion& conversion, std::u16string_view prefix, uint64_t value) {
  const bool hexadecimal = conversion.kind == u'x' || conversion.kind == u'X';
  std::array<char, 24> digits;
  char* end = std::to_chars(digits.data(), digits.data() + digits.size(), value, hexadecimal ? 16 : 10).ptr;
  std::u16string body(digits.data(), end);
  if (conversion.kind == u'X') {
    for (char16_t& digit : body)
      if (digit >= u'a') digit -= u'a' - u'A';
  }
  // With precision 0, a zero prints no digits; sign and padding remain.
  if (conversion.precision == 0 && value == 0) body.clear();
  if (conversion.precision > static_cast<int>(body.size())) body.insert(0, conversion.precision - body.size(), u'0');
  // Zero gets no "0x". For 255, "%#06x" gives "0x00ff", as the prefix counts towards the width.
  if (hexadecimal && conversion.alternate && value) prefix = conversion.kind == u'x' ? u"0x" : u"0X";
  // A given precision turns zero filling off: "%08.3d" with 5 gives five spaces and "005".
  AppendFilled(out, conversion, prefix, body, conversion.zero && conversion.precision < 0);
}

void AppendReal(std::u16string& out, const Conversion& conversion, double value) {
  const int precision = conversion.precision < 0 ? 6 : conversion.precision;
  const std::chars_format format = conversion.kind == u'f'   ? std::chars_format::fixed
                                   : conversion.kind == u'e' ? std::chars_format::scientific
                                                             : std::chars_format::general;
  // Large enough for the 309 digits that the greatest number has before its dot.
  std::string digits(320 + precision, '\0');
  char* end = std::to_chars(digits.data(), digits.data() + digits.size(), std::fabs(value), format, precision).ptr;
  // The digits are made from the absolute value and the sign is added here, so negative zero keeps
  // its minus. Infinity and NaN are filled with spaces, even with the flag '0'.
  AppendFilled(out, conversion, Sign(conversion, std::signbit(value)), std::u16string(digits.data(), end),
               conversion.zero && std::isfinite(value));
}

/// The text up to its NUL, or its first `precision` characters, which then need no NUL behind them.
template <typename Character>
std::basic_string_view<Character> Limited(const Character* text, int precision) {
  if (precision < 0) return text;
  // Looks at no more than `precision` characters and stops at a NUL before that.
  const Character* end = std::find(text, text + precision, Character());
  return {text, static_cast<size_t>(end - text)};
}

void AppendString(std::u16string& out, const Conversion& conversion, Arguments& arguments) {
  const void* text = va_arg(arguments.list, const void*);
  if (!text) {
    AppendFilled(out, conversion, {}, u"(null)");
  } else if (conversion.length == Length::kShort) {
    // Precision limits the bytes before the conversion from UTF-8, while the width counts the
    // converted UTF-16 units.
    AppendFilled(out, conversion, {}, FromUtf8(Limited(static_cast<const char*>(text), conversion.precision)));
  } else {
    AppendFilled(out, conversion, {}, Limited(static_cast<const char16_t*>(text), conversion.precision));
  }
}

/// Appends an argument as the conversion says. False for a letter that names no conversion.
bool AppendConversion(std::u16string& out, const Conversion& conversion, Arguments& arguments) {
  switch (conversion.kind) {
    case u'%':
      out.push_back(u'%');
      return true;
    case u'd':
    case u'i': {
      const int64_t value = TakeSigned(conversion.length, arguments);
      // Negated as unsigned, because the smallest int64_t has no positive counterpart.
      const uint64_t magnitude = value < 0 ? -static_cast<uint64_t>(value) : value;
      AppendInteger(out, conversion, Sign(conversion, value < 0), magnitude);
      return true;
    }
    case u'u':
    case u'x':
    case u'X':
      AppendInteger(out, conversion, {}, TakeUnsigned(conversion.length, arguments));
      return true;
    case u'c': {
      const char16_t character = static_cast<char16_t>(va_arg(arguments.list, int));
      AppendFilled(out, conversion, {}, {&character, 1});
      return true;
    }
    case u'e':
    case u'f':
    case u'g':
      AppendReal(out, conversion, va_arg(arguments.list, double));
      return true;
    case u's':
      AppendString(out, conversion, arguments);
      return true;
    default:
      return false;
  }
}

}  // namespace

std::u16string FormatArguments(const char16_t* format, va_list list) {
  std::u16string out;
  if (!format) return out;
  Arguments arguments;
  // Works on a copy, so the caller's list isn't advanced and stays the caller's to end.
  va_copy(arguments.list, list);
  while (*format) {
    if (*format != u'%') {
      out.push_back(*format++);
      continue;
    }
    const char16_t* start = format++;
    const Conversion conversion = TakeConversion(format, arguments);
    // An unknown letter takes no argument of its own, and its text is kept as written: "%q" stays
    // "%q".
    if (!AppendConversion(out, conversion, arguments)) out.append(start, format);
  }
  va_end(arguments.list);
  return out;
}

std::u16string Format(const char16_t* format, ...) {
  va_list arguments;
  va_start(arguments, format);
  std::u16string result = FormatArguments(format, arguments);
  va_end(arguments);
  return result;
}

}  // namespace text
