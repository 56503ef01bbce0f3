// What the actions of tutorial scripts do.
#include <stdexcept>
#include <string_view>
#include <unordered_map>

#include "account/AccountDataStore.h"
#include "account/HeroSupplies.h"
#include "battle/scene/PreGameHandler.h"
#include "cores/CoreDetailPanel.h"
#include "cores/CoreListItem.h"
#include "data/GameRules.h"
#include "data/types/Constant.h"
#include "data/types/EventActionName.h"
#include "framework/LogFormat.h"
#include "quests/UITutorialEventItemManager.h"
#include "quests/UITutorialEventManager.h"
#include "records/TarnCore.h"
#include "records/TarnCoreData.h"
#include "records/TarnHeroData.h"
#include "shell/BaseOperatorUnit.h"
#include "town/BasePanel.h"
#include "ui/GlobalPopupManager.h"
#include "ui/PanelManager.h"
#include "ui/QXButton.h"

namespace Tarn {

using ZU::Util::LogFormat;

namespace {

// Parameters of an action. A missing one, and a text in place of a number, raise an error.
class Parameters {
 public:
  // Keeps a reference, so the values have to outlive it.
  explicit Parameters(const std::vector<std::string>& values) : values_(values) {}
  const std::string& Text(size_t i) const { return values_.at(i); }
  int32_t Int(size_t i) const {
    const std::string& text = values_.at(i);
    // A result of 0 is accepted if the text holds nothing but signs and zeros: "0", "-0" and an
    // empty text give 0, while "soon" raises the error.
    const int32_t number = EventActionData::ParseInt(text);
    if (number == 0 && text.find_first_not_of("+-0") != text.npos)
      throw std::invalid_argument(text + " is no number");
    return number;
  }
  // Any number but 1 counts as no.
  bool Flag(size_t i) const { return Int(i) == 1; }
  const std::vector<std::string>& all() const { return values_; }
  size_t size() const { return values_.size(); }

 private:
  const std::vector<std::string>& values_;
};

void PauseGame(bool isPause) {
  if (const auto battle = PreGameHandler::Inst()) battle->PauseGame(isPause);
}

}  // namespace

// One table gives each verb its function and two rules: what a skip does with it, and who moves
// the script on afterwards. Being nested in the manager lets the functions reach its private
// methods.
struct UITutorialEventManager::Verbs {
  using M = UITutorialEventManager;
  using P = Parameters;
  // In a skip, Drop leaves the action out, Keep runs it and carries on, and Stop is where the skip
  // ends.
  enum class SkipType { Drop, Keep, Stop };
  enum class Advance { Now, Item };  // Item: the script goes on when what was shown lets it
  struct Verb {
    SkipType skipType;
    Advance advance;
    void (*run)(M&, const P&);
  };

  // ----- the game behind the tutorial -----
  static void ShowPanel(M& m, const P& p) {
    // Takes away the dialog and the 3D character but leaves the portraits, which just a focus
    // clears.
    m.HideDialogs();
    m.items()->ShowPanel(Util::ConvertStringToPanelType(p.Text(0)));
  }
  static void ClosePanel(M&, const P& p) {
    const auto type = Util::ConvertStringToPanelType(p.Text(0));
    // Pops the panel if it is the one in front; a different one stays, and the script goes on
    // either way.
    if (PanelManager::IsShowCurrentPanel(type)) PanelManager::inst()->PopPanel();
  }
  static void CloseAllPopup(M&, const P&) {
    if (const auto popups = GlobalPopupManager::Inst()) popups->HideAllPopup();
  }
  static void ShowPlant(M&, const P& p) {
    if (const auto town = BasePanel::instance()) town->ShowPlantPopupTutorial(p.Int(0));
  }
  static void MoveBase(M&, const P&) {
    const auto app = BaseOperatorUnit::instance();
    // In the base already, a load would just restart the scene. The script doesn't wait for the
    // load, as this verb advances at once.
    if (app && app->sceneType() != PlaySceneType::Base)
      app->LoadLevel_Async(PlaySceneType::Base, false);
  }

  // ----- focus -----
  static void Focus(M& m, const P& p) { m.SetFocus(p.Int(0)); }
  // The two marker ranges are template arguments, so that each list gets a plain function that
  // fits the pointer in Verb.
  template <int32_t idBase, int32_t positionBase>
  static void ListFocus(M& m, const P& p) {
    m.SetListFocus(p.Int(0), p.Int(1), idBase, positionBase);
  }

  // ----- dialogs -----
  static void ShowMiniDialog(M& m, const P& p) {
    // The three kinds of dialog replace one another, so the others are cleared before this one
    // opens.
    m.items()->HideCharacterDialogSpeech();
    m.items()->Hide3DCharacterDialogCharacter();
    m.items()->ShowDialogItem(p.Int(0), p.Int(1), p.Text(2));
  }
  static void Set3DCharacter(M& m, const P& p) {
    m.items()->HideDialogItem();
    m.items()->Set3DCharacterDialogCharacter(p.Int(0), p.Int(1));
  }
  static void Hide3DCharacter(M& m, const P&) { m.items()->Hide3DCharacterDialogCharacter(); }
  static void ShowCharacterDialog(M& m, const P& p) {
    m.HideDialogs();
    m.items()->ShowCharacterDialogItem(p.Text(0), p.Text(1));
  }

  // ----- questions and narration; a last parameter says whether it fades -----
  static void ShowAnswers(M& m, const P& p) {
    // Hands over every value, since their number depends on how many answers there are. The choice
    // comes back through OnClickAnswerPopup, which gets the number of an event.
    m.items()->ShowAnswerPopup({&m, &M::OnClickAnswerPopup}, p.all());
  }
  static void ShowAnswersAt(M& m, const P& p) {
    m.items()->ShowAnswerPopupPosition({&m, &M::OnClickAnswerPopup}, p.all());
  }
  static void ShowNarration(M& m, const P& p) {
    // The count tells the two forms apart: a text number of 0 is dropped when the script is taken
    // apart, so shownarration(img/a,0,1) arrives as two values, picture and flag.
    if (p.size() > 2)
      m.items()->ShowNarration(p.Text(0), p.Text(1), p.Flag(2));
    else
      m.items()->ShowNarration(p.Text(0), p.Flag(1));
  }
  static void ShowBackground(M& m, const P& p) {
    // A lone value is the fade flag; with two, the first is the text.
    if (p.size() > 1)
      m.items()->ShowNarrationBGImage(p.Text(0), p.Flag(1));
    else
      m.items()->ShowNarrationBGImage(p.Flag(0));
  }

  static const Verb* Find(const std::string& verb) {
    namespace Name = EventActionName;
    using namespace Constant;
    using enum SkipType;
    using enum Advance;
    // Built at the first call and shared from then on. An entry marked Item must lead to something
    // that calls for the next action, or the script stands still; one marked Now must not, or an
    // action would be passed over. The two entries with a null function can't go through
    // RunAction, which calls it unchecked. Hiding a narration or its background drops the fade
    // during a skip, so that the skip doesn't leave one running.
    static const std::unordered_map<std::string_view, Verb> all{
        {Name::PauseGame, {Stop, Now, [](M&, const P&) { PauseGame(true); }}},
        {Name::PlayGame, {Stop, Now, [](M&, const P&) { PauseGame(false); }}},
        {Name::ShowPanel, {Stop, Item, &ShowPanel}},
        {Name::ClosePanel, {Keep, Now, &ClosePanel}},
        {Name::CloseAllPopup, {Keep, Now, &CloseAllPopup}},
        {Name::ShowPlant, {Drop, Now, &ShowPlant}},
        {Name::MoveBase, {Stop, Now, &MoveBase}},

        {Name::SetDelay,
         {Drop, Item, [](M& m, const P& p) { m.items()->ShowDealyItem(p.Int(0)); }}},
        {Name::CheckHero, {Stop, Now, [](M& m, const P& p) { m.CheckHero(p.all()); }}},
        // These two wait for the server.
        {Name::ClearEvent, {Keep, Item, nullptr}},
        {Name::EndEventAction, {Keep, Item, nullptr}},

        {Name::SetFocus, {Stop, Item, &Focus}},
        {Name::SetMonsterCardFocus, {Stop, Item, &Focus}},
        {Name::SetSmartFocus, {Stop, Item, [](M& m, const P& p) { m.SetSmartFocus(p.Int(0)); }}},
        {Name::SetHeroFocus, {Stop, Item, &ListFocus<Marker_HeroIDSlot, Marker_HeroIndexSlot>}},
        {Name::SetCoreFocus, {Stop, Item, &ListFocus<Marker_CoreIDSlot, Marker_CoreIndexSlot>}},
        {Name::SetTarnFocus, {Stop, Item, &ListFocus<Marker_TarnIDSlot, Marker_TarnIndexSlot>}},
        {Name::SetTowerFocus, {Stop, Item, &ListFocus<Marker_TowerIDSlot, Marker_TowerIndexSlot>}},
        {Name::SetItemFocus, {Stop, Item, &ListFocus<Marker_ItemIDSlot, Marker_ItemIndexSlot>}},
        {Name::ShowCoreConditionFocus,
         {Stop, Item,
          [](M& m, const P& p) {
            m.SetCoreConditionFocus(p.Int(0), p.Int(1), p.Int(2), p.Int(3));
          }}},

        {Name::ShowMiniDialog, {Drop, Item, &ShowMiniDialog}},
        {Name::HideMiniDialog, {Keep, Now, [](M& m, const P&) { m.items()->HideDialogItem(); }}},
        {Name::Set3DCharacter, {Drop, Now, &Set3DCharacter}},
        {Name::Show3DCharacterDialog,
         {Drop, Item, [](M& m, const P& p) { m.items()->Set3DCharacterDialogSpeech(p.Text(0)); }}},
        {Name::Hide3DCharacterDialog, {Keep, Now, &Hide3DCharacter}},
        {Name::HideCharacter, {Keep, Now, &Hide3DCharacter}},
        {Name::ShowCharacterDialog, {Drop, Item, &ShowCharacterDialog}},
        {Name::SetSpeech,
         {Drop, Now,
          [](M& m, const P& p) { m.items()->SetCharacterDialogSpeech(p.Text(0), p.Text(1)); }}},
        {Name::SetSpeechPosition,
         {Drop, Now,
          [](M& m, const P& p) {
            m.items()->SetCharacterDialogSpeechPosition(p.Text(0), p.Int(1));
          }}},
        {Name::SetSpeechType,
         {Drop, Now,
          [](M& m, const P& p) { m.items()->SetCharacterDialogSpeechType(p.Int(0), p.Int(1)); }}},

        {Name::ShowInformation,
         {Drop, Item,
          [](M& m, const P& p) {
            m.items()->ShowUnlockContentsPopup(p.Text(0), p.Text(1), p.Text(2));
          }}},
        {Name::ShowAnswerPopup, {Drop, Item, &ShowAnswers}},
        {Name::ShowAnswerPopupPosition, {Drop, Item, &ShowAnswersAt}},

        {Name::ShowNarration, {Drop, Item, &ShowNarration}},
        {Name::HideNarration,
         {Keep, Item,
          [](M& m, const P& p) { m.items()->HideNarration(p.Flag(0) && !m.isSkip()); }}},
        {Name::ShowPopupImage,
         {Drop, Item,
          [](M& m, const P& p) { m.items()->ShowNrrationPopupImage(p.Text(0), p.Text(1)); }}},
        {Name::HidePopupImage,
         {Keep, Item, [](M& m, const P&) { m.items()->HideNarrationPopupImage(); }}},
        {Name::ShowNarrationBGImage, {Drop, Item, &ShowBackground}},
        {Name::HideNarrationBGImage,
         {Keep, Now,
          [](M& m, const P& p) { m.items()->HideNarrationBGImage(p.Flag(0) && !m.isSkip()); }}},
    };
    const auto found = all.find(verb);
    if (found != all.end()) return &found->second;
    // An unknown verb is logged on each lookup, also when it is just asked about for a skip.
    LogError(LogFormat("Not Matched Action Name", verb));
    return nullptr;
  }
};

// An unknown verb gives false here and in IsDontStopSkip, the same answers as a verb marked Stop.
bool UITutorialEventManager::IsEnableSkipEvent(const std::string& verb) {
  const auto* found = Verbs::Find(verb);
  return found && found->skipType == Verbs::SkipType::Drop;
}
bool UITutorialEventManager::IsDontStopSkip(const std::string& verb) {
  const auto* found = Verbs::Find(verb);
  return found && found->skipType == Verbs::SkipType::Keep;
}
void UITutorialEventManager::RunAction(const EventActionData::Data& data) {
  const auto* found = Verbs::Find(data.verb());
  // A bad parameter raises its error out of this call, before NextEvent is reached, so moving on
  // is then up to the caller.
  if (found) found->run(*this, Parameters(data.values));
  // Unknown verbs go on at once, as nothing has been shown that could do it later.
  if (!found || found->advance == Verbs::Advance::Now) NextEvent();
}

void UITutorialEventManager::HideDialogs() {
  m_TutorialEventItemManager->HideDialogItem();
  m_TutorialEventItemManager->Hide3DCharacterDialogCharacter();
}
// No verb hides the portraits, and they keep touches from what lies behind them.
void UITutorialEventManager::HideAllDialogs() {
  HideDialogs();
  m_TutorialEventItemManager->HideCharacterDialogItem();
}

// ----- what the player is to press -----

void UITutorialEventManager::SetFocus(int32_t marker) {
  if (marker <= 0) return NextEvent();  // cards that stand for nothing special carry 0
  // Comes after the check, so that a marker that stands for nothing leaves the dialogs as they
  // are.
  HideAllDialogs();
  m_TutorialEventItemManager->ShowFocusItem(marker);
}

void UITutorialEventManager::SetListFocus(int32_t kind, int32_t number, int32_t idBase,
                                          int32_t positionBase) {
  // With kind 1, number 7 gives idBase + 7, the entry with that ID. With kind 2, number 3 gives
  // positionBase + 2, the third place in the list. Any other kind is logged and the script goes
  // on.
  if (kind == 1) return SetFocus(idBase + number);            // that very one
  if (kind == 2) return SetFocus(positionBase + number - 1);  // counted from 1
  LogError(LogFormat("invalid type!", kind));
  NextEvent();
}

void UITutorialEventManager::SetSmartFocus(int32_t kind) {
  const auto& store = *AccountDataStore::instance();
  // Stays -1 when nothing fits, and SetFocus then goes straight to the next action.
  int32_t marker = -1;
  if (kind == 1) {  // a hero that can evolve
    const HeroSupplies supplies;
    // A marker that has been set blocks further matches, so the first hero in the order of the
    // container wins.
    for (const auto& [id, hero] : store.heroes)
      if (marker < 0 && supplies.CanEvolve(*hero)) marker = Constant::Marker_HeroIDSlot + id;
  } else if (kind == 2) {  // the hero that needs levels most
    int32_t lowest = INT32_MAX;
    // The strict comparison keeps the first of equals: with levels 5, 3 and 3 the second hero is
    // chosen.
    for (const auto& [id, hero] : store.heroes)
      if (hero->level < lowest) lowest = hero->level, marker = Constant::Marker_HeroIDSlot + id;
  } else if (kind == 3) {  // a core of an owned hero
    // The marker is built from idDtCore and not from the key in the inventory, so cores with the
    // same idDtCore share one marker.
    for (const auto& [id, core] : store.core->inventory)
      if (marker < 0 && store.IsExistHero(core->idHero()))
        marker = Constant::Marker_CoreIDSlot + core->idDtCore;
  }
  SetFocus(marker);
}

void UITutorialEventManager::SetCoreConditionFocus(int32_t idChar, int32_t evo, int32_t rank,
                                                   int32_t enchant) {
  // Each step yields null if the one before did, so a missing manager, no open panel, another
  // panel than the core details or no matching core all end in the same check, and the script goes
  // on.
  const auto panels = PanelManager::inst();
  const auto current = panels ? panels->currentPanelData() : nullptr;
  const auto cores = current ? current->panel.As<CoreDetailPanel>() : nullptr;
  const auto cell = cores ? cores->GetCoreListItem(idChar, evo, rank, enchant) : nullptr;
  if (!cell) return NextEvent();
  HideAllDialogs();
  // Points at the button itself: the four conditions pick one entry of the list, and no marker is
  // built from them.
  m_TutorialEventItemManager->ShowFocusItem(cell->thisButton());
}

}  // namespace Tarn
