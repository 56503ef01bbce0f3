/*
 * A single camera draws a copy of a character model into a texture for the interface. PlayCamera
 * and StopCamera look after the texture; ShowCharacter and ReleaseCharacterAsset look after the
 * model, and the two pairs share no fields. A model loads asynchronously: ShowCharacter sends the
 * request, GetCharacterAsset copies the loaded prefab, and SetCharacterTransform places it by
 * role. m_IDSequence ties each load to the request that began it.
 */
#include "heroes/RenderTextureCamera.h"

#include "battle/BattleUnit.h"
#include "data/character/CharacterLookup.h"
#include "data/character/CharacterTables.h"
#include "engine/Animator.h"
#include "engine/Navigation.h"
#include "engine/Physics.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "shell/AssetBundleManager.h"

namespace Tarn {

SCENE_DATA(RenderTextureCamera,
           FIELDS(m_DefaultRootTransform, m_TarnRootTransform, m_TowerRootTransform,
                  m_NPCRootTransform, m_DefaultStartRotate, m_TarnStartRotate, m_TowerStartRotate,
                  m_NPCStartRotate),
           WITH(self, Camera), SET(self.rect, nullptr))

static Ref<RenderTextureCamera> s_Instance;

Ref<RenderTextureCamera> RenderTextureCamera::instance() { return s_Instance; }

void RenderTextureCamera::OnCreated() {
  // The first camera stays the instance; a later one destroys its own object and sets nothing up.
  if (s_Instance) return Destroy(Ref<SceneObject>(object()));
  s_Instance = this;
  m_Camera = object()->Get<Camera>();
  object()->SetActive(false);
}

// ----- the picture -----

Ref<Texture> RenderTextureCamera::PlayCamera() {
  object()->SetActive(true);
  // The texture is made once and handed out again by further calls, until StopCamera drops it.
  if (!m_RenderTexture) {
    m_RenderTexture = std::make_shared<RenderTexture>();
    m_RenderTexture->width = m_RenderTexture->height = 1024;
    m_RenderTexture->depth = 16;
    m_RenderTexture->format = RenderTexture::Format::ARGB4444;
    m_Camera->target = m_RenderTexture;
  }
  return m_RenderTexture.get();
}
void RenderTextureCamera::StopCamera() {
  // The camera lets go of the texture as well as this object, so the next PlayCamera makes a new
  // one. The model isn't released here; that takes ReleaseCharacterAsset.
  m_Camera->target = {};
  m_RenderTexture = {};
  object()->SetActive(false);
}

// ----- the character -----

void RenderTextureCamera::ShowCharacter(int32_t idCharData, bool isShowDialog,
                                        Action<Ref<SceneObject>> completeShowCharacterDelegate) {
  // The id is set when the request is made, so this also holds while the same character is still
  // loading.
  if (idCharData == m_IDCharData) return;
  ReleaseCharacterAsset();
  // This has to follow the release, which clears both the callback and the id.
  m_CompleteShowCharacterDelegate = std::move(completeShowCharacterDelegate);
  m_IDCharData = idCharData;
  // The pool is asked before the load begins and the answer travels with the callback, so a model
  // that was pooled at this moment isn't unloaded below. An id without a row isn't unloaded
  // either.
  const auto row = Datatable::dtCharData[idCharData];
  // What battles keep in the pool is theirs to give back.
  const bool isHeld = row && !GameObjectPool::ContainsKey(row->PrefabName);
  AssetBundleManager::AsyncGetCharacterAsset(
      idCharData, Bound(this, [=, this, idSequence = m_IDSequence](Ref<Entity> prefab) {
        // The copy is made in here, before the prefab's asset is given back. The unloading after
        // it doesn't look at the sequence, so an outdated load gives its asset back too.
        GetCharacterAsset(idSequence, idCharData, isShowDialog, prefab.As<SceneObject>());
        if (prefab && isHeld) AssetBundleManager::UnloadCharacter(idCharData, {});
      }));
}

void RenderTextureCamera::GetCharacterAsset(int32_t idSequence, int32_t idCharData,
                                            bool isShowDialog, const Ref<SceneObject>& prefab) {
  if (idSequence != m_IDSequence || !prefab) return m_CompleteShowCharacterDelegate(nullptr);
  m_CharacterObject = MakeCopy(prefab);
  m_CharacterObject->SetActive(true);
  m_CharacterAnimator = m_CharacterObject->GetInChildren<Animator>();
  SetCharacterTransform(idCharData, isShowDialog, *m_CharacterObject);
  // It only stands there.
  const Ref<Component> parts[] = {m_CharacterObject->Get<BattleUnit>().As<Component>(),
                                  m_CharacterObject->Get<CapsuleCollider>(),
                                  m_CharacterObject->Get<NavAgent>()};
  for (const auto& part : parts)
    if (part) Destroy(part);
  m_CompleteShowCharacterDelegate(m_CharacterObject);
}

void RenderTextureCamera::SetCharacterTransform(int32_t idCharData, bool isShowDialog,
                                                SceneObject& characterTransform) {
  const auto place = [&](const Ref<SceneObject>& root, Vector3 startRotate) {
    // The parent comes first, because the position and angles that follow are relative to it.
    characterTransform.SetParent(root);
    characterTransform.SetLocalPosition(Vector3(0));
    characterTransform.SetLocalAngles(startRotate);
  };
  // Roles without a case of their own share the default root.
  switch (To<ROLE>(Datatable::GetCharRole(idCharData))) {
    case ROLE::NPC:
      place(m_NPCRootTransform, m_NPCStartRotate);
      break;
    case ROLE::TOWER:
      place(m_TowerRootTransform, m_TowerStartRotate);
      break;
    case ROLE::TARN:
      place(m_TarnRootTransform, m_TarnStartRotate);
      break;
    default:
      place(m_DefaultRootTransform, m_DefaultStartRotate);
  }
  // One number scales all three axes; dialogs have their own number for each character.
  characterTransform.SetLocalScale(Vector3(isShowDialog
                                               ? Datatable::GetDialogCharUIScale(idCharData)
                                               : Datatable::GetCharUIScale(idCharData)));
}

// A load that is still under way counts for nothing from here on.
void RenderTextureCamera::ReleaseCharacterAsset() {
  // A pending load carries the number it started with. If that was 4, this makes it 5, and the
  // late result no longer matches.
  ++m_IDSequence;
  m_IDCharData = 0;
  m_CompleteShowCharacterDelegate = {};
  if (m_CharacterObject) Destroy(m_CharacterObject);
  m_CharacterObject = {};
  // The animator belongs to the copy that was just destroyed, so it is dropped along with it.
  m_CharacterAnimator = {};
}

void RenderTextureCamera::PlayCharacterAnimation(const std::string& animationName) {
  // Until a model is there, or when it has no animator, a request to play is dropped and not kept
  // for later.
  if (m_CharacterAnimator) m_CharacterAnimator->Play(animationName);
}

}  // namespace Tarn
