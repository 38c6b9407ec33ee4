using System.Numerics;

namespace ZorvGame;

/// <summary>A request for a battle: the payload of the events StartGame and StartArena.</summary>
sealed class StartGamePara(int sceneId, List<StartHeroPara>? heroPara = null)
{
    /// <summary>The map id; below 1 it means the host's default stage.</summary>
    public int m_sceneId = sceneId;

    /// <summary>The player's heroes; null or empty means the default hero.</summary>
    public List<StartHeroPara>? m_HeroPara = heroPara;

    /// <summary>False if the request names heroes, and all of them are dead.</summary>
    public bool HasLivingHero => m_HeroPara is not { Count: > 0 } team || team.Exists(static hero => hero.IsAlive);

    public int seed;
    public bool PlayerLockHP;

    public bool IsExpedition;
    public int MonsterId;
    public int MonsterIdReal;
    public int BattleLv;
    public int ForceLimit;

    /// <summary>The battle map reports its scene as loaded as soon as the scene's model is in.</summary>
    public bool EarlyCallback;
    public FGLoadingType LoadingType;
    public Vector3 CameraOffset;
    public bool CustomCameraOffset;
}
