using System.Collections;
using System.Numerics;
using Client.WorldMap.Views;
using Engine.Scenes;
using static Samples.Sight;
using static Samples.Steps;

namespace Samples;

/// <summary>What a player does on the world map.</summary>
static class WorldSteps
{
    static readonly Vector3 s_nearestCamp = new(52.2f, 0, 24.6f);

    static Vector2 CampPoint() =>
        Scene.Find("world_scene/world/camera")!.Get<WorldMapCamera>()!.Cam!.WorldToScreen(s_nearestCamp).AsVector2();

    /// <summary>Sends the army to the nearest camp.</summary>
    public static IEnumerator March()
    {
        yield return Road.BringIntoView(CampPoint, "the camp");
        yield return Tap(CampPoint());
        yield return Press("World", "card/btn_march");
        yield return Until(static () => Part("World", "march") != null, "the army set out");
    }

    public static IEnumerator UntilFormation() =>
        Until(static () => CanPress(Part("Cards", "formation/btn_fight")), "the march ended in the card battle");

    /// <summary>From the formation to the map, with the prize.</summary>
    public static IEnumerator WinCards()
    {
        yield return Press("Cards", "formation/btn_fight");
        yield return Until(static () => Part("CardResult") != null, "the card battle ended");
        Check(Part("CardResult", "frame/prize") != null, "the card battle was won");
        yield return Press("CardResult", "frame/btn_continue");
        yield return UntilMap();
    }

    public static IEnumerator StartExpedition()
    {
        yield return Press("World", "btn_expedition");
        yield return BattleSteps.UntilControls();
    }

    /// <summary>From the town and back to it: waits for the end of a march that may be under way, and backs out of its battle.</summary>
    public static IEnumerator EndAnyMarch()
    {
        yield return Press(static () => Road.ScreenButton(Place.World), "the button World");
        yield return Until(static () => !Road.IsHome, "the map opened");
        yield return Pause(0.5);
        yield return Until(static () => Part("World", "march") == null, "the army arrived");
        yield return Pause(1.5);
        yield return Road.Home();
    }

    public static IEnumerator UntilMap() => Until(static () => CanPress(Part("World", "btn_town")), "the map is back");
}
