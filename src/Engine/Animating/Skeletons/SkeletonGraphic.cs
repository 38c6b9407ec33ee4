using Engine.Frames;
using Engine.Objects;
using Engine.UI.Meshes;

namespace Engine.Animating.Skeletons;

/// <summary>A 2D skeleton in a window. It draws nothing itself: its colour is multiplied into the graphics below it.</summary>
public sealed class SkeletonGraphic : Graphic
{
    /// <summary>The parts that are tinted now, each with the colour that it has without the tint.</summary>
    readonly List<(Graphic Part, Color Plain)> _tinted = [];
    SkeletonPlayer? _player;

    public SkeletonGraphic() => RaycastTarget = false;

    [Setting] public AnimationClip[] Animations { get; set; } = [];
    [Setting] public string StartingAnimation { get; set; } = "";
    [Setting] public bool StartingLoop { get; set; }

    public SkeletonPlayer Player => _player ?? StartAnew();

    /// <summary>Replaces the player, and with it its listeners, by one that plays the starting animation.</summary>
    public SkeletonPlayer StartAnew()
    {
        _player = new SkeletonPlayer(Transform, Animations);
        _player.SetAnimation(StartingAnimation, StartingLoop);
        return _player;
    }

    protected override void OnPopulateMesh(MeshBuilder mesh) { }

    internal override void Animate()
    {
        foreach (var (part, plain) in _tinted)
            if (part != null) part.Color = plain;
        _tinted.Clear();
        Player.Advance((float)Clock.Delta);
        if (IsDestroyed || Color == Color.White) return;
        using var parts = PooledList<Graphic>.Rent();
        SceneObject.GetAllBelow(parts.Items);
        foreach (var part in parts.Items)
        {
            if (part == this) continue;
            _tinted.Add((part, part.Color));
            part.Color *= Color;
        }
    }
}
