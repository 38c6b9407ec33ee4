/*
 * Builds the river bank and moves the camera between its overview and a single exhibit. Build must
 * come first: it places the rig, loads the ground and gives each exhibit a stand with a collider
 * and its models. ExhibitAt finds an exhibit by that stand, and Choose records it and sends the
 * rig there. Step turns the figures' stands and leaves the buildings still. Loaded objects are
 * used straight after the call that loads them, so the loads must call back before they return.
 */
using System.Numerics;
using Client.Presentation.Rendering;
using Client.Resources.Pools;
using Engine;
using Engine.Animating;
using Engine.Drawing;
using Engine.Drawing.Lighting;
using Engine.Drawing.Lines;
using Engine.Frames;
using Engine.Objects;
using Engine.Rays;
using Engine.Tweens;

namespace Samples;

/// <summary>The river bank with the whole cast and all buildings, loaded from their bundles, and the camera that looks at them.</summary>
sealed class LookStage : Behaviour
{
    const string OwnBundle = "ui/model/look";
    /// <summary>
    /// The height at which a figure stands on its turntable. It fits all sizes, because the
    /// turntable is scaled in width and depth but not in height.
    /// </summary>
    const float TableHeight = 0.102f;

    static readonly Vector3 s_overview = new(0, 8.4f, -17.3f), s_overviewAngles = new(15.5f, 0, 0);

    /// <summary>
    /// The time at which Build ended; the turntables count from it, so they start at their resting
    /// angle.
    /// </summary>
    double _start;

    /// <summary>
    /// Name is also the name of the model to load. The order matters to LookShow, which takes
    /// Figures[3] for the skill when no figure is chosen.
    /// </summary>
    public Exhibit[] Figures { get; } =
    [
        new("archer", "Archer", -8.5f, -0.4f, 900, Yaw: -12),
        new("herbalist", "Herbalist", -6.75f, -0.8f, 900, Yaw: -8),
        new("shield_bearer", "Shield bearer", -5, -1, 900, Yaw: -12),
        new("firework_maker", "Firework maker", -3.25f, -0.9f, 900, Yaw: -16),
        new("ferryman", "Ferryman", -1.5f, -0.6f, 900, Yaw: -18),
        new("raider", "Raider", 2.3f, -0.7f, 600, Yaw: 22),
        new("slinger", "Slinger", 4.05f, -1, 600, Yaw: 24),
        new("keg_runner", "Keg runner", 5.8f, -1, 600, Yaw: 48, Clip: "walk"),
        new("bowman", "Bowman", 3.1f, 2.2f, 600, Yaw: 20),
        new("door_bearer", "Door bearer", 5.2f, 2.2f, 600, Yaw: 26),
        new("drummer", "Drummer", 2.9f, 5.3f, 600, Yaw: 30),
        new("brute", "Brute", 5.2f, 5.6f, 600, Size: 1.3f, Yaw: 20),
        new("dumpling", "Dumpling", 8, 5.9f, 1500, Size: 1.6f, Yaw: 18),
        new("helmsman", "Skarn", 0.2f, 5.8f, 1500, Size: 1.4f, Yaw: 10),
        new("chief", "Raiders' chief", 8.5f, 0.2f, 1500, Size: 2, Yaw: 28),
        new("fisher", "Fisher", -9.6f, 5.2f, 400, Yaw: -20),
        new("farmer", "Farmer", -7.3f, 5.2f, 400, Yaw: -15),
        new("baker", "Baker", -5, 5.2f, 400, Yaw: -10, Clip: "cheer"),
        new("worker", "Worker", -2.7f, 5.2f, 400, Yaw: -30, Clip: "work"),
    ];

    /// <summary>
    /// Each name, with _1, _2 or _3 after it, is the name of a model in the buildings' bundle.
    /// </summary>
    public Exhibit[] Buildings { get; } =
    [
        new("ferry_house", "Ferry house", -15.4f, 14, 1200, Yaw: -8),
        new("sawmill", "Sawmill", -9.9f, 16.5f, 1200, Yaw: 2),
        new("hall", "Hall", -3, 15.5f, 1200, Yaw: 12),
        new("market", "Market", 3.7f, 14.4f, 1200, Yaw: -12),
        new("barracks", "Barracks", 9.7f, 16.4f, 1200, Yaw: -4),
        new("quarry", "Quarry", 15.4f, 14.6f, 1200, Yaw: 8),
    ];

    /// <summary>Marks the exhibit that is brought close.</summary>
    [Setting] public LineRenderer Ring { get; set; } = null!;

    public Camera Camera => URPBaseCamera.GetInstance()!.GetCamera();

    /// <summary>Null in the overview.</summary>
    public Exhibit? Chosen { get; private set; }

    /// <summary>The camera's parent. It is moved, and the camera below it is shaken.</summary>
    Transform Rig => Camera.Transform.Parent!;

    /// <summary>The bundles must be on the device.</summary>
    public void Build()
    {
        // On a screen narrower than 16 to 9 the view gets taller, so that the whole row stays in it.
        var fieldOfView = 2 * MathF.Atan(0.3346f * MathF.Max(1, 1.77f / Camera.Aspect)) * Maths.RadiansToDegrees;
        // At 16 to 9 or wider this is about 37 degrees. At 4 to 3 the tangent grows by 1.77 /
        // 1.333, about 1.33, which gives about 48 degrees.
        Camera.FieldOfView = fieldOfView;
        Camera.Near = 1;
        Camera.Far = 200;
        Rig.Position = s_overview;
        Rig.Euler = s_overviewAngles;
        Surroundings.Fog = true;
        Surroundings.FogRange = (38, 130);
        Load(OwnBundle, "bank", Transform);
        AnimatorController? poses = null;
        // The loop below reads poses at once. If the loaded object is no AnimatorController, the
        // figures get null.
        ResMgr.LoadObject(OwnBundle, loaded => poses = loaded as AnimatorController, "poses");
        foreach (var figure in Figures) AddFigure(figure, poses);
        foreach (var building in Buildings)
        {
            AddStand(building, 2.3f, 5);
            for (var level = 1; level <= 3; level++)
                building.Models.Add(Load("ui/model/buildings", $"{building.Name}_{level}", building.Stand));
            building.ShowLevel(3);
        }
        // Forty points, 9 degrees apart, on a circle of radius 0.86: the first at (0, 0, 0.86),
        // the eleventh at (0.86, 0, 0). The start is not repeated at the end.
        Ring.Points = [.. Enumerable.Range(0, 40).Select(i => new Vector3(float.SinPi(i / 20f), 0, float.CosPi(i / 20f)) * 0.86f)];
        _start = Clock.Time;
    }

    /// <summary>Loads a model of a bundle that is on the device.</summary>
    public static Transform Load(string bundle, string name, Transform parent)
    {
        Transform? model = null;
        ResMgr.LoadPrefab(bundle, (_, loaded) => model = loaded, null, parent.SceneObject, name);
        // Reached with null when the load gave nothing or has not called back yet; both count as a
        // missing model.
        return model ?? throw new InvalidOperationException($"The bundle '{bundle}' gave no model '{name}'");
    }

    /// <summary>
    /// Null when the ray hits nothing, or something that is not a stand.
    /// </summary>
    public Exhibit? ExhibitAt(Vector2 point) =>
        RayCast.First(Camera.ScreenRay(point), out var hit)
            ? Figures.Concat(Buildings).FirstOrDefault(exhibit => exhibit.Stand == hit.Collider!.Transform)
            : null;

    /// <summary>Brings an exhibit close; null goes back to the overview.</summary>
    public void Choose(Exhibit? exhibit)
    {
        Chosen = exhibit;
        // Only figures get the ring; it is hidden for buildings and in the overview.
        Ring.SceneObject.Active = exhibit?.Animator != null;
        var place = s_overview;
        var angles = s_overviewAngles;
        if (exhibit != null)
        {
            Ring.Transform.Position = exhibit.Place;
            Ring.Transform.LocalScale = new Vector3(exhibit.Size);
            // The height of the point looked at, and the distance from it. Figures scale both: the
            // chief, of size 2, gets 1.8 and 10.8.
            var (height, distance) = exhibit.Animator == null ? (2.6f, 15) : (0.9f * exhibit.Size, 5.4f * exhibit.Size);
            // Buildings and the figures behind the front row, with Z above 1, are seen more
            // steeply, over those before them.
            angles = new Vector3(exhibit.Animator == null || exhibit.Z > 1 ? 24 : 11, 0, 0);
            // Goes up to the point looked at, then back along the view. For the hall at (-3, 0,
            // 15.5), 15 back at 24 degrees gives about (-3, 8.7, 1.8).
            place = exhibit.Place + Vector3.UnitY * height - Vector3.Transform(Vector3.UnitZ, Maths.FromEuler(angles)) * distance;
        }
        // A move still under way would pull the rig against the new one.
        Tween.KillAllOf(Rig);
        Rig.TweenPosition(place, 0.7f).SetEase(Ease.InOutCubic);
        Rig.TweenRotation(angles, 0.7f).SetEase(Ease.InOutCubic);
    }

    /// <summary>The turntables linger while the figures face the camera.</summary>
    protected override void Step()
    {
        // The speed goes with 1 - cos(turn): zero when the figure is back at its resting angle,
        // greatest when it faces away. A round takes 2π / 0.3, about 21 seconds.
        var turn = (float)(Clock.Time - _start) * 0.3f;
        // Before Build there are no stands, and nothing is set.
        foreach (var figure in Figures)
            figure.Stand?.LocalEuler = new Vector3(0, 180 + figure.Yaw + (turn - MathF.Sin(turn)) * Maths.RadiansToDegrees, 0);
    }

    void AddFigure(Exhibit figure, AnimatorController? poses)
    {
        // The stand comes first, because the turntable and the model are loaded below it.
        AddStand(figure, 0.6f * figure.Size, 2.1f * figure.Size);
        Load(OwnBundle, "turntable", figure.Stand).LocalScale = new Vector3(figure.Size, 1, figure.Size);
        ResMgr.LoadModel(figure.Name, (_, loaded) =>
        {
            figure.Models.Add(loaded ?? throw new InvalidOperationException($"There is no figure '{figure.Name}'"));
        }, null, figure.Stand.SceneObject);
        // Relies on the callback above having added the model; otherwise the list is empty and
        // this throws.
        figure.Models[0].LocalPosition = new Vector3(0, TableHeight, 0);
        figure.Animator = figure.Models[0].SceneObject.Add<Animator>();
        figure.Animator.Controller = poses;
        // The fraction of X sets where the clip starts, so neighbours are out of step: the archer
        // at 8.5 starts at 0.5, the herbalist at 6.75 at 0.75.
        figure.Animator.Play(figure.Clip, normalizedTime: MathF.Abs(figure.X) % 1);
    }

    void AddStand(Exhibit exhibit, float radius, float height)
    {
        exhibit.Stand = new SceneObject(exhibit.Name, Transform).Transform;
        exhibit.Stand.LocalPosition = exhibit.Place;
        // With a yaw of 0, half a turn makes the exhibit face the overview camera. For figures,
        // Step goes on from this angle.
        exhibit.Stand.LocalEuler = new Vector3(0, 180 + exhibit.Yaw, 0);
        var collider = exhibit.Stand.SceneObject.Add<CapsuleCollider>();
        collider.Radius = radius;
        collider.Height = height;
        // Raised by half its height, so that the capsule reaches from the ground up to height.
        collider.Center = new Vector3(0, height / 2, 0);
    }
}
