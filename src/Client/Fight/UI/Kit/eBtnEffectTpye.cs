/*
 * None removes UIGray's material; the other values request its grey one.
 */
namespace ZorvGame;

enum eBtnEffectTpye { None, Light, Dark, Gray }
