/*
 * Runs the game in a terminal: takes the keys and clicks, hands them to Hand or to the help
 * window, and shows the pictures. OnFrame judges input by the picture seen last, then draws a new
 * one if it is time. The hint for Enter, the help and what is told are laid over a copy of it, and
 * the places they take are kept so that clicks there don't reach the page. Answers to commands
 * come back through the function given to SayTo.
 */
#include "app/screen/FullScreen.h"

#include <algorithm>

#include "app/screen/Box.h"
#include "app/screen/Hangul.h"
#include "app/screen/Symbols.h"
#include "engine/TextRuns.h"
#include "framework/StringFormat.h"
#include "platform/Clock.h"
#include "platform/Device.h"
#include "ui/UITextSetter.h"

namespace App {

constexpr double kPictures = 15;                        // a second
constexpr double kReadingTime = 6, kReadingSpeed = 12;  // at least; letters a second
constexpr int kPage = 10;  // lines of an answer that Page Up and Down move
constexpr const char* kHelp =
    "Press what has a sign in front with that key, or with the mouse.\n"
    "What takes something is chosen by its key and done by Enter, always.\n"
    "Arrows, Tab    choose            Enter   press\n"
    "Space          press long: what is this?  (mouse: hold, or the right button)\n"
    "Page Up/Down, Home, End  scroll  Esc     back            Ctrl-C  quit\n"
    "How to play    Menu, Settings, Help\n"
    "\n";
constexpr const char* kCommands =
    "\n\n"
    "Commands, for example \"server opponent\" (somebody waits in the arena) or\n"
    "\"server days 1\" (a day passes); \"help\" lists all. Esc closes this.";

// Has no controls, so keys that come before the first picture find nothing to press.
static ScreenView Nothing() { return {Picture(1, 1, {Theme::kText, Theme::kGround}), {}}; }

FullScreen::FullScreen(Script& commands) : commands_(commands), seen_(Nothing()) {
  SayTo([this](const std::string& text) { Answer(text); });
}
// The function holds this object, so it must be gone before the object is.
FullScreen::~FullScreen() { SayTo({}); }

void FullScreen::Tell(std::string text, double atLeast) {
  told_ = Engine::PlainText(text);
  // Erases one line break at a time until no two stand together: three in a row end as one, and no
  // empty lines are left.
  for (size_t at; (at = told_.find("\n\n")) != told_.npos;) told_.erase(at, 1);
  if (told_.ends_with('\n')) told_.pop_back();
  const double now = Platform::Clock::Seconds();
  // A text of 60 bytes stays for the least time, 6 seconds; one of 120 stays for 10. Until
  // unreadUntil_ no key closes it.
  toldUntil_ = now + std::max(kReadingTime, static_cast<double>(told_.size()) / kReadingSpeed);
  unreadUntil_ = now + atLeast;
}

// Help that is open stays open. With nextPicture_ at 0 the next frame draws at once.
void FullScreen::StartAgain() {
  state_ = {}, hand_ = {}, seen_ = Nothing();
  nextPicture_ = toldUntil_ = unreadUntil_ = helpedUntil_ = 0;  // those were of the old clock
}

void FullScreen::Answer(std::string text) {
  answer_ = std::move(text);
  scroll_ = 0;
}

void FullScreen::OnFrame() {
  const double now = Platform::Clock::Seconds();
  // Moves on as long as the help is open, so for kReaction after it has closed, clicks that were
  // meant for it still miss the page.
  if (isHelpOpen_) helpedUntil_ = now + kReaction;
  if (isHelpOpen_ || now < toldUntil_) hand_.LetRead();
  // Takes all that has come since the last frame. Drawing is rarer than that, so seen_ is what the
  // player had before him when he pressed.
  while (const auto event = terminal_.NextEvent()) {
    using enum TerminalEvent::Kind;
    const bool isClick = event->kind == Press || event->kind == Hold;
    if (isClick && (isHelpOpen_ || now < helpedUntil_ || toldAt_.Contains(event->x, event->y) ||
                    hintAt_.Contains(event->x, event->y)))
      hand_.Miss(event->x, event->y);  // nobody means what these cover
    else if (event->kind == Escape && now >= unreadUntil_ && now < toldUntil_)
      hand_.Do({Release}, seen_, state_);  // it only closes that
    else if (!isHelpOpen_)
      hand_.Do(*event, seen_, state_);
    // Other keys close the text as well as doing their work. toldAt_ is kept, since the box is on
    // the screen until the next picture.
    if (event->kind != Release && now >= unreadUntil_) toldUntil_ = 0;

    if (isHelpOpen_) {
      TypeCommand(*event);
    } else if (event->kind == Help) {
      isHelpOpen_ = true;
      hand_.LetRead();
      Answer(Tarn::Translate(kHelp) + Legend(terminal_.hasGrays()) + Tarn::Translate(kCommands));
    }
  }
  hand_.OnFrame(seen_, state_);
  // After the loop, so that the key that caused these words doesn't close them at once.
  if (std::string words = hand_.TakeWords(); !words.empty()) Tell(std::move(words));
  // Whoever looks elsewhere hears what he would feel on a phone.
  const int vibrations = Platform::Device::vibrations();
  // The new count is stored in the same step; several vibrations since the last frame ring once.
  if (vibrations > std::exchange(vibrations_, vibrations)) terminal_.Ring();
  if (now < nextPicture_) return;
  // Counted from now, not from the time that was due: after a delay no pictures are made up for.
  nextPicture_ = now + 1 / kPictures;
  state_.hasGrays = terminal_.hasGrays();
  seen_ = DrawScreen(terminal_.width(), terminal_.height(), state_);
  // What is told comes last and so lies over the help, too.
  Picture shown = seen_.picture;
  DrawHint(shown);
  if (isHelpOpen_) DrawHelp(shown);
  toldAt_ = {};
  if (now < toldUntil_) DrawTold(shown);
  terminal_.Show(shown);
}

// What Enter does on pages, and in windows where something is asked, taken or expected. A mark on
// the battlefield is moved.
static std::string EnterHint(const Control& chosen, const std::vector<Control>& all) {
  using Use = Control::Use;
  if (chosen.kind == Control::Kind::Mark) return Tarn::Translate("Arrows move this");
  const bool isPrice = chosen.use >= Use::Pays;
  // A page always gets a hint. A window that holds just "Close" gets none, since nothing in it is
  // expected or has a price.
  const bool isAsked = !chosen.window || std::ranges::any_of(all, [&](const Control& c) {
    return c.window == chosen.window && (c.use == Use::Expected || c.use >= Use::Pays);
  });
  if (!isAsked || chosen.MovesByArrows()) return "";
  std::string hint =
      ZU::Util::StringFormat(Tarn::Translate("Enter: {0}"), isPrice ? chosen.offer : chosen.label);
  // Without a label, "Enter: " loses its blank. If there are only blanks, npos + 1 is 0 and all is
  // erased.
  hint.erase(hint.find_last_not_of(' ') + 1);
  return hint;
}
void FullScreen::DrawHint(Picture& picture) {
  const bool isTyping = EditedField(seen_.controls);
  const std::string help =
      " " + Tarn::Translate(isTyping ? "Enter done   Esc empty   F1 help" : "F1 help") + " ";
  const int bottom = picture.height() - 1, x = picture.width() - WidthOf(help);
  const auto isFree = [&](int from, int y) {
    for (int at = from; at < picture.width(); ++at)
      if (picture.at(at, y).sign != ' ') return false;
    return true;
  };
  const Control* chosen = isTyping ? nullptr : state_.choice.In(seen_);
  const std::string enter = chosen ? EnterHint(*chosen, seen_.controls) : "";
  const bool isAsked = !enter.empty(), isPrice = isAsked && chosen->use >= Control::Use::Pays;
  // The 3 cells are a gap, then a blank on each side of the words. If help begins at column 91 and
  // the words take 9, start is 79, the bar begins at 80 and the words at 81. Longer words are cut,
  // so start is never below 0.
  const int width = std::min(WidthOf(enter), x - 3), start = x - width - 3;
  // The menu may fill the last lines.
  constexpr int kMenu = 3;
  int last = bottom;
  // Goes up at most three lines. It can stop at the third without having found it free, so isFree
  // is asked once more below. A price and a window's hint don't look for room: they cover what is
  // there.
  if (isAsked && !isPrice && !chosen->window)
    while (last > bottom - kMenu && !isFree(start, last)) --last;
  const bool isSaid = isAsked && (isPrice || chosen->window || isFree(start, last));
  hintAt_ = isSaid ? Area{start, last, width + 3, 1} : Area{};
  if (isSaid) {
    picture.Fill(hintAt_, {Theme::kText, Theme::kGround});
    picture.Fill({start + 1, last, width + 2, 1}, {Theme::kGround, Theme::kFocus});
    picture.Write(start + 2, last, enter.substr(0, FittingIn(width, enter)), Theme::kGround);
  } else {
    last = bottom;
  }
  // Beside a hint, or while the player types, the help stands there whatever it covers. Otherwise
  // it needs free cells here or one line higher, outside of what lies in front, or it is left out.
  const bool isLast = isTyping || isSaid || isFree(x, last);
  if (x >= 0 && (isLast || (isFree(x, last - 1) && !seen_.front.Contains(x, last - 1))))
    picture.Write(x, isLast ? last : last - 1, help, isTyping ? Theme::kText : Theme::kWeak);
}

// In a box at the lower end of the screen, or at the upper one if what is chosen stands there.
void FullScreen::DrawTold(Picture& picture) {
  Box text = Box::Of(told_);
  Arrange(text, picture.width() - 4);
  // Two cells on each side and one line above and below are for the frame and its margin. A text
  // higher than the screen is cut off by the clip.
  Area frame{0, 0, text.at.width + 4, std::min(text.at.height + 2, picture.height())};
  frame.x = (picture.width() - frame.width) / 2, frame.y = picture.height() - frame.height;
  if (const Control* c = state_.choice.In(seen_); c && !c->area.Cut(frame).empty()) frame.y = 0;
  toldAt_ = frame;
  picture.Fill(frame, {Theme::kText, Theme::kPopup});
  picture.Frame(frame, {Theme::kFocus, Theme::kPopup});
  const Area all = picture.SetClip({frame.x + 2, frame.y + 1, frame.width - 4, frame.height - 2});
  Paint(text, frame.x + 2, frame.y + 1, picture, {});
  picture.SetClip(all);
}

void FullScreen::DrawHelp(Picture& picture) {
  Box answer = Box::Of(answer_), line = Box::Of("› " + command_ + "▏", Theme::kFocus);
  const int widest = picture.width() - 4;
  Arrange(answer, widest);
  Arrange(line, widest);
  // The line that is typed is always seen.
  const int below = line.at.height + 1;
  // With 24 lines, an answer of 40 and one typed line, below is 2 and the frame takes all 24; the
  // answer gets 20, and 20 stay hidden.
  Area frame{0, 0, std::max(answer.at.width, line.at.width) + 4,
             std::min(answer.at.height + below + 2, picture.height())};
  frame.x = (picture.width() - frame.width) / 2, frame.y = (picture.height() - frame.height) / 2;
  picture.Fade({0, 0, picture.width(), picture.height()}, Theme::kGround, 0.6f);
  picture.Fill(frame, {Theme::kText, Theme::kPopup});
  picture.Frame(frame, {Theme::kFrame, Theme::kPopup});
  const Area text{frame.x + 2, frame.y + 1, frame.width - 4, frame.height - 2 - below};
  const Area all = picture.SetClip(text);
  const int hidden = std::max(answer.at.height - text.height, 0);
  // TypeCommand scrolls without knowing the height, so the limits are set here, with each picture.
  scroll_ = std::clamp(scroll_, 0, hidden);
  Paint(answer, text.x, text.y - scroll_, picture, {});
  picture.SetClip(all);
  const Ink ink{Theme::kFocus, Theme::kPopup, true};
  if (scroll_ > 0) picture.Put(text.right(), text.y, U'▲', ink);
  if (scroll_ < hidden) picture.Put(text.right(), text.bottom() - 1, U'▼', ink);
  Paint(line, text.x, frame.bottom() - 1 - line.at.height, picture, {});
}

void FullScreen::TypeCommand(const TerminalEvent& e) {
  using enum TerminalEvent::Kind;
  // With an empty line, Enter or a click closes the help. Once something is typed, Enter sends it
  // and a click does nothing.
  if (e.kind == Escape || e.kind == Help ||
      ((e.kind == Enter || e.kind == Press) && command_.empty())) {
    isHelpOpen_ = false;
    command_.clear();
  } else if (e.kind == PageUp || e.kind == Up || e.kind == WheelUp) {
    scroll_ -= e.kind == PageUp ? kPage : 1;
  } else if (e.kind == PageDown || e.kind == Down || e.kind == WheelDown) {
    scroll_ += e.kind == PageDown ? kPage : 1;
  } else if (e.kind == Enter) {
    // Shows the command itself, and has to copy it before the next line empties it.
    Answer(command_);  // until it has one
    commands_.Add(std::exchange(command_, {}));
  } else if (e.kind == Erase && !command_.empty()) {
    command_.pop_back();
  } else if (e.kind == Sign) {
    command_ += e.sign < 128 ? Encoded(e.sign) : KeysOfHangul(e.sign);
  }
}

}  // namespace App
