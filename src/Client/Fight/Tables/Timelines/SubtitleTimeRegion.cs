/*
 * Holds a subtitle's first and last frame without checking their order.
 */
namespace ZorvGame;

record struct SubtitleTimeRegion(int StartFrame, int EndFrame);
