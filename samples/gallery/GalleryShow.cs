using Client.Story.Graph;
using Engine;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using ZorvGame;
using static Samples.Sight;

namespace Samples;

/// <summary>
/// Watches the playthrough, and saves a picture of each window, story node and moment of battle into "gallery" in the data folder.
/// On a manual clock it draws only the frames that it saves; tools/pictures.sh runs it so.
/// </summary>
sealed class GalleryShow : Behaviour
{
    /// <summary>
    /// How long after its beginning a window or story node is photographed, in seconds: it has eased in, and isn't pressed yet.
    /// </summary>
    const double Settling = 0.7;

    static readonly (string Name, double Seconds, Func<bool> HasCome)[] s_moments =
    [
        ("hand", Settling, static () => Part("Guide", "hole") != null),
        ("upgrade", 2, static () => Part("City", "timer") != null),
        ("meadow", 0.2, static () => TownSteps.IsMeadowClear),
        ("hero", 1.2, static () => HeroPhotoMgr.Instance?.curPhoto?.m_boneEnt != null),
        ("battle-loading", 1, static () => Engine.Scenes.Scene.Find("panel_init/panel") is { ActiveInHierarchy: true }),
        ("battle", 8, static () => IsFightingOn(1)),
        ("battle-bridge", 8, static () => IsFightingOn(11)),
        ("battle-reeds", 8, static () => IsFightingOn(12)),
        ("battle-forest", 8, static () => IsFightingOn(13)),
        ("battle-chief", 8, static () => IsFightingOn(14)),
        ("battle-camp", 8, static () => IsFightingOn(2)),
        ("cutscene", 2, static () => CMonsterMgr.GetBoss() != null && TimelineManager.Instance.isPlaying),
        ("boss-talk", 2, static () => Impatience.Talk != null),
        ("skill-guide", Settling, static () => Impatience.ForcedGuide != null),
        ("boss", 3, static () => CMonsterMgr.GetBoss() != null && !TimelineManager.Instance.isPlaying && BattleSteps.HasControls),
        ("camp", Settling, static () => Part("World", "card") != null),
        ("march", 2.5, static () => Part("World", "march") != null),
        ("card-battle", 6, static () => Part("Cards", "clock") != null),
    ];

    /// <summary>The real time at which each picture is due; infinity once it is taken.</summary>
    readonly Dictionary<string, double> _due = [];

    int _count;

    public static string Folder => Path.Combine(Folders.Data, "gallery");

    protected override void Awake()
    {
        Directory.CreateDirectory(Folder);
        Graphics.SkipsDrawing = Clock.IsManual;
    }

    protected override void OnDestroy() => Graphics.SkipsDrawing = false;

    protected override void Step()
    {
        foreach (var window in Road.Windows()) Expect(window.ToLowerInvariant(), Settling);
        foreach (var node in StoryGameMgr.Instance?.curGraph?.Running ?? []) Expect("story-" + node.Id.Replace(' ', '-'), Settling);
        foreach (var (name, seconds, hasCome) in s_moments)
            if (!_due.ContainsKey(name) && hasCome()) Expect(name, seconds);

        var ready = _due.Where(static picture => picture.Value <= Clock.RealTime).Select(static picture => picture.Key).ToArray();
        if (ready is []) return;
        if (Graphics.SkipsDrawing)
        {
            Graphics.SkipsDrawing = false;          // a screenshot repeats the last frame, so that one must be drawn
            return;
        }
        Screenshot.Save(Path.Combine(Folder, $"{++_count:00}-{ready[^1]}.png"));
        foreach (var name in ready) _due[name] = double.PositiveInfinity;
        Graphics.SkipsDrawing = Clock.IsManual;
    }

    static bool IsFightingOn(int mapId) => BattleControlModule.Current?.IsShow() == true && CMapMgr.Get()?.m_sceneId == mapId;

    void Expect(string name, double seconds) => _due.TryAdd(name, Clock.RealTime + seconds);
}
