/*
 * Checks what rays meet: the exact point, normal and distance for boxes, capsules and meshes under
 * scale and rotation, then the order and filtering of several hits, and last a polygon's inside.
 * The shared rays start at z = -10 and run along +Z, so the distance of a hit is its z plus 10.
 * Colliders stay in the scene within a test, so each shape is moved away or destroyed before the
 * next is cast at.
 */
using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Rays;
using Testing;
using Xunit;

namespace Engine.Tests.Rays;

public class RayTests : Headless
{
    static readonly Vector3 s_back = -Vector3.UnitZ;

    static T Put<T>(float z, string name = "thing") where T : Collider, new()
    {
        var item = new SceneObject(name).Add<T>();
        item.Transform.Position = new Vector3(0, 0, z);
        return item;
    }

    /// <summary>
    /// A miss leaves the hit at its default value, which is why the tests compare with default or
    /// look for a null collider.
    /// </summary>
    static RayHit Cast(float x = 0, float y = 0, int layers = RayCast.UsualLayers, float distance = float.PositiveInfinity)
    {
        RayCast.First(new Ray(new Vector3(x, y, -10), Vector3.UnitZ), out var hit, distance, layers);
        return hit;
    }

    [Fact]
    public void Shapes_are_met_where_they_stand()
    {
        var box = Put<BoxCollider>(0);
        box.Transform.LocalScale = new Vector3(2, 2, 4);
        Assert.Equal(new RayHit(new Vector3(0.5f, 0, -2), s_back, 8, box), Cast(0.5f));
        Assert.False(RayCast.First(new Ray(new Vector3(0, 0, -10), Vector3.Zero), out _));
        box.Transform.Euler = new Vector3(0, 45, 0);            // an edge 2 wide and one 4 long: the near corner lies at 3/√2
        // The near corner has x = (1 - 2)/√2 = -√0.5, so this ray runs right at it.
        Assert.Equal(10 - 3 / MathF.Sqrt(2), Cast(-MathF.Sqrt(0.5f)).Distance, 0.001f);
        box.Transform.Position = new Vector3(9, 0, 0);
        Assert.Equal(default, Cast());

        var rod = Put<CapsuleCollider>(0);
        rod.Transform.LocalScale = new Vector3(2, 3, 1);        // radius 1, from -3 to 3
        Assert.Equal(new RayHit(new Vector3(0, 1, -1), s_back, 9, rod), Cast(0, 1));
        Assert.Equal((new Vector3(-1, -3, -1), new Vector3(1, 3, 1)), (rod.Bounds.Min, rod.Bounds.Max));
        // The round end has its centre at y = 3 - 1 = 2. At 0.6 above it the surface lies √(1 -
        // 0.36) = 0.8 in front, so the distance is 10 - 0.8.
        var end = Cast(0, 2.6f);                                // 0.6 above the centre of the round end
        Assert.Equal(9.2f, end.Distance, 0.0001f);
        Assert.True(Vector3.Distance(new Vector3(0, 0.6f, -0.8f), end.Normal) < 0.0001f);
        Assert.Null(Cast(0, 3.1f).Collider);
        // The larger scale across the axis sets the radius, now 3 of y instead of 2 of x. A height
        // of 2 is less than twice 1.5, so no straight part is left.
        rod.Axis = Axis.Z;                                      // radius 1.5, height 2 becomes a ball
        Assert.Equal(8.5f, Cast().Distance);
        rod.DestroyNow();

        var mesh = new Mesh { Positions = [new(0, 0, 0), new(0, 1, 0), new(1, 0, 0)], Triangles = [0, 1, 2] };
        mesh.Upload();
        var sheet = Put<MeshCollider>(1);
        Assert.Equal(default, Cast());
        sheet.Mesh = mesh;
        sheet.Transform.LocalScale = new Vector3(4, 4, -1);
        Assert.Equal(default, Cast(1, 1));                      // mirrored, so the ray meets its back face
        sheet.Transform.LocalScale = new Vector3(4, 4, 1);
        // The scaled triangle holds points whose x + y is at most 4: 1 + 1 is inside, 2.1 + 2.1
        // below is not.
        Assert.Equal(new RayHit(new Vector3(1, 1, 1), s_back, 11, sheet), Cast(1, 1));
        Assert.Equal(default, Cast(2.1f, 2.1f));
    }

    [Fact]
    public void Hits_come_by_distance_layer_and_switch()
    {
        // They are made out of order, so that sorted hits can't come from the order of creation.
        var all = new[] { 5f, 1, 8, 3 }.Select(z => Put<BoxCollider>(z, $"at {z}")).ToArray();
        var ray = new Ray(new Vector3(0, 0, -10), Vector3.UnitZ);
        string Names(IEnumerable<RayHit> hits) => string.Join(", ", hits.Select(h => h.Collider!.Name));
        Assert.Equal("at 1, at 3, at 5, at 8", Names(RayCast.All(ray)));
        var few = new RayHit[3];
        Assert.Equal(3, RayCast.Fill(ray, few));
        Assert.Equal("at 1, at 3, at 5", Names(few));
        // The ray ends at z = 3. The box at 3 begins at 2.5 and is met, the one at 5 begins at 4.5
        // and is not.
        Assert.Equal("at 1, at 3", Names(RayCast.All(ray, 13)));
        // Not the collider that contains the ray's start.
        Assert.Equal("at 5, at 8", Names(RayCast.All(ray with { Origin = new Vector3(0, 0, 3) })));

        // "at 1" leaves the usual layers and "at 3" is switched off, while "at 5" stays in the
        // results although it is a trigger.
        all[1].SceneObject.Layer = Layers.IgnoredByRays;
        all[3].Enabled = false;
        all[0].IsTrigger = true;
        Assert.Equal("at 5, at 8", Names(RayCast.All(ray)));
        Assert.Equal("at 1", Cast(layers: 1 << Layers.IgnoredByRays).Collider!.Name);
        all[0].SceneObject.Active = false;
        all[2].SceneObject.DestroyNow();
        Assert.Empty(RayCast.All(ray));
    }

    [Fact]
    public void A_polygon_knows_its_inside()
    {
        var area = new SceneObject("area").Add<PolygonArea>();
        area.Points = [new(0, 0), new(2, 0), new(2, 2), new(1, 0.5f), new(0, 2)];
        area.Transform.Position = new Vector3(10, 0, 5);
        area.Transform.LocalScale = new Vector3(2);
        // Contains takes world places: this one is (0.1, 1.5) in the area's own measure, left of
        // the notch. The last point below would be inside if it were taken as local.
        Assert.True(area.Contains(new Vector2(10.2f, 3)));
        Assert.False(area.Contains(new Vector2(12, 1.5f)));     // in the notch
        Assert.False(area.Contains(new Vector2(1, 0.2f)));
    }
}
