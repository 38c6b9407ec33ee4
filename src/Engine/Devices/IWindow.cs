namespace Engine.Devices;

/// The window that the program draws in, and what only its system knows. Main thread only.
public interface IWindow : IDisposable
{
    string Title { get; set; }

    /// Size in drawn pixels, which a person may change at any time.
    int Width { get; }
    int Height { get; }

    /// Drawn pixels for each unit in which the system measures windows.
    float PixelDensity { get; }

    bool Minimised { get; }
    bool Focused { get; }

    /// A person asked to close the window, as the last Poll found; whoever quits the program decides.
    bool CloseRequested { get; }

    /// Posts to Input what a person did since the last call.
    void Poll();

    /// Lets the system's input method compose text; its list of choices opens beside the area (drawn pixels).
    void StartTextInput(Rect area);
    void StopTextInput();

    string Clipboard { get; set; }
    bool CursorVisible { get; set; }

    /// Opens an address in the system's own program for it; false if there is none.
    bool OpenAddress(string address);

    /// The language that the system prefers, such as "en" or "zh-TW"; empty if it doesn't tell.
    string Language { get; }

    /// Frames for each second that Present keeps to; 0 is as many as can be.
    int FrameRate { get; set; }

    /// Shows what was drawn, then waits until the next frame is due.
    void Present();
}
