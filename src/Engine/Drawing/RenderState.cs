namespace Engine.Drawing;

/// <summary>How a new colour joins the one that is there.</summary>
public enum Blend : byte
{
    None,
    /// <summary>By the new colour's alpha.</summary>
    Alpha,
    /// <summary>The same for colours already multiplied by their alpha.</summary>
    Premultiplied,
    /// <summary>Adds light, as much as the alpha says.</summary>
    Add,
    Multiply,
}

public enum DepthTest : byte { Always, LessOrEqual }

public enum Cull : byte { None, Back, Front }

public readonly record struct RenderState(Blend Blend, DepthTest DepthTest, bool DepthWrite, Cull Cull);
