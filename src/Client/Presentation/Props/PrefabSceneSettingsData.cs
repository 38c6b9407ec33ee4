using Client.Resources.Pools;
using Engine;
using Engine.Drawing.Lighting;
using Engine.Objects;

namespace Client.Presentation.Props;

/// <summary>Applies a template's fog to the scene whenever it is enabled. At the low resource level the fog stays off.</summary>
sealed class PrefabSceneSettingsData : Behaviour
{
    [Setting] public bool fog;
    [Setting] public Color fogColor;
    [Setting] public FogMode fogMode = FogMode.Linear;
    [Setting] public float fogDensity, fogStartDistance, fogEndDistance;

    protected override void Awake() => fog &= !(ResMgr.m_has_init && ResMgr.IsLowProfileDevice());

    protected override void OnEnable()
    {
        Surroundings.Fog = fog;
        Surroundings.FogColor = fogColor;
        Surroundings.FogMode = fogMode;
        Surroundings.FogDensity = fogDensity;
        Surroundings.FogRange = (fogStartDistance, fogEndDistance);
    }
}
