using Engine;
using Engine.Objects;
using Engine.Trees;

namespace BTGuide.Trigger;

/// <summary>Starts one guide, if it listens to the offered action, isn't done yet, and all its children succeed.</summary>
sealed class TriggerGuide : Sequence
{
    const int Invalid = -1;

    HashSet<int> _setTypes = [];
    bool _isFinished, _canTrigger;

    /// <summary>Answers whether the guide with an id is done. The default calls every guide done.</summary>
    public static Func<int, bool> OnCheck { get; set; } = IsDone;

    public static Action<int> OnStartGuide { get; set; } = ReportStart;

    [Setting] public int GuideId { get; set; } = Invalid;

    /// <summary>The guide may start again after it was done.</summary>
    [Setting] public bool CanReTrigger { get; set; }

    /// <summary>Values of ActionType. They are read once, before the tree's first run.</summary>
    [Setting] public int[] ActionTypes { get; set; } = [0];

    internal static void ResetHooks()
    {
        OnCheck = IsDone;
        OnStartGuide = ReportStart;
    }

    static bool IsDone(int id) => true;

    static void ReportStart(int id) => Log.Error("guide", $"default start: {id}");

    protected override void OnAwake() => _setTypes = [.. ActionTypes ?? []];

    protected override void OnStart()
    {
        base.OnStart();
        _canTrigger = false;
        if (GuideId == Invalid) Log.Error("guide", $"[TriggerGuide] Error:Invalid GuideID:{GuideId}, {Id}:{Name}");
        else if (!_isFinished && _setTypes.Contains(TriggerActionSelector.ActionType))
        {
            _canTrigger = CanReTrigger || !OnCheck(GuideId);
            if (!_canTrigger)
            {
                _isFinished = true;
                Disabled = true;
            }
        }
    }

    protected override bool CanRun() => _canTrigger && base.CanRun();

    protected override TreeStatus OnStep()
    {
        if (!_canTrigger || base.OnStep() != TreeStatus.Success) return TreeStatus.Failure;
        OnStartGuide(GuideId);
        return TreeStatus.Success;
    }

    public override string ToString() => $"{GuideId}:{Name}";
}
