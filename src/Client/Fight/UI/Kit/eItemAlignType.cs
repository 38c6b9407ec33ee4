/*
 * Top and VCenter stack items downwards; Left and Center run rightwards.
 */
namespace ZorvGame;

enum eItemAlignType { Left, Center, Top, VCenter }
