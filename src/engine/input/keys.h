#pragma once

namespace engine {

// Codes of keys. A printable key has the ASCII code of its letter, in lower case.
struct Key {
  enum Code : int {
    None = 0,
    Backspace = 8,
    Tab = 9,
    Return = 13,
    Escape = 27,  // also the phone's back key
    Space = 32,
    Delete = 127,
    Keypad0 = 256,  // the digits up to 265
    KeypadPoint = 266,
    KeypadDivide = 267,
    KeypadMultiply = 268,
    KeypadMinus = 269,
    KeypadPlus = 270,
    KeypadEnter = 271,
    Up = 273,
    Down = 274,
    Right = 275,
    Left = 276,
    Insert = 277,
    Home = 278,
    End = 279,
    PageUp = 280,
    PageDown = 281,
    F1 = 282,  // up to F12 = 293
    RightShift = 303,
    LeftShift = 304,
    RightControl = 305,
    LeftControl = 306,
    RightAlt = 307,
    LeftAlt = 308,
    Print = 316,
    Count = 320,
  };
};

}  // namespace engine
