using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Meshes;

namespace Client.UI.Framework;

/// <summary>Lets pointers hit an element only inside a mask, which need not be one of its ancestors.</summary>
sealed class RectMask2DEventProxy : Behaviour, IHitFilter
{
    [Setting] public RectMask? mask;

    public bool IsRaycastLocationValid(Vector2 point, Camera? camera) => mask == null || mask.IsRaycastLocationValid(point, camera);
}
