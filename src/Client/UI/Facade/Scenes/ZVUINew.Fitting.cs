using System.Numerics;
using Client.Common;
using Client.Diagnostics;
using Client.UI.Framework;
using Client.UI.Widgets;
using Engine.Drawing;
using Engine.Objects;
using Engine.Particles;
using Engine.Rays;
using Engine.UI.Layout;

namespace Client.UI.Facade;

// Fitting models and pictures between two markers of a window, and sorting them with the window.
static partial class ZVUINew
{
    /// <summary>Stretches a rectangle between two corner markers.</summary>
    public static void AdjustTextureByPoint(Transform? texture_trans, Transform top_left, Transform bottom_right)
    {
        var size = SpanOf(top_left, bottom_right);
        var middle = (top_left.LocalPosition + bottom_right.LocalPosition) / 2;
        if (texture_trans == null)
        {
            Debuger.LogError("[AdjustTextureTrans Error] texture_trans is null");
            return;
        }
        texture_trans.LocalScale = Vector3.One;
        SetImgSize((int)size.X, (int)size.Y, texture_trans);
        texture_trans.LocalPosition = middle with { Z = texture_trans.LocalPosition.Z };
    }

    /// <summary>Scales a sketch that is 256 wide to the width between the markers.</summary>
    public static void AdjustSketch(Transform? trans, Transform top_left, Transform bottom_right) =>
        GetTrans(trans)?.LocalScale *= SpanOf(top_left, bottom_right).X / 256;

    /// <summary>
    /// Scales a model that has a collider to the width between the markers, and moves it back far enough to clear the window.
    /// The objects of move_trans_list go twice as far, behind it.
    /// </summary>
    public static void AdjustModel(Transform? model, Transform top_left, Transform bottom_right, Transform?[]? move_trans_list = null)
    {
        const float modelWidth = 1.47f;
        const int depthStep = 500, effectOrder = 1000;
        var size = SpanOf(top_left, bottom_right);
        if (model == null || model.Get<Collider>() == null) return;
        Debuger.LogRoutineError(
            FormattableString.Invariant($"bottom_right: {bottom_right.LocalPosition}  top_left: {top_left.LocalPosition}"));
        Debuger.LogRoutineError(FormattableString.Invariant($"width: {size.X} height: {size.Y}"));

        model.LocalScale *= size.X / modelWidth;
        var depth = ((int)(model.LocalScale.X / depthStep) + 1) * depthStep;
        model.LocalPosition = new Vector3(0, 0, depth);
        foreach (var emitter in Each<ParticleEmitter>(model, Reach.Active)) emitter.SortingOrder = effectOrder;
        Find<Renderer>(FindTrans(model, "Plane_model", include_unactive: true))?.SortingOrder = effectOrder;
        ScaleParticles(model.WorldScale.X, model);
        foreach (var behind in move_trans_list ?? [])
            if (behind != null) behind.LocalPosition = behind.LocalPosition with { Z = 2 * depth };
    }

    /// <summary>The rotation is in degrees.</summary>
    public static void AdjustModelProperty(Transform t, Vector3 localPosition, Vector3 localRotation, Vector3 localScale)
    {
        t.LocalPosition = localPosition;
        t.LocalEuler = localRotation;
        t.LocalScale = localScale;
    }

    /// <summary>
    /// Finds or creates a child of the target that stands at its window's position. A negative index makes it the last sibling.
    /// </summary>
    public static Transform? CreateRenderTextureRoot(string name, Transform? trans, string? path = null, int siblingIndex = -1)
    {
        if (GetTransOrLog(trans, path) is not { } target) return null;
        if (target.Find(name) is not { } root)
        {
            root = RectTransform.Create(name, target);
            SetLayer(target.SceneObject.Layer, root);
        }
        root.Position = (ZVUIUtils.FindNameEnding(root, ZVUIManager.WINDOW_END) ?? root.Parent!).Position;
        SetSiblingIndex(Math.Max(siblingIndex, -1), root);
        return root;
    }

    /// <summary>Makes an effect sort with its window, this far above the window's own order.</summary>
    public static void AdaptEffectLayer(int overrideOrder, Transform? trans, string? path = null)
    {
        if (GetTransOrLog(trans, path) is { } target) ZVUILayerAdapter.AdaptEffect(target, overrideOrder);
    }

    public static void AdaptEffectChildrenOffsetOrder(int offsetOrder, Transform? trans, string? path = null)
    {
        if (GetTransOrLog(trans, path, nameof(AdaptEffectLayer)) is { } target)
            ZVUILayerAdapter.AdaptEffectChildrenOffsetOrder(target, offsetOrder);
    }

    public static void AdaptModelTrans(Transform? trans, string? path = null)
    {
        if (GetTarget(trans, path) is { } target) ZVUILayerAdapter.AdaptModelTrans(target);
    }

    static Vector2 SpanOf(Transform first, Transform second) => Vector2.Abs((first.LocalPosition - second.LocalPosition).AsVector2());
}
