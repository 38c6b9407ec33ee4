using System.Numerics;
using Engine.Sounds;
using Engine.UI.Meshes;

namespace Samples;

/// <summary>Taps the mixer, and draws the last seconds of its output as a wave that moves to the left.</summary>
sealed class WaveStrip : Graphic
{
    const int ColumnsPerSecond = 72, Columns = 4 * ColumnsPerSecond;
    const int ColumnSamples = 2 * Mixer.Rate / ColumnsPerSecond;

    /// <summary>The sample that fills the strip's height.</summary>
    const float FullScale = 0.5f;

    // A ring of the peaks of the last columns. The thread that mixes writes it; a column that is read too early is only drawn too low.
    readonly float[] _peaks = new float[Columns];
    volatile int _column;
    int _samples;

    /// <summary>The greatest sample of the last seconds.</summary>
    public float Peak(double seconds) =>
        Enumerable.Range(1, (int)(seconds * ColumnsPerSecond)).Max(back => _peaks[(_column + Columns - back) % Columns]);

    protected override void OnEnable()
    {
        base.OnEnable();
        SoundPass.Mixer.Tap = Hear;
    }

    protected override void OnDisable()
    {
        SoundPass.Mixer.Tap = null;
        base.OnDisable();
    }

    protected override void Step() => SetVerticesDirty();

    protected override void OnPopulateMesh(MeshBuilder mesh)
    {
        var rect = RectTransform.Rect;
        var newest = _column;
        var width = rect.Width / (Columns - 1);
        for (var i = 1; i < Columns; i++)
        {
            var half = float.Clamp(_peaks[(newest + i) % Columns] / FullScale * rect.Height / 2, 0.5f, rect.Height / 2);
            mesh.AddQuad(new Vector2(rect.X + (i - 1) * width, rect.Center.Y - half), new Vector2(rect.X + i * width, rect.Center.Y + half),
                Color, Vector2.Zero, Vector2.One);
        }
    }

    void Hear(ReadOnlySpan<float> samples)
    {
        foreach (var sample in samples)
        {
            _peaks[_column] = MathF.Max(_peaks[_column], MathF.Abs(sample));
            if (++_samples < ColumnSamples) continue;
            _column = (_column + 1) % Columns;
            _samples = 0;
            _peaks[_column] = 0;
        }
    }
}
