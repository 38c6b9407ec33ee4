namespace ZorvGame;

/// <summary>Codes for who started a move. Any other code only shows in log lines.</summary>
static class MoveOrigin
{
    /// <summary>A skill pushes the creature: no walking animation, no lower limit of speed, and a running cast goes on.</summary>
    public const int Pushed = 4;

    public const int Pulled = 6;

    /// <summary>The creature doesn't turn, and a running cast goes on.</summary>
    public const int KeepFacing = 7;
    public const int Jump = 8;
    public const int Slide = 11;
    public const int Ai = 20;

    /// <summary>The view shows a sprint, and even the controlled hero faces the way he moves.</summary>
    public const int Sprint = 100;
    public const int Relive = 200;

    // Teleports by skills.
    public const int PulledAtOnce = 200;
    public const int ThrownAtOnce = 206;
    public const int Teleport = 215;
}
