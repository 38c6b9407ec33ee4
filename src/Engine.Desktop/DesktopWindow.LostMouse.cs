using Engine.Inputs;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>What SDL tells wrongly if another window takes the mouse or the focus while a button is held.</summary>
unsafe partial class DesktopWindow
{
    /// <summary>Whether a button is up that SDL takes for held.</summary>
    bool _missedRelease;

    /// <summary>When Wayland gives the mouse to another window, SDL first lets go of the buttons, as if the player had done so.</summary>
    bool LosesMouseNext()
    {
        SDL_Event next;
        return _isOnWayland
            && SDL_PeepEvents(&next, 1, SDL_EventAction.SDL_PEEKEVENT, 0, uint.MaxValue) == 1
            && next.Type == SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE;
    }

    /// <summary>
    /// On X11, SDL doesn't hear of a button that is let go over another window which has taken the focus. It then takes the next press for
    /// a part of the old one, and would tell only of its end.
    /// </summary>
    void FindHiddenPress()
    {
        float x, y, screenX, screenY;
        var isHeldForSdl = (SDL_GetMouseState(&x, &y) & SDL_MouseButtonFlags.SDL_BUTTON_LMASK) != 0;
        if (!isHeldForSdl || Input.ButtonHeld(0))
        {
            _missedRelease = false;
            return;
        }
        var isHeld = (SDL_GetGlobalMouseState(&screenX, &screenY) & SDL_MouseButtonFlags.SDL_BUTTON_LMASK) != 0;
        if (isHeld && _missedRelease && Has(SDL_WindowFlags.SDL_WINDOW_MOUSE_FOCUS))
            Input.Post(new InputEvent(InputKind.ButtonDown) { Position = MouseToScreen(x, y) });
        _missedRelease = !isHeld;
    }
}
