namespace Engine.Drawing;

/// How a new colour joins the one that is there.
public enum Blend : byte
{
    None,
    /// By the new colour's alpha.
    Alpha,
    /// The same for colours already multiplied by their alpha.
    Premultiplied,
    /// Adds light, as much as the alpha says.
    Add,
    Multiply,
}

public enum DepthTest : byte { Always, LessOrEqual }

public enum Cull : byte { None, Back, Front }

public readonly record struct RenderState(Blend Blend, DepthTest DepthTest, bool DepthWrite, Cull Cull);
