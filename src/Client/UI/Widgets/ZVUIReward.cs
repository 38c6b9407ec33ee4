using System.Numerics;
using Client.Common;
using Client.Diagnostics;
using Client.Resources.Pools;
using Client.UI.Facade;
using Client.UI.Framework;
using Client.UI.Widgets.Lists;
using Client.UI.Widgets.Texts;
using Engine.Objects;

namespace Client.UI.Widgets;

/// <summary>
/// A slot that shows the look of one kind of reward, scaled to fit it. The looks are the children of one template, and all slots share a
/// pool of them. The caller fills in icon and count.
/// </summary>
sealed class ZVUIReward : Behaviour
{
    const string REWARD_POOL_NAME = "reward", REWARD_PREFAB_PATH = "UI/Prefab/ugui_reward_root";

    /// <summary>The size of a look that has no child "bg".</summary>
    const float UsualSize = 100;

    static ZVUIPool? rewardPool;
    static SceneObject? Root;

    [Setting] public string? editorRewardStyle;

    // The look that shows, and its kind. The copy of a filled slot has a look as well, and must know it.
    [Setting] Transform? rewardTrans = null;
    [Setting] string rewardType = "";

    Callback<Transform?>? onClickCallback;
    Callback<SceneObject>? _clicked;

    public void UpdateView(string type, Callback<Transform>? onGetTrans, Callback<Transform?>? onClick)
    {
        if (InitRewardPool() is not { } pool) return;
        onClickCallback = onClick;
        if (onClick != null)
        {
            _clicked ??= _ => OnHandleClick();
            ZVUIEvent.Bind(SceneObject)!.onClick = _clicked;
        }
        if (type != rewardType) Recycle();
        rewardType = type;
        if (rewardTrans == null && pool.HasTemplate(type)) rewardTrans = pool.Pop(type)?.Transform;
        if (rewardTrans == null)
        {
            Debuger.LogError("ZVUIReward: reward type [" + type + "] not found");
            return;
        }
        Place(rewardTrans);
        onGetTrans?.Invoke(rewardTrans);
    }

    public void OnHandleClick() => onClickCallback?.Invoke(rewardTrans);

    public void UseEditorValue() => UpdateView(editorRewardStyle ?? "default_reward", null, null);

    /// <summary>Destroys the shared pool. The next use of a slot makes it again.</summary>
    public static void UnInit()
    {
        if (Root != null)
        {
            rewardPool?.ClearAll();
            Root.DestroyNow();
        }
        rewardPool = null;
        Root = null;
    }

    protected override void FirstStep() => ZVUIEvent.Bind(SceneObject);

    /// <summary>
    /// When the slot's whole object is destroyed, it is inactive by now and takes the look with it. The pool then makes a new one.
    /// </summary>
    protected override void OnDestroy()
    {
        if (SceneObject.ActiveInHierarchy) Recycle();
        else ZVUINew.DestroySelf(rewardTrans);
    }

    static ZVUIPool? InitRewardPool()
    {
        if (Root == null)
        {
            Root = new SceneObject("RewardRoot") { Transform = { Position = ZVUISettings.PositionOfInvisibleObject } };
            rewardPool = null;          // its rows went with the old root
        }
        if (rewardPool != null) return rewardPool;
        ResMgr.LoadCommonAssetObject(REWARD_PREFAB_PATH, static loaded =>
        {
            if (rewardPool != null || Root == null || loaded is not SceneObject template) return;
            var looks = template.Copy(Root.Transform);
            looks.Name = REWARD_POOL_NAME;
            rewardPool = new ZVUIPool();
            rewardPool.Init(looks.Transform, useChildrenAsItem: true, isMoveHide: true);
        });
        return rewardPool;
    }

    void Place(Transform look)
    {
        if (look.Parent != Transform) look.SetParent(Transform, keepWorld: false);
        look.Name = rewardType;
        look.SceneObject.Active = true;
        if (look.SceneObject.Layer != SceneObject.Layer) ZVUINew.SetLayer(SceneObject.Layer, look);
        var size = ZVUINew.GetRectTrans(look, "bg")?.Rect.Size ?? new Vector2(UsualSize);
        ZVUINew.AdjustModelProperty(look, Vector3.Zero, Vector3.Zero,
            new Vector3(ZVUINew.GetRectTransformSize(Transform) / size, Transform.LocalScale.Z));
    }

    void Recycle()
    {
        if (rewardTrans != null && Root != null && rewardPool != null)
        {
            foreach (var icon in new Each<ZVIcon>(rewardTrans, Reach.Active)) icon.CleanIcon();
            rewardPool.Push(rewardType, rewardTrans.SceneObject);
        }
        rewardTrans = null;
    }
}
