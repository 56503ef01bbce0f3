/*
 * Draws text with optional shadow and outline copies, and counts numbers up or down in it. On
 * creation it takes font, size and line spacing from its styler, then its palette colour, and
 * joins the graphic manager's texts until it is destroyed. The number methods share a format, the
 * value a count starts from and its target, and a tween turns progress into the text shown.
 * BuildMesh takes the quads of the base class, corrects line starts for Japanese, and adds them
 * once more for each effect copy.
 */
#include "ui/QXText.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>

#include "data/SettingData.h"
#include "engine/SceneData.h"
#include "framework/GlobalDataStore.h"
#include "framework/SafeMath.h"
#include "framework/StringFormat.h"
#include "framework/Utf8.h"
#include "records/DeviceSaveManager.h"
#include "ui/QXExtensions.h"
#include "ui/QXGraphicManager.h"

namespace Tarn {

SCENE_DATA(QXText,
           FIELDS(m_TextStyler, m_IsGrayScale, m_ColorType, m_Shadow, m_Outline, m_IsUnchangeable,
                  m_FormatString),
           SET(m_TextStyler, nullptr))

void QXText::OnCreated() {
  Super::OnCreated();
  StyleInit();
  if (auto manager = QXGraphicManager::inst()) manager->AddText(this);
}
void QXText::OnDisabled() {
  Super::OnDisabled();
  // Completes a running count, so a text that is switched off shows its target and the end
  // callback still runs.
  m_NumberChangerTween.Kill(true);
}
void QXText::OnDestroyed() {
  if (auto manager = QXGraphicManager::inst()) manager->RemoveText(this);
  Super::OnDestroyed();
}

QXMeshEffectData& QXText::shadow() const {
  return m_TextStyler ? m_TextStyler->shadow() : m_Shadow;
}
QXMeshEffectData& QXText::outline() const {
  return m_TextStyler ? m_TextStyler->outline() : m_Outline;
}

void QXText::SetColorType(ColorType colorType) {
  if (m_ColorType == colorType) return;
  m_ColorType = colorType;
  ApplyColorType();
}
void QXText::SetGrayScale(bool isGrayScale) { Change(m_IsGrayScale, isGrayScale); }

void QXText::ApplyTextStyler() {
  if (!m_TextStyler) return;
  SetFont(m_TextStyler->font());
  SetFontSize(m_TextStyler->fontSize());
  SetLineSpacing(m_TextStyler->lineSpacing());
}
void QXText::ApplyColorType() { QXExtensions::SetGameColor(this, m_ColorType); }

// ----- numbers -----

void QXText::ShowNumber(double value) {
  SetText(m_IsInt ? ZU::Util::StringFormat(m_FormatString, ZU::Util::Truncate<int64_t>(value))
                  : ZU::Util::StringFormat(m_FormatString, value));
}
// Also moves the value that counts start from. The steps of a count use ShowNumber, which leaves
// that value alone.
void QXText::ChangeNumber(double value) {
  ShowNumber(value);
  m_CurrentValue = value;
}

void QXText::ChangeNumberInit(double value, const std::string& formatString) {
  if (!formatString.empty()) m_FormatString = formatString;
  m_TargetValue = value;
  ChangeNumber(value);
}
void QXText::ChangeNumberAnimation(double targetNumber, float animationTime, Action<> endCB) {
  ChangeNumberAnimation(targetNumber, "", animationTime, std::move(endCB));
}
void QXText::ChangeNumberAnimation(double targetNumber, const std::string& formatString,
                                   float animationTime, Action<> endCB) {
  // A motion that is cut short has reached its target.
  const double start = m_NumberChangerTween ? m_TargetValue : m_CurrentValue;
  // A count from 0 to 9,000,000,000 that is cut short by one to 1,000 starts again at
  // 9,000,000,000, not at the number on screen.
  ChangeNumberAnimation(start, targetNumber, animationTime, formatString, std::move(endCB));
}

void QXText::ChangeNumberAnimation(double startNumber, double targetNumber, float animationTime,
                                   const std::string& formatString, Action<> endCB) {
  // Dropped without completing, so the old count's end callback doesn't run.
  m_NumberChangerTween.Kill();
  m_ChangeNumberAnimationEndCB = std::move(endCB);
  if (!formatString.empty()) m_FormatString = formatString;
  ChangeNumber(startNumber);
  m_TargetValue = targetNumber;
  // ChangeNumber has just copied the start into m_CurrentValue, so the -1 of a text without a
  // number arrives here unchanged. No tween is made, and the next count starts from this target.
  if (m_CurrentValue == -1) {
    ChangeNumber(targetNumber);
    return;
  }
  const double delta = m_TargetValue - m_CurrentValue;
  m_NumberChangerTween = TweenValue(this, 0.0, 1.0, animationTime, [this, delta](double progress) {
    // m_CurrentValue stays at the start during the whole count; changing it midway would shift
    // every later step. From 200 to 1000, delta is 800 and a progress of 0.5 shows 200 + 400 =
    // 600.
    ShowNumber(m_CurrentValue + delta * progress);
    m_ChangeNumberAnimationUpdateCB();
    m_ChangeNumberAnimationUpdateRateCB(static_cast<float>(progress));
  });
  m_NumberChangerTween.OnComplete(Bound(this, [this] {
    // The start value catches up with the target only now, before the callback runs.
    m_CurrentValue = m_TargetValue;
    m_ChangeNumberAnimationEndCB();
  }));
}

void QXText::StopAnimation() {
  m_NumberChangerTween.Kill(true);
  ChangeNumber(m_TargetValue);
}

// ----- what is drawn -----

namespace {

// Adds one shifted copy of the quads, in the effect's tint or, without an effect, in their own
// colours. An incomplete last quad is left out: 10 vertices give two quads.
void AddQuads(Mesh& m, const std::vector<Vertex>& all, Vector2 offset,
              const QXMeshEffectData* effect) {
  const glm::u8vec4 color = effect ? ToBytes(effect->m_color) : glm::u8vec4();
  for (size_t i = 0; i + 4 <= all.size(); i += 4) {
    Vertex quad[4] = {all[i], all[i + 1], all[i + 2], all[i + 3]};
    for (Vertex& v : quad) {
      v.position += Vector3(offset, 0);
      if (effect) v.color = effect->Tinted(color, v.color, effect->m_isUseGraphicAlpha);
    }
    m.AddQuad(quad);
  }
}

// MoveLineStarts uses one index for a character and its quad, so it needs UTF-16 units, not UTF-8
// bytes.
std::u16string Units(std::string_view text) {
  std::u16string units;
  for (size_t i = 0; i < text.size();) {
    char32_t c = ZU::Util::NextCodePoint(text, i);
    if (c > 0xFFFF) {
      // A surrogate pair. 0xD7C0 is 0xD800 less 0x40, which takes off the 0x10000 offset: 0x1F600
      // gives 0xD7C0 + 0x7D = 0xD83D, then 0xDC00 + 0x200 = 0xDE00.
      units += static_cast<char16_t>(0xD7C0 + (c >> 10));
      units += static_cast<char16_t>(0xDC00 + (c & 0x3FF));
    } else {
      units += static_cast<char16_t>(c);
    }
  }
  return units;
}

}  // namespace

void QXText::BuildMesh(Mesh& m) {
  Super::BuildMesh(m);
  // Quads added first lie behind later ones, so the text is taken out here and goes back in last.
  std::vector<Vertex> all = std::move(m.vertices);
  m.Clear();
  // Positions must be final before the copies are made, or shadow and outline would stay at the
  // old places.
  if (DeviceSaveManager::Inst()->IsCurrentLanguageEqual("Japanese")) MoveLineStarts(all);
  if (m_IsGrayScale) {
    auto store = GlobalDataStore::Inst();
    const auto gray =
        ToBytes(store ? store->GetGameColor(ColorType::Disable) : Color(0.5f, 0.5f, 0.5f, 1));
    for (Vertex& v : all) v.color = gray;
  }
  const QXMeshEffectData& s = shadow();
  const QXMeshEffectData& o = outline();
  const auto [x, y] = std::pair(o.m_distance.x, o.m_distance.y);
  // The outline's x distance counts even while the outline is off: a shadow at 5 with a distance
  // of 2 gives copies at 5, 7 and 3.
  if (s.m_isUse)  // wide enough for the text with its outline
    for (float dx : {0.f, x, -x}) AddQuads(m, all, s.m_distance + Vector2(dx, 0), &s);
  if (o.m_isUse) {
    const Vector2 around[] = {{x, y}, {x, -y}, {-x, y}, {-x, -y}, {x, 0}, {-x, 0}, {0, y}, {0, -y}};
    for (Vector2 d : around) AddQuads(m, all, d, &o);
  }
  AddQuads(m, all, {}, nullptr);
}

// Some characters must not begin a line: they go behind the end of the line before.
void QXText::MoveLineStarts(std::vector<Vertex>& all) const {
  const std::u16string kept = Units(Datatable::settingData->NoLastOneChar);
  if (kept.empty() || !font()) return;
  const std::u16string text = Units(this->text());
  // There may be fewer quads than text units; the smaller count bounds the indices.
  const int32_t length = static_cast<int32_t>(std::min(text.size(), all.size() / 4));
  const TextLayout layout = Layout();
  // Glyph measures belong to the font's own size, and this scales them to the size laid out.
  const float rate = static_cast<float>(layout.fontSize) / static_cast<float>(font()->size);

  // The quads are those of the characters: top left, top right, bottom right, bottom left.
  auto quad = [&](int32_t i) { return &all[static_cast<size_t>(i) * 4]; };
  auto moveBehind = [&](int32_t i, int32_t before) {
    while (before >= 0 && text[static_cast<size_t>(before)] == u'\n') --before;
    if (before < 0) return false;
    const auto last = font()->glyph(text[static_cast<size_t>(before)]);
    const auto moved = font()->glyph(text[static_cast<size_t>(i)]);
    // The corner less the glyph's offset is where its pen stood; its advance leads to the next
    // pen. A corner at x 11, minX 2, advance 40 and rate 0.5 give 11 - 1 + 20 = 30.
    const Vector3 pen = quad(before)[3].position - Vector3(last.minX, last.minY, 0) * rate +
                        Vector3(static_cast<float>(last.advance) * rate, 0, 0);
    Vertex* q = quad(i);
    // The size must be read before the corners are overwritten below.
    const float width = std::abs(q[1].position.x - q[3].position.x);
    const float height = std::abs(q[1].position.y - q[3].position.y);
    const Vector3 at = pen + Vector3(moved.minX, moved.minY, 0) * rate;
    q[3].position = at;
    q[2].position = at + Vector3(width, 0, 0);
    q[1].position = at + Vector3(width, height, 0);
    q[0].position = at + Vector3(0, height, 0);
    return true;
  };

  for (size_t line = 1; line < layout.lines.size(); ++line) {
    int32_t i = layout.lines[line].first;
    if (i >= length) return;
    const int32_t end = line + 1 < layout.lines.size() ? layout.lines[line + 1].first - 1 : length;
    // Each pass puts one character behind the one before it, which may itself have just been
    // moved, so two marks in a row both leave the line.
    while (i < length && kept.find(text[static_cast<size_t>(i)]) != kept.npos) {
      if (!moveBehind(i, i - 1)) break;
      const float advance =
          static_cast<float>(font()->glyph(text[static_cast<size_t>(i)]).advance) * rate;
      // The rest of the line moves left to close the gap.
      for (int32_t k = i + 1; k <= end && k < length; ++k)
        for (int corner = 0; corner < 4; ++corner) quad(k)[corner].position.x -= advance;
      if (++i >= end) break;
    }
  }
}

}  // namespace Tarn
