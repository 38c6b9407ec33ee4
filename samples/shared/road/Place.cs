namespace Samples;

/// <summary>Where in the sample game a player can be. <see cref="Road.Go"/> leads to each.</summary>
enum Place
{
    Town,
    Heroes,
    Mail,
    Settings,

    /// <summary>The chapter's map.</summary>
    Story,

    /// <summary>The building mini-game of chapter one, which comes only until that chapter's battle is won.</summary>
    MiniGame,

    /// <summary>The story's next battle, steered by hand.</summary>
    Battle,

    /// <summary>The chief's arrival in the chapter's last battle, which a player sees once.</summary>
    Cutscene,

    /// <summary>The window with that battle's prize.</summary>
    Victory,
    World,

    /// <summary>The world map while the player's army is on its way.</summary>
    March,

    /// <summary>The card battle's formation.</summary>
    Cards,
    Expedition,
}
