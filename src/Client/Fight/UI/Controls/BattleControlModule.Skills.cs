using System.Numerics;
using Client.Presentation.Props;
using Client.UI.Widgets.Joysticks;
using Client.UI.Widgets.Small;
using Engine.Devices;
using Engine.Drawing;
using Engine.Objects;
using Engine.Rays;

namespace ZorvGame;

// Attacks and skills. The attack controls only set flags; scripts call UpdateMasterBattle, which shoots.
sealed partial class BattleControlModule
{
    const int MonsterLayers = 1 << (int)eEntityLayer.eEL_Dynamic;
    const float AimDistance = 1000, AimDragDamping = 3;

    static readonly Tag s_monsterTag = "Fight_Monster";

    /// <summary>The attack control is held, or the controlled hero is in shoot combat.</summary>
    public static bool isPressShooting;
    public static bool isPressShootAndCollet;

    // The slot, target and table row of the last skill press.
    public int m_curSkillIndex;
    public CCreature? m_curSelectCreature;
    public SkillCsvInfo? info;

    /// <summary>The logic frame in which UpdateMasterBattle last decided about a shot.</summary>
    public int lastShootFrameIndex = -1;

    /// <summary>Unlike isPressShooting, which the logic clears at each cast that isn't a shot, this lasts until the release.</summary>
    internal bool IsAttackHeld { get; private set; }

    public void OnShootEvent(eJoyStickEvent stickEvent, MoveJoyStick stick)
    {
        if (stickEvent == eJoyStickEvent.Down)
        {
            IsAttackHeld = true;
            isPressShooting = true;
        }
        else if (stickEvent == eJoyStickEvent.Up)
        {
            IsAttackHeld = false;
            isPressShooting = false;
            m_master?.needReScan = true;
        }
        else if (stickEvent == eJoyStickEvent.Drag && Client.IsFreeAim)
        {
            var turn = stick.GetCurFrameOffset() / GUIMgr.m_screenHeight / AimDragDamping;
            CameraMgr.Instance.OnCameraDrag(turn.X, turn.Y);
        }
    }

    public void OnClickShoot(eDragEvent dragEvent, Vector2 offset)
    {
        if (dragEvent is not (eDragEvent.Down or eDragEvent.Up)) return;
        var isHeld = dragEvent == eDragEvent.Down;
        IsAttackHeld = isHeld;
        isPressShooting = isHeld;
        m_ui?.SetBtnShootStatus(isHeld);
    }

    public void OnClickShootCollectBtn(eDragEvent dragEvent, Vector2 offset)
    {
        if (dragEvent is not (eDragEvent.Down or eDragEvent.Up)) return;
        isPressShootAndCollet = dragEvent == eDragEvent.Down;
        if (!isPressShootAndCollet) m_master?.needReScan = true;
    }

    /// <summary>
    /// Decides about one reload, passive skill or shot. Without isAi, the hero shoots only while an attack control is held.
    /// </summary>
    public void UpdateMasterBattle(bool isAi)
    {
        if (m_master is not { } master || master.IsDie()) return;
        var bullets = master.GetBulletNum();
        if (bullets <= 0)
        {
            if (!IsReady(master, SkillSlot.Attack) || !IsReady(master, SkillSlot.Reload)) return;
            master.PlayReloadBullet();
        }
        if (master.PlayPassiveSkill()) return;
        if (!isAi && !IsAttackHeld && !isPressShooting && !isPressShootAndCollet)
        {
            master.m_target = null;
            return;
        }
        master.UpdateFaceToTarget();

        var frame = GameServerManager.Instance.Context.currentFrameIndex;
        if (lastShootFrameIndex == frame) return;
        lastShootFrameIndex = frame;
        if (bullets < 1 || !IsReady(master, SkillSlot.Attack)) return;
        OnSkillEvent(SkillSlot.Attack, eJoyStickEvent.Down, default, false);
        OnSkillEvent(SkillSlot.Attack, eJoyStickEvent.Up, default, false);
    }

    /// <summary>Down chooses the target, and Up casts. The offset and the cancel flag are ignored.</summary>
    public void OnSkillEvent(int slot, eJoyStickEvent stickEvent, Vector2 offset, bool isCancelled)
    {
        if (m_master is not { } master || master.IsDie()) return;
        if (stickEvent == eJoyStickEvent.Up && info != null) UseSkill(m_curSkillIndex);
        if (stickEvent != eJoyStickEvent.Down) return;

        m_curSkillIndex = slot;
        info = master.SkillRowByIndex(slot);
        if (info == null) return;
        if (Client.IsFreeAim) m_curSelectCreature = CMonsterMgr.Get(GetIdByShootRay());
        else if (isPressShootAndCollet) m_curSelectCreature = master.GetInteractTarget(info.AimRange);
        else m_curSelectCreature = master.GetTarget(info.Id, info.AimRange);
    }

    public void UseSkill(int slot) => m_master?.PlayerUseSkillByIndex(slot, m_curSelectCreature);

    /// <summary>Lets a hero cast his ultimate, unless the map casts skills by itself.</summary>
    public void OnClickHeroHead(long playerId)
    {
        if (CMapMgr.Get()?.IsAutoSkill() != false || CPlayerMgr.Get(playerId) is not { } hero
            || hero.FindSkillByIndex(SkillSlot.Ultimate) == null) return;
        hero.PlayerUseSkillByIndex(SkillSlot.Ultimate);
    }

    /// <summary>The uid of the monster under the crosshair, or -1. Whatever else is nearer on the monsters' layer hides him.</summary>
    public long GetIdByShootRay()
    {
        if (m_ui is not { } panel || Camera.Main is not { } camera) return -1;
        var crosshair = panel.GetCrossHairScreenPos();
        var ray = camera.ScreenRay(new Vector2(crosshair.X + Screen.Width / 2, crosshair.Y + Screen.Height / 2));
        if (!RayCast.First(ray, out var hit, AimDistance, MonsterLayers) || hit.Collider!.SceneObject.Tag != s_monsterTag) return -1;
        return FindEntityDataFromParent(hit.Collider.Transform) is { } data ? EntityMgr.Instance.GetObjIdByEntityId(data.Hid) : -1;
    }

    public EntityData? FindEntityDataFromParent(Transform? at) => at?.SceneObject.GetAbove<EntityData>(activeOnly: false);

    static bool IsReady(CPlayer hero, int slot) => hero.FindSkillByIndex(slot) != null && hero.IsSkillCDByIndex(slot);
}
