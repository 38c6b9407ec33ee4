namespace Engine.Drawing.Shaders;

/// <summary>How a fragment's colour is combined with the colour in the target.</summary>
public enum Blend : byte
{
    None,
    /// <summary>Mixes by the fragment's alpha.</summary>
    Alpha,
    /// <summary>Like Alpha, for colours that are already multiplied by their alpha.</summary>
    Premultiplied,
    /// <summary>Adds the colour, weighted by its alpha.</summary>
    Add,
    Multiply,
}

public enum DepthTest : byte { Always, LessOrEqual }

public enum Cull : byte { None, Back, Front }

public readonly record struct RenderState(Blend Blend, DepthTest DepthTest, bool DepthWrite, Cull Cull, Stencil Stencil = default);
