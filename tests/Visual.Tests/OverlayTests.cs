/*
 * Draws the diagnostic overlays together with a window of immediate controls, scrolls that window
 * with posted mouse events and compares the screen with a picture. Listing issues its controls
 * anew in each OnGui and keeps only the window's rectangle and the scroll offset between calls.
 */
using Client.Diagnostics.Overlays;
using Engine;
using Engine.Devices;
using Engine.Inputs;
using Engine.Objects;
using Engine.UI.Immediate;
using Xunit;

namespace Visual.Tests;

public sealed class OverlayTests() : Drawn(1334, 750)
{
    /// <summary>Stands for the developer window, whose figures differ from run to run.</summary>
    sealed class Listing : Behaviour
    {
        Rect _window = new(700, 200, 400, 300);
        float _scrolled;

        protected override void OnGui()
        {
            Gui.Toggle(new Rect(700, 60, 200, 20), true, "打开调试界面");
            Gui.Button(new Rect(700, 100, 100, 50), "save");
            Gui.TextField(new Rect(820, 100, 100, 50), "a name that is too long");
            _window = Gui.BeginWindow(_window, "开发者面板", new Color(0.1f, 0.1f, 0.15f));
            Gui.BeginScrollView(new Rect(0, 0, 400, 272), _scrolled);
            for (var i = 0; i < 20; i++)
                Gui.StackedLabel($"Line {i}, which is cut off at the window's right edge", new GuiStyle(Color.White, 24));
            // The new offset takes effect when BeginScrollView is next called, so a turn of the
            // wheel needs another pass to show.
            _scrolled = Gui.EndScrollView();
            Gui.EndWindow();
        }
    }

    [Fact]
    public void The_overlays_and_a_scrolled_window_are_drawn_and_clipped()
    {
        Host.Window.FrameRate = 60;             // other tests share the window
        var overlays = new SceneObject("overlays");
        overlays.Add<ShowFPS>();
        overlays.Add<ShowUserName>().SetUserName("Ada");
        overlays.Add<Listing>();
        // A step of 1/32 is exact in binary, so the times add up without rounding.
        Frames(20, 1.0 / 32);
        // Mouse positions count from the bottom and Gui rectangles from the top. This point is 300
        // below the top, inside the window, so the wheel goes to its list.
        Input.Post(InputEvent.Mouse(InputKind.Move, 800, Screen.Height - 300));
        Input.Post(InputEvent.Mouse(InputKind.Wheel, 0, -3));
        Frames(2, 1.0 / 32);
        Check("overlays");
    }
}
