using System.Numerics;
using Engine.Devices;
using Engine.Inputs;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>What the window hears of mouse, fingers and keyboard.</summary>
unsafe partial class DesktopWindow
{
    /// <summary>Input waits no longer than this for the sound system, which takes a minute to start if the sound server hangs.</summary>
    const int MostMillisecondsWithoutEvents = 1000;

    long _soundWasReady;

    public void Poll()
    {
        CloseRequested = false;
        FindHiddenPress();
        GatherEvents();
        SDL_Event e;
        while (SDL_PeepEvents(&e, 1, SDL_EventAction.SDL_GETEVENT, 0, uint.MaxValue) == 1)
        {
            if (e.Type is SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED) CloseRequested = true;
            else if (e.Type == SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP && LosesMouseNext())
                Input.Post(new InputEvent(InputKind.MouseLost));
            else if (WindowEvents.Translate(e, this) is { } input) Input.Post(input);
        }
        NoteSize();
        LetSleep();
    }

    public void StartTextInput(Rect area)
    {
        var lowerLeft = Screen.ToWindow(area.Min) / PixelDensity;
        var upperRight = Screen.ToWindow(area.Max) / PixelDensity;
        var place = new SDL_Rect
        {
            x = (int)lowerLeft.X,
            y = (int)(Height / PixelDensity - upperRight.Y),
            w = (int)(upperRight.X - lowerLeft.X),
            h = (int)(upperRight.Y - lowerLeft.Y),
        };
        SDL_SetTextInputArea(_window, &place, 0);
        if (!SDL_TextInputActive(_window)) SDL_StartTextInput(_window);
    }

    public void StopTextInput() => SDL_StopTextInput(_window);

    public string LetterAt(Key place) =>
        SDL_GetKeyName(SDL_GetKeyFromScancode(SDL_Scancode.SDL_SCANCODE_A + (place - Key.A), SDL_Keymod.SDL_KMOD_NONE, false)) ?? "";

    /// <summary>
    /// The mouse position names a whole system unit. Its lower left corner is used, so that the top row is still on the screen.
    /// </summary>
    internal Vector2 MouseToScreen(float x, float y) => ToScreen(x, y + 1);

    /// <summary>Converts from system units with y down to screen pixels with y up.</summary>
    internal Vector2 ToScreen(float x, float y)
    {
        var density = PixelDensity;
        return Screen.FromWindow(new Vector2(x * density, Height - y * density));
    }

    /// <summary>Leaves the events to a later frame while the sound system starts or ends.</summary>
    void GatherEvents()
    {
        var isReady = DesktopSound.Switching.TryEnter();
        if (isReady) _soundWasReady = Environment.TickCount64;
        else if (Environment.TickCount64 - _soundWasReady < MostMillisecondsWithoutEvents) return;
        SDL_PumpEvents();
        if (isReady) DesktopSound.Switching.Exit();
    }
}
