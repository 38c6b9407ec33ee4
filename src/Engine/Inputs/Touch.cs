using System.Numerics;

namespace Engine.Inputs;

public enum TouchPhase : byte { Began, Moved, Stationary, Ended, Cancelled }

/// <summary>A finger, or the left mouse button as finger 0. An ended touch stays listed for its last frame.</summary>
public readonly record struct Touch(int Finger, TouchPhase Phase, Vector2 Position)
{
    public bool IsOver => Phase is TouchPhase.Ended or TouchPhase.Cancelled;
}
