using System.Numerics;
using Engine;
using Engine.Drawing;
using Engine.Objects;

namespace Client.WorldMap.Fog;

/// <summary>Makes whole objects pulse, with the colours and the curve of the scene's WorldMapFog.</summary>
sealed class FogNearTwinkle : Behaviour
{
    sealed record TwinkTransStruct(List<Renderer> renderers, float begin_time, TwinColor colors);

    static readonly ValueId ColorProperty = "_Color", MaskOffsetProperty = "_FlashOffset";

    /// <summary>Running pulses, and stopped ones whose colour must still be reset.</summary>
    readonly Dictionary<Transform, TwinkTransStruct> m_twink_id_dict = [], m_clear_twink_id_dict = [];

    /// <summary>Starts or stops a pulse on each object: on its own renderer, or else on those below it. The times are real times.</summary>
    public void SetGridTwinkle(Transform[] trans_list, int twinkle_type, float[]? twink_time_list, float[]? twinkle_offset_x_list,
        float[]? twinkle_offset_y_list, bool is_twinkle)
    {
        for (var i = 0; i < trans_list.Length; i++)
        {
            if (is_twinkle)
                Start(trans_list[i], twinkle_type, twink_time_list![i],
                    new Vector4(twinkle_offset_x_list![i], twinkle_offset_y_list![i], 0, 0));
            else ClearTwink(trans_list[i]);
        }
    }

    public void ClearTwink(Transform trans)
    {
        if (m_twink_id_dict.Remove(trans, out var pulse)) m_clear_twink_id_dict.TryAdd(trans, pulse);
    }

    /// <summary>Forgets all pulses. The objects keep the colours that they have.</summary>
    public void Reset()
    {
        m_twink_id_dict.Clear();
        m_clear_twink_id_dict.Clear();
    }

    protected override void Step()
    {
        foreach (var pulse in m_clear_twink_id_dict.Values) Paint(pulse, WorldMapFog.NoTwinkleColor);
        m_clear_twink_id_dict.Clear();
        foreach (var (item, pulse) in m_twink_id_dict)
        {
            if (item == null) m_twink_id_dict.Remove(item!);
            else Paint(pulse, pulse.colors.Now(pulse.begin_time, WorldMapFog.FogTwinkleCurve!));
        }
    }

    void Start(Transform item, int type, float beginTime, Vector4 offset)
    {
        var colors = WorldMapFog.FogTwinkleColorList
            ?? throw new InvalidOperationException($"'{SceneObject.Path}' needs a WorldMapFog in the scene for its colours");
        List<Renderer> renderers = [];
        if (item.Get<Renderer>() is { } own) renderers.Add(own);
        else item.SceneObject.GetAllBelow(renderers);

        foreach (var renderer in renderers) renderer.Material.Values.SetVector(MaskOffsetProperty, offset);
        m_twink_id_dict[item] = new TwinkTransStruct(renderers, beginTime, TwinColor.Of(colors, type));
    }

    static void Paint(TwinkTransStruct pulse, Color color)
    {
        foreach (var renderer in pulse.renderers)
            if (renderer != null) renderer.Material.Values.SetColor(ColorProperty, color);
    }
}
