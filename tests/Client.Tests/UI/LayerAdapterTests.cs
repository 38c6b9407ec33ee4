/*
 * Checks how ZVUILayerAdapter gives canvases and particle effects below a window their sorting
 * order and layer. The constructor builds a window at depth 1000 with a canvas and an effect below
 * it and adapts both, so each test starts from orders 1040 and 1044. The tests then move parts to
 * other windows, change depths or hide windows, and read back the orders and layers that result.
 * Where a message is due, Expect comes before the call that causes it.
 */
using Client.UI.Framework;
using Client.UI.Widgets;
using Engine.Drawing;
using Engine.Objects;
using Engine.Particles;
using Engine.UI;
using Xunit;

namespace Client.Tests.UI;

public sealed class LayerAdapterTests : UITest
{
    readonly ZVUIWindow _window;
    readonly Canvas _nested;
    readonly ParticleEmitter _sparks;

    /// <summary>A canvas at step 2, and below it particles whose author gave them order 3.</summary>
    public LayerAdapterTests()
    {
        _window = Window("Shop", 1000);
        _nested = Box("nested", _window.Transform).SceneObject.Add<Canvas>();
        _nested.SortingOrder = 2;
        _sparks = new SceneObject("sparks", _nested.Transform).Add<ParticleEmitter>();
        _sparks.SortingOrder = 3;
        // The authored orders 2 and 3 are set before this call, which replaces them with 1040 and
        // 1044.
        ZVUILayerAdapter.AdaptEffect(_nested.Transform, 0);
    }

    (int, int) Orders => (_nested.SortingOrder, _sparks.SortingOrder);

    [Fact]
    public void Canvases_and_effects_follow_the_depth()
    {
        Assert.Equal(((1040, 1044), "1", Layers.UI), (Orders, _sparks.SortingLayer, _sparks.SceneObject.Layer));
        // The second call replaces the first offset instead of adding to it: one step of 20 takes
        // 1044 to 1064, where two would give 1084.
        ZVUILayerAdapter.AdaptEffect(_sparks.Transform, 1);
        ZVUILayerAdapter.AdaptEffect(_sparks.Transform, 1);
        Assert.Equal((1040, 1064), Orders);
        // This offset does add to the 1 set above: at depth 2000 the effect gets 2044 plus three
        // steps of 20, which is 2104. The depth also has to arrive while the window is inactive.
        ZVUILayerAdapter.AdaptEffectChildrenOffsetOrder(_nested.Transform, 2);
        _window.SceneObject.Active = false;
        _window.Depth = 2000;
        Assert.Equal((2040, 2104), Orders);

        // Without its entry the canvas keeps 2040 when the window goes on to 3000.
        ZVUILayerAdapter.RemoveSortEntryByTransform(_nested.Transform);
        _window.Depth = 3000;
        Assert.Equal(2040, _nested.SortingOrder);
        Expect("single_panel=\"t\"】：Shop_uiwindow/nested/sparks");
        ZVUILayerAdapter.AdaptEffectChildrenOffsetOrder(_sparks.Transform, 1);
    }

    [Fact]
    public void An_effect_with_its_own_canvas_is_as_hidden_as_the_window_that_it_joins()
    {
        var other = Window("Bag").SceneObject.GetOrAdd<ZVUILayerAdapter>().Transform;
        ZVUIWindow.SetAdaptLayerShow(other, false);
        // The hidden window comes first and the shown one second, so the hidden layer must be both
        // put on and taken off again.
        foreach (var window in (Transform[])[other, _window.Transform])
        {
            _nested.Transform.SetParent(window);
            ZVUILayerAdapter.AdaptEffect(_nested.Transform, 0);
            Assert.Equal((window.SceneObject.Layer, window.SceneObject.Layer), (_nested.SceneObject.Layer, _sparks.SceneObject.Layer));
        }
    }

    [Fact]
    public void An_effect_below_an_unregistered_canvas_of_a_hidden_window_is_hidden()
    {
        var other = Window("Bag").SceneObject.GetOrAdd<ZVUILayerAdapter>().Transform;
        // The panel itself is not passed to AdaptEffect, so the effect has to find the hidden
        // state in the window above it.
        var panel = Box("panel", other).SceneObject.Add<Canvas>();
        ZVUIWindow.SetAdaptLayerShow(other, false);
        _sparks.Transform.SetParent(panel.Transform);
        ZVUILayerAdapter.AdaptEffect(_sparks.Transform, 0);
        Assert.Equal(ZVUIWindow.GetUIHideLayer(), _sparks.SceneObject.Layer);
    }

    [Fact]
    public void The_windows_own_canvas_keeps_its_depth()
    {
        _sparks.Transform.SetParent(_window.Transform);
        ZVUILayerAdapter.AdaptEffect(_window.Transform, 0);
        // Depths rise and fall here; the canvas must end on the last depth itself, with nothing
        // accumulated, and the effect 4 above it.
        foreach (var depth in (int[])[2000, 5000, 3000]) _window.Depth = depth;
        Assert.Equal((3000, 3004), (_window.SortingOrder, _sparks.SortingOrder));
    }

    [Fact]
    public void Too_large_an_override_stays_below_the_next_window()
    {
        Expect("特效(sparks/sparks)的sortingOrder大于窗口间隔(1000)");
        // 1044 plus 1000 steps of 20 would be 21044. The order is held at 1999, one below a window
        // at 2000, and the limit moves along with the depth.
        ZVUILayerAdapter.AdaptEffect(_sparks.Transform, 1000);
        Assert.Equal(1999, _sparks.SortingOrder);
        _window.Depth = 2000;
        Assert.Equal(2999, _sparks.SortingOrder);
    }

    [Fact]
    public void Saved_entries_take_the_order_of_the_window_that_they_are_copied_into()
    {
        var other = Window("Mail", 4000);
        ZVUILayerAdapter.GetAdapter(other.Transform);
        // The copied parts carry 1040 and 1044, worked out for the first window, and must end up
        // at 4040 and 4044 instead of counting those as authored orders.
        var copy = _nested.SceneObject.Copy(other.Transform);
        Assert.Equal((4040, 4044), (copy.Get<Canvas>()!.SortingOrder, copy.GetBelow<Renderer>()!.SortingOrder));
        copy.DestroyNow();
        // Nothing is asserted after this: the depth change only has to get past the destroyed copy
        // without failing.
        other.Depth = 5000;
    }

    [Fact]
    public void A_pooled_effect_belongs_to_the_window_that_adapted_it_last()
    {
        var other = Window("Mail", 4000);
        _sparks.Transform.SetParent(other.Transform);
        ZVUILayerAdapter.AdaptEffect(_sparks.Transform, 0);
        // The constructor adapted the effect for this window, yet hiding it must leave the effect
        // alone now that the other window has adapted it.
        ZVUIWindow.SetAdaptLayerShow(_window.Transform, false);
        other.Depth = 5000;
        Assert.Equal((Layers.UI, 5004), (_sparks.SceneObject.Layer, _sparks.SortingOrder));
    }

    [Fact]
    public void Parts_vanish_and_return_with_the_window()
    {
        var root = _window.Transform;
        var model = new SceneObject("model", root);
        var bone = new SceneObject("bone", model.Transform);
        var camera = new SceneObject("camera", root).Add<Camera>();
        ZVUILayerAdapter.AdaptModelTrans(model.Transform);
        ZVUILayerAdapter.AdaptModelCamera(camera);
        // With a layer that is not the window's, the effect is passed over by the temporary hide
        // and show, while the lasting ones below overwrite the 19.
        _sparks.SceneObject.Layer = 19;
        int shown = Layers.UI, hidden = ZVUIWindow.GetUIHideLayer(), away = ZVUIWindow.GetUIHideTempLayer();
        (int, int, int, int, bool) State() =>
            (root.SceneObject.Layer, _nested.SceneObject.Layer, _sparks.SceneObject.Layer, bone.Layer, camera.Enabled);

        ZVUIWindow.SetAdaptLayerTempShow(root, false);
        Assert.Equal((away, away, 19, away, false), State());
        ZVUIWindow.SetAdaptLayerTempShow(root, true);
        Assert.Equal((shown, shown, 19, shown, true), State());
        // No temporary hide precedes the next show, so a camera switched off by hand stays off.
        camera.Enabled = false;
        ZVUIWindow.SetAdaptLayerTempShow(root, true);
        Assert.False(camera.Enabled);

        ZVUIWindow.SetAdaptLayerShow(root, false);
        // A temporary show must not undo a lasting hide.
        ZVUIWindow.SetAdaptLayerTempShow(root, true);
        Assert.Equal((hidden, hidden, hidden, hidden, false), State());
        // The lasting show turns the camera on, although it was already off before the hide.
        ZVUIWindow.SetAdaptLayerShow(root, true);
        Assert.Equal((shown, shown, shown, shown, true), State());
    }
}
