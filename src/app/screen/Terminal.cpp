#include "app/screen/Terminal.h"

#define NCURSES_WIDECHAR 1
#include <curses.h>
#include <langinfo.h>
#include <sys/ioctl.h>
#include <termios.h>
#include <unistd.h>

#include <algorithm>
#include <clocale>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <iterator>
#include <stdexcept>
#include <string_view>

namespace App {
namespace {

// ----- the way back after a crash, when ncurses can't be called any more -----

// What is pasted is marked, the mouse tells its place in plain numbers, and the number pad types
// digits.
constexpr char kInput[] = "\033[?2004h\033[?1006h\033>", kInputBefore[] = "\033[?2004l\033[?1006l";
template <size_t N>
void Send(const char (&text)[N]) {
  (void)!write(STDOUT_FILENO, text, N - 1);
}

termios before;
constexpr int kFatal[] = {SIGSEGV, SIGABRT, SIGBUS, SIGFPE, SIGILL};
struct sigaction handlersBefore[std::size(kFatal)];

void RestoreAndDie(int signal) {
  constexpr char kNormal[] =
      "\033[?1l\033[?1000l\033[?1002l\033[?1006l\033[?1049l\033[0m\033[?25h\r\n";
  Send(kInputBefore);
  Send(kNormal);
  tcsetattr(STDIN_FILENO, TCSANOW, &before);
  for (size_t i = 0; i < std::size(kFatal); ++i) sigaction(kFatal[i], &handlersBefore[i], nullptr);
  raise(signal);
}

// They need a stack of their own when the usual one is full.
char signalStack[1 << 16];
stack_t stackBefore;
void Handle(int signal, void (*handler)(int), struct sigaction* old) {
  struct sigaction action = {};
  action.sa_handler = handler;
  action.sa_flags = SA_ONSTACK;
  sigaction(signal, &action, old);
}

// Ctrl-Z. What ncurses does then ends when the game goes on.
struct sigaction suspendBefore;
void Suspend(int signal) {
  Send(kInputBefore);
  suspendBefore.sa_handler(signal);
  Send(kInput);
}

// The nearest of the 256 colours that terminals share: a cube of 6 steps each way, and greys.
int ColorOf(Tint c) {
  if (COLORS > 256) return static_cast<int>(c);  // some have them all
  const int rgb[] = {static_cast<int>(c >> 16), static_cast<int>(c >> 8 & 255),
                     static_cast<int>(c & 255)};
  static constexpr int kSteps[] = {0, 95, 135, 175, 215, 255};
  int cube = 16, cubeError = 0, weight = 36, sum = 0;
  for (int part : rgb) {
    int best = 0;
    for (int i = 1; i < 6; ++i)
      if (std::abs(kSteps[i] - part) < std::abs(kSteps[best] - part)) best = i;
    cube += best * weight, weight /= 6;
    cubeError += (kSteps[best] - part) * (kSteps[best] - part);
    sum += part;
  }
  const int gray = std::min(std::max((sum / 3 - 3) / 10, 0), 23), light = 8 + 10 * gray;
  int grayError = 0;
  for (int part : rgb) grayError += (light - part) * (light - part);
  return grayError < cubeError ? 232 + gray : cube;
}
// One of the 8 that the simplest terminals have. What is faded is blue there, or it couldn't be
// read.
constexpr int kDarkGround = 72, kDarkSign = 58;  // no part is brighter
int SimpleColorOf(Tint c, int dark = kDarkGround) {
  constexpr int kFaded = 118;
  const int brightest = static_cast<int>(std::max({c >> 16, c >> 8 & 255, c & 255}));
  auto bit = [&](int shift, int value) {
    const int part = static_cast<int>(c >> shift & 255);
    return part > kFaded && part * 3 > brightest * 2 ? value : 0;
  };
  const int color = bit(16, COLOR_RED) | bit(8, COLOR_GREEN) | bit(0, COLOR_BLUE);
  return color == COLOR_BLACK && brightest > dark ? COLOR_BLUE : color;
}
std::pair<int, int> SimpleColorsOf(const Ink& ink) {
  const int fore = SimpleColorOf(ink.fore, kDarkSign), back = SimpleColorOf(ink.back);
  if (back == COLOR_BLUE && (fore == COLOR_BLUE || fore == COLOR_MAGENTA))
    return {COLOR_WHITE, back};
  return {fore == back ? COLOR_BLACK : fore, back};
}
// Where there are none: what Enter presses is reversed. Underlined is what is selected, the length
// of gauges, and what is red, such as enemies and prices that are too high.
attr_t LooksWithoutColor(const Ink& ink) {
  const int ground = SimpleColorOf(ink.back);
  if (ground != COLOR_BLACK && ground != COLOR_BLUE) return A_REVERSE;
  return ground == COLOR_BLUE || SimpleColorOf(ink.fore) == COLOR_RED ? A_UNDERLINE : A_NORMAL;
}

// Of a report in the usual way, or in that of old terminals.
std::optional<TerminalEvent> MouseEvent(const std::string& report) {
  using enum TerminalEvent::Kind;
  constexpr int kModifiers = 4 + 8 + 16, kReleased = 3;
  int button = 0, x = 0, y = 0;
  if (report.starts_with("\033[M"))
    button = report[3] - 32, x = report[4] - 32, y = report[5] - 32;
  else if (std::sscanf(report.c_str(), "\033[<%d;%d;%d", &button, &x, &y) != 3)
    return {};
  if (report.back() == 'm' && report[2] == '<') button = button & ~kModifiers ? -1 : kReleased;
  static const std::map<int, TerminalEvent::Kind> kKinds{
      {0, Press}, {2, Hold}, {kReleased, Release}, {64, WheelUp}, {65, WheelDown}};
  const auto kind = kKinds.find(button & ~kModifiers);
  if (kind == kKinds.end()) return {};
  return {{kind->second, 0, x - 1, y - 1}};
}

}  // namespace

bool Terminal::IsThere() {
  const char* type = std::getenv("TERM");
  return isatty(STDIN_FILENO) && isatty(STDOUT_FILENO) && !(type && std::strcmp(type, "dumb") == 0);
}

Terminal::Terminal() {
  // Signs of all languages, whatever locale somebody has chosen: terminals know UTF-8.
  if (!std::setlocale(LC_ALL, "") || std::string_view(nl_langinfo(CODESET)) != "UTF-8")
    std::setlocale(LC_ALL, "C.UTF-8");
  std::setlocale(LC_NUMERIC, "C");
  tcgetattr(STDIN_FILENO, &before);
  // The terminal itself knows its size. These would hold even when it changes.
  unsetenv("LINES");
  unsetenv("COLUMNS");
  SCREEN* screen = newterm(nullptr, stdout, stdin);
  // Newer terminals than this machine knows understand what most do.
  if (!screen) screen = newterm("xterm-256color", stdout, stdin);
  if (!screen) throw std::runtime_error("this terminal can't be drawn on");
  set_term(screen);
  const stack_t stack{.ss_sp = signalStack, .ss_flags = 0, .ss_size = sizeof(signalStack)};
  sigaltstack(&stack, &stackBefore);
  for (size_t i = 0; i < std::size(kFatal); ++i)
    Handle(kFatal[i], RestoreAndDie, &handlersBefore[i]);
  Handle(SIGTSTP, Suspend, &suspendBefore);
  // Where nobody could wake the game it isn't suspended.
  if (suspendBefore.sa_handler == SIG_IGN) sigaction(SIGTSTP, &suspendBefore, nullptr);
  cbreak();
  noecho();
  nonl();
  keypad(stdscr, true);
  nodelay(stdscr, true);
  set_escdelay(25);
  curs_set(0);
  mouseinterval(0);
  // Ctrl-C would throw away what ncurses has just seen and waits for.
  termios mode;
  tcgetattr(STDIN_FILENO, &mode);
  mode.c_lflag |= NOFLSH;
  mode.c_iflag &= ~static_cast<tcflag_t>(IXON);  // Ctrl-S would stop the game for good
  tcsetattr(STDIN_FILENO, TCSANOW, &mode);
  def_prog_mode();
  mousemask(ALL_MOUSE_EVENTS, nullptr);
  define_key(nullptr, KEY_MOUSE);  // ncurses would wait for the rest of what the mouse says
  // Many send these, whatever they say that they are.
  define_key("\033[1~", KEY_HOME);
  define_key("\033[4~", KEY_END);
  define_key("\033OP", KEY_F(1));
  if (has_colors()) start_color();
  Send(kInput);
}
Terminal::~Terminal() {
  Send(kInputBefore);
  endwin();
  sigaction(SIGTSTP, &suspendBefore, nullptr);
  for (size_t i = 0; i < std::size(kFatal); ++i) sigaction(kFatal[i], &handlersBefore[i], nullptr);
  sigaltstack(&stackBefore, nullptr);
}

int Terminal::width() const { return COLS; }
int Terminal::height() const { return LINES; }
bool Terminal::hasGrays() const { return COLORS >= 256; }

int Terminal::PairOf(const Ink& ink) {
  if (!has_colors()) return 0;
  const std::pair key =
      hasGrays() ? std::pair(ColorOf(ink.fore), ColorOf(ink.back)) : SimpleColorsOf(ink);
  auto it = pairs_.find(key);
  if (it == pairs_.end()) {
    int number = static_cast<int>(pairs_.size()) + 1;
    if (number >= COLOR_PAIRS) number = 1;  // hardly: a screen has some hundred
    init_extended_pair(number, key.first, key.second);
    it = pairs_.emplace(key, number).first;
  }
  return it->second;
}

void Terminal::Show(const Picture& picture) {
  const bool isNew =
      !shown_ || shown_->width() != picture.width() || shown_->height() != picture.height();
  if (isNew) erase();
  for (int y = 0; y < picture.height(); ++y)
    for (int x = 0; x < picture.width(); ++x) {
      const Cell& cell = picture.at(x, y);
      if (cell.sign == 0 || (!isNew && cell == shown_->at(x, y))) continue;
      wchar_t text[std::tuple_size_v<decltype(cell.marks)> + 2] = {static_cast<wchar_t>(cell.sign)};
      std::ranges::copy(cell.marks, text + 1);
      int pair = PairOf(cell.ink);
      const attr_t looks = has_colors() ? A_NORMAL : LooksWithoutColor(cell.ink);
      cchar_t out;
      setcchar(&out, text, looks | (cell.ink.bold ? A_BOLD : A_NORMAL), 0, &pair);
      mvadd_wch(y, x, &out);
    }
  // Input methods show there what is being typed.
  move(picture.cursor().second, picture.cursor().first);
  refresh();
  shown_ = picture;
}

void Terminal::Ring() { beep(); }

std::optional<TerminalEvent> Terminal::NextEvent() {
  wint_t sign = 0;
  for (int result; (result = get_wch(&sign)) != ERR;)
    if (const auto event = result == KEY_CODE_YES ? EventOfKey(sign) : EventOfSign(sign))
      return event;
  if (sequence_ != "\033") return {};
  sequence_.clear();
  return {{TerminalEvent::Kind::Escape}};
}

std::optional<TerminalEvent> Terminal::EventOfKey(wint_t key) {
  using enum TerminalEvent::Kind;
  static const std::map<wint_t, TerminalEvent::Kind> kKeys{
      {KEY_ENTER, Enter},  {KEY_BACKSPACE, Erase}, {KEY_DC, Erase},  {KEY_BTAB, BackTab},
      {KEY_LEFT, Left},    {KEY_RIGHT, Right},     {KEY_UP, Up},     {KEY_DOWN, Down},
      {KEY_PPAGE, PageUp}, {KEY_NPAGE, PageDown},  {KEY_HOME, Home}, {KEY_END, End},
      {KEY_F(1), Help}};
  sequence_.clear();
  if (key == KEY_RESIZE) shown_.reset();
  const auto known = kKeys.find(key);
  return known == kKeys.end() ? std::optional<TerminalEvent>() : TerminalEvent{known->second};
}

std::optional<TerminalEvent> Terminal::EventOfSign(wint_t sign) {
  using enum TerminalEvent::Kind;
  if (sign == 27) {
    const bool isSecond = sequence_ == "\033";
    sequence_ = "\033";
    return isSecond ? std::optional(TerminalEvent{Escape}) : std::nullopt;
  }
  if (!sequence_.empty()) return EventOfSequence(sign);
  if (isPasting_) {
    if (sign < 32 || sign == 127) {
      isNewLine_ = true;
      return {};
    }
    if (std::exchange(isNewLine_, false)) {  // a space parts it from the last one
      unget_wch(static_cast<wchar_t>(sign));
      sign = ' ';
    }
    return {{.kind = Sign, .sign = static_cast<char32_t>(sign), .isPasted = true}};
  }
  switch (sign) {
    case '\r':
    case '\n':
      return {{Enter}};
    case '\t':
      return {{Tab}};
    case 8:
    case 127:
      return {{Erase}};
    default:
      if (sign < 32) return {};
      return {{Sign, static_cast<char32_t>(sign)}};
  }
}

// Keys that aren't known here do nothing. On a slow line the rest of a sequence comes later.
std::optional<TerminalEvent> Terminal::EventOfSequence(wint_t sign) {
  sequence_ += static_cast<char>(sign);
  const size_t size = sequence_.size();
  const bool isOver = sequence_.starts_with("\033[M") ? size == 6
                      : size == 2                     ? sign != '[' && sign != 'O'
                                                      : sign >= '@' && sign <= '~';
  if (!isOver) return {};
  const std::string all = std::exchange(sequence_, {});
  if (all == "\033[200~" || all == "\033[201~") {
    isPasting_ = all == "\033[200~";
    isNewLine_ = false;
  }
  return MouseEvent(all);
}

}  // namespace App
