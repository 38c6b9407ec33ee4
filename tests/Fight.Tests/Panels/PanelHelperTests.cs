using System.Numerics;
using Client.Fight.UI.Numbers;
using Client.UI.Framework;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Xunit;
using ZorvGame;

namespace Fight.Tests.Panels;

/// <summary>Behaviours for panels that the sample battle's own panels don't use.</summary>
public sealed class PanelHelperTests : RunningBattleTest
{
    [Fact]
    public void A_grey_marker_follows_a_spot_and_gets_its_colours_back()
    {
        var marker = RectTransform.Create("marker", Controls.Transform).SceneObject;
        var hidden = RectTransform.Create("hidden", marker.Transform).SceneObject.Add<Image>();
        hidden.SceneObject.Active = false;
        var plain = hidden.Material;
        var gray = UIGray.Get(marker);
        gray.SetGray(true, isActive: false);
        gray.SetShader(eBtnEffectTpye.None);
        Assert.NotSame(plain, hidden.Material);
        Assert.False(marker.Get<CanvasGroup>()!.BlocksRaycasts);
        gray.SetGrayButActive(false);
        Assert.Same(plain, hidden.Material);

        var follower = marker.Add<UIFollowTarget>();
        var camera = CameraMgr.Instance.m_cam;
        var spot = new SceneObject("spot", camera.Transform).Transform;
        spot.LocalPosition = new Vector3(2, 1, 10);
        follower.target = spot;
        follower.gameCamera = camera;
        follower.uiCamera = ZVUIManager.uiCamera;
        Seconds(1);
        Assert.InRange(Vector2.Distance(camera.WorldToScreen(spot.Position).AsVector2(), ScreenPoint(marker.Transform)), 0, 1);
    }
}
