using Client.Presentation.Rendering;
using Client.Resources.Pools;
using Engine;
using Engine.Drawing;
using Engine.Objects;
using Engine.Scenes;
using Testing;
using Xunit;

namespace Client.Tests.Presentation;

public sealed class MaskBlurTests : Headless
{
    /// <summary>
    /// At radius 0.5 the weights are 1/4 for the centre, 1/8 for each side and 1/16 for each corner. Greens are in 256ths, by rows.
    /// </summary>
    [Theory]
    [InlineData(1, new[] { 48, 16, 0, 96, 32, 0, 48, 16, 0 })]
    [InlineData(2, new[] { 50, 60, 50, 25, 30, 25, 5, 6, 5 })]
    public void Each_pass_blurs_and_transposes(int passes, int[] greens)
    {
        var mask = new Texture(3, 3, PixelFormat.RgbaFloat);
        mask.SetPixel(1, 0, new Color(1, 1, 0));
        new SceneObject("tool").Add<OutBlurTex>().GenerateSDFTex2(mask, mask, 0.5f, passes, blurR: 0);
        Assert.Equal(greens, Enumerable.Range(0, 9).Select(i => (int)(mask.GetPixel(i % 3, i / 3).G * 256)));
        Assert.Equal(1, (passes == 1 ? mask.GetPixel(0, 1) : mask.GetPixel(1, 0)).R);
    }

    [Theory]
    [InlineData(4, 3)]
    [InlineData(80, 80)]
    public void A_mask_of_the_wrong_size_stays_as_it_is(int width, int height)
    {
        Expect("can't be blurred");
        var mask = new Texture(width, height);
        mask.SetPixel(1, 0, Color.White);
        new SceneObject("tool").Add<OutBlurTex>().GenerateSDFTex2(mask, mask, 0.5f, 3, blurR: 1);
        Assert.Equal(Color.White, mask.GetPixel(1, 0));
    }

    [Theory]
    [InlineData(0, new[] { 0f, 0, 0, 0 })]
    [InlineData(2, new[] { 1, 0.75f, 0.25f, 0 })]
    public void The_distance_field_runs_from_outside_to_inside(int inside, float[] greens)
    {
        var mask = new Texture(4, 1, PixelFormat.RgbaFloat);
        for (var x = 0; x < inside; x++) mask.SetPixel(x, 0, Color.White);
        GenerateSDF.GenerateSDFTex(mask, mask, 3);
        Assert.Equal(greens, Enumerable.Range(0, 4).Select(x => mask.GetPixel(x, 0).G));
    }

    [Fact]
    public void The_tool_comes_with_the_update_and_a_failed_load_leaves_nothing()
    {
        Allow("kawase_blur_tools");
        ResMgr.Init();
        Assert.Null(OutBlurTex.GetInstance());
        Assert.Null(Scene.Find("OutBlurTool"));

        StartSampleServer();
        UpdateAssets();
        Assert.Equal("Screen/MaskBlur", OutBlurTex.GetInstance()!.mat!.Shader.Name);
        OutBlurTex.UnInit();
        Assert.Null(Scene.Find("OutBlurTool"));
    }
}
