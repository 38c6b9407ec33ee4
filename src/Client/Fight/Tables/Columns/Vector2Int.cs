/*
 * Holds a pair of integers that compares by value and whose parts can be changed after
 * construction.
 */
namespace ZorvGame;

record struct Vector2Int(int x, int y);
