/*
 * Picks UIItem.SetImageEffect's tint: halfAlpha sets all channels to 0.75, normal white.
 */
namespace ZorvGame;

enum eImageEffect { normal, halfAlpha }
