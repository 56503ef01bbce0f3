#include "app/screen/Terminal.h"

#define NCURSES_WIDECHAR 1
#include <curses.h>
#include <sys/ioctl.h>
#include <termios.h>
#include <unistd.h>

#include <algorithm>
#include <clocale>
#include <csignal>
#include <cstdlib>
#include <cstring>
#include <iterator>
#include <stdexcept>
#include <string_view>

namespace App {
namespace {

// ----- the way back after a crash, when ncurses can't be called any more -----

// What is pasted is marked; the number pad types digits.
constexpr char kInput[] = "\033[?2004h\033>", kInputBefore[] = "\033[?2004l";
template <size_t N>
void Send(const char (&text)[N]) {
  (void)!write(STDOUT_FILENO, text, N - 1);
}

termios before;
constexpr int kFatal[] = {SIGSEGV, SIGABRT, SIGBUS, SIGFPE, SIGILL};
struct sigaction handlersBefore[std::size(kFatal)];

void RestoreAndDie(int signal) {
  constexpr char kNormal[] = "\033[?1000l\033[?1002l\033[?1006l\033[?1049l\033[0m\033[?25h\r\n";
  Send(kInputBefore);
  Send(kNormal);
  tcsetattr(STDIN_FILENO, TCSANOW, &before);
  for (size_t i = 0; i < std::size(kFatal); ++i) sigaction(kFatal[i], &handlersBefore[i], nullptr);
  raise(signal);
}

void Handle(int signal, void (*handler)(int), struct sigaction* old = nullptr) {
  struct sigaction action = {};
  action.sa_handler = handler;
  sigaction(signal, &action, old);
}

// The nearest of the 256 colours that terminals share: a cube of 6 steps each way, and greys.
int ColorOf(Tint c) {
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
// One of the 8 that the simplest terminals have.
int SimpleColorOf(Tint c) {
  auto bit = [&](int shift, int value) { return (c >> shift & 255) > 110 ? value : 0; };
  return bit(16, COLOR_RED) | bit(8, COLOR_GREEN) | bit(0, COLOR_BLUE);
}

}  // namespace

bool Terminal::IsThere() {
  const char* type = std::getenv("TERM");
  return isatty(STDIN_FILENO) && isatty(STDOUT_FILENO) && type && std::strcmp(type, "dumb") != 0;
}

Terminal::Terminal() {
  // Signs of all languages, also where nobody has chosen one.
  if (!std::setlocale(LC_ALL, "") || std::string_view(std::setlocale(LC_CTYPE, nullptr)) == "C")
    std::setlocale(LC_ALL, "C.UTF-8");
  std::setlocale(LC_NUMERIC, "C");
  tcgetattr(STDIN_FILENO, &before);
  SCREEN* screen = newterm(nullptr, stdout, stdin);
  // Newer terminals than this machine knows understand what most do.
  if (!screen) screen = newterm("xterm-256color", stdout, stdin);
  if (!screen) throw std::runtime_error("this terminal can't be drawn on");
  set_term(screen);
  for (size_t i = 0; i < std::size(kFatal); ++i)
    Handle(kFatal[i], RestoreAndDie, &handlersBefore[i]);
  cbreak();
  noecho();
  nonl();
  keypad(stdscr, true);
  nodelay(stdscr, true);
  set_escdelay(25);
  curs_set(0);
  mouseinterval(0);
  mousemask(ALL_MOUSE_EVENTS, nullptr);
  if (has_colors()) start_color();
  Send(kInput);
}
Terminal::~Terminal() {
  Send(kInputBefore);
  endwin();
  for (size_t i = 0; i < std::size(kFatal); ++i) sigaction(kFatal[i], &handlersBefore[i], nullptr);
}

int Terminal::width() const { return COLS; }
int Terminal::height() const { return LINES; }

int Terminal::PairOf(const Ink& ink) {
  if (!has_colors()) return 0;
  auto color = COLORS >= 256 ? ColorOf : SimpleColorOf;
  const std::pair key(color(ink.fore), color(ink.back));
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
      const wchar_t text[] = {static_cast<wchar_t>(cell.sign), 0};
      int pair = PairOf(cell.ink);
      cchar_t out;
      setcchar(&out, text, cell.ink.bold ? A_BOLD : A_NORMAL, 0, &pair);
      mvadd_wch(y, x, &out);
    }
  refresh();
  shown_ = picture;
}

// Keys that aren't known here send more at once, and do nothing.
std::optional<TerminalEvent> Terminal::AfterEscape() {
  wint_t sign = 0;
  const int result = get_wch(&sign);
  if (result == ERR) return {{TerminalEvent::Kind::Escape}};
  if (result == OK && sign == 27) {
    unget_wch(27);
    return {{TerminalEvent::Kind::Escape}};
  }
  std::string rest;
  if (result == OK && (sign == '[' || sign == 'O'))
    while (get_wch(&sign) == OK) {
      rest += static_cast<char>(sign);
      if (sign >= '@' && sign <= '~') break;
    }
  if (rest == "200~" || rest == "201~") isPasting_ = rest == "200~";
  return NextEvent();
}

std::optional<TerminalEvent> Terminal::NextEvent() {
  using enum TerminalEvent::Kind;
  wint_t sign = 0;
  const int result = get_wch(&sign);
  if (result == ERR) return {};
  if (result == KEY_CODE_YES) {
    switch (sign) {
      case KEY_ENTER:
        return {{Enter}};
      case KEY_BACKSPACE:
      case KEY_DC:
        return {{Erase}};
      case KEY_BTAB:
        return {{BackTab}};
      case KEY_LEFT:
        return {{Left}};
      case KEY_RIGHT:
        return {{Right}};
      case KEY_UP:
        return {{Up}};
      case KEY_DOWN:
        return {{Down}};
      case KEY_PPAGE:
        return {{PageUp}};
      case KEY_NPAGE:
        return {{PageDown}};
      case KEY_F(1):
        return {{Help}};
      case KEY_RESIZE:
        shown_.reset();
        return NextEvent();
      case KEY_MOUSE: {
        MEVENT mouse;
        if (getmouse(&mouse) != OK) return NextEvent();
        const auto is = [&](mmask_t what) { return (mouse.bstate & what) != 0; };
        TerminalEvent e{is(BUTTON1_PRESSED)    ? Press
                        : is(BUTTON1_RELEASED) ? Release
                        : is(BUTTON3_PRESSED)  ? Hold
                        : is(BUTTON4_PRESSED)  ? WheelUp
                        : is(BUTTON5_PRESSED)  ? WheelDown
                                               : Sign,
                        0, mouse.x, mouse.y};
        return e.kind == Sign ? NextEvent() : e;
      }
      default:
        return NextEvent();
    }
  }
  if (isPasting_ && sign != 27) {
    if (sign < 32 || sign == 127) return NextEvent();
    return {{.kind = Sign, .sign = static_cast<char32_t>(sign), .isPasted = true}};
  }
  switch (sign) {
    case '\r':
    case '\n':
      return {{Enter}};
    case '\t':
      return {{Tab}};
    case 27:
      return AfterEscape();
    case 8:
    case 127:
      return {{Erase}};
    default:
      if (sign < 32) return NextEvent();
      return {{Sign, static_cast<char32_t>(sign)}};
  }
}

}  // namespace App
