/*
 * Defines two byte-sized choices for sampling a texture: filter and wrap.
 */
namespace Engine.Drawing;

public enum TextureFilter : byte { Linear, Point }

public enum TextureWrap : byte { Clamp, Repeat }
