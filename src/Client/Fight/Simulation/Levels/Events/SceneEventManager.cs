using Engine.Animating;
using Engine.Objects;

namespace ZorvGame;

/// <summary>Switches the objects and animations of a battle scene by their names.</summary>
sealed class SceneEventManager : Behaviour
{
    public const int SwitchObject = 0, PlayAnimation = 1;
    const string Tag = "SceneEventManager";

    [Setting] public SceneObject[] eventObjs = [];
    [Setting] public Animator[] eventAnims = [];

    readonly Dictionary<string, SceneObject> cacheEventObjs = [];
    readonly Dictionary<string, Animator> cacheAnimators = [];

    /// <summary>The one that started last.</summary>
    public static SceneEventManager? Instance { get; private set; }

    /// <summary>The parameter is true or false for an object, and the name of a state for an animation. Unknown names do nothing.</summary>
    public void TriggerSceneEvent(string name, int type, string parameter)
    {
        if (type == PlayAnimation && cacheAnimators.TryGetValue(name, out var animator))
        {
            animator.SceneObject.Active = true;
            if (animator.HasState(parameter)) animator.Play(parameter);
            else Debuger.LogError(Tag, "场景事件 动画物体{0}不存在动画{1}", name, parameter);
        }
        else if (type == SwitchObject && cacheEventObjs.TryGetValue(name, out var item))
        {
            if (bool.TryParse(parameter, out var active)) item.Active = active;
            else Debuger.LogError(Tag, "场景事件激活物体 参数{0}错误", parameter);
        }
    }

    protected override void FirstStep()
    {
        Instance = this;
        foreach (var item in eventObjs)
            if (!cacheEventObjs.TryAdd(item.Name, item)) Debuger.LogError(Tag, "场景事件绑定物体名字{0}重复", item.Name);
        foreach (var animator in eventAnims)
            if (!cacheAnimators.TryAdd(animator.SceneObject.Name, animator))
                Debuger.LogError(Tag, "场景事件绑定动画名字{0}重复", animator.SceneObject.Name);
    }
}
