using System.Numerics;
using Client.Common;
using Engine.Drawing.Lines;
using Engine.Objects;

namespace Client.City.Ground;

/// <summary>
/// The line from a dragged token's origin to the token, with one bend. Its points are in the parent's space, so the object must sit at its
/// parent's origin. A "breath" lets the line grow from start to end in steps.
/// </summary>
sealed class CityTokenDragLineController : Behaviour
{
    /// <summary>
    /// The least time between two steps, in seconds. CallLater doesn't repeat at an interval of 0, which would leave the line half drawn.
    /// </summary>
    const float ShortestStep = 0.001f;

    /// <summary>Shows the second, stronger line over the first.</summary>
    public bool strongType;

    readonly Vector3[] positions = new Vector3[3];
    LineRenderer line_renderer = null!, strong_line_renderer = null!;
    Transform pos1_trans = null!, pos2_trans = null!, pos3_trans = null!, top_trans = null!;
    Transform? from_trans, to_trans;
    float radius, ny, breath_eff_time;
    int breath_index, max_breath_index;

    bool IsBound => from_trans != null && to_trans != null;

    protected override void Awake()
    {
        line_renderer = Require<LineRenderer>("Line (1)");
        strong_line_renderer = Require<LineRenderer>("Line (2)");
        pos1_trans = Require<Transform>("pos1");
        pos2_trans = Require<Transform>("pos2");
        pos3_trans = Require<Transform>("pos3");
        top_trans = Require<Transform>("Top");
        line_renderer.PointCount = positions.Length;
        strong_line_renderer.PointCount = positions.Length;
    }

    /// <param name="radius">How far before the end the line bends.</param>
    /// <param name="ny">The bend's height, as a factor on the end's.</param>
    /// <param name="breath_eff_time">The length of a breath in seconds.</param>
    /// <param name="max_breath_index">The number of steps in a breath.</param>
    public void Init(Transform? trans1, Transform? trans2, float radius, float ny, float breath_eff_time, int max_breath_index)
    {
        from_trans = trans1;
        to_trans = trans2;
        this.radius = radius;
        this.ny = ny;
        this.breath_eff_time = breath_eff_time;
        this.max_breath_index = Math.Max(max_breath_index, 1);
        breath_index = this.max_breath_index;
        ShowLine(true);
    }

    public void UnInit()
    {
        CancelBreathEff();
        from_trans = null;
        to_trans = null;
        ShowLine(false);
    }

    public void SetStrongType(bool flag) => strongType = flag;

    public void SetBreathEff()
    {
        if (!IsBound) return;
        breath_index = 0;
        top_trans.SceneObject.Active = true;
        CancelCalls(nameof(BreathUpdate));
        CallLater(nameof(BreathUpdate), 0, MathF.Max(breath_eff_time / max_breath_index, ShortestStep));
    }

    public void CancelBreathEff()
    {
        breath_index = max_breath_index;
        top_trans.SceneObject.Active = false;
        CancelCalls(nameof(BreathUpdate));
    }

    public void CalLineRendererPos()
    {
        if (!IsBound) return;
        Vector3 from = InParent(from_trans!), to = InParent(to_trans!);
        positions[0] = from;
        positions[1] = to with { Y = to.Y * ny } + ((from - to) with { Y = 0 }).NormalizedOrZero() * radius;
        positions[2] = to;
    }

    public void BreathUpdate()
    {
        if (++breath_index >= max_breath_index) CancelBreathEff();
        CalLineRendererPos();
        var start = positions[0];
        var bend = positions[1];
        var end = positions[2];
        var toBend = Vector3.Distance(start, bend);
        var reached = (toBend + Vector3.Distance(bend, end)) * breath_index / max_breath_index;
        var (passed, next, beyond) = reached < toBend ? (start, bend, reached) : (bend, end, reached - toBend);
        var head = passed + (next - passed).NormalizedOrZero() * beyond;
        line_renderer.SetPoints([start, passed, head]);
        PlaceMarkers(start, passed, breath_index == max_breath_index ? head : passed);
        top_trans.LocalPosition = head;
        strong_line_renderer.SceneObject.Active = false;
    }

    protected override void Step()
    {
        if (!IsBound || breath_index < max_breath_index) return;
        CalLineRendererPos();
        line_renderer.SetPoints(positions);
        PlaceMarkers(positions[0], positions[1], positions[2]);
        strong_line_renderer.SceneObject.Active = strongType;
        if (strongType) strong_line_renderer.SetPoints(positions);
    }

    Vector3 InParent(Transform end) => Transform.Parent?.ToLocal(end.Position) ?? end.Position;

    void PlaceMarkers(Vector3 first, Vector3 second, Vector3 third)
    {
        pos1_trans.LocalPosition = first;
        pos2_trans.LocalPosition = second;
        pos3_trans.LocalPosition = third;
    }

    void ShowLine(bool shown)
    {
        pos3_trans.SceneObject.Active = shown;
        pos2_trans.SceneObject.Active = shown;
        pos1_trans.SceneObject.Active = shown;
        line_renderer.SceneObject.Active = shown;
        top_trans.SceneObject.Active = false;
        strong_line_renderer.SceneObject.Active = false;
    }
}
