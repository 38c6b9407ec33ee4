using System.Numerics;
using Engine.Drawing;
using Engine.Objects;

namespace Samples;

/// <summary>Lets the pages read shader values, which the game's scripts can only write.</summary>
static class ShaderProbe
{
    /// <summary>The value that the renderer on this object is drawn with.</summary>
    public static Vector4 Drawn(Transform trans, string name)
    {
        var renderer = trans.Get<Renderer>()!;
        return (renderer.PropertiesAt(0).TryGet(name, out var value) ? value : renderer.SharedMaterial!.Get(name)).Vector;
    }
}
