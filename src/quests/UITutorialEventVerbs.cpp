// What the actions of tutorial scripts do.
#include <stdexcept>
#include <string_view>
#include <unordered_map>

#include "account/AccountDataStore.h"
#include "battle/scene/PreGameHandler.h"
#include "data/types/Constant.h"
#include "data/types/EventActionName.h"
#include "framework/GameRules.h"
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
  explicit Parameters(const std::vector<std::string>& values) : values_(values) {}
  const std::string& Text(size_t i) const { return values_.at(i); }
  int32_t Int(size_t i) const {
    const std::string& text = values_.at(i);
    const int32_t number = EventActionData::ParseInt(text);
    if (number == 0 && text.find_first_not_of("+-0") != text.npos)
      throw std::invalid_argument(text + " is no number");
    return number;
  }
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

struct UITutorialEventManager::Verbs {
  enum class SkipType { Drop, Keep, Stop };
  struct Verb {
    SkipType skipType;
    // Tells whether the script goes on at once. Otherwise an item that was shown lets it.
    bool (*run)(UITutorialEventManager&, const Parameters&);
  };

  template <int32_t idBase, int32_t positionBase>
  static bool ListFocus(UITutorialEventManager& m, const Parameters& p) {
    m.SetListFocus(p.Int(0), p.Int(1), idBase, positionBase);
    return false;
  }

  static const Verb* Find(const std::string& verb) {
    namespace Name = EventActionName;
    using enum SkipType;
    using M = UITutorialEventManager;
    using P = Parameters;
    static const std::unordered_map<std::string_view, Verb> all{
        // ----- the game behind the tutorial -----
        {Name::PauseGame, {Stop, [](M&, const P&) { return PauseGame(true), true; }}},
        {Name::PlayGame, {Stop, [](M&, const P&) { return PauseGame(false), true; }}},
        {Name::ShowPanel,
         {Stop,
          [](M& m, const P& p) {
            m.items()->HideDialogItem();
            m.items()->Hide3DCharacterDialogCharacter();
            m.items()->ShowPanel(Util::ConvertStringToPanelType(p.Text(0)));
            return false;
          }}},
        {Name::ClosePanel,
         {Keep,
          [](M&, const P& p) {
            const auto type = Util::ConvertStringToPanelType(p.Text(0));
            if (PanelManager::IsShowCurrentPanel(type)) PanelManager::inst()->PopPanel();
            return true;
          }}},
        {Name::CloseAllPopup,
         {Keep,
          [](M&, const P&) {
            if (const auto popups = GlobalPopupManager::Inst()) popups->HideAllPopup();
            return true;
          }}},
        {Name::ShowPlant,
         {Drop,
          [](M&, const P& p) {
            if (const auto town = BasePanel::instance()) town->ShowPlantPopupTutorial(p.Int(0));
            return true;
          }}},
        {Name::MoveBase,
         {Stop,
          [](M&, const P&) {
            const auto app = BaseOperatorUnit::instance();
            if (app && app->sceneType() != PlaySceneType::Base)
              app->LoadLevel_Async(PlaySceneType::Base, false);
            return true;
          }}},
        // ----- the script -----
        {Name::SetDelay,
         {Drop, [](M& m, const P& p) { return m.items()->ShowDealyItem(p.Int(0)), false; }}},
        {Name::CheckHero, {Stop, [](M& m, const P& p) { return m.CheckHero(p.all()), true; }}},
        {Name::ClearEvent, {Keep, nullptr}},
        {Name::EndEventAction, {Keep, nullptr}},
        // ----- focus -----
        {Name::SetFocus, {Stop, [](M& m, const P& p) { return m.SetFocus(p.Int(0)), false; }}},
        {Name::SetMonsterCardFocus,
         {Stop, [](M& m, const P& p) { return m.SetFocus(p.Int(0)), false; }}},
        {Name::SetSmartFocus,
         {Stop, [](M& m, const P& p) { return m.SetSmartFocus(p.Int(0)), false; }}},
        {Name::SetHeroFocus,
         {Stop, &ListFocus<Constant::Marker_HeroIDSlot, Constant::Marker_HeroIndexSlot>}},
        {Name::SetCoreFocus,
         {Stop, &ListFocus<Constant::Marker_CoreIDSlot, Constant::Marker_CoreIndexSlot>}},
        {Name::SetTarnFocus,
         {Stop, &ListFocus<Constant::Marker_TarnIDSlot, Constant::Marker_TarnIndexSlot>}},
        {Name::SetTowerFocus,
         {Stop, &ListFocus<Constant::Marker_TowerIDSlot, Constant::Marker_TowerIndexSlot>}},
        {Name::SetItemFocus,
         {Stop, &ListFocus<Constant::Marker_ItemIDSlot, Constant::Marker_ItemIndexSlot>}},
        {Name::ShowCoreConditionFocus,
         {Stop,
          [](M& m, const P& p) {
            return m.SetCoreConditionFocus(p.Int(0), p.Int(1), p.Int(2), p.Int(3)), false;
          }}},
        // ----- dialogs -----
        {Name::ShowMiniDialog,
         {Drop,
          [](M& m, const P& p) {
            m.items()->HideCharacterDialogSpeech();
            m.items()->Hide3DCharacterDialogCharacter();
            m.items()->ShowDialogItem(p.Int(0), p.Int(1), p.Text(2));
            return false;
          }}},
        {Name::HideMiniDialog,
         {Keep, [](M& m, const P&) { return m.items()->HideDialogItem(), true; }}},
        {Name::Set3DCharacter,
         {Drop,
          [](M& m, const P& p) {
            m.items()->HideDialogItem();
            m.items()->Set3DCharacterDialogCharacter(p.Int(0), p.Int(1));
            return true;
          }}},
        {Name::Show3DCharacterDialog,
         {Drop,
          [](M& m, const P& p) {
            return m.items()->Set3DCharacterDialogSpeech(p.Text(0)), false;
          }}},
        {Name::Hide3DCharacterDialog,
         {Keep, [](M& m, const P&) { return m.items()->Hide3DCharacterDialogCharacter(), true; }}},
        {Name::HideCharacter,
         {Keep, [](M& m, const P&) { return m.items()->Hide3DCharacterDialogCharacter(), true; }}},
        {Name::ShowCharacterDialog,
         {Drop,
          [](M& m, const P& p) {
            m.items()->HideDialogItem();
            m.items()->Hide3DCharacterDialogCharacter();
            m.items()->ShowCharacterDialogItem(p.Text(0), p.Text(1));
            return false;
          }}},
        {Name::SetSpeech,
         {Drop,
          [](M& m, const P& p) {
            return m.items()->SetCharacterDialogSpeech(p.Text(0), p.Text(1)), true;
          }}},
        {Name::SetSpeechPosition,
         {Drop,
          [](M& m, const P& p) {
            return m.items()->SetCharacterDialogSpeechPosition(p.Text(0), p.Int(1)), true;
          }}},
        {Name::SetSpeechType,
         {Drop,
          [](M& m, const P& p) {
            return m.items()->SetCharacterDialogSpeechType(p.Int(0), p.Int(1)), true;
          }}},
        // ----- questions and news -----
        {Name::ShowInformation,
         {Drop,
          [](M& m, const P& p) {
            m.items()->ShowUnlockContentsPopup(p.Text(0), p.Text(1), p.Text(2));
            return false;
          }}},
        {Name::ShowAnswerPopup,
         {Drop,
          [](M& m, const P& p) {
            m.items()->ShowAnswerPopup({&m, &M::OnClickAnswerPopup}, p.all());
            return false;
          }}},
        {Name::ShowAnswerPopupPosition,
         {Drop,
          [](M& m, const P& p) {
            m.items()->ShowAnswerPopupPosition({&m, &M::OnClickAnswerPopup}, p.all());
            return false;
          }}},
        // ----- narration; the last parameter says whether it fades -----
        {Name::ShowNarration,
         {Drop,
          [](M& m, const P& p) {
            if (p.size() > 2)
              m.items()->ShowNarration(p.Text(0), p.Text(1), p.Flag(2));
            else
              m.items()->ShowNarration(p.Text(0), p.Flag(1));
            return false;
          }}},
        {Name::HideNarration,
         {Keep,
          [](M& m, const P& p) {
            m.items()->HideNarration(p.Flag(0) && !m.isSkip());
            return false;
          }}},
        {Name::ShowPopupImage,
         {Drop,
          [](M& m, const P& p) {
            m.items()->ShowNrrationPopupImage(p.Text(0), p.Text(1));
            return false;
          }}},
        {Name::HidePopupImage,
         {Keep, [](M& m, const P&) { return m.items()->HideNarrationPopupImage(), false; }}},
        {Name::ShowNarrationBGImage,
         {Drop,
          [](M& m, const P& p) {
            if (p.size() > 1)
              m.items()->ShowNarrationBGImage(p.Text(0), p.Flag(1));
            else
              m.items()->ShowNarrationBGImage(p.Flag(0));
            return false;
          }}},
        {Name::HideNarrationBGImage, {Keep, [](M& m, const P& p) {
                                        m.items()->HideNarrationBGImage(p.Flag(0) && !m.isSkip());
                                        return true;
                                      }}}};
    const auto found = all.find(verb);
    if (found != all.end()) return &found->second;
    LogError(LogFormat("Not Matched Action Name", verb));
    return nullptr;
  }
};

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
  if (!found || found->run(*this, Parameters(data.values))) NextEvent();
}

// ----- what the player is to press -----

void UITutorialEventManager::SetFocus(int32_t marker) {
  if (marker < 0) return NextEvent();
  m_TutorialEventItemManager->HideDialogItem();
  m_TutorialEventItemManager->Hide3DCharacterDialogCharacter();
  m_TutorialEventItemManager->ShowFocusItem(marker);
}

void UITutorialEventManager::SetListFocus(int32_t kind, int32_t number, int32_t idBase,
                                          int32_t positionBase) {
  if (kind == 1) return SetFocus(idBase + number);            // that very one
  if (kind == 2) return SetFocus(positionBase + number - 1);  // counted from 1
  LogError(LogFormat("invalid type!", kind));
  NextEvent();
}

void UITutorialEventManager::SetSmartFocus(int32_t kind) {
  const auto& store = *AccountDataStore::instance();
  int32_t marker = -1;
  if (kind == 1) {  // a hero that can evolve
    for (const auto& [id, hero] : store.heroes)
      if (marker < 0 && hero->isEvolutionNotification()) marker = Constant::Marker_HeroIDSlot + id;
  } else if (kind == 2) {  // the hero that needs levels most
    int32_t lowest = INT32_MAX;
    for (const auto& [id, hero] : store.heroes)
      if (hero->level < lowest) lowest = hero->level, marker = Constant::Marker_HeroIDSlot + id;
  } else if (kind == 3) {  // a core of an owned hero
    for (const auto& [id, core] : store.core->inventory)
      if (marker < 0 && store.IsExistHero(core->idHero()))
        marker = Constant::Marker_CoreIDSlot + core->idDtCore;
  }
  SetFocus(marker);
}

void UITutorialEventManager::SetCoreConditionFocus(int32_t idChar, int32_t evo, int32_t rank,
                                                   int32_t enchant) {
  const auto button = PanelManager::IsShowCurrentPanel(PanelType::Core)
                          ? GetCoreListItem(idChar, evo, rank, enchant)
                          : Ref<QXButton>();
  if (!button) return NextEvent();
  m_TutorialEventItemManager->HideDialogItem();
  m_TutorialEventItemManager->Hide3DCharacterDialogCharacter();
  m_TutorialEventItemManager->ShowFocusItem(button);
}

}  // namespace Tarn
