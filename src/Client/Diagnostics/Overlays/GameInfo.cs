/*
 * Draws a window of live figures in immediate mode. OnGui handles the toggle and, while the window
 * is open, draws the lines that Lines builds from the values Sample stored last. Sample is called
 * only from there, so a closed window forces no collections. Step counts frames whether the window
 * is open or not, so the frame rate is current as soon as it opens.
 */
using Engine;
using Engine.Devices;
using Engine.Frames;
using Engine.Objects;
using Engine.UI.Immediate;
using ZorvGame;

namespace Client.Diagnostics.Overlays;

/// <summary>
/// The developer window: memory, and the fight game's resources and entities. While it is open it forces garbage collections.
/// </summary>
sealed class GameInfo : Behaviour
{
    const float SampleInterval = 0.2f;          // seconds

    static readonly GuiStyle m_style = new(Color.White, 24);

    // The last sample, in bytes.
    public long m_usedHeapSize, m_monoHeapSize, m_monoUsedSize, m_totalReservedMemory, m_TotalAllocatedMemory, m_totalUnusedReservedMenory;

    string m_curLoadRes = "", m_curUnLoadRes = "", m_dynamicEntity = "", m_cacheEntity = "", m_effectInfo = "", m_mtInfo = "";
    FrameRateMeter _meter;
    Rect windowRect = new(20, 20, 1300, 900);
    float fSample, scrollPosition;
    bool m_openWin;

    /// <summary>The seconds over which the frame rate is averaged.</summary>
    [Setting] public float updateInterval { get; set; } = 0.5f;

    /// <summary>
    /// A struct field starts zeroed, without running its initializers. Without this line the first
    /// interval would be measured from the clock's zero and not from now.
    /// </summary>
    protected override void FirstStep() => _meter = new FrameRateMeter();

    protected override void Step() => _meter.Count(updateInterval);

    protected override void OnGui()
    {
        m_openWin = Gui.Toggle(new Rect(10, 10, 400, 100), m_openWin, "打开调试界面");
        if (!m_openWin) return;
        // fSample grows only while the window is open. If each call adds 0.016 s, it stands at
        // 0.208 after 13 calls and the 14th takes a sample. Until the first sample the memory
        // figures read 0.
        if (fSample > SampleInterval) Sample();
        fSample += (float)Clock.UnscaledDelta;
        // The position is carried over in windowRect, while the size follows the screen on each
        // call: 1280 x 720 gives about 866 x 600.
        windowRect = Gui.BeginWindow(windowRect with { Width = Screen.Width * 1300 / 1920, Height = Screen.Height * 900 / 1080 }, "开发者面板",
            Color.Black.WithAlpha(0.85f));
        Gui.BeginScrollView(new Rect(0, 0, Screen.Width * 1280 / 1920, Screen.Height * 880 / 1080), scrollPosition);
        foreach (var line in Lines()) Gui.StackedLabel(line, m_style);
        scrollPosition = Gui.EndScrollView();
        Gui.EndWindow();
    }

    IEnumerable<string> Lines()
    {
        yield return FormattableString.Invariant($"FPS: {_meter.Rate:f2}");
        yield return "帧序号：" + GameServerManager.Instance.Context.currentFrameIndex;
        // Shifting by 20 divides by 1,048,576 and drops the fraction: 157,810,688 bytes, or 150.5
        // MB, show as 150MB.
        yield return $"应用程序使用堆大小: {m_usedHeapSize >> 20}MB";
        yield return $"mono堆栈大小: {m_monoHeapSize >> 20}MB";
        yield return $"mono托管代码使用的大小(GC TotalMemory): {m_monoUsedSize >> 20}MB";
        yield return " ";
        yield return "mono游戏总内存: " + CustomMath.GetSize(m_totalReservedMemory);
        yield return "mono已分配的内存: " + CustomMath.GetSize(m_TotalAllocatedMemory);
        yield return "mono未分配(临时)的内存: " + CustomMath.GetSize(m_totalUnusedReservedMenory);
        yield return " ";
        yield return "正在使用的资源：" + m_curLoadRes;
        yield return "正在卸载的资源：" + m_curUnLoadRes;
        yield return "所有实体：" + m_dynamicEntity;
        yield return "缓存实体：" + m_cacheEntity;
        yield return "特效对象：" + m_effectInfo;
        yield return "mt对象：" + m_mtInfo;
    }

    /// <summary>
    /// Memory is read first because it needs no fight game. Without one the method returns early,
    /// and the resource and entity texts keep their previous values.
    /// </summary>
    void Sample()
    {
        fSample = 0;
        m_usedHeapSize = MemoryUse.HeapInUse;
        m_monoHeapSize = MemoryUse.HeapSize;
        // Forces a collection before it counts, whereas the two heap values above are read before
        // that collection.
        m_monoUsedSize = GC.GetTotalMemory(forceFullCollection: true);
        m_totalReservedMemory = MemoryUse.Reserved;
        m_TotalAllocatedMemory = MemoryUse.Allocated;
        m_totalUnusedReservedMenory = m_totalReservedMemory - m_TotalAllocatedMemory;
        if (ResourceFactory.Instance == null) return;           // the fight game hasn't started
        m_curLoadRes = ResourceFactory.Instance.GetLoadResource();
        m_curUnLoadRes = ResourceFactory.Instance.GetUnLoadResource();
        m_dynamicEntity = EntityMgr.Instance.GetDynamicEntityInfo();
        m_cacheEntity = EntityMgr.Instance.GetCahceEntityInfo();
        m_effectInfo = CEffectMgr.Instance.GetEffectInfo();
        m_mtInfo = CViewObjectMgr.GetMtInfo();
    }
}
