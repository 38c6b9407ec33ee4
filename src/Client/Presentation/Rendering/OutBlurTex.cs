using Client.Diagnostics;
using Client.Resources.Pools;
using Engine.Drawing;
using Engine.Drawing.Pipeline;
using Engine.Objects;

namespace Client.Presentation.Rendering;

/// <summary>The tool that softens the city's fog and sand masks. Its settings come from its template. Main thread only.</summary>
sealed class OutBlurTex : Behaviour
{
    const string Template = "UI/Prefab/Kawase_Blur_Tools";

    /// <summary>As an argument, this stands for the tool's own radius or number of passes.</summary>
    const int Own = -1;

    static OutBlurTex? instance;
    static SceneObject? Root;

    /// <summary>The source of OutTex and OutTex2.</summary>
    [Setting] public Texture? srcTex;

    /// <summary>Draws a texture unchanged.</summary>
    [Setting] public Material? unlitMat;

    /// <summary>Its passes 0 and 1 are the two halves of one GPU blur step.</summary>
    [Setting] public Material? mat;

    [Setting] public float _BlurRadius;
    [Setting] public int _Iteration = 4;
    [Setting] public int _Iteration2 = 2;

    /// <summary>Creates the tool at the first call. Null if its template can't be loaded at once; the next call then tries again.</summary>
    public static OutBlurTex? GetInstance()
    {
        if (instance.IsAlive()) return instance;
        UnInit();
        var root = new SceneObject("OutBlurTool");
        Root = root;
        ResMgr.LoadObject(Template, loaded =>
        {
            if (root.IsAlive()) instance = (loaded as SceneObject)?.Copy(root.Transform).Get<OutBlurTex>();
        });
        if (instance is null) UnInit();
        return instance;
    }

    public static void UnInit()
    {
        Root?.DestroyNow();
        Root = null;
        instance = null;
    }

    /// <summary>Blurs on the CPU, at least once. Each pass transposes the mask, so an even number keeps its orientation.</summary>
    /// <param name="blurR">If odd, red is blurred as well as green.</param>
    public void GenerateSDFTex2(Texture srcTex, Texture destTex, float radius, int interation, int blurR)
    {
        if (!GenerateSDF.CanBlur(srcTex, destTex)) return;
        if (radius == Own) radius = _BlurRadius;
        GenerateSDF.GenerateSDFTex2(srcTex, destTex, radius, blurR);
        for (var pass = 1; pass < (interation == Own ? _Iteration : interation); pass++)
        {
            GenerateSDF.GenerateSDFTex2(destTex, destTex, radius, blurR);
            destTex.Wrap = TextureWrap.Clamp;
        }
        destTex.Upload();
    }

    /// <summary>Blurs on the GPU, and reads the result back.</summary>
    public void GenerateSDFTex(Texture srcTex, Texture destTex, float radius, int interation)
    {
        if (radius == Own) radius = _BlurRadius;
        if (interation == Own) interation = _Iteration;
        Debuger.LogRoutineError($"[OutBlurTex]mat1的shader名字为:{mat?.Shader.Name}  radiusValue:{radius}");
        Debuger.LogRoutineError($"[OutBlurTex] unlitMat Shader为:{unlitMat?.Shader.Name}");
        Debuger.LogRoutineError($"[OutBlurTex] interation为:{interation}");
        BlurOnGpu(srcTex, destTex, radius, interation);
    }

    /// <summary>Shows srcTex, blurred on the GPU, on the object's mesh.</summary>
    public void OutTex() => BlurOnGpu(srcTex!, ShowNewTexture(), _BlurRadius, _Iteration);

    /// <summary>Shows srcTex, blurred on the CPU, on the object's mesh.</summary>
    public void OutTex2() => GenerateSDFTex2(srcTex!, ShowNewTexture(), 0.3f, 1 + _Iteration2, blurR: 1);

    Texture ShowNewTexture()
    {
        var source = srcTex ?? throw new InvalidOperationException($"'{SceneObject.Path}' has no srcTex to blur");
        var texture = new Texture(source.Width, source.Height, PixelFormat.RgbaFloat);
        Require<MeshRenderer>().SharedMaterial!.Values.SetTexture("_MainTex", texture);
        return texture;
    }

    void BlurOnGpu(Texture source, Texture destination, float radius, int steps)
    {
        var result = RenderTexture.Rent(source.Width, source.Height, format: PixelFormat.RgbaFloat);
        var halfway = RenderTexture.Rent(source.Width, source.Height, format: PixelFormat.RgbaFloat);
        mat?.Values.SetFloat("_BlurRadius", radius);
        Blitter.Blit(source, result, unlitMat);
        for (var i = 0; mat != null && i < steps; i++)
        {
            Blitter.Blit(result, halfway, mat, 0);
            Blitter.Blit(halfway, result, mat, 1);
        }
        result.Read();
        for (var y = 0; y < Math.Min(source.Height, destination.Height); y++)
            for (var x = 0; x < Math.Min(source.Width, destination.Width); x++) destination.SetPixel(x, y, result.GetPixel(x, y));
        destination.Upload();
        result.Return();
        halfway.Return();
    }
}
