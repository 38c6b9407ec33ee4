using System.Numerics;
using Engine.Drawing;
using Engine.Drawing.Lines;
using Engine.Frames;
using Engine.Objects;

namespace Client.WorldMap;

/// <summary>Scrolls the texture of the object's line towards the line's end. The shared material isn't changed.</summary>
sealed class TextureOffsetAnimation : Behaviour
{
    const double RepeatsPerSecond = 0.2;

    static readonly ValueId MainTexSt = "_MainTex_ST";

    /// <summary>How often the texture repeats along the strip.</summary>
    [Setting] public float TilingXInit = 12;

    LineRenderer m_line_renderer = null!;

    public float TilingXMultiplier { get; set; } = 1;

    protected override void FirstStep() => m_line_renderer = Require<LineRenderer>();

    protected override void Step() =>
        m_line_renderer.Properties.SetVector(MainTexSt,
            new Vector4(TilingXInit * TilingXMultiplier, 1, (float)(-RepeatsPerSecond * Clock.Time), 0));
}
