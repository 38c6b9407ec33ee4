namespace Engine.UI.Layout;

/// <summary>Which size of its content a rectangle takes along an axis.</summary>
public enum SizeFit : byte { Off, Least, Preferred }
