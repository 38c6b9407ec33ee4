namespace Engine.UI.Meshes;

/// <summary>From where a filled image is uncovered. Radial ones turn about a corner, the middle of a side, or the middle.</summary>
public enum FillMethod : byte { Horizontal, Vertical, Radial90, Radial180, Radial360 }
