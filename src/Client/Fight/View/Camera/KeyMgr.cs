using System.Numerics;
using Engine.Drawing;
using Engine.Inputs;
using Engine.Rays;

namespace ZorvGame;

/// <summary>Aims a skill of the controlled hero with the mouse.</summary>
sealed class KeyMgr : ServerSingleton<KeyMgr>
{
    /// <summary>The skill slot whose range limits the aim.</summary>
    public int m_curIndex;

    /// <summary>The last aim: the offset on the ground in x and y, as a fraction of the skill's range.</summary>
    public Vector3 m_newDir;

    /// <summary>A slot for a script's callback. Nothing calls it.</summary>
    public Action<float, float>? Updatefunc { get; set; }

    /// <summary>Computes m_newDir. Without a hero or a camera it stays as it is.</summary>
    public void GetDir()
    {
        if (CPlayerMgr.GetMaster() is not { } hero || hero.m_mtBase?.GetEnt(0) is not { } model || Camera.Main is not { } camera) return;
        var way = (RayCast.First(camera.ScreenRay(Input.Pointer), out var hit) ? hit.Point : Vector3.One) - model.GetPos();

        var range = (BattleTables.Skill(hero.GetSkillIdByIndex(m_curIndex))?.MaxRange ?? 0) / CMap.UnitsPerWorldUnit;
        if (way.Length() > range) way = Facing.Unit(way) * (range - 0.1f);
        m_newDir = new Vector3(way.X, way.Z, 0) / (range == 0 ? 1 : range);
    }
}
