using Engine.Objects;

namespace Client.Fight.UI.Numbers;

/// <summary>The sizes of damage numbers and the delay of the boss's trailing strip. It sits on the object "FightGame".</summary>
sealed class FightGameConfig : Behaviour
{
    /// <summary>Damage up to this share of the victim's full health has its font scaled by this factor.</summary>
    public sealed class Damage2ScalePair
    {
        [Setting] public float DamgePercent { get; set; }
        [Setting] public float FontScale { get; set; } = 1;
    }

    public sealed class DamgeFontSizeConfig
    {
        [Setting] public bool isCritical { get; set; }
        [Setting] public bool isSkill { get; set; }

        /// <summary>The first pair that covers the damage counts.</summary>
        [Setting] public Damage2ScalePair[] PairList { get; set; } = [];
    }

    /// <summary>In rendered frames.</summary>
    [Setting] public int HPDelayFrame { get; set; } = 30;

    [Setting] public int NormalFontSize { get; set; } = 26;
    [Setting] public int CriticalFontSize { get; set; } = 38;
    [Setting] public int PVPNormalFontSize { get; set; } = 26;
    [Setting] public int PVPCriticalFontSize { get; set; } = 38;
    [Setting] public DamgeFontSizeConfig[] FontSizeConfigs { get; set; } = [];

    public static FightGameConfig? instance { get; private set; }

    /// <summary>The scene's configuration. A scene without one gets the defaults.</summary>
    internal static FightGameConfig Current =>
        instance.OrNull() ?? new SceneObject(nameof(FightGameConfig)).Add<FightGameConfig>();

    protected override void Awake() => instance = this;

    /// <summary>Null if no configuration has these flags.</summary>
    public DamgeFontSizeConfig? GetFontSizeConfig(bool isCritical, bool isSkill)
    {
        foreach (var config in FontSizeConfigs)
            if (config.isCritical == isCritical && config.isSkill == isSkill) return config;
        return null;
    }
}
