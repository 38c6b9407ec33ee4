using System.Numerics;

namespace Engine.UI.Texts;

/// <summary>A corner of a glyph's quad, in pixels from the rectangle's pivot, y up.</summary>
public readonly record struct TextVertex(Vector2 Position, Vector2 Uv, Color32 Color);
