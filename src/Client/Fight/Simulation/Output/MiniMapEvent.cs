/*
 * The change that OnMipMapInfo reports; Appear is the default value, 0.
 */
namespace ZorvGame;

enum MiniMapEvent { Appear, Disppear, Move }
