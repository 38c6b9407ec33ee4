/*
 * Packs every camera operation into one flat command: nMethodId selects the operation, and the
 * remaining fields are general arguments that keep their defaults unless the sender sets them.
 */
using System.Numerics;

namespace ZorvGame;

/// <summary>An instruction for the battle camera. The battle logic sends none.</summary>
sealed class CmdFspSceneCamera() : FspCommand(CmdFspEnum.eSceneCamera)
{
    public enum eMethod { InitCamera, SetWatchingHero, SetViewType, SetDragState, OnFov, OnShake, LookAt, LookAtCenter, ResetPos }

    public eMethod nMethodId;
    public CViewObject? mtCreature;
    public Vector3 vPos;
    public bool bValue;
    public int nValue;
    public float fValue;
    public float fHeightOffset;
    public float fZOffset;

    public eMethod GetMethodType() => nMethodId;
}
