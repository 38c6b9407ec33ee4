using Client.Common.Timing;
using Client.Services.Outside;
using Engine;
using Engine.Objects;
using Engine.Scenes;

namespace Advertisement;

/// <summary>What the classes of the advert layer share: the time, their scene object, and the way to the main thread.</summary>
static class AdvertisementUtils
{
    /// <summary>Tells ad networks when the game is paused and resumed.</summary>
    internal sealed class AdvertisementHelper : Behaviour
    {
        Action<bool>? mOnApplicationPauseEvent;

        /// <summary>A handler that is added twice is called once.</summary>
        public event Action<bool> OnApplicationPauseEvent
        {
            add => mOnApplicationPauseEvent = mOnApplicationPauseEvent - value + value;
            remove => mOnApplicationPauseEvent -= value;
        }

        protected override void OnPause(bool paused) => mOnApplicationPauseEvent?.Invoke(paused);
    }

    static readonly AdvertLog s_log = new(nameof(AdvertisementUtils));

    /// <summary>In Unix milliseconds.</summary>
    public static long GetCurrentTimestamp() => OutsideServices.Clock.GetUtcNow().ToUnixTimeMilliseconds();

    /// <summary>Finds or creates an object that outlives scenes. Null means the one named "Advertisement". Main thread only.</summary>
    public static SceneObject GetSharedObject(string? name) =>
        Scene.Find(name ??= "Advertisement") ?? new SceneObject(name) { SurvivesSceneSwitch = true };

    /// <summary>A component on the shared object: with singleton, the one that is there already.</summary>
    internal static T GetBehavior<T>(bool singleton) where T : Behaviour, new() =>
        singleton ? GetSharedObject(null).GetOrAdd<T>() : GetSharedObject(null).Add<T>();

    internal static AdvertisementHelper GetHelper() => GetBehavior<AdvertisementHelper>(singleton: true);

    internal static void CheckAndInvokeCallback(Action<IVideoAdvertisement, string>? listener, IVideoAdvertisement advertisement,
        string message) =>
        CheckAndInvokeCallback(listener == null ? null : source => listener(source, message), advertisement);

    /// <summary>Calls an advert's listener on the main thread: at once if the caller is there, and otherwise in the next frame.</summary>
    internal static void CheckAndInvokeCallback(Action<IVideoAdvertisement>? listener, IVideoAdvertisement advertisement)
    {
        if (listener == null) return;
        if (advertisement.IsDestroyed()) s_log.Warning($"advertisement({advertisement.GetName()}) is destroyed , skip the callback");
        else if (Host.IsMainThread) listener(advertisement);
        else Loom.QueueOnMainThread(() => listener(advertisement));
    }
}
