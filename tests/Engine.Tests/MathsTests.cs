using System.Numerics;
using Xunit;

namespace Engine.Tests;

public class MathsTests
{
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(30, 40, 50)]
    [InlineData(350, 200, 10)]
    [InlineData(90, 30, 0)]
    [InlineData(270, 30, 0)]
    [InlineData(0, 180, 0)]
    public void Euler_angles_come_back(float x, float y, float z)
    {
        var angles = Maths.ToEuler(Maths.FromEuler(new Vector3(x, y, z)));
        Assert.True(Vector3.Distance(angles, new Vector3(x, y, z)) < 0.05f, angles.ToString());
    }

    [Fact]
    public void Turning_about_y_leads_from_forward_to_right()
    {
        var turned = Vector3.Transform(Vector3.UnitZ, Maths.FromEuler(new Vector3(0, 90, 0)));
        Assert.True(Maths.Same(Vector3.UnitX, turned));
        foreach (var direction in new Vector3[] { new(1, 2, 3), new(0, 1, 0), new(0, -1, 0), new(0, 0, -1) })
        {
            var ahead = Vector3.Transform(Vector3.UnitZ, Maths.LookRotation(direction, Vector3.UnitY));
            Assert.True(Vector3.Distance(Vector3.Normalize(direction), ahead) < 1e-5f);
        }
    }

    [Theory]
    [InlineData("#f80", "ff8800ff")]
    [InlineData("#f808", "ff880088")]
    [InlineData("#102030", "102030ff")]
    [InlineData("#10203040", "10203040")]
    [InlineData("Orange", "ffa500ff")]
    [InlineData("#12345", null)]
    [InlineData("#-123456", null)]
    [InlineData("pale", null)]
    public void Colours_are_read(string text, string? rgba)
    {
        Assert.Equal(rgba != null, Color.TryParse(text, out var color));
        Color32 c = color;
        Assert.Equal(rgba ?? "00000000", $"{c.R:x2}{c.G:x2}{c.B:x2}{c.A:x2}");
    }
}
