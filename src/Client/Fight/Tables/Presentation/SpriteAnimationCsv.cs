/*
 * Holds one sprite animation row, keyed by animationID.
 */
namespace ZorvGame;

sealed class SpriteAnimationCsv
{
    [Column(0)] public int animationID;
    [Column(1)] public string name = "";
    [Column(2)] public bool loop;
}
