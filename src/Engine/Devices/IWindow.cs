namespace Engine.Devices;

/// <summary>The window that the program draws in, and what only its system knows. Main thread only.</summary>
public interface IWindow : IDisposable
{
    string Title { get; set; }

    /// <summary>Size in drawn pixels, which a person may change at any time.</summary>
    int Width { get; }
    int Height { get; }

    /// <summary>Drawn pixels for each unit in which the system measures windows.</summary>
    float PixelDensity { get; }

    bool Minimised { get; }
    bool Focused { get; }

    /// <summary>A person asked to close the window, as the last Poll found; whoever quits the program decides.</summary>
    bool CloseRequested { get; }

    /// <summary>Posts to Input what a person did since the last call.</summary>
    void Poll();

    /// <summary>Lets the system's input method compose text; its list of choices opens beside the area (drawn pixels).</summary>
    void StartTextInput(Rect area);
    void StopTextInput();

    string Clipboard { get; set; }
    bool CursorVisible { get; set; }

    /// <summary>Opens an address in the system's own program for it; false if there is none.</summary>
    bool OpenAddress(string address);

    /// <summary>The language that the system prefers, such as "en" or "zh-TW"; empty if it doesn't tell.</summary>
    string Language { get; }

    /// <summary>Frames for each second that Present keeps to; 0 is as many as can be.</summary>
    int FrameRate { get; set; }

    /// <summary>Shows what was drawn, then waits until the next frame is due.</summary>
    void Present();
}
