/*
 * Checks the camera's conversions between screen, world and viewport, its LeastAspect setting, the
 * notices around drawing and the choice of the main camera. The expected numbers rest on a screen
 * of 1334 by 750 pixels, with its centre at (667, 375). The conversion tests go from screen to
 * world and back, and compare with the matrices and with the screen ray as independent routes.
 */
using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Testing;
using Xunit;

namespace Engine.Tests.Drawing;

public sealed class CameraTests : Headless
{
    /// <summary>
    /// The camera is moved and turned about all three axes, so that a swapped axis or a forgotten
    /// rotation can't cancel out.
    /// </summary>
    static Camera Add(bool orthographic, Rect viewport)
    {
        var camera = new SceneObject("camera").Add<Camera>();
        camera.Orthographic = orthographic;
        camera.Viewport = viewport;
        camera.Transform.LocalPosition = new Vector3(3, 2, -10);
        camera.Transform.LocalEuler = new Vector3(20, 30, 10);
        return camera;
    }

    static void AssertNear(Vector3 expected, Vector3 actual, float tolerance = 1e-2f) =>
        Assert.True(Vector3.Distance(expected, actual) < tolerance, $"{actual} should be {expected}");

    /// <summary>
    /// Runs both projections with a full and a partial viewport. The partial one spans 333.5 to
    /// 1000.5 pixels across and 375 to 562.5 up, so the corner points lie outside it and must
    /// convert all the same.
    /// </summary>
    [Theory]
    [InlineData(false, 0, 0, 1, 1)]
    [InlineData(true, 0, 0, 1, 1)]
    [InlineData(false, 0.25f, 0.5f, 0.5f, 0.25f)]
    [InlineData(true, 0.25f, 0.5f, 0.5f, 0.25f)]
    public void Points_go_to_the_world_and_back(bool orthographic, float x, float y, float width, float height)
    {
        var camera = Add(orthographic, new Rect(x, y, width, height));
        // System.Numerics multiplies row vectors from the left, so the view matrix comes first.
        var viewProjection = camera.WorldToCamera * camera.Projection;
        foreach (var point in new Vector3[] { new(0, 0, 5), new(700, 400, 1), new(1334, 750, 300) })
        {
            var world = camera.ScreenToWorld(point);
            AssertNear(point, camera.WorldToScreen(world), 0.1f);
            // The distance counts from the camera, along its view.
            Assert.Equal(point.Z, Vector3.Dot(world - camera.Transform.Position, camera.Transform.Forward), 1e-2f);
            // The result matches where the GPU draws the point.
            var clip = Vector4.Transform(world, viewProjection);
            // Dividing by W gives -1 to 1, and (v + 1) / 2 turns that into the 0 to 1 of the
            // viewport. Z is passed on as the distance, not as the clip depth.
            var drawn = camera.ViewportToScreen(new Vector3((clip.X / clip.W + 1) / 2, (clip.Y / clip.W + 1) / 2, point.Z));
            AssertNear(point, drawn, 0.1f);
            var ray = camera.ScreenRay(new Vector2(point.X, point.Y));
            // Measured from the ray's own origin and not from the camera, because orthographic
            // rays start at different points.
            AssertNear(Vector3.Normalize(world - ray.Origin), ray.Direction);
        }
    }

    /// <summary>
    /// In perspective, every pixel at distance 0 falls on the camera's position, and a point beside
    /// the camera has depth 0, which must not become a division by zero. An orthographic view keeps
    /// its width there, so the position belongs to the centre pixel alone.
    /// </summary>
    [Fact]
    public void Distance_zero_is_the_cameras_own_plane()
    {
        var camera = Add(false, new Rect(0, 0, 1, 1));
        AssertNear(camera.Transform.Position, camera.ScreenToWorld(new Vector3(100, 100, 0)));
        Assert.True(float.IsFinite(camera.WorldToScreen(camera.Transform.Position + camera.Transform.Right).X));
        camera.Orthographic = true;
        AssertNear(camera.Transform.Position, camera.ScreenToWorld(new Vector3(667, 375, 0)));
    }

    [Fact]
    public void A_view_that_is_wider_than_the_picture_keeps_its_width()
    {
        var camera = new SceneObject("camera").Add<Camera>();
        var corner = camera.ScreenToWorld(new Vector3(1334, 750, 10));
        // The screen's aspect is 1334 / 750, about 1.78, which is above 1.5, so nothing changes.
        camera.LeastAspect = 1.5f;
        AssertNear(corner, camera.ScreenToWorld(new Vector3(1334, 750, 10)));
        camera.Viewport = new Rect(0, 0, 0.5f, 1);
        camera.LeastAspect = 1334 / 750f;
        // Half the viewport has an aspect of about 0.89, half of what is asked for. The width
        // stays that of the full screen, so the height doubles. Scaling the corner by (1, 2, 1)
        // works because this camera stands unturned at the origin.
        AssertNear(corner * new Vector3(1, 2, 1), camera.ScreenToWorld(new Vector3(667, 750, 10)));
    }

    [Fact]
    public void Notices_of_one_camera_do_not_stop_the_others()
    {
        Expect("pop");
        var cameras = new Camera[4];
        for (var i = 0; i < cameras.Length; i++)
        {
            cameras[i] = Add(false, new Rect(0, 0, 1, 1));
            cameras[i].Depth = i;
        }
        var drawn = new List<Camera>();
        // While the first camera is about to draw, it destroys the next one and throws. The first
        // then never reports Drawn, the second is gone, and the cameras with depth 2 and 3 must
        // still follow in order.
        void Before(Camera camera)
        {
            if (camera != cameras[0]) return;
            cameras[1].SceneObject.DestroyNow();
            throw new InvalidOperationException("pop");
        }
        Camera.Drawing += Before;
        Camera.Drawn += drawn.Add;
        Frame();
        // The events are static, so handlers left behind would outlive this test. Removing
        // drawn.Add works because delegates with the same target and method are equal.
        Camera.Drawing -= Before;
        Camera.Drawn -= drawn.Add;
        Assert.Equal(cameras[2..], drawn);
    }

    /// <summary>
    /// Without a tagged camera Main is null. It also follows a change of Active, so it can't be a
    /// value that is fixed once. The empty viewports play no part in the choice.
    /// </summary>
    [Fact]
    public void The_main_camera_is_the_first_active_one_with_its_tag()
    {
        Assert.Null(Camera.Main);
        Camera first = Add(false, default), second = Add(false, default);
        first.SceneObject.Tag = Tag.MainCamera;
        second.SceneObject.Tag = Tag.MainCamera;
        Assert.Same(first, Camera.Main);
        first.SceneObject.Active = false;
        Assert.Same(second, Camera.Main);
    }
}
