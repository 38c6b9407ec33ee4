/*
 * Shows memory and battery figures on a panel that is copied from a built-in template when first
 * needed, then switched on and off. CreateInstance puts the component on an object that survives
 * scene switches, and DestoryInstance removes it. Step does the rest: it reads the input, makes
 * the panel through MakePanel, and refreshes the text at intervals while the panel is visible.
 */
using System.Numerics;
using Client.App;
using Client.Diagnostics.Statistics;
using Client.Script;
using Client.UI.Framework;
using Engine;
using Engine.Devices;
using Engine.Frames;
using Engine.Inputs;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Texts;

namespace Client.Diagnostics.Overlays;

/// <summary>
/// A panel with the process's memory and the battery. While Const.PROFILE_REPORT is set, the End key or three fingers show and hide it.
/// </summary>
sealed class MemoryDebugger : Behaviour
{
    const float MemRefreshInterval = 2;         // seconds

    static MemoryDebugger? instance;

    bool showDebug;
    SceneObject? DPResPanel;
    Text MemInfoText = null!;
    float MemRefreshRemain;
    int PSS_mem;                                // the highest reading, in MB
    int LstTouchCount;

    public static void CreateInstance()
    {
        // The check makes repeated calls harmless: they keep the existing component.
        if (instance == null) instance = new SceneObject(nameof(MemoryDebugger)) { SurvivesSceneSwitch = true }.Add<MemoryDebugger>();
    }

    public static void DestoryInstance()
    {
        if (instance != null) instance.SceneObject.Destroy();
        instance = null;
    }

    protected override void Step()
    {
        if (!Const.PROFILE_REPORT) return;
        // Three fingers toggle only on the step where the count becomes 3. Touch counts of 2, 3, 3
        // toggle once, so a held touch doesn't make the panel flicker. The last count must
        // therefore be stored after this test.
        if (Input.KeyDown(Key.End) || Input.Touches.Length == 3 && LstTouchCount != 3) showDebug = !showDebug;
        LstTouchCount = Input.Touches.Length;
        if (showDebug && DPResPanel == null) MakePanel();
        if (DPResPanel == null) return;
        DPResPanel.Active = showDebug;
        if (!showDebug) return;
        // Starts at 0, so the first visible step refreshes at once. The countdown stands still
        // while the panel is hidden.
        MemRefreshRemain -= (float)Clock.UnscaledDelta;
        if (MemRefreshRemain > 0) return;
        MemRefreshRemain = MemRefreshInterval;
        DPResPanel.Get<Canvas>()!.Camera = ZVUIManager.uiCamera;        // a reload makes a new one
        var current = ProfileMgr.GetInstance().GetMemKB() / 1024;
        // Only readings taken here count, so a peak reached while the panel is hidden goes
        // unnoticed. After 300 and then 250, PSS shows 300 and TotalMem 250.
        PSS_mem = Math.Max(PSS_mem, current);
        MemInfoText.Content =
            $"PSS:{PSS_mem}MB \n TotalMem:{current}MB \n LuaMem:{LuaManager.GetLuaMem() / 1024}MB \n "
                + $"MonoHeapSize:{MemoryUse.HeapSize >> 20}MB \n "
            + $"MonoUsedSize:{MemoryUse.HeapInUse >> 20}MB \n TotalAllocatedMemory:{MemoryUse.Allocated >> 20}MB \n "
            + $"TotalReservedMemory:{MemoryUse.Reserved >> 20}MB"
            + $"\n电量:{Host.Window.Battery.Percent}";
    }

    void MakePanel()
    {
        // Without the template DPResPanel stays null, and Step tries again on its next run while
        // showDebug is set.
        if (BuiltIn.Load<SceneObject>(nameof(DPResPanel)) is not { } template) return;
        DPResPanel = template.Copy(Transform);
        MemInfoText = DPResPanel.Transform.Find("panel/MemInfo")!.Get<Text>()!;
        MemInfoText.SceneObject.Active = true;

        // The template also has room for the bundle counts, which this panel doesn't show.
        var panel = MemInfoText.RectTransform.Parent as RectTransform;
        var lines = MemInfoText.RectTransform;
        panel!.SizeDelta = panel.SizeDelta with { Y = lines.SizeDelta.Y };
        lines.AnchoredPosition = new Vector2(0, -16);
    }

    protected override void OnDestroy()
    {
        // The panel is made only on demand, so there may be none to destroy.
        if (DPResPanel != null) DPResPanel.Destroy();
    }
}
