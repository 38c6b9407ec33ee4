namespace ZorvGame;

/// <summary>
/// Who keeps a battle paused. It goes on once nobody does. Whatever the player must see to before he can fight on, such as a box over the
/// battle, forces its pause: otherwise the marks on the ground would run out meanwhile.
/// </summary>
[Flags]
enum PauseHolder
{
    /// <summary>The loading window, which still covers the battle.</summary>
    Loading = 1,

    /// <summary>The question whether to leave.</summary>
    Question = 2,
    Cutscene = 4,

    /// <summary>The two dark seconds of a skipped cutscene.</summary>
    SkippedCutscene = 8,
    Talk = 16,
    Guide = 32,

    /// <summary>The level, which waits for the controlled hero's ultimate.</summary>
    Ultimate = 64,

    /// <summary>The flat city, which is shown over the battle.</summary>
    City = 128,

    /// <summary>The window, while it is minimised.</summary>
    Window = 256,

    /// <summary>A message box of the client, such as one about a failing download.</summary>
    Box = 512,

    /// <summary>Whoever steers the battle from outside. Resuming for all ends every pause.</summary>
    All = 1023,
}
