namespace Engine.UI.Meshes;

/// <summary>How a filled image is revealed. The radial methods sweep about a corner, the middle of a side, or the centre.</summary>
public enum FillMethod : byte { Horizontal, Vertical, Radial90, Radial180, Radial360 }
