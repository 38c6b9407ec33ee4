using Client.Common;
using Client.Presentation.Quality;
using Engine;
using Engine.Content;
using Engine.Drawing;
using Engine.Drawing.Pipeline;

namespace Client.Presentation.Rendering;

/// <summary>The switches through which scripts and compiled code drive the render features. Main thread only.</summary>
static class PostProcessingManager
{
    const string FeatureList = "Config/render_features";

    /// <summary>Kept for scripts; the client doesn't read it.</summary>
    public static int maxOverdraw;

    /// <summary>Null before Init; the setters then do nothing.</summary>
    public static PipelineSettings? universalRenderPipelineAsset;

    public static RenderFeature? m_RenderXray;

    /// <summary>The cameras of which the next one to draw is grabbed.</summary>
    public static List<Camera> NeedKawaseCameras = [];

    /// <summary>The request number of the current grab.</summary>
    public static int KawaseCountIndex;

    /// <summary>Gets the request number, and true if the grab was made or false if another request replaced it.</summary>
    public static Callback<int, bool>? FinishCallback;

    /// <summary>Kept for scripts; the client never calls it.</summary>
    public static Callback<int, bool>? FinishCacheCallback;

    // Scripts use these fields as well as the properties below.
    public static bool m_OpenKawaseGrab, m_NeedCache, m_OpenRadialGrab, m_OpenPlannrShadow;
    public static string? m_ViewName;

    /// <summary>Whether a blurred grab is wanted.</summary>
    public static bool OpenKawaseGrab { get => m_OpenKawaseGrab; set => m_OpenKawaseGrab = value; }

    /// <summary>Whether the next grab is to be cached under ViewName.</summary>
    public static bool NeedCache { get => m_NeedCache; set => m_NeedCache = value; }

    public static string? ViewName { get => m_ViewName; set => m_ViewName = value; }

    /// <summary>Whether the radial blur runs.</summary>
    public static bool OpenRadialGrab { get => m_OpenRadialGrab; set => m_OpenRadialGrab = value; }

    /// <summary>Whether planar shadows are drawn.</summary>
    public static bool OpenPlannrShadow { get => m_OpenPlannrShadow; set => m_OpenPlannrShadow = value; }

    /// <summary>True from a grab's request until it is made or stopped.</summary>
    internal static bool IsGrabPending => OpenKawaseGrab && NeedKawaseCameras.Count > 0;

    public static void Init()
    {
        OpenRadialGrab = false;
        ForgetGrab();
        var pipeline = Graphics.Pipeline;
        universalRenderPipelineAsset = pipeline;
        if (pipeline.Features.Count == 0) ReadFeatures(pipeline);
        foreach (var feature in pipeline.Features)
        {
            if (feature.Name != "RenderXray") continue;
            m_RenderXray = feature;
            feature.Active = false;
        }
    }

    static void ReadFeatures(PipelineSettings pipeline)
    {
        try
        {
            var list = BuiltIn.Load<TextAsset>(FeatureList) ?? throw new FormatException("there is no such resource");
            pipeline.Features.AddRange(RenderFeature.ReadList(list.Bytes,
                typeof(PlanarShadowRenderFeature), typeof(CustomRefractionFeature), typeof(KawaseGrabPassFeature), typeof(BloomFeature),
                typeof(RadialBlurFeature)));
        }
        catch (FormatException e)
        {
            Log.Error("drawing", $"'{FeatureList}' can't be read, so there are no shadows or screen effects: {e.Message}");
        }
    }

    // ---- the pipeline's settings

    /// <summary>Does nothing.</summary>
    public static void SetXRay(bool flag) { }

    /// <summary>Does nothing.</summary>
    public static void SetOutLine(bool flag) { }

    /// <summary>Only high-level devices get the texture.</summary>
    public static void SetOpaqueTexture(bool flag) => universalRenderPipelineAsset?.OpaqueTexture = flag && DeviceManager.IsHighLevel();

    /// <summary>Only high-level devices get the texture.</summary>
    public static void SetDepthTexture(bool flag) => universalRenderPipelineAsset?.DepthTexture = flag && DeviceManager.IsHighLevel();

    public static void SetMainLightMode(int mode) => universalRenderPipelineAsset?.MainLightMode = mode;

    // ---- the blurred grab behind windows

    public static bool CameraNeedGrab(Camera camera) => NeedKawaseCameras.Contains(camera);

    /// <summary>
    /// Asks for a blurred copy of the picture as "_GrabPassTexture". It replaces an open request, but keeps that one's cameras.
    /// </summary>
    public static void StartGrabKawasePic(Camera[] cameras, int index, Callback<int, bool>? callback)
    {
        var replaced = FinishCallback;
        FinishCallback = null;
        replaced.CallAll(KawaseCountIndex, false);
        NeedKawaseCameras.AddRange(cameras);
        FinishCallback = callback;
        KawaseCountIndex = index;
        OpenKawaseGrab = true;
    }

    /// <summary>The request is forgotten before its callback runs, so that the callback can start the next one.</summary>
    public static void FinishGrabKawasePic()
    {
        var callback = FinishCallback;
        ForgetGrab();
        callback?.Invoke(KawaseCountIndex, true);
    }

    /// <summary>Cancels the grab of this number without calling its callback.</summary>
    public static void StopGrabKawasePic(int countIndex)
    {
        if (countIndex == KawaseCountIndex) ForgetGrab();
    }

    public static void StartCacheKawasePic(string viewName)
    {
        NeedCache = true;
        ViewName = viewName;
    }

    /// <summary>Does nothing.</summary>
    public static void FinishCacheKawasePic(string viewName) { }

    static void ForgetGrab()
    {
        OpenKawaseGrab = false;
        FinishCallback = null;
        NeedKawaseCameras.Clear();
    }
}
