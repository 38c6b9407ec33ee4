/*
 * Tests what passes between the engine's host and the system: input events, text input, opened
 * addresses, the language and the whole desktop program. Most input tests push SDL events into the
 * queue and run a frame, which turns them into the state that Input or a field then shows. Other
 * tests put a script, an environment variable or a hint in the system's place, and put the changed
 * setting back before they end.
 */
using System.Diagnostics;
using System.Numerics;
using Client.Tools;
using Engine;
using Engine.Drawing.Formats;
using Engine.Inputs;
using Engine.UI.Controls;
using Engine.UI.Layout;
using Engine.UI.Pointers;
using Engine.UI.Texts;
using SDL;
using Xunit;

namespace Visual.Tests;

public sealed class WindowTests : Drawn
{
    /// <summary>
    /// The parameter is a copy on the stack, so its address can be taken without pinning. SDL
    /// copies the event into its queue, but not the text to which an event may point.
    /// </summary>
    static unsafe void Push(SDL_Event e) => SDL3.SDL_PushEvent(&e);

    [Fact]
    public void Events_of_the_system_become_input()
    {
        Push(new SDL_Event { motion = new() { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = 10, y = 30 } });
        Push(
            new SDL_Event { button = new() { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, button = 1, down = true, x = 20, y = 30 } });
        Push(
            new SDL_Event
            {
                tfinger = new() { type = SDL_EventType.SDL_EVENT_FINGER_DOWN, fingerID = (SDL_FingerID)99, x = 0.5f, y = 0.25f }
            });
        Push(new SDL_Event { key = new() { type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = SDL_Keycode.SDLK_END, down = true } });
        Push(new SDL_Event { wheel = new() { type = SDL_EventType.SDL_EVENT_MOUSE_WHEEL, y = -1 } });
        Frame();
        // The button's place replaces the earlier motion's x of 10. SDL counts y from the top and
        // the engine from the bottom: in a window 240 high, row 30 becomes 239 - 30 = 209.
        Assert.Equal(new Vector2(20, 209), Input.Pointer);
        // The pressed mouse is touch 0, and SDL's finger 99 gets the next small number, 1. A
        // finger's place is a share of the window's 320 by 240: 0.5 * 320 = 160 and (1 - 0.25) *
        // 240 = 180.
        Assert.Equal([new Touch(0, TouchPhase.Began, new Vector2(20, 209)), new Touch(1, TouchPhase.Began, new Vector2(160, 180))],
            Input.Touches.ToArray());
        Assert.True(Input.KeyDown(Key.End));
        Assert.Equal(-1, Input.Axis("Mouse ScrollWheel"));
        Push(new SDL_Event { window = new() { type = SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST } });
        Frame();
        // Losing the focus cancels the mouse's touch only; the finger is still down and hasn't
        // moved.
        Assert.Equal([TouchPhase.Cancelled, TouchPhase.Stationary], Input.Touches.ToArray().Select(static touch => touch.Phase));
        Push(new SDL_Event { quit = new() { type = SDL_EventType.SDL_EVENT_QUIT } });
        Frame();
        Assert.True(Host.QuitRequested);
    }

    [Fact]
    public void A_key_counts_by_its_letter_and_by_its_place()
    {
        var key = new SDL_KeyboardEvent             // on a French keyboard
        {
            type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = SDL_Keycode.SDLK_Z, scancode = SDL_Scancode.SDL_SCANCODE_W, down = true,
        };
        Push(new SDL_Event { key = key });
        Frame();
        // KeyHeld goes by the letter that the layout gives (key), PlaceHeld by the position on the
        // keyboard (scancode), named by its American letter.
        Assert.Equal((true, false), (Input.KeyHeld(Key.Z), Input.KeyHeld(Key.W)));
        Assert.Equal((false, true), (Input.PlaceHeld(Key.Z), Input.PlaceHeld(Key.W)));
        Assert.Equal("W", Host.Window.LetterAt(Key.W));         // the test's own keyboard is American
    }

    [Fact]
    public unsafe void Text_is_typed_beside_the_area_that_was_named()
    {
        var window = SDL3.SDL_GL_GetCurrentWindow();
        Assert.False(SDL3.SDL_TextInputActive(window));
        Host.Window.StartTextInput(new Rect(20, 10, 100, 30));
        SDL_Rect area;
        SDL3.SDL_GetTextInputArea(window, &area, null);
        // The area's y is turned over too, and SDL wants its top edge: 240 - 10 - 30 = 200.
        Assert.Equal((true, 20, 200, 100, 30), ((bool)SDL3.SDL_TextInputActive(window), area.x, area.y, area.w, area.h));

        var field = RectTransform.Create("field").SceneObject.Add<InputField>();
        field.Label = RectTransform.Create("label", field.Transform).SceneObject.Add<Text>();
        UIEvents.Select(field.SceneObject);
        Frame();
        // The event carries only a pointer, so the frame that reads it must run while the text is
        // still pinned.
        fixed (byte* text = "Grüße 你好"u8)
        {
            Push(new SDL_Event { text = new() { type = SDL_EventType.SDL_EVENT_TEXT_INPUT, text = text } });
            Frame();
        }
        Assert.Equal("Grüße 你好", field.Text);
        UIEvents.Select(null);
        Assert.False(SDL3.SDL_TextInputActive(window));
    }

    /// <summary>A script stands in for the system's opener, and notes the address that it gets.</summary>
    [Fact]
    public void Only_web_addresses_and_folders_reach_the_systems_opener()
    {
        // Either variable is taken as a sign of a desktop session, in which the test doesn't run.
        var session = Environment.GetEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS")
            ?? Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR");
        if (!OperatingSystem.IsLinux() || session != null)
        {
            Assert.Skip("A desktop session would really open the addresses");
            return;
        }
        string opener = Path.Combine(Folders.Data, "xdg-open"), opened = Path.Combine(Folders.Data, "opened");
        // Each call appends its first argument as a line of its own, so the file shows how often
        // the opener ran and with what.
        File.WriteAllText(opener, $"#!/bin/sh\necho \"$1\" >> '{opened}'\n");
        File.SetUnixFileMode(opener, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        // The file must exist before the first call, or the wait below would throw on reading it.
        File.WriteAllText(opened, "");
        var path = Environment.GetEnvironmentVariable("PATH");
        // Sets the variable in the native environment, which .NET's own setter leaves alone on
        // Unix. The script's folder comes first, so it is found before an installed xdg-open.
        SDL3.SDL_setenv_unsafe("PATH", $"{Folders.Data}:{path}", 1);
        try
        {
            string[] refused = [new Uri(opener).AbsoluteUri, opener, "file://host/tmp", "ssh://host", "--help", ""];
            Assert.All(refused, address => Assert.False(Host.Window.OpenAddress(address)));
            // The space is escaped, while "$(d)" must arrive as plain text, with no shell to run
            // it.
            Assert.True(Host.Window.OpenAddress("http://127.0.0.1/a b?c=$(d)"));
            // The attach field is dropped, and the other two stay. The second "?attach=" belongs
            // to the body's value, so it is kept there in escaped form.
            Assert.True(Host.Window.OpenAddress("mailto:a@b.c?subject=x&attach=/etc/passwd&Body=it's?attach=/etc/passwd"));
            // The folder's name really contains percent signs. They must become "%25", or the
            // address would be read as "..".
            DirectoryUtil.OpenDirectory(Directory.CreateDirectory(Path.Combine(Folders.Data, "%2e%2e", "my logs")).FullName);
            // The script runs in processes of its own, so its lines come late and in no fixed
            // order; hence the wait here and the sorting below. A line from a refused address
            // would break the comparison.
            SpinWait.SpinUntil(() => File.ReadAllLines(opened).Length == 3, 60_000);
            Assert.Equal([$"file://{Folders.Data}/%252e%252e/my%20logs/", "http://127.0.0.1/a%20b?c=$(d)",
                "mailto:a@b.c?subject=x&Body=it%27s%3Fattach%3D%2Fetc%2Fpasswd"],
                File.ReadAllLines(opened).Order(StringComparer.Ordinal));
        }
        finally
        {
            // The native environment belongs to the whole process, so later tests would otherwise
            // find the script too.
            SDL3.SDL_setenv_unsafe("PATH", path, 1);
        }
    }

    [Fact]
    public void The_systems_language_comes_with_its_country()
    {
        SDL3.SDL_SetHint(SDL3.SDL_HINT_PREFERRED_LOCALES, "de_AT,en"u8);
        var language = Host.Window.Language;
        // Reset before the assertion, so that a failing one doesn't leave the hint to other tests.
        SDL3.SDL_ResetHint(SDL3.SDL_HINT_PREFERRED_LOCALES);
        Assert.Equal("de-AT", language);
    }

    [Fact]
    public void The_players_program_opens_its_window_takes_a_picture_and_ends()
    {
        var file = Path.Combine(Folders.Data, "picture.png");
        string[] line = [Path.Combine(AppContext.BaseDirectory, "Client.Desktop.dll"), "--data", Path.Combine(Folders.Data, "player"),
            "--server", "127.0.0.1:1", "--web", "http://127.0.0.1:1", "--size", "400x225", "--screenshot", file, "--after", "0.1"];
        var start = new ProcessStartInfo("dotnet", line) { RedirectStandardError = true };
        using var program = Process.Start(start)!;
        // Read to the end before waiting: a program that fills the pipe would otherwise block, and
        // never exit.
        var log = program.StandardError.ReadToEnd();
        program.WaitForExit();
        Assert.True(program.ExitCode == 0, log);
        var picture = PictureFile.Read(File.ReadAllBytes(file))!;
        Assert.Equal((400, 225), (picture.Width, picture.Height));
        // A blank or evenly coloured picture would have the right size too, but few distinct
        // values.
        Assert.True(picture.Pixels.ToArray().Distinct().Count() > 100, "The picture should show the loading window");
    }
}
