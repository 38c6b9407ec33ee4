using System.Numerics;
using Engine.Frames;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Texts;
using ZorvGame;

namespace Samples;

/// <summary>Lets the floating texts that creatures send to their views rise above the plot on the same object.</summary>
sealed class RisingNumbers : Behaviour
{
    const float Seconds = 1, StartPixels = 10, RisePixels = 72;
    const float CrowdSeconds = 0.25f, SidePixels = 44;

    /// <summary>From a creature to the top of its bars, in logic units.</summary>
    static readonly Vector2 s_aboveBars = new(0, 3.5f);

    readonly List<(Text Label, Vector2 Start, double Since)> _rising = [];
    readonly Stack<Text> _spare = [];

    /// <summary>Inactive; copied for each text.</summary>
    [Setting] public Text Label { get; set; } = null!;

    /// <summary>A listener for the plain views.</summary>
    public void Hear(PlainView view, IFspCmdType cmd)
    {
        if (!Enabled || cmd is not CmdFspUIHead { type: HeadCommand.FloatingText } head) return;
        var label = _spare.TryPop(out var spare) ? spare : Label.SceneObject.Copy(Transform).Get<Text>()!;
        label.Content = head.hudText;
        label.Color = PlotPen.Rgb(head.hudType switch
        {
            eHUDType.FIGHT_ADDBLOOD or eHUDType.PVP_FIGHT_ADDBLOOD => 0x9cf5a8,
            eHUDType.ENEMY_ONCRIT or eHUDType.PVP_ENEMY_ONCRIT => 0xf5b942,
            eHUDType.HERO_ONHIT => 0xff9a8f,
            _ => 0xf4efe3,
        });
        label.SceneObject.Active = true;

        // Texts that start close together step aside, to the right and to the left in turn.
        var start = Require<BattlePlot>().ToPixels(CMap.WorldPosToLogic(view.GetPos()).ToVector2() + s_aboveBars);
        var crowd = _rising.Count(other => other.Start.Y == start.Y && Math.Abs(other.Start.X - start.X) % SidePixels < 1
            && Clock.Time - other.Since < CrowdSeconds);
        _rising.Add((label, start + new Vector2((crowd + 1) / 2 * (crowd % 2 == 1 ? SidePixels : -SidePixels), 0), Clock.Time));
    }

    protected override void LateStep()
    {
        for (var i = _rising.Count - 1; i >= 0; i--)
        {
            var (label, start, since) = _rising[i];
            var age = (float)(Clock.Time - since) / Seconds;
            ((RectTransform)label.Transform).AnchoredPosition = start + new Vector2(0, StartPixels + RisePixels * age);
            label.Alpha = Math.Clamp(3 - 3 * age, 0, 1);
            if (age < 1) continue;
            label.SceneObject.Active = false;
            _spare.Push(label);
            _rising.RemoveAt(i);
        }
    }
}
