using Client.Story.Graph;
using Engine.Objects;

namespace Client.Story.Building.Nodes;

/// <summary>
/// What the mini-game's nodes share: looking for buildings, a countdown, and replacing a building. A building registers only at its first
/// step, so a node that finds none looks again in each frame.
/// </summary>
abstract class SLG_Node : BaseEventNode
{
    const float PatienceSeconds = 1;

    bool _isSearching, isPlayingAni;
    float _searchTime, AnimationTime;

    protected static SLG_GameMgr Game => SLG_GameMgr.GetInstance();

    public override void OnEnter()
    {
        _isSearching = false;
        isPlayingAni = false;
        _searchTime = 0;
        base.OnEnter();
    }

    protected override void OnEnterConditionMet() => _isSearching = !TryBegin();

    public override void UpdateNode(float time)
    {
        if (_isSearching)
        {
            _isSearching = !TryBegin();
            var wasPatient = _searchTime < PatienceSeconds;
            _searchTime += time;
            if (_isSearching && wasPatient && _searchTime >= PatienceSeconds)
                Complain("The node's building is not in the scene; the node goes on waiting for it");
        }
        else if (isPlayingAni)
        {
            AnimationTime -= time;
            if (AnimationTime > 0) return;
            isPlayingAni = false;
            OnCountdownEnd();
        }
    }

    /// <summary>Begins the node's work. Returns false if a building is missing; it is then called again in the next frame.</summary>
    protected abstract bool TryBegin();

    protected void StartCountdown(float seconds)
    {
        isPlayingAni = true;
        AnimationTime = seconds;
    }

    protected virtual void OnCountdownEnd() => OnFinish();

    protected static SceneEventListener2? Find(int id, string name = "") => Game.GetObjectById(id, name)?.Get<SceneEventListener2>();

    /// <summary>Puts a copy of the template in the old building's place. The copy registers at its first step.</summary>
    protected SceneEventListener2? Replace(SceneEventListener2? old, SceneObject? template)
    {
        if (old == null || Create(template, old.Transform.Parent) is not { } building) return null;
        building.SetCenterPos(old.CenterPos.X, old.CenterPos.Y);
        old.Remove();
        return building;
    }

    protected SceneEventListener2? Create(SceneObject? template, Transform? parent)
    {
        if (template?.Get<SceneEventListener2>() != null) return template.Copy(parent).Get<SceneEventListener2>();
        Complain("The node needs the template of a building, with a SceneEventListener2 on its root");
        return null;
    }

    /// <summary>Makes a building ignore clicks and drags again.</summary>
    protected static void Release(SceneEventListener2? building)
    {
        building?.SetCurOperation(OperationType.无);
        building?.SetOperationCallBack(null);
        building?.SetDragCallBack(null);
    }
}
