using System.Collections;
using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using static Samples.Sight;
using static Samples.Steps;

namespace Samples;

/// <summary>What a player does in the town and its dialogs.</summary>
static class TownSteps
{
    const string MeadowLock = "[1]btn_area", MeadowFind = "[1]btn_find";

    /// <summary>The sign above what lies in the cleared meadow; null once that is taken.</summary>
    public static Transform? MeadowSign => Part("City", MeadowFind);

    public static bool IsMeadowClear => Part("City") != null && Part("City", MeadowLock) == null;

    /// <summary>The level of the model that stands on a building's plot; 0 if there is none.</summary>
    public static int LevelOf(string building) =>
        Site(building).Find("house") is { ChildCount: 1 } house ? house.Child(0).Name[building.Length + 1] - '0' : 0;

    /// <summary>The press that the guide asks for; null if it asks for none.</summary>
    public static IEnumerator? FollowGuide() =>
        (Part("Guide", "talk/speech") ?? Part("Guide", "hole")) is { } target ? TryPress(target) : null;

    /// <summary>Where a press opens the building's card.</summary>
    public static Vector2 RoofOf(string building) =>
        ((Camera)Ask("require('city').camera()")!).WorldToScreen(Site(building).Position + Vector3.UnitY).AsVector2();

    /// <summary>Starts a building's upgrade.</summary>
    public static IEnumerator Upgrade(string building)
    {
        yield return Road.BringIntoView(() => RoofOf(building), building);
        yield return Tap(RoofOf(building));
        yield return Press("CityCard", "frame/btn_upgrade");
    }

    /// <summary>Takes what a building has in store. The sign must be in view.</summary>
    public static IEnumerator Collect(string building)
    {
        var number =
            Ask(
                "(function() for i, plot in ipairs(require('city.map').lists().buildings) do "
                    + $"if plot.id == '{building}' then return i end end end)()");
        yield return Press("City", $"[{number}]btn_store");
        yield return Until(() => Part("City", $"[{number}]btn_store") == null, $"the {building} was emptied");
    }

    public static IEnumerator TakeFind()
    {
        yield return Road.BringIntoView(static () => PointOf(MeadowSign!), "what lies in the meadow");
        yield return Press("City", MeadowFind);
        yield return Until(static () => MeadowSign == null, "the find was taken");
        yield return Until(static () => Part("Notice") != null, "the game tells what it was");
        yield return Pause(1);
    }

    public static IEnumerator ClearMeadow()
    {
        yield return Road.BringIntoView(static () => PointOf(Part("City", MeadowLock)!), "the meadow's lock");
        yield return Press("City", MeadowLock);
        yield return Press("CityCard", "frame/btn_clear");
        yield return Until(static () => IsMeadowClear, "the fog lifted from the meadow");
    }

    /// <summary>On the Heroes screen, sends a hero home or takes him along.</summary>
    public static IEnumerator ToggleHero(int id)
    {
        string Status() => Label("Heroes", $"frame/[{id}]btn_hero/status");
        var before = Status();
        yield return Press("Heroes", $"frame/[{id}]btn_hero");
        yield return Press("Heroes", "frame/details/btn_member");
        yield return Until(() => Status() != before, $"hero {id} is no longer '{before}'");
    }

    /// <summary>In the mailbox, takes the first letter's gift.</summary>
    public static IEnumerator TakeGift()
    {
        yield return Press("Mail", "frame/letter/btn_take");
        yield return Until(static () => Part("Mail", "frame/letter/slot1/taken") != null, "the gift was taken");
    }

    /// <summary>Presses a button of the settings that reloads the game, and ends in the town.</summary>
    public static IEnumerator ReloadBy(string button)
    {
        yield return Press("Settings", "frame/game/" + button);
        yield return Until(static () => Part("Loading") != null, "the reload began");
        yield return Road.Home();
    }

    static Transform Site(string building) => (Transform)Ask($"require('city').building('{building}')")!;
}
