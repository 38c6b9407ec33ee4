using Engine.Inputs;

namespace Engine.Devices;

/// <summary>The program's window, and the operating system services that come with it. Main thread only.</summary>
public interface IWindow : IDisposable
{
    string Title { get; set; }

    /// <summary>The size in physical pixels. The user can change it at any time.</summary>
    int Width { get; }
    int Height { get; }

    /// <summary>Physical pixels for each of the system's window units.</summary>
    float PixelDensity { get; }

    /// <summary>Whether none of the window can be seen, as far as the system tells.</summary>
    bool Minimised { get; }
    bool Focused { get; }

    /// <summary>Whether the last Poll saw a request to close the window. The caller decides whether to quit.</summary>
    bool CloseRequested { get; }

    /// <summary>Posts the input events since the last call to Input.</summary>
    void Poll();

    /// <summary>Enables the system's input method (IME). Its candidate list opens beside the area, given in physical pixels.</summary>
    void StartTextInput(Rect area);
    void StopTextInput();

    /// <summary>What is written on the key that lies where an American keyboard has this letter: Z for W on a French one.</summary>
    string LetterAt(Key place);

    string Clipboard { get; set; }

    /// <summary>
    /// Opens a web or mail address, or a folder's file address, in the system's default program. Returns false if it wasn't opened.
    /// </summary>
    bool OpenAddress(string address);

    /// <summary>The system's preferred language, such as "en" or "zh-TW"; empty if unknown.</summary>
    string Language { get; }

    /// <summary>The machine's battery. Too slow to read in every frame.</summary>
    Battery Battery { get; }

    /// <summary>The refresh rate of the window's display in hertz; 0 if unknown.</summary>
    int RefreshRate { get; }

    /// <summary>
    /// The frame rate to which Present limits the program; 0 means unlimited. A screen that can't show it evenly gets its next higher one.
    /// </summary>
    int FrameRate { get; set; }

    /// <summary>Shows what was drawn, then waits until the next frame is due.</summary>
    void Present();
}
