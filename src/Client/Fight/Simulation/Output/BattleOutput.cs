namespace ZorvGame;

/// <summary>
/// The only two ways from the battle logic to what the player sees. Set them before a battle starts. Nothing that they return
/// may change the logic's state, except whether the player has switched to automatic play.
/// </summary>
static class BattleOutput
{
    public static IBattleViews Views { get; set; } = new PlainViews();
    public static IBattlePanels Panels { get; set; } = new PlainPanels();
}
