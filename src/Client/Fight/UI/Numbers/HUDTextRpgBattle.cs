using System.Globalization;
using System.Numerics;
using Client.Common;
using Client.UI.Kit;
using Client.UI.Widgets.Texts;
using Engine;
using Engine.Frames;
using Engine.Objects;
using Engine.Tweens;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace Client.Fight.UI.Numbers;

/// <summary>A stack of floating numbers and texts, for scripts. A number joins one of its sign that is less than a second old.</summary>
sealed class HUDTextRpgBattle : Behaviour
{
    const float MergeSeconds = 1, LeastScale = 0.001f;

    sealed class Entry(Text label, ZVUIGradient gradient)
    {
        public readonly Text label = label;
        public readonly ZVUIGradient gradient = gradient;
        public Action? delete_callback;
        public Vector3 initPos;

        /// <summary>When it was added, on the game's clock.</summary>
        public double time;

        /// <summary>Its age in the stack's own time, and the age at which it starts to move.</summary>
        public float elapse, stay;

        /// <summary>0 for a text.</summary>
        public float val;

        public double movementStart => time + stay;
    }

    // The gradients of the two sides, from top to bottom.
    static readonly Color[] s_playerColors = [Rgb(170, 195, 254), Rgb(22, 91, 232)], s_enemyColors = [Rgb(255, 156, 149), Rgb(194, 5, 14)];

    /// <summary>Freezes every stack.</summary>
    public static bool need_stop;

    /// <summary>The speed of all stacks, which ignore the engine's time scale.</summary>
    public static float hud_time_scale = 1.1f;

    /// <summary>Sorted by the time at which they start to move.</summary>
    readonly List<Entry> mList = [];
    readonly Stack<Entry> mUnused = [];
    int counter;

    /// <summary>A rectangle without a graphic. Without it, entries are plain objects.</summary>
    [Setting] public SceneObject? entryTemplate { get; set; }

    [Setting] public Font? trueTypeFont { get; set; }
    [Setting] public Font? bitmapFont { get; set; }

    /// <summary>Becomes trueTypeFont when the stack is enabled.</summary>
    [Setting] public Font? font { get; set; }
    [Setting] public int fontSize { get; set; } = 20;
    [Setting] public FontStyle fontStyle { get; set; }
    [Setting] public Color gradientTop { get; set; } = Color.White;
    [Setting] public Color gradienBottom { get; set; } = new(0.7f, 0.7f, 0.7f);
    [Setting] public Color effectColor { get; set; } = Color.Black;

    // These three have no effect: every entry has a gradient and a thin outline.
    [Setting] public bool applyGradient { get; set; }
    [Setting] public KitLabelEffect effect { get; set; }
    [Setting] public Vector2 effectDistance { get; set; }

    /// <summary>The seconds after its stay at which an entry is removed. The curves count from the end of the stay too.</summary>
    [Setting] public float duration { get; set; } = 3;
    [Setting] public AnimationCurve offsetCurve { get; set; } = new(new CurveKey(0, 0), new CurveKey(3, 40));
    [Setting] public AnimationCurve alphaCurve { get; set; } = new(new CurveKey(1, 1), new CurveKey(3, 0));
    [Setting] public AnimationCurve scaleCurve { get; set; } = new(new CurveKey(0, 0), new CurveKey(0.25f, 1));
    [Setting] public bool is_horizontal { get; set; }

    public bool isVisible => mList.Count > 0;

    public Font? ambigiousFont
    {
        get => trueTypeFont ?? bitmapFont ?? font;
        set
        {
            if (value != null)
            {
                trueTypeFont = value;
                bitmapFont = null;
                font = null;
            }
        }
    }

    /// <summary>Lets all stacks run again, at the engine's present time scale.</summary>
    public static void Init()
    {
        need_stop = false;
        hud_time_scale = (float)Clock.Scale;
    }

    public static void SetHudNeedStop(bool stop) => need_stop = stop;

    /// <summary>Does nothing; Init sets the speed.</summary>
    public static void SetHudTimeScale(float scale) { }

    /// <summary>Shows a number other than 0, or any other object as its text. The icon, the colour and the layer are ignored.</summary>
    /// <param name="transChange">Places the new entry.</param>
    /// <param name="is_in_dictionary">1 colours the left side as the player's, 2 as the enemy's; other
    /// values leave the colours alone.</param>
    public void Add(string? icon, object? obj, Color c, float stayDuration, int hudLayer, Action<Transform>? transChange,
        bool is_left, Action? delete_callback, int is_in_dictionary)
    {
        // Scripts pass their numbers as long or double.
        var isNumber = obj is float or int or double or long;
        var value = isNumber ? Convert.ToSingle(obj, CultureInfo.InvariantCulture) : 0;
        if (!Enabled) return;
        if (isNumber && (value == 0 || Merge(value))) return;

        var entry = mUnused.TryPop(out var unused) ? unused : Create();
        entry.time = Clock.Time;
        entry.elapse = 0;
        entry.stay = stayDuration;
        entry.val = value;
        entry.delete_callback = delete_callback;
        if (is_in_dictionary is 1 or 2) entry.gradient.ColorArray = is_left == (is_in_dictionary == 1) ? s_playerColors : s_enemyColors;
        var label = entry.label;
        label.SceneObject.Active = true;
        label.Transform.LocalScale = new Vector3(LeastScale);
        label.Transform.LocalPosition = Vector3.Zero;
        label.Alpha = 0;
        label.Content = isNumber ? Format(value) : Convert.ToString(obj, CultureInfo.InvariantCulture) ?? "";
        transChange.CallAll(label.Transform);
        entry.initPos = label.Transform.LocalPosition;

        var place = mList.Count;
        while (place > 0 && mList[place - 1].movementStart > entry.movementStart) place--;
        mList.Insert(place, entry);
    }

    bool Merge(float value)
    {
        for (var i = mList.Count - 1; i >= 0; i--)
        {
            var entry = mList[i];
            if (entry.time + MergeSeconds < Clock.Time || entry.val * value <= 0) continue;
            entry.val += value;
            entry.label.Content = Format(entry.val);
            return true;
        }
        return false;
    }

    static string Format(float value) => (value < 0 ? "" : "+") + ((long)MathF.Round(value)).ToString(CultureInfo.InvariantCulture);

    static Color Rgb(int red, int green, int blue) => new(red / 255f, green / 255f, blue / 255f);

    Entry Create()
    {
        var item = entryTemplate.OrNull()?.Copy(Transform) ?? RectTransform.Create("", Transform).SceneObject;
        item.Name = counter.ToString(CultureInfo.InvariantCulture);
        counter++;
        item.Layer = SceneObject.Layer;
        var label = item.GetOrAdd<Text>();
        label.Font = ambigiousFont;
        label.FontSize = fontSize;
        label.FontStyle = fontStyle;
        label.Color = gradienBottom;
        label.Anchor = TextAnchor.MiddleCenter;
        label.HorizontalOverflow = true;
        label.VerticalOverflow = true;
        label.RaycastTarget = false;
        var gradient = item.GetOrAdd<ZVUIGradient>();
        gradient.ColorArray = [gradientTop, gradienBottom];
        item.GetOrAdd<Outline>().EffectColor = effectColor;
        return new Entry(label, gradient);
    }

    protected override void Step()
    {
        if (need_stop) return;

        // A delete callback may add entries, or disable the stack and so empty the list.
        for (var i = mList.Count - 1; i >= 0; i = Math.Min(i, mList.Count) - 1)
        {
            var entry = mList[i];
            entry.elapse += (float)Clock.UnscaledDelta * hud_time_scale;
            var moving = Math.Max(entry.elapse - entry.stay, 0);
            entry.label.Alpha = alphaCurve.Evaluate(moving);
            entry.label.Transform.LocalScale = new Vector3(Math.Max(scaleCurve.Evaluate(moving), LeastScale));
            entry.label.Transform.LocalPosition = entry.initPos
                + (is_horizontal ? Vector3.UnitX : Vector3.UnitY) * offsetCurve.Evaluate(moving);
            if (moving <= duration) continue;
            mList.RemoveAt(i);
            Retire(entry);
            entry.delete_callback?.Invoke();
        }
    }

    void Retire(Entry entry)
    {
        if (entry.label == null) return;
        entry.label.SceneObject.Active = false;
        mUnused.Push(entry);
    }

    protected override void OnEnable() => ambigiousFont = font;

    /// <summary>The entries vanish without their callbacks.</summary>
    protected override void OnDisable()
    {
        foreach (var entry in mList) Retire(entry);
        mList.Clear();
    }
}
