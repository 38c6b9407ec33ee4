using Client.Diagnostics.Overlays;
using Client.Fight.UI.Numbers;
using Client.UI.Framework;
using Client.UI.Kit;
using Engine.Devices;
using Engine.Inputs;
using Engine.UI.Immediate;
using Engine.UI.Layout;
using Xunit;

namespace Fight.Tests.Panels;

public sealed class BattleOverlayTests : RunningBattleTest
{
    [Fact]
    public void The_developer_window_lists_the_battle_and_keys_try_the_floating_texts()
    {
        var holder = RectTransform.Create("overlays", ZVUIManager.root).SceneObject;
        var older = RectTransform.Create("older", holder.Transform).SceneObject.Add<KitHudText>();
        var numbers = RectTransform.Create("numbers", holder.Transform).SceneObject.Add<HUDTextRpgBattle>();
        holder.Add<HudTestController>();
        holder.Add<GameInfo>();
        Frame();
        foreach (var key in (Key[])[Key.Space, Key.R]) Input.Post(InputEvent.Keys(InputKind.KeyDown, key));
        Frames(2);
        Assert.Equal((1, true), (older.Transform.ChildCount, numbers.isVisible));

        foreach (var kind in (InputKind[])[InputKind.ButtonDown, InputKind.ButtonUp])
            Input.Post(InputEvent.Mouse(kind, 15, Screen.Height - 15));
        Frames(18);
        foreach (var caption in (string[])["正在使用的资源：", "所有实体：", "mt对象："])
            Assert.Contains(Gui.Texts, text => text.StartsWith(caption, StringComparison.Ordinal) && text.Length > caption.Length);
    }
}
