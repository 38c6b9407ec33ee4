namespace Engine.Drawing.Shaders;

/// <summary>How a pixel's stencil value must compare with the reference for the pixel to be drawn.</summary>
public enum StencilTest : byte { Always, Equal, Unequal }

/// <summary>What happens to the stencil value of a pixel that is drawn.</summary>
public enum StencilChange : byte { Keep, Replace, Increment }

/// <summary>
/// The stencil part of a render state. The default neither tests nor writes. The stencil buffer is cleared to 0 together with the depth.
/// </summary>
public readonly record struct Stencil(StencilTest Test, byte Reference, StencilChange Change);
