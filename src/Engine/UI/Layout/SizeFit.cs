namespace Engine.UI.Layout;

/// Which size of its content a rectangle takes along an axis.
public enum SizeFit : byte { Off, Least, Preferred }
