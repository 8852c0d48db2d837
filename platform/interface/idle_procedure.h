// A procedure that does nothing, for the fields of callback records.
#pragma once

/// Takes the type of the field that it is put into, and answers 0. It is the default of fields that an editor may call
/// without looking whether anything is there.
struct IdleProcedure {
  template <typename Answer, typename... Arguments>
  using Type = Answer (*)(Arguments...);

  template <typename Answer, typename... Arguments>
  constexpr operator Type<Answer, Arguments...>() const {
    return [](Arguments...) { return Answer(); };
  }
};
inline constexpr IdleProcedure kIdle;
