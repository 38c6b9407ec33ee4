using Client.App;
using Client.Diagnostics;
using Engine.Animating;
using Engine.Objects;

namespace Client.Common.Behaviours;

/// <summary>Reports animation events to the plugin whose window or scene contains this object.</summary>
abstract class AnimatorEventRelay : Behaviour
{
    static readonly string[] s_endings = ["_uiwindow", "_scene"];

    protected Animator? animator;

    /// <summary>Called by an animation clip, with the event's argument.</summary>
    public void TriggerEvent(string event_id)
    {
        if (PluginName() is not { } plugin)
        {
            Debuger.LogError("uiwindow not exist!");
            return;
        }
        if (animator == null) animator = Get<Animator>();
        var controller = animator?.Controller?.Name ?? "";
        Relay(MsgHelper.Action(plugin, "action_anim_event"), controller.Trim().ToLowerInvariant(), event_id);
    }

    protected abstract void Relay(string key, string controller, string event_id);

    /// <summary>The plugin name of the enclosing window or scene, or null if there is none.</summary>
    string? PluginName()
    {
        for (var at = Transform; at != null; at = at.Parent)
        {
            var name = at.SceneObject.Name;
            foreach (var ending in s_endings)
                if (name.EndsWith(ending, StringComparison.Ordinal)) return name[..^ending.Length];
        }
        return null;
    }
}
