using System.Globalization;
using System.Text;
using Client.App;
using Client.City;
using Client.Common.Behaviours;
using Client.Services;
using Client.UI.Facade;
using Client.UI.Framework.Handlers;
using Client.UI.Framework.Views;
using Client.UI.Kit;
using Client.UI.Widgets;
using Engine;
using Protocol.Files;

namespace Client.Script;

/// <summary>Releases the references to the old scripts during a reload.</summary>
static class ModelReload
{
    /// <summary>A reload calls this before the scripts shut down, and again afterwards.</summary>
    public static void LuaReferenceRelease()
    {
        UICameraRelease();
        ReleaseSharedCallbacks();
        ViewBase.ReleaseScriptCallbacks();
        ZVUINew.ReleaseScriptCallbacks();
        ScriptCallbacks.Release();
        WorldMap.Marches.ArmyMoveMgr.Instance.RemoveAll();
    }

    /// <summary>
    /// Clears the callbacks that scripts install once for all components of a kind. They would keep the old environment in memory.
    /// </summary>
    static void ReleaseSharedCallbacks()
    {
        ZVUIEvent.SetClickCallback(null);
        ZVUIEvent.SetPressCallback(null);
        ZVUIOnPressHandle.SetPressCallback(null);
        OnClickHandle.SetClickCallback(null);
        OnPressHandle.SetPressCallback(null);
        OnDragHandle.SetDragCallback(null);
        SceneCamera.onAllClick = null;
        SceneCamera.onAllDragStart = null;
        SceneCamera.onAllDragEnd = null;
        ZVAnimatorEvent.SetAnimCallback(null);
        MainSceneAnimationEvent.SetAnimCallback(null);
    }

    public static void UICameraRelease()
    {
        InputCamera.onClick = null;
        InputCamera.onDoubleClick = null;
        InputCamera.onDragStart = null;
        InputCamera.onDragEnd = null;
        InputCamera.onHover = null;
        InputCamera.onPress = null;
        InputCamera.onSelect = null;
        InputCamera.onTooltip = null;
        InputCamera.onScroll = null;
        InputCamera.onDrag = null;
        InputCamera.onDragOver = null;
        InputCamera.onDragOut = null;
        InputCamera.onDrop = null;
        InputCamera.onKey = null;
        InputCamera.onMouseMove = null;
    }

    /// <summary>
    /// Takes the source locations of script functions that C# still held, and writes them to a file. Development builds only.
    /// </summary>
    public static void LuaReleaseInfo(string? content)
    {
        if (string.IsNullOrEmpty(content) || Const.IS_RELEASE) return;
        var path = $"{Folders.Data}/reloadData_{DateTime.Now.ToString("yyyyMMddHHmmss", CultureInfo.InvariantCulture)}.txt";
        try
        {
            WholeFile.Write(path, Encoding.UTF8.GetBytes(content), flush: false);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("lua", $"The script functions that outlived the reload can't be written to '{path}'", e);
        }
    }
}
