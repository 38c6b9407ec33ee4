using System.Numerics;
using Engine;
using Engine.Objects;
using Engine.UI.Layout;
using ZorvGame;

namespace Samples;

/// <summary>
/// Tells whether a point of a battle can be seen on a screen of some size: it lies in the picture of the battle's camera, and no control,
/// bar or map covers it. The places come from the panels' own templates.
/// </summary>
sealed class FreePicture
{
    const string Panels = "packages/fightgame/fightgame/panel";

    /// <summary>How far below its anchor a boss's bar comes to rest.</summary>
    const float BossBarDrop = 122;

    const int Portraits = 5;

    /// <summary>The panels' designed height, and the shape below which their designed width counts instead.</summary>
    const float DesignWidth = 1334, DesignHeight = 750, NarrowestShape = 1.7f;

    static readonly string[] s_always = ["panel/dynamic/Map", "panel/dynamic/ManualBtn", "panel/dynamic/AccelerateBtn",
        "panel/static/LeaveBtn"];
    static readonly string[] s_byHand = ["panel/dynamic/JoyStickMove/JoyStick", "panel/dynamic/BtnShoot"];

    readonly Vector2 _size;
    readonly List<Box> _always = [], _byHand = [];
    readonly Box _bossBar;

    public FreePicture(int width, int height)
    {
        var shape = (float)width / height;
        _size = shape >= NarrowestShape ? new Vector2(DesignHeight * shape, DesignHeight) : new Vector2(DesignWidth, DesignWidth / shape);
        Name = $"{width}x{height}";
        var root = RectTransform.Create(Name, null);
        root.SizeDelta = _size;
        Transform controls = Open(root, "panel_controls"), tips = Open(root, "panel_tips");
        _always.AddRange(s_always.Select(path => Place(root, controls.Require<RectTransform>(path))));
        _byHand.AddRange(s_byHand.Select(path => Place(root, controls.Require<RectTransform>(path))));

        var portrait = Place(root, controls.Require<RectTransform>("panel/dynamic/SkillRoot"));
        var others = new Vector2((Portraits - 1) / 2f * (portrait.Max.X - portrait.Min.X + 20), 0);
        _always.Add(new Box(portrait.Min - others, portrait.Max + others));

        var bar = tips.Require<RectTransform>("panel/dynamic/BossHPRoot");
        bar.AnchoredPosition = new Vector2(0, -BossBarDrop);
        var strip = Place(root, bar);
        var icon = Place(root, bar.Require<RectTransform>("Icon"));
        _bossBar = new Box(Vector2.Min(strip.Min, icon.Min), Vector2.Max(strip.Max, icon.Max));
        root.SceneObject.DestroyNow();
    }

    public string Name { get; }

    /// <summary>Makes the panels' templates known. Call it before the first picture.</summary>
    public static void AddTemplates()
    {
        foreach (var panel in (string[])["panel_controls", "panel_tips"])
            BuiltIn.AddFolder(Path.Combine(Folders.Content, Panels, panel + ".bundle"));
    }

    public bool Shows(Vector3 world, bool isAutomatic, bool hasBoss)
    {
        var lens = CameraMgr.Instance.m_cam;
        var seen = lens.WorldToViewport(world);
        var shape = _size.X / _size.Y;
        var point = new Vector2((seen.X - 0.5f) * lens.Aspect / shape * _size.X, (seen.Y - 0.5f) * _size.Y);
        if (seen.Z <= 0 || Math.Abs(point.X) > _size.X / 2 || Math.Abs(point.Y) > _size.Y / 2) return false;
        return !Covers(_always, point) && (isAutomatic || !Covers(_byHand, point)) && !(hasBoss && _bossBar.Holds(point));
    }

    static bool Covers(List<Box> panels, Vector2 point)
    {
        foreach (var panel in panels)
            if (panel.Holds(point)) return true;
        return false;
    }

    static Transform Open(RectTransform root, string name) => BuiltIn.Load<SceneObject>(name)!.Copy(root).Transform;

    static Box Place(RectTransform root, RectTransform control)
    {
        var min = root.ToLocal(control.ToWorld(new Vector3(control.Rect.Min, 0)));
        var max = root.ToLocal(control.ToWorld(new Vector3(control.Rect.Max, 0)));
        return new Box(min.AsVector2(), max.AsVector2());
    }

    readonly record struct Box(Vector2 Min, Vector2 Max)
    {
        public bool Holds(Vector2 point) => Min.X <= point.X && Min.Y <= point.Y && point.X <= Max.X && point.Y <= Max.Y;
    }
}
