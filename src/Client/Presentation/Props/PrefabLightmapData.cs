using System.Numerics;
using Engine;
using Engine.Drawing;
using Engine.Drawing.Lighting;
using Engine.Objects;

namespace Client.Presentation.Props;

/// <summary>Merges a template's baked light maps into the scene's list, and points its renderers at them.</summary>
sealed class PrefabLightmapData : Behaviour
{
    public sealed class RendererInfo
    {
        public Renderer? renderer { get; set; }

        /// <summary>An index into m_Lightmaps.</summary>
        public int lightmapIndex { get; set; }

        public Vector4 lightmapOffsetScale { get; set; } = new(1, 1, 0, 0);
    }

    [Setting] public RendererInfo[] m_RendererInfo = [];
    [Setting] public Texture[] m_Lightmaps = [];

    public Texture[] GetLightmaps() => m_Lightmaps;

    public void Apply()
    {
        if (m_RendererInfo is null or []) return;
        var scene = Surroundings.Lightmaps;
        scene.RemoveAll(static map => map == null);
        foreach (var map in m_Lightmaps)
            if (!scene.Contains(map)) scene.Add(map);
        foreach (var info in m_RendererInfo)
        {
            if (info.renderer == null) continue;
            if ((uint)info.lightmapIndex < (uint)m_Lightmaps.Length)
            {
                info.renderer.LightmapIndex = scene.IndexOf(m_Lightmaps[info.lightmapIndex]);
                info.renderer.LightmapPlacement = info.lightmapOffsetScale;
            }
            else Log.Warning("scene",
                $"'{info.renderer.SceneObject.Path}' asks for light map {info.lightmapIndex}, but '{SceneObject.Path}' has "
                    + $"{m_Lightmaps.Length}");
        }
    }

    protected override void OnEnable() => Apply();
}
