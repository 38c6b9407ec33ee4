/*
 * Shows live figures about the bundle loader on an on-screen panel, for debugging. A caller drives
 * UpdateDebugShow frame by frame; it handles the toggle first and does nothing more while the
 * panel is hidden. The first toggle creates the panel and fills the text fields, so the two Show
 * methods may rely on them. The counts are read from the queue, list and dictionary that the rest
 * of DPResMgr maintains, and nothing here changes those.
 */
using Client.Diagnostics.Statistics;
using Client.Resources.Packs;
using Client.Resources.Update;
using Client.Script;
using Client.UI.Framework;
using Engine.Devices;
using Engine.Frames;
using Engine.Inputs;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Texts;

namespace Client.Resources.Dependent;

// The debug panel, with the counts of bundles and the memory figures.
sealed partial class DPResMgr
{
    const float MemRefreshInterval = 2;         // seconds
    const int NoRow = -1, Independent = -2;     // kinds of bundles, besides the values of ABType

    bool showDebug;
    SceneObject? DPResPanel;
    Text loadingCountText = null!, waitCountText = null!, alreadyLoadCountText = null!, MemInfoText = null!;
    float MemRefreshRemain;
    int PSS_mem;                                // the highest reading, in MB

    /// <summary>Whoever wants the panel calls this each frame. The Delete key or three fingers show and hide it.</summary>
    public void UpdateDebugShow()
    {
        if (Input.KeyDown(Key.Delete) || Input.Touches.Length == 3) TogglePanel();
        if (!showDebug) return;
        // The counts look into csvBundleList, which is null until Init has taken the tables.
        if (isInitFinish) ShowCounts();
        // Starts at zero and runs only while the panel is shown, so the first visible frame fills
        // in the memory text at once.
        MemRefreshRemain -= (float)Clock.Delta;
        if (MemRefreshRemain > 0) return;
        MemRefreshRemain = MemRefreshInterval;
        ShowMemory();
    }

    void TogglePanel()
    {
        if (DPResPanel == null)
        {
            DPResPanel = BuiltIn.Load<SceneObject>(nameof(DPResPanel))!.Copy(Transform);
            loadingCountText = Label("loadingCount");
            waitCountText = Label("waitCount");
            alreadyLoadCountText = Label("alreadyLoadCount");
            MemInfoText = Label("MemInfo");
            DPResPanel.Name = nameof(DPResPanel);
            MemInfoText.SceneObject.Active = true;
        }
        DPResPanel.Get<Canvas>()!.Camera = ZVUIManager.uiCamera;
        showDebug = !showDebug;
        DPResPanel.Active = showDebug;

        Text Label(string name) => DPResPanel.Transform.Find("panel/" + name)!.Get<Text>()!;
    }

    void ShowCounts()
    {
        loadingCountText.Content = "正在加载数量:" + loadingList.Count;
        waitCountText.Content = "等待加载数量:" + ABLoadQueue.Count;
        // The total covers every held bundle, including those still downloading or failed.
        alreadyLoadCountText.Content = $"总加载的数量:{Held.Count} \n 独立的ab包:{Count(Independent)}\n 依赖打包的ab包:{Count(HasDependencies)}"
            + $" \n 依赖打包的被依赖包:{Count(IsDependency)}" + (Count(NoRow) is > 0 and var failures ? $"\n统计失败的包:{failures}" : "");

        // A bundle without an id counts as Independent (-2); one with an id counts by its row's
        // ABType, or as NoRow (-1) if the table lacks that id.
        int Count(int kind) => Held.Count(entry =>
            kind == (entry.abId == ABPackageInfo.NoId ? Independent : csvBundleList.m_map.GetValueOrDefault(entry.abId)?.ABType ?? NoRow));
    }

    void ShowMemory()
    {
        var current = ProfileMgr.GetInstance().GetMemKB() / 1024;
        // The peak covers only readings taken while the panel was shown: after 300 and then 250,
        // PSS shows 300 and TotalMem 250.
        PSS_mem = Math.Max(PSS_mem, current);
        MemInfoText.Content = string.Join(" \n ",
            $"PSS:{PSS_mem}MB",
            $"TotalMem:{current}MB",
            $"LuaMem:{LuaManager.GetLuaMem() / 1024}MB",
            $"HeapSize:{MemoryUse.HeapSize >> 20}MB",
            $"HeapInUse:{MemoryUse.HeapInUse >> 20}MB",
            $"TotalAllocatedMemory:{MemoryUse.Allocated >> 20}MB",
            $"TotalReservedMemory:{MemoryUse.Reserved >> 20}MB",
            $"Stream总数量:{GoogleAssetMgr.TotalStreamCount}",
            $"Stream当前数量:{GoogleAssetMgr.GetTotalStreamCount()}",
            $"download数量:{AssetDownloadManager.GetWaitDownloadCount()}");
    }
}
