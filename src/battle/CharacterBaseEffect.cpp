/*
 * Puts a unit's battle effects and sounds on show. PlayEffect takes a copy of a registered prefab
 * from the pool, sets it on the target's bones and hands it its speed and scale; the callbacks for
 * skills and targets go through it. Effects of the unit's own skill stay in m_SkillMyEffects until
 * they end or are stopped, and running sounds stay in m_EffectAudioSources until their end
 * callback. Clips are loaded on first use and shared by all units.
 */
#include <algorithm>

#include "battle/CharacterBase.h"
#include "battle/SkillEffect.h"
#include "data/character/CharacterTables.h"
#include "engine/Audio.h"
#include "engine/MainThread.h"
#include "engine/Rotation.h"
#include "engine/Value.h"
#include "framework/GameObjectPool.h"
#include "shell/AssetBundleManager.h"
#include "shell/SoundManager.h"

namespace Tarn {

// The list holds the skill type, the subject number and the prefab name in this order. The sound
// is an optional fourth item; without it soundEffectName stays untouched, and PlaySoundEffect
// ignores an empty name.
void ReadValue(TargetEffectInfo& info, const Engine::Value& v) {
  const auto& l = v.AsList();
  info.skillType = To<SKILL_TYPE>(l.at(0).AsInt());
  info.effectSubjectNum = static_cast<int32_t>(l.at(1).AsInt());
  info.effectPrefabName = l.at(2).AsText();
  if (l.size() > 3) info.soundEffectName = l[3].AsText();
}
void ReadValue(ObjectiveEffectInfo& info, const Engine::Value& v) {
  const auto& l = v.AsList();
  info.skillType = To<SKILL_TYPE>(l.at(0).AsInt());
  info.effectPrefabName = l.at(1).AsText();
}

// ----- effects -----

Ref<SkillEffect> CharacterBase::PlayEffect(CharacterBase& source, CharacterBase& target,
                                           const Ref<CharacterBase>& connected,
                                           const std::string& name, bool isMyEffect,
                                           bool isObjectiveEffect) {
  // An empty result means that nothing is shown, so whoever keeps the effect has to test it first.
  auto prefab = GameObjectPool::GetPrefab(name).As<SceneObject>();
  if (!prefab) return {};
  // The effect looks from the target towards the source. A unit that is its own target has no such
  // direction, so its present rotation is taken.
  const Quaternion rotation = &source == &target
                                  ? target.object()->rotation()
                                  : LookRotation(source.position() - target.position());
  auto copy = GameObjectPool::Pop(prefab, target.position(), rotation, false, object()->parent());
  auto effect = copy ? copy->Get<SkillEffect>() : nullptr;
  if (!effect) return {};

  // Position and rotation may follow different bones. Where a bone is missing, the placement given
  // to Pop stays in force.
  auto posBone = target.GetBoneTransform(effect->posBoneType());
  auto rotBone = target.GetBoneTransform(effect->rotBoneType());
  if (posBone) copy->SetPosition(posBone->position());
  if (rotBone) copy->SetRotation(rotBone->rotation());
  // An own effect runs at this unit's animation speed and scale. Any other runs at speed 1 and
  // takes EffectScale from this unit's row for an objective effect, or else from the target's row,
  // with 1 if there is no row.
  if (isMyEffect) {
    effect->Initialize(this, this, GetAnimSpeedWithTimeScale(), object()->localScale().x, posBone,
                       rotBone);
  } else {
    const auto& sized = isObjectiveEffect ? charData : target.charData;
    effect->Initialize({}, &target, 1, sized ? sized->EffectScale : 1, posBone, rotBone);
  }
  // A connecting effect is stretched between two units. It is turned along the line between them
  // only if they differ, as a zero vector gives no direction. Without a spine bone the other end
  // is the unit's object itself.
  if (connected && effect->isConnectingTarget()) {
    const Vector3 way = target.position() - connected->position();
    if (!isMyEffect && connected.get() != &target) copy->SetRotation(LookRotation(way));
    auto spine = connected->GetBoneTransform(BoneType::Spine);
    effect->SetConnectToPos(spine ? spine : connected->object());
  }
  return effect;
}

void CharacterBase::OnSkillMyEffect(std::string name) {
  auto effect = PlayEffect(*this, *this, Of(skillObjective), name, true, false);
  if (!effect) return;
  m_SkillMyEffects.push_back(effect);
  // The effect of a fatal skill moves to the unit's layer; NotifySkillEffectEnd takes it back with
  // ResetLayer.
  if (focusTouchSkillData.isFatalSkill) effect->SetLayer(object()->layer());
}

void CharacterBase::StopSkillMyEffect() {
  // The member is emptied before the loop, so a NotifySkillEffectEnd that arrives meanwhile erases
  // from the new list and not from the one being walked.
  for (auto& effect : std::exchange(m_SkillMyEffects, {}))
    if (effect) effect->StopEffect();
}

void CharacterBase::NotifySkillEffectEnd(SkillEffect& effect) {
  effect.ResetLayer();
  std::erase(m_SkillMyEffects, Ref<SkillEffect>(&effect));
}

// Slots count from 0 and skill types from 1, so slot 0 finds the entry with type 1. The first
// match wins, and no match gives an empty name.
std::string CharacterBase::FindObjectiveEffectPrefabName(int32_t slot) const {
  for (const auto& info : objectiveEffectInfos)
    if (ToInt(info.skillType) == slot + 1) return info.effectPrefabName;
  return {};
}

// Gives the position in targetEffectInfos, or -1 for no entry, which
// AdjustSkillTargetEffectAndSound accepts as nothing to show.
int32_t CharacterBase::FindTargetEffectInfoIndex(int32_t slot, int32_t effectSubjectNum) const {
  if (effectSubjectNum < 0) return -1;
  auto found = std::ranges::find_if(targetEffectInfos, [&](const TargetEffectInfo& info) {
    return ToInt(info.skillType) == slot + 1 && info.effectSubjectNum == effectSubjectNum;
  });
  return found == targetEffectInfos.end() ? -1
                                          : static_cast<int32_t>(found - targetEffectInfos.begin());
}

void CharacterBase::AdjustSkillTargetEffectAndSound(CharacterBase& target,
                                                    const Ref<CharacterBase>& connected,
                                                    int32_t targetEffectInfoIndex) {
  if (targetEffectInfoIndex < 0) return;
  const auto& info = targetEffectInfos.at(static_cast<size_t>(targetEffectInfoIndex));
  PlayEffect(*this, target, connected, info.effectPrefabName, false, false);
  PlaySoundEffect(info.soundEffectName);
}

// ----- sounds -----

void CharacterBase::PlaySoundEffect(const std::string& name) {
  static OrderedMap<std::string, Ref<AudioClip>> clips;  // of all units
  // The cache is static and outlives the single unit, so it has to be emptied when the world is
  // reset.
  static const OnResetWorld reset([] { clips.clear(); });
  if (name.empty()) return;
  // An entry whose clip reference has become empty counts as not loaded and is fetched again.
  if (auto loaded = clips.find(name); loaded != clips.end() && loaded->second)
    return PlaySoundEffect(loaded->second);
  AssetBundleManager::AsyncLoadAssetBundle(
      name, AssetBundleManager::cbAsset(this, [this, name](Ref<Entity> asset) {
        auto clip = asset.As<AudioClip>();
        if (!clip) return;
        // Stored before playing, so the next call with this name finds the clip and plays it
        // without a load.
        clips[name] = clip;
        PlaySoundEffect(clip);
      }));
}

void CharacterBase::PlaySoundEffect(const Ref<AudioClip>& clip) {
  // The end callback removes the source from m_EffectAudioSources again. If no source is given,
  // there is nothing to keep.
  auto source = SoundManager::PlayBattleEffect(clip, {this, &CharacterBase::OnEndPlaySoundEffect});
  if (!source) return;
  source->SetSpeed(m_SoundEffectSpeed);
  m_EffectAudioSources.push_back(source);
}

void CharacterBase::OnEndPlaySoundEffect(Ref<SoundManagerAudioSource> source) {
  std::erase(m_EffectAudioSources, source);
}

void CharacterBase::OnPlaySoundEffect(std::string name) { PlaySoundEffect(name); }

// ----- hits -----

void CharacterBase::StartHitEffect() {
  // Units of other kinds get no tint when they are hit.
  if (gameCharType == GameCharacterType::EnemyCharacter) StartRoutine(PlayHitEffect());
}

// Tints the unit for 0.15 seconds and then restores its colour. As a routine it lets the battle
// run on during the wait.
Routine CharacterBase::PlayHitEffect() {
  ChangeColor({0.6f, 0.6f, 0.6f, 1}, {0.5f, 0, 0, 1});
  co_await WaitSeconds(0.15);
  ResetColor();
}

}  // namespace Tarn
