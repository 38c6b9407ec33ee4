using System.Collections;
using Client.App;
using Client.App.Windows;
using Client.Data;
using Client.UI.Framework;
using Engine;
using Engine.Desktop;
using Engine.Devices;
using Engine.Frames;
using Engine.Objects;
using Engine.Scenes;
using Engine.UI;
using BuiltIn = Engine.Content.Resources;

namespace Client.Desktop;

/// <summary>
/// The loading screen before the game starts, while the system still places the window, and a server that starts with the game still makes
/// models and pictures. It stays until the game shows a window of its own; a demonstration, which may have none, replaces it at once.
/// </summary>
sealed class Preparation : Behaviour
{
    const string Template = "prefab/ui/preparation", ScreenName = "screen";

    /// <summary>The id of a built-in text.</summary>
    const int Making = 62080;

    /// <summary>The work needs the processors more than the picture does.</summary>
    const int FrameRate = 20;

    /// <summary>In seconds. A server that has nothing to make is ready sooner, and then the screen doesn't speak of work.</summary>
    const double Patience = 2;

    /// <summary>
    /// By then every system has put the window on a screen, and has given it its size. Some wait for the first picture, such as tiling
    /// desktops on Wayland.
    /// </summary>
    const int LeastFrames = 5;

    /// <summary>
    /// Whether the game had a window in an earlier frame. In the first such frame, that may be the developers' menu, which can skip itself.
    /// </summary>
    bool _hasHadWindow;

    /// <summary>
    /// Runs frames until the window has its place, and the server has started or failed, or until the player closes the window. A window
    /// that is resized meanwhile is filled anew.
    /// </summary>
    public static void Show(StartingServer server, Options options)
    {
        Const.SetContent();
        ConfigUtil.Init();           // it knows the player's language
        var view = Open();
        var start = Clock.RealTime;
        var wanted = (Screen.Width, Screen.Height);

        for (var frame = 0; frame < LeastFrames && !Host.QuitRequested; frame++)
        {
            (Host.Window as DesktopWindow)?.FitScreen();
            RunFrame();
        }
        var usualRate = Host.Window.FrameRate;
        Host.Window.FrameRate = FrameRate;
        while (!Host.QuitRequested && (wanted != (Screen.Width, Screen.Height) || !server.Addresses.IsCompleted)) RunFrame();
        Host.Window.FrameRate = usualRate;

        var screen = view.Transform.Parent!.SceneObject;
        screen.SurvivesSceneSwitch = true;
        screen.Add<Preparation>();

        void RunFrame()
        {
            FillWindow();
            if (Clock.RealTime > start + Patience) view.view_check_progress(Progress(server.Prepared()));
            Host.RunFrame();
            Player.HeedSignals();
        }

        void FillWindow()
        {
            var layout = options.LayoutIn(Host.Window);
            var isAtRest = layout == wanted;          // or else the player may still be dragging the window's edge
            wanted = layout;
            if (!isAtRest || layout == (Screen.Width, Screen.Height)) return;
            Screen.Start(layout.Width, layout.Height);
            view.Transform.Parent!.SceneObject.DestroyNow();
            view = Open();
        }
    }

    static LoadingView Open()
    {
        var screen = BuiltIn.Load<SceneObject>(Template)!.Copy();
        ZVUIManager.ScaleLikeWindows(screen.Get<Canvas>()!);
        var view = screen.Transform.Find(ScreenName)!.Require<LoadingView>();
        view.view_init([]);
        view.view_check_progress([]);
        return view;
    }

    static Hashtable Progress(float share) => new()
    {
        ["tip_label"] = LoginModel.GetLoginAccountLabel(Making),
        ["loaded_size"] = share,
        ["total_size"] = 1,
        ["progress"] = share,
        ["max_progress"] = share,
        ["rate"] = 0,
    };

    protected override void LateStep()
    {
        if (Scene.Find("Game") != null)
        {
            using var windows = PooledList<WindowBaseView>.Rent();
            Scene.GetAll(windows.Items);
            if (!_hasHadWindow)
            {
                _hasHadWindow = windows.Items.Count > 1;
                return;
            }
            var own = Transform.Find(ScreenName)!.Require<LoadingView>();
            foreach (var window in windows.Items)
                if (window is LoadingView next && next != own) next.GoOnFrom(own);
        }
        SceneObject.DestroyNow();               // before this frame is drawn, since the next screen has taken parts of it
    }
}
