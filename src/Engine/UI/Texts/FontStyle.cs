/*
 * Tells GlyphSet whether to embolden or slant glyphs.
 */
namespace Engine.UI.Texts;

/// <summary>
/// Tested bit by bit: 3 is 1 | 2.
/// </summary>
[Flags]
public enum FontStyle : byte { Normal = 0, Bold = 1, Italic = 2, BoldAndItalic = 3 }
