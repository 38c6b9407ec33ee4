namespace Engine.Rays;

public enum Axis { X, Y, Z }
