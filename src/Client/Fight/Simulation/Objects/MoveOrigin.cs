namespace ZorvGame;

/// <summary>Codes for who started a move. Any other code only shows in log lines.</summary>
static class MoveOrigin
{
    /// <summary>A skill pushes the creature: no walking animation, no lower limit of speed, and a running cast goes on.</summary>
    public const int Pushed = 4;

    /// <summary>The creature doesn't turn, and a running cast goes on.</summary>
    public const int KeepFacing = 7;
    public const int Slide = 11;

    /// <summary>The view shows a sprint, and even the controlled hero faces the way he moves.</summary>
    public const int Sprint = 100;
    public const int Relive = 200;
}
