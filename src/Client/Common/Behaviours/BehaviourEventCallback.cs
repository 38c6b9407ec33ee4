using Engine.Objects;

namespace Client.Common.Behaviours;

/// <summary>Exposes an object's lifecycle callbacks to scripts.</summary>
sealed class BehaviourEventCallback : Behaviour
{
    public Callback? OnAwake;
    public Callback? OnStart;
    public Callback? OnDestroyCb;
    public Callback? OnUpdate;
    public Callback? OnLateUpdate;

    protected override void Awake() => OnAwake?.Invoke();
    protected override void FirstStep() => OnStart?.Invoke();
    protected override void Step() => OnUpdate?.Invoke();
    protected override void LateStep() => OnLateUpdate?.Invoke();
    protected override void OnDestroy() => OnDestroyCb?.Invoke();
}
