using Engine.Drawing;
using Engine.Drawing.Shaders;
using Engine.Drawing.Skinning;
using Engine.Objects;
using Engine.UI.Meshes;
using Xunit;

namespace Client.Tests.UI.Facade;

/// <summary>The facade's material operations differ mostly in where they write, which decides who sees the change.</summary>
public sealed class ShaderValueTests : UITest
{
    [Theory]
    [InlineData("SetMaterialInt(stage, '_Area', 7)", "wall.block")]
    [InlineData("SetMaterialVector4(stage, '_Area', Vector4(7, 0, 0, 0))", "wall.own0")]
    [InlineData("SetAllMaterialFloat(stage, '_Area', 7)", "wall.block figure.block")]
    [InlineData("SetMaterialPropertyBlockFloat(stage, '_Area', 7)", "wall.block")]
    [InlineData("TweenAllMaterialFloat(stage, '_Area', 7, 1)", "wall.block0 wall.block1")]
    [InlineData("TweenAllMaterialFloat_SharedMaterial(stage, '_Area', 7, 1)", "stone moss skin")]
    [InlineData("TweenAllMaterialFloat_old(stage, '_Area', 7, 0)", "wall.own0 wall.own1 figure.own0")]
    [InlineData("TweenAllMaterialFloatNew(stage, '_Area', 7, 1, 1)", "wall.own0 wall.own1 figure.own0")]
    [InlineData("SetAllMaterialKeyWord(stage, 'WET', true)", "wall.own0 figure.own0")]
    [InlineData("SetAllMaterialvariant(stage, 'WET', true)", "wall.own0 figure.own0")]
    [InlineData("EnableMaterialPropertyOrigin(stage, 'WET', true)", "stone skin")]
    [InlineData("EnableAllMaterialPropertyOrigin(stage, 'WET', true)", "stone moss skin")]
    [InlineData("TweenSpecifiedMaterialFade(stage, 0, 1, 1)", "wall.own1")]
    [InlineData("TweenSpecifiedMaterialFade_SharedMaterial(stage, 0, 1, 0)", "stone skin")]
    [InlineData("MatrerialDOColor(stage:Find('wall'), '#ffffff00', '_Color', 1)", "stone")]
    [InlineData("TweenSkinMaterialPropertyBlockColor(stage, '_Color', Color(1, 0, 0, 1), Color(1, 1, 1, 0), 1, 1)", "figure.own0")]
    [InlineData("SetImageMaterialFloat(stage, '_Area', 7)", "banner.own plain.own hidden.own")]
    [InlineData("SetTextureMaterialFloat(stage, '_Area', 7)", "cloth")]
    [InlineData("TweenImageMaterialFloat(stage:Find('banner'), '_Area', 7, 1)", "cloth")]
    [InlineData("TweenImageMaterialFloat(stage:Find('plain'), '_Area', 7, 0)", "plain.own")]
    [InlineData("GlideGradientValue(stage:Find('plain'), 0, 7, 1)", "plain.own")]
    public void A_value_lands_only_where_its_operation_says(string call, string places)
    {
        Material stone = Make("stone", "Sprites/Default"), moss = Make("moss", "Sprites/Default"), skin = Make("skin", "Models/Lit"),
            cloth = Make("cloth", "UI/Default");
        var stage = Box("stage", Root);
        var wall = new SceneObject("wall", stage).Add<MeshRenderer>();
        var figure = new SceneObject("figure", stage).Add<SkinnedRenderer>();
        Image[] images = [.. ((string[])["banner", "plain", "hidden"]).Select(name => Box(name, stage).SceneObject.Add<Image>())];
        var hidden = images[2].SceneObject.Add<SpriteRenderer>();
        wall.SharedMaterials = [stone, moss];
        figure.SharedMaterial = skin;
        images[0].Material = cloth;
        hidden.SceneObject.Active = false;
        Start();
        Run("stage = ZVUIManager.root:Find('stage') ZVUINew." + call);
        Frames(5, seconds: 0.25);

        Material[] shared = [stone, moss, skin, cloth, Graphic.DefaultMaterial, Material.Sprite];
        var changed = shared.Where(material => IsChanged(material.Values)).Select(material => material.Name).ToList();
        foreach (var renderer in (Renderer[])[wall, figure, hidden])
        {
            if (IsChanged(renderer.Properties)) changed.Add(renderer.Name + ".block");
            for (var slot = 0; slot < renderer.MaterialCount; slot++)
            {
                if (IsChanged(renderer.PropertiesAt(slot)) && !IsChanged(renderer.Properties)) changed.Add($"{renderer.Name}.block{slot}");
                if (IsChangedCopy(renderer.SharedMaterialAt(slot))) changed.Add($"{renderer.Name}.own{slot}");
            }
        }
        changed.AddRange(images.Where(image => IsChangedCopy(image.Material)).Select(image => image.Name + ".own"));
        Assert.Equal(places, string.Join(' ', changed));

        bool IsChangedCopy(Material? material) => material != null && !shared.Contains(material) && IsChanged(material.Values);
    }

    static Material Make(string name, string shader) => new(Shader.Find(shader)!) { Name = name };

    /// <summary>Every row ends on the number 7, on its keyword, or on a transparent colour.</summary>
    static bool IsChanged(ValueSet values) =>
        (values.TryGet("_Area", out var number) || values.TryGet("_GradientValue", out number)) && number.Float == 7
        || values.TryGet("keyword WET", out _)
        || values.TryGet("_Color", out var color) && color.Color.A == 0;
}
