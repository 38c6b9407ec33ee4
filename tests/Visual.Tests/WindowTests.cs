using System.Numerics;
using Engine;
using Engine.Inputs;
using SDL;
using Xunit;

namespace Visual.Tests;

public sealed class WindowTests : Drawn
{
    static unsafe void Push(SDL_Event e) => SDL3.SDL_PushEvent(&e);

    [Fact]
    public void Events_of_the_system_become_input()
    {
        Push(new SDL_Event { motion = new() { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = 10, y = 30 } });
        Push(new SDL_Event { button = new() { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, button = 1, down = true, x = 20, y = 30 } });
        Push(new SDL_Event { tfinger = new() { type = SDL_EventType.SDL_EVENT_FINGER_DOWN, fingerID = (SDL_FingerID)99, x = 0.5f, y = 0.25f } });
        Push(new SDL_Event { key = new() { type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = SDL_Keycode.SDLK_END, down = true } });
        Push(new SDL_Event { wheel = new() { type = SDL_EventType.SDL_EVENT_MOUSE_WHEEL, y = -1 } });
        Frame();
        Assert.Equal(new Vector2(20, 209), Input.Pointer);
        Assert.Equal([new Touch(0, TouchPhase.Began, new Vector2(20, 209), 1), new Touch(1, TouchPhase.Began, new Vector2(160, 180), 1)], Input.Touches.ToArray());
        Assert.True(Input.KeyDown(Key.End));
        Assert.Equal(-1, Input.Axis("Mouse ScrollWheel"));
        Push(new SDL_Event { quit = new() { type = SDL_EventType.SDL_EVENT_QUIT } });
        Frame();
        Assert.True(Host.QuitRequested);
    }
}
