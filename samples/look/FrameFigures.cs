using System.Diagnostics;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Texts;

namespace Samples;

/// <summary>Shows the mean frame time and the triangles of a frame, twice a second.</summary>
sealed class FrameFigures : Behaviour
{
    readonly Stopwatch _watch = Stopwatch.StartNew();
    int _frames;

    protected override void Step()
    {
        _frames++;
        if (_watch.ElapsedMilliseconds < 500) return;
        Require<Text>().Content = $"{_watch.Elapsed.TotalMilliseconds / _frames:0.0} ms   {Graphics.Counts.Triangles:N0} triangles";
        _watch.Restart();
        _frames = 0;
    }
}
