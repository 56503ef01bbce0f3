#pragma once
#include <limits>
#include <vector>

#include "battle/BattleServices.h"
#include "engine/Camera.h"

namespace Tarn {

struct StageHelperData;

// The camera of battles. It keeps all units and projectiles in view, by short cycles in which it
// pans and zooms; with a boss it only zooms, and a world boss is seen from one place. Touch and
// fatal skills of the player's elite heroes get a close-up.
//
// It keeps clear of the strip at the bottom that the display covers: it stands a little lower than
// it would without, and the routines take that offset off before they measure or move.
class CameraController : public Component, public BattleCamera {
  SCENE_CLASS(CameraController, Component)
 public:
  struct ViewSetting {
    using Self = ViewSetting;
    void DescribeScene(SceneFields& s);
    float viewportStartY = 0;                  // how much of the height the display covers
    float extraFactorX = 0, extraFactorY = 0;  // room around the outermost ones, in units
  };
  struct SkillSetting {
    using Self = SkillSetting;
    void DescribeScene(SceneFields& s);
    float closeUpRate = 0.5f;                      // of the way to the hero
    float durationMin = 0.6f, durationMax = 1.2f;  // for a hero in the middle, or in a corner
    float stayTime = 0.5f;
    float zoomFactor = 0.7f;
  };
  struct FatalSkillSetting {
    using Self = FatalSkillSetting;
    void DescribeScene(SceneFields& s);
    float duration = 1.2f;
    float zoomInDistance = 4;          // at the start
    float characterHeightRate = 0.6f;  // where it looks
    float x = 0.5f, y = 0.2f;          // at this share of the time it has come so far
    float stayTime = 0.3f;
  };

  void SetCamera(const Ref<Camera>& camera) { m_Camera = camera; }
  // Once the camera has the stage's field of view.
  void Initialize(bool isBossBattle, bool isWorldBossBattle, const StageHelperData& stage);
  void ResetCameraData();  // to where the stage wants it
  void PlayGame(bool isBossBattle, bool isWorldBossBattle, int32_t myEliteCount);
  // The first cycle comes with PlayGame, the others from here on.
  void SetEnableControl(bool isEnable) { isEnableControl = isEnable; }
  void StopGame() { isPlayingGame = false; }

  // Where the ground is seen at a point of the screen, or of the viewport. What stands there counts
  // for the ground below it, unless only the ground is asked for. False when there is none.
  bool GetGroundPosition(Vector2 point, bool isScreenPos, bool isCheckOnly, Vector3& position);
  Vector3 rotateCenter() const { return m_RotateCenter; }  // the ground in the middle of the screen

  void StartSkill(CharacterBase& unit, Ref<CharacterBase> objective, bool isFatal) override;
  void CancelSkill(CharacterBase& unit) override;
  void AddProjectile(Projectile& projectile) override;
  void RemoveProjectile(Projectile& projectile) override;

  void OnCreated() override;
  void OnFrame() override;
  void OnDisabled() override;

 private:
  // The outermost points, in shares of the screen, and what is seen there.
  struct Bounds {
    struct Edge {
      float at;
      Vector3 world{0};
    };
    const Camera& camera;
    Edge minX{std::numeric_limits<float>::max()}, maxX{std::numeric_limits<float>::lowest()};
    Edge minY = minX, maxY = maxX;

    bool isEmpty() const { return minX.at > maxX.at; }
    void CheckMinMax(Vector3 world);
  };
  SceneObject& Eye() const { return *m_Camera->object(); }
  void AddCharacter(Bounds& bounds, const Ref<CharacterBase>& unit, bool isCheckSpine) const;
  Bounds BoundsOfAll(bool isCheckSpine) const;
  float GetAutoZoomLength(bool isCheckSpine) const;
  float GetAutoFocusZoomLength();
  float GetAutoZoomLength(const Bounds& bounds, float viewportStartY) const;
  // What this gives when the camera stands elsewhere.
  template <class F>
  float MeasuredFrom(Vector3 position, F measure) {
    const Vector3 back = Eye().position();
    Eye().SetPosition(position);
    const float result = measure();
    Eye().SetPosition(back);
    return result;
  }

  void RemoveOffset();
  void ApplyOffset();
  // A motion of the camera, and of the centre that it keeps.
  struct Glide {
    Vector3 way, centerWay;
    Vector3 done{0}, centerDone{0};
  };
  void GlideTo(Glide& glide, float share);

  Routine AutoMoveProcess(bool isZoomOnly);
  Routine SkillProcess();
  Routine FatalSkillProcess();
  void FocusScreen();  // black but for the hero
  void RestoreScreen();

  void CheckMapObjects();  // what hides the field

  // ----- of the scene -----
  ViewSetting bossViewSetting, normalViewSetting, skillViewSetting;
  SkillSetting skillSetting;
  std::vector<FatalSkillSetting> fatalSkillSettings;
  Ref<Camera> uiCamera;
  float cameraTicTime = 0.5f;  // of one cycle

  Ref<Camera> m_Camera;
  ViewSetting curViewSetting;
  Vector3 cameraPos{0}, cameraRot{0};
  float cameraZoomLimit = 0;
  Vector3 m_RotateCenter{0}, curRotateCenter{0}, backupRotateCenter{0};
  float tanVFov = 1, tanHFov = 1;
  float yOffset = 0;
  int32_t m_MyEliteCount = 0;
  std::vector<Ref<Projectile>> projectileObjs;

  bool isEnableControl = false, isPlayingGame = false;
  bool isIgnoreSkillProcess = false;
  bool isSkillProcess = false, isSkillCloseUp = false;
  bool isFatalSkillProcess = false;
  Ref<CharacterBase> skillCharacter, skillObjective;

  Vector3 m_BattleAngles{0};  // before a fatal close-up
  float m_BattleDistance = 0;
  bool m_IsScreenFocused = false;  // black but for the hero
  Ref<CharacterBase> m_Focused;
  int32_t m_ClearMode = 0;
  Color m_Background{0};

  std::vector<Ref<SceneObject>> m_HiddenMapObjects;
  Ref<Camera> m_CheckedCamera;
  Vector3 savedCameraPos{0};
};

}  // namespace Tarn
