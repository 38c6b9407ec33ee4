namespace Engine.Drawing.Lighting;

/// <summary>How fog thickens with the distance from the camera. Linear fog uses the fog's range, the other two its density.</summary>
public enum FogMode { Linear = 1, Exponential, ExponentialSquared }
